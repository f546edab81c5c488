#pragma once

#include "arena/ChoiseTeamFrame.h"
#include "core/CModalWindow.h"
#include "core/LifeCycle.h"

namespace kv {

/// Lets the player choose up to five tanks for a battle that they fight by themselves. What follows from the
/// choice is the business of those that stand on this class.
class SelectTeamView : public CModalWindow, public IBack {
public:
    using Uuids = std::vector<std::string>;
    void back() override { closeSelf(); }

protected:
    /// Begins with `lineup`, and writes each change into `kept`: it outlives the window.
    SelectTeamView(TankIconHpSpFrame::Kind kind, Uuids lineup, Uuids& kept);

    /// Tells the player why not, if there is anything to tell.
    virtual bool mayGo(const TankInstance&) const { return true; }
    virtual void onConfirm(const Uuids& lineup) = 0;

    const std::shared_ptr<ChoiseTeamFrame> m_frame;

private:
    void choose(const TankInstance& tank);
    void leave(std::size_t place);
    void refresh();
    void showTanks();
    void showLineup();

    Uuids m_lineup, &m_kept;  // in the order of the tanks' table
    CharPowerProxy m_power;
};

}  // namespace kv
