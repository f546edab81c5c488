#pragma once

#include <array>
#include <optional>

#include "bag/equip/SixEquipProxy.h"
#include "garage/TankExpBar.h"
#include "platform/display/Layout.h"
#include "player/tables/TankTables.h"
#include "shell/widgets/TankIconFrame.h"

namespace kv {

/// What a row of the garage shows.
enum class TankListRenderState : u8 {
    ALREADY_HAVE,  // a tank of the player's
    NOT_HAVE,      // one that can be built, now or later
    CUTTING_LINE,  // what follows can't be built yet
    EXP,           // a tank while it is given experience: in a window of its own, never in the list
};

struct TankRendererStruct {
    TankListRenderState state;
    TankPtr instance;                          // the player's
    const TankBaseTemplet* tmpTank = nullptr;  // the one to be built
};

/// A row of the garage. It is made for one kind of entry: the controls of the others aren't there.
class TankListRender : public Layout {
public:
    explicit TankListRender(TankListRenderState state);

    std::shared_ptr<TankIconFrame> frmTankIcon;
    std::shared_ptr<Label> lblTankName;
    // A tank of the player's.
    std::array<std::shared_ptr<C2DImage>, 6> imgSlots, imgEquips;
    std::shared_ptr<C2DAnimClip> animTankStarUpgrade;
    // One to be built.
    std::shared_ptr<C2DImage> imgCanGetTank, imgBarCv, imgLock;
    std::shared_ptr<Label> lblConvertProcess;
    std::shared_ptr<Node> animCanGetTank;
    // One that is given experience.
    std::shared_ptr<Node> grpProgress;

protected:
    bool hits(Point point) const override { return box().contains(point); }

private:
    void buildOwned();
    void buildMissing();
    void buildDivider();
    void buildExp();
};

/// Fills a row, and does what a tap on it means: a tank of the player's opens its window, another one is
/// built, or the row shows where its drawings are to be had.
class TankListRenderProxy {
public:
    TankListRenderProxy(std::shared_ptr<TankListRender> row, const TankRendererStruct& entry);

private:
    void showOwned(const TankPtr& tank);
    void showGrounds(const TankInstance& tank);
    void showMissing(const TankBaseTemplet& tank);

    std::shared_ptr<TankListRender> m_row;
    std::optional<TankIconProxy> m_icon;
    std::optional<SixEquipProxy> m_equips;
    std::optional<TankRenderExpStateProxy> m_exp;
    Subscriptions m_subscriptions;
};

}  // namespace kv
