#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "garage/ChoiseTankFrame.h"

namespace kv {

/// Lets the player choose the tank that fights. What follows from it is the business of those that stand on
/// this class.
class PveSelectTankBase : public CModalWindow, public IBack {
public:
    void back() override { closeSelf(); }

protected:
    /// In a chapter of activities (`mapId` is one of its stages) each tank fights only once a day.
    PveSelectTankBase(u32 mapId, i32 roomType);
    virtual void onSureClick() = 0;

    /// Nothing before the player has chosen, and for ROOM_SOLO has to.
    const TankPtr& chosenTank() const { return m_chosen; }
    /// The chosen one; before any choice the one that has this role already. Nothing without either.
    TankPtr selectedTank() const;
    /// It has fought in the chapter today.
    bool isUsed(const TankInstance& tank) const;

    const i32 m_roomtype;
    std::shared_ptr<ChoiseTankFrame> m_frmSelectTank;

private:
    void choose(const TankPtr& tank);
    void refresh();

    u32 m_checkChapterId = 0;
    TankPtr m_chosen;
    CharPowerProxy m_proxyCharPower;
};

/// Before a battle of the campaign, and in the rooms: the tank gets the role of the ROOM_TYPE.
class RoomSelectTankView : public PveSelectTankBase {
public:
    RoomSelectTankView();
    explicit RoomSelectTankView(i32 roomType);

private:
    void onSureClick() override;
};

/// Chooses up to two tanks that help in the campaign.
class SelectAssistTankView : public CModalWindow, public IBack {
public:
    SelectAssistTankView();
    void back() override { closeSelf(); }

private:
    void choose(const TankPtr& tank);
    void refresh();
    void onSureClick();

    std::shared_ptr<ChoiseTankFrame> m_frmSelectTank;
    CharPowerProxy m_proxyCharPower;
    std::vector<TankPtr> m_chosen;  ///< in the order of their table
};

}  // namespace kv
