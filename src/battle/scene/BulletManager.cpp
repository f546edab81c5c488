/*
 * Turns shot messages into flying bullet views and keeps them by id until the server ends them. A
 * view goes round between m_bullets and m_idle: fire takes an idle one or makes a new one, and
 * take hides it and puts it back. The signals blown and disappeared tell the owner where a bullet
 * ended.
 */
#include "battle/scene/BulletManager.h"

#include "core/CMath.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "platform/base/Whole.h"
#include "player/tables/LookTables.h"
#include "protocol/BattleMessages.h"

namespace kv {

BulletManager::BulletManager(Node& layer) : m_layer(layer) {
    m_subscriptions += Send::getMessage(MsgType::BULLET_FIRE, [this](const auto& shot) { fire(shot); });
    // The view is already hidden and idle here, but keeps its last place and rotation until it is
    // fired again. Looks that need no turning send an angle of 0.
    m_subscriptions += Send::getMessage(MsgType::NOTIFY_BULLET_BLOW, [this](const UINT64& id) {
        if (const Bullet bullet = take(id))
            blown.send({bullet->bulletExhitbitId(), whole<i32>(bullet->x()), whole<i32>(bullet->y()),
                        bullet->isNeedRotateBlowEffect() ? CMath::angleToRadian(bullet->rotation()) : 0});
    });
    m_subscriptions += Send::getMessage(MsgType::NOTIFY_BULLET_REMOVE, [this](const UINT64& id) {
        if (const Bullet bullet = take(id))
            disappeared.send({whole<i32>(bullet->x()), whole<i32>(bullet->y())});
    });
    m_subscriptions += NetMsg::on<UpdateBulletOrbit>([this](const UpdateBulletOrbit& course) {
        const auto found = m_bullets.find(course.m_bullteId);
        if (found == m_bullets.end()) return;
        // A new course changes the path alone; whether the bullet goes at its end stays as the
        // shot set it.
        found->second->fly({course.m_startX, course.m_startY}, {course.m_destX, course.m_destY},
                           found->second->isRemoveWhenFlyEnd());
    });
}

// The pointer is to a view that is used again: once the bullet is taken, the same object may fly
// under another id.
const FlyBulletView* BulletManager::getBullet(const UINT64& id) const {
    const auto found = m_bullets.find(id);
    return found == m_bullets.end() ? nullptr : found->second.get();
}

void BulletManager::advance(f64 seconds) {
    for (const auto& [id, bullet] : m_bullets)
        bullet->advance(seconds);
}

void BulletManager::fire(const BulletFireStruct& shot) {
    if (!BulletExhibitTableData::getTemplet(shot.bulletExhibitId)) return;
    take(shot.bulletId);  // an id that comes again is a new bullet
    const Bullet bullet = idleBullet();
    bullet->initBullet(shot.bulletExhibitId, shot.bulletSpeed, shot.campType);
    bullet->fly({shot.fireX, shot.fireY}, {shot.destX, shot.destY}, shot.isRemoveWhenFlyEnd);
    m_bullets[shot.bulletId] = bullet;
}

// Views are made only when none is idle, so their number settles at the most bullets that were in
// flight at once.
BulletManager::Bullet BulletManager::idleBullet() {
    if (m_idle.empty()) {
        const auto bullet = std::make_shared<FlyBulletView>();
        m_layer.add(bullet);
        return bullet;
    }
    const Bullet bullet = m_idle.back();
    m_idle.pop_back();
    return bullet;
}

BulletManager::Bullet BulletManager::take(const UINT64& id) {
    const auto found = m_bullets.find(id);
    if (found == m_bullets.end()) return nullptr;
    const Bullet bullet = found->second;
    m_bullets.erase(found);
    bullet->setVisible(false);
    m_idle.push_back(bullet);
    return bullet;
}

}  // namespace kv
