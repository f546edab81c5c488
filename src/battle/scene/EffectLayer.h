#pragma once

#include <optional>

#include "battle/scene/Actors.h"

namespace kv {

struct NotifyAirDropProp;
struct NotifyUseSkill;

/// What is over as soon as it is seen: explosions, the use of skills, numbers that fly up, the plane that
/// brings supplies. Places are map pixels.
class EffectLayer : public Node {
public:
    explicit EffectLayer(const Actors& actors);

    /// A bullet hits, or a skill works, with the look of a row of BulletExhibitTableData.
    void showBlow(const BulletBlowStruct& blow);
    void showBulletDisappear(CPoint place);
    /// A tank of this look (a row of TankExhibitData) is lost. Some wrecks are thrown away from who shot.
    void showDeath(u32 exhibitId, CPoint place, std::optional<CPoint> hunter = {});

private:
    // These play once, and are gone then. Null when there is nothing to play.
    std::shared_ptr<Node> playOnce(const std::string& path, CPoint place, f64 degrees = 0);
    std::shared_ptr<Node> playOnce(std::vector<Image> pictures, CPoint place, std::optional<Point> pivot,
                                   f64 degrees = 0);
    void removeAtEnd(const std::shared_ptr<Node>& effect, Signal<>& end);
    /// Beneath the numbers.
    void put(const std::shared_ptr<Node>& effect) { addAt(effect, children().size() - 1); }

    std::shared_ptr<Node> showDeathMovie(const std::string& name, CPoint place);
    void showHalo(i32 kind, CPoint place);
    void showNumber(CPoint place, i32 change, bool isCritical);
    void listenToHits();

    void onUseSkill(const NotifyUseSkill& use);
    void showSkill(i32 exhibitId, CPoint from, CPoint to);
    void showUse(const FireUseStruct& use);
    void onAirDrop(const NotifyAirDropProp& drop);

    const Actors& m_actors;
    std::shared_ptr<Node> m_numbers = std::make_shared<Node>();  ///< explosions don't hide them
};

}  // namespace kv
