#pragma once

#include "battle/hud/HudParts.h"

namespace kv {

class CProgressBar;
struct ObjInfo;

/// What the display shows of the battle as a whole, at its upper edge: here the map's name, and how long the
/// battle still takes.
class BattleUiMode : public HudPart {
public:
    BattleUiMode();
    void placeOn(const HudSizes& stage) override;
    void makeWayFor(const Rect& place, f64 seconds) override;

protected:
    /// With a board in the middle, the name goes into the corner beside it, and the clock below it.
    void makeRoomForBoard(f64 clockY);
    /// Beneath the clock. Its middle lies in the middle of the stage.
    void addBoard(std::string_view picture);

    std::shared_ptr<Picture> m_board;  ///< not always there

private:
    void updateLeftTime();

    std::shared_ptr<Label> m_mapName, m_gameTime;
    std::shared_ptr<Picture> m_namePlate, m_clockPlate;
};

/// Also how much is left of the two bases.
class BattleHomeUiModel : public BattleUiMode {
public:
    BattleHomeUiModel();
    void placeOn(const HudSizes& stage) override;

private:
    struct Base {
        i32 camp;
        std::shared_ptr<CProgressBar> bar;
        std::shared_ptr<Label> percent;
    };
    void showBase(Base& base, const ObjInfo& npc, i32 least);
    void refresh();
    void onHpUpdate(const ObjInfo& npc);

    Base m_left, m_right;
    Subscription m_pulse;
};

/// Also how many tanks both sides have destroyed.
class BattleAliveUiModel : public BattleUiMode {
public:
    BattleAliveUiModel();
    void placeOn(const HudSizes& stage) override;

private:
    struct Kills {
        std::shared_ptr<Label> number;
        Subscription pulse;
    };
    static void show(Kills& kills, i32 count);

    Kills m_left, m_right;
};

struct BattleUiModeManager {
    /// What belongs to the present battle, by its room and its map. Null where flags have to be held, and on
    /// maps without a base.
    static std::shared_ptr<BattleUiMode> make();
};

}  // namespace kv
