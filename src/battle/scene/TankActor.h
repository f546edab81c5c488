#pragma once

#include <deque>
#include <map>

#include "battle/map/Passage.h"
#include "battle/scene/AimObject.h"
#include "battle/scene/CProgressBar.h"
#include "battle/scene/CannonView.h"
#include "battle/scene/TankBodyView.h"
#include "platform/display/Label.h"

namespace kv {

struct BuffInfo;
struct BuffTemplet;

/// A step that the server reports: where it begins, a DirectionType (NONE to stand still), pixels a second.
struct MoveStruct {
    CPoint begin;
    i32 direction = DirectionType::NONE;
    f64 speed = 0;
};

/// A tank on the field, whoever drives it: hull and turret, life bar, name, buffs, and its way from square to
/// square. What is special about players and computer opponents stands in `CTank` and `AINpcObject`.
///
/// Reported steps are played one after the other, in exactly their time, so that late and early messages even
/// out. When some wait, all go faster.
class TankActor : public AimObject, public IFire {
public:
    /// A row of TankExhibitData.
    u32 exhibitId() const { return m_exhibitId; }
    i32 camp() const { return m_camp; }
    /// Its marks are those of an enemy.
    bool isRed() const;
    /// Where everybody fights alone, the player's side is the own tank. Spectators have all on theirs.
    bool isOnViewersSide() const { return m_isOnViewersSide; }
    const TankBodyView& body() const { return *m_body; }
    /// Its life bar and name, which lie above all tanks, wherever it goes.
    const std::shared_ptr<Node>& badge() const { return m_badge; }
    /// Some have none.
    CannonBase* cannon() const { return m_cannon.get(); }
    /// The direction in which the next step goes.
    i32 direction() const { return m_direction; }
    bool isMoving() const { return m_step.has_value(); }

    void addToMoveList(const MoveStruct& move);
    /// The server has it here, and standing.
    void stopMoveAt(CPoint place);
    virtual void advance(f64 seconds);

    void fire(BulletFireStruct shot) override;
    u32 getBulletExhibitId(u32 skillId) const override;
    void rotateCannon(f64 degrees);

    void addBuff(u32 buffId);
    void removeBuff(u32 buffId);
    /// Does anything of this BUFF_TYPE last on it?
    bool hasBuff(i32 effectType) const;

    /// Shown where the camera looks; when camouflaged, only to its own side.
    void updateVisible();

protected:
    TankActor();

    // What makes it this tank. All of it can be set again.
    /// With the marks of a camp, whose colours its name and its shots have, too.
    void setLook(u32 exhibitId, i32 marks);
    void setSide(i32 camp, bool isOnViewersSide);
    /// In the colours of a camp; without one there is no bar.
    void setLifeBar(std::optional<i32> camp);
    void setName(const std::string& name, const char* font, f64 y);
    void setBuffs(const std::vector<BuffInfo>& buffs);
    void showHp(i32 hp, i32 maxHp);
    void flash();
    /// It leaves the field, perhaps to come back: nothing of what goes on now stays.
    void rest();

    // What subclasses do differently.
    virtual bool isPlayerTank() const = 0;
    /// So many steps may wait; with one more it jumps to the last one.
    virtual std::size_t mostWaitingMoves() const = 0;
    virtual f64 buffScale(const BuffTemplet&) const { return 1; }
    /// A step is over: what now? By default the next one that waits.
    virtual void nextMove();

    void moved() override;
    void beginStep(const GridStep& step, f64 speed);
    void stopTracks() { m_body->stopMoving(); }

    i32 m_direction = DirectionType::NONE;

private:
    struct Step {
        Point from, to;
        f64 seconds, left;
    };
    struct Buff {
        const BuffTemplet* templet;
        i32 count = 0;                     ///< one effect serves all of a kind
        std::shared_ptr<Skeleton> effect;  ///< many have none
    };

    void begin(const MoveStruct& move);
    std::shared_ptr<Skeleton> makeEffect(const BuffTemplet& buff) const;
    void showBuffs();

    u32 m_exhibitId = 0;
    i32 m_camp = 0, m_marks = 0, m_halfVisible = TANK_EDGE / 2;
    bool m_isOnViewersSide = false;

    // From back to front.
    std::shared_ptr<Node> m_buffsBelow, m_hull;
    std::shared_ptr<TankBodyView> m_body;
    std::shared_ptr<CannonBase> m_cannon;
    std::shared_ptr<Node> m_buffsAbove;

    std::shared_ptr<Node> m_badge;
    std::shared_ptr<CProgressBar> m_lifeBar;
    std::shared_ptr<Label> m_name;

    std::optional<Step> m_step;
    std::deque<MoveStruct> m_moves;
    std::map<u32, Buff> m_buffs;  ///< by their rows in BuffTempletData
    Subscription m_recoil, m_flash;
};

}  // namespace kv
