/*
 * Drives the player's tank ahead of the server. move() only notes the wanted direction while a
 * step is running; tryStep() asks nextStep() for a step that has room, begins it and reports it to
 * the server, and nextMove() does so again at the end of each step. Around the tank it shows a
 * ring, an arrow for the joystick and a line of fire, each left out when its pictures are missing.
 */
#include "battle/scene/SelfTank.h"

#include <cmath>

#include "battle/model/BattleModel.h"
#include "battle/model/MapModel.h"
#include "battle/model/NpcModel.h"
#include "battle/model/TankModel.h"
#include "core/CMath.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "platform/motion/Motion.h"
#include "player/tables/MapTables.h"
#include "protocol/SceneMessages.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

namespace {

/// Blocks of the map and hard objects are in the way; other tanks aren't.
bool hasRoom(CPoint place) {
    if (!MapModel::getInstance().canMoveTo(place.x, place.y, TANK_EDGE, TANK_EDGE)) return false;
    const MapBox tank{place.x, place.y, TANK_EDGE, TANK_EDGE};
    return std::ranges::none_of(NpcModel::getInstance().npcList(), [&](const ObjInfo* object) {
        const auto* templet = NpcTempletData::getTemplet(object->m_tplId);
        // Objects without a template, and those for which obstacleOf() gives nothing, don't block.
        const auto obstacle = templet ? obstacleOf(*templet, object->m_x, object->m_y) : std::nullopt;
        return obstacle && overlap(*obstacle, tank);
    });
}

}  // namespace

SelfTank::SelfTank(const TankInfo& tank) : CTank(tank) {
    const auto& pools = ResourcesPools::instance();
    if (const Image arrow = pools.picture(ResPath::GAME_UI, "direction_arrow")) {
        m_wayArrow = std::make_shared<Picture>(arrow);
        m_wayArrow->setPivot({56, 112});
        m_wayArrow->setVisible(false);
        addAt(m_wayArrow, 0);
        // Listens only when there is an arrow, so showWay() can use m_wayArrow without asking.
        keep(
            Send::getMessage(MsgType::UPDATE_MOVE_OFFSET, [this](const CPoint& offset) { showWay(offset); }));
    }
    if (const Image ring = pools.picture(ResPath::IMG_BATTLE_TRACES, "own_ring")) {
        const auto beneath = std::make_shared<Picture>(ring);
        beneath->setPosition(-ring.size().width / 2, -ring.size().height / 2);
        // Added at the bottom after the arrow, so the ring lies beneath it.
        addAt(beneath, 0);
    }
    auto line = pools.pictures(ResPath::IMG_FIRE_PATH, "line");
    if (line.empty()) return;
    m_fireLine = std::make_shared<PictureSequence>(std::move(line));
    m_fireLine->setPivot({65, 265});
    m_fireLine->setVisible(false);
    add(m_fireLine);
}

// ---- driving

void SelfTank::move(i32 direction) {
    m_direction = direction;
    // A running step isn't interrupted: nextMove() reads the new direction when it ends.
    if (!isMoving()) tryStep();
}

void SelfTank::tryStep() {
    const i32 speed = TankModel::getInstance().selfSpeed();
    const CPoint from = place();
    // Without speed the step is empty, and beginStep(), which divides by the speed, isn't reached.
    const GridStep step = speed > 0 ? nextStep(from, m_direction, &hasRoom) : GridStep();
    if (!step) return stopTracks();
    beginStep(step, speed);
    // Sends the place where the step starts and the direction of the step that nextStep() chose,
    // not the wanted one.
    NetMsg::send(RequestMoveForward{.m_tankId = oid(),
                                    .m_start_x = static_cast<u16>(from.x),
                                    .m_start_y = static_cast<u16>(from.y),
                                    .m_direction = static_cast<u8>(step.direction),
                                    .m_sceneId = BattleModel::getInstance().sceneId});
}

void SelfTank::nextMove() {
    const CPoint here = place();
    // The next step begins before the signal goes out, so listeners find the tank already under
    // way. The place is taken beforehand, and a move() from a listener then counts for the step
    // after.
    tryStep();
    arrived.send(here);
}

// ---- fire

void SelfTank::fire(BulletFireStruct shot) {
    // The timer that starts below does nothing when it runs out; isInCoolDown() only asks whether
    // it is still running.
    CTank::fire(shot);
    // The first of several shots ends the wait for all of them.
    if (!m_coolDown.isActive()) m_coolDown = clock().after(TankModel::getInstance().selfFireRate(), [] {});
}

void SelfTank::showFireLine(i32 direction) {
    const i32 degrees = wayOf(direction).rotation;
    rotateCannon(degrees);
    if (!m_fireLine) return;
    m_fireLine->setRotation(degrees);
    m_fireLine->setVisible(true);
    // May be called again and again while aiming, so a running line isn't started anew.
    if (!m_fireLine->isPlaying()) m_fireLine->play(true);
}

void SelfTank::hideFireLine() {
    if (!m_fireLine) return;
    m_fireLine->setVisible(false);
    m_fireLine->pause();
}

/// The way that the joystick shows, from its centre: the farther the finger, the longer the arrow.
void SelfTank::showWay(CPoint offset) {
    constexpr f64 NATURAL_LENGTH = 177;
    m_wayArrow->setVisible(!offset.isZero());
    if (offset.isZero()) return m_blink.end();
    if (!m_blink.isActive()) {
        m_wayArrow->setAlpha(1);
        m_blink = play(repeat(
            inOrder({fadeTo(m_wayArrow, 0, {2, Ease::LINEAR}), fadeTo(m_wayArrow, 1, {2, Ease::LINEAR})})));
    }
    // An offset of (0, -50) gives -90 + 90 = 0, the picture unturned; (50, 0) gives 90.
    m_wayArrow->setRotation(CMath::radianToAngle(std::atan2(offset.y, offset.x)) + 90);
    // Only the length changes. An offset of 177 gives 1; one of 88.5 would give 0.5 and is held at
    // 0.7, and one of 400 is held at 2.
    m_wayArrow->setScale(1, std::clamp(std::hypot(offset.x, offset.y) / NATURAL_LENGTH, 0.7, 2.0));
}

}  // namespace kv
