#pragma once

#include <map>
#include <optional>

#include "battle/scene/FlyBulletView.h"
#include "platform/base/Subscription.h"

namespace kv {

/// The bullets in flight. The server decides what they hit: it changes their course, blows them up and takes
/// them away.
class BulletManager {
public:
    /// Bullets are drawn on this layer.
    explicit BulletManager(Node& layer);

    /// None for an id that isn't in flight.
    const FlyBulletView* getBullet(const UINT64& id) const;
    void advance(f64 seconds);

    Signal<const BulletBlowStruct&> blown;
    /// It has hit nothing.
    Signal<CPoint> disappeared;

private:
    using Bullet = std::shared_ptr<FlyBulletView>;

    void fire(const BulletFireStruct& shot);
    Bullet idleBullet();
    /// Out of the list, and ready for another shot.
    Bullet take(const UINT64& id);

    Node& m_layer;
    std::map<UINT64, Bullet> m_bullets;
    std::vector<Bullet> m_idle;  ///< hidden, but still on the layer
    Subscriptions m_subscriptions;
};

}  // namespace kv
