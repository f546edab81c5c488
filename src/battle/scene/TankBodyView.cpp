/*
 * Shows a hull and its engine at any angle with pictures for only eight. `setFront` animates the
 * angle, and `face` splits it into the nearest picture and a small rotation of the node that holds
 * both parts. `setDisplay` swaps the parts, and puts an icon in place of a hull that can't be
 * shown. What plays depends on `m_isMoving` and `m_tracksAlwaysRun`, which are kept here so that
 * parts added later join in.
 */
#include "battle/scene/TankBodyView.h"

#include <cmath>

#include "battle/map/Directions.h"
#include "battle/scene/TankArt.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/ResPath.h"
#include "platform/display/Shapes.h"
#include "platform/motion/Motion.h"
#include "player/tables/LookTables.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

namespace {
constexpr f64 TURN_SECONDS = 0.4;
constexpr f64 ENGINE_RATE = GameDefine::TOTAL_FRAME / 2.0;

/// How fast the tracks run: the table counts frames for each picture.
f64 trackRate(const TankComponentExhibitTemplet& body) {
    // A table value below 1 counts as 1, which keeps the divisor above zero. With 3 each picture
    // stays for three frames.
    return GameDefine::TOTAL_FRAME / f64(std::max(body.iReuseF, 1));
}
}  // namespace

TankBodyView::TankBodyView() : m_hull(std::make_shared<Node>()) {
    setTouch(Touch::NONE);
    add(m_hull);
}

i32 TankBodyView::gridWidth() const {
    const auto* body = TankComponentExhibitData::getTemplet(m_bodyId);
    return body ? body->iGridWidth : 0;
}

void TankBodyView::setDisplay(u32 bodyId, u32 engineId, i32 camp) {
    m_camp = camp;
    using Art = TankComponentExhibitResModel;
    if (std::exchange(m_bodyId, bodyId) != bodyId) {
        if (const auto* body = TankComponentExhibitData::getTemplet(bodyId)) {
            m_turnsAtOnce = body->iReuseD == 1;
            m_tracksAlwaysRun = body->iReuseE == 1;
            show(m_body, bodyId, Art::getBodyImageList(bodyId, m_facing, camp), trackRate(*body));
        } else {
            // Id 0 or an unknown row takes the hull away.
            show(m_body, 0, {}, 0);
        }
        // The new sequence has not been started yet, so a tank that is already driving must set it
        // going.
        if (m_isMoving || m_tracksAlwaysRun) beginMoving();
        // `show` keeps an older hull when pictures are missing, so the icon is needed only if
        // there was none.
        if (bodyId != 0 && !m_body) showStandIn();
        if (m_engine) m_hull->add(m_engine);  // stays on top
    }
    if (std::exchange(m_engineId, engineId) != engineId) {
        auto pictures = engineId ? Art::getEngineImage(engineId, m_facing, bodyId) : std::vector<Image>();
        show(m_engine, engineId, std::move(pictures), ENGINE_RATE);
        if (m_engine) m_engine->play(true);
    }
}

/// Without pictures the part that was shown before stays.
void TankBodyView::show(Part& part, u32 componentId, std::vector<Image> pictures, f64 perSecond) {
    // This comes before the old part is released, and it also guards the table access below: the
    // lists are empty when the row doesn't exist.
    if (componentId != 0 && pictures.empty()) return;
    GUITools::releaseChild(std::exchange(part, nullptr));
    if (componentId == 0) return;
    const auto& component = *TankComponentExhibitData::getTemplet(componentId);
    part = std::make_shared<PictureSequence>(std::move(pictures), perSecond);
    // The address tells whether the hull is being replaced; only a real hull ends the need for the
    // icon.
    if (&part == &m_body) remove(std::exchange(m_standIn, nullptr));
    part->setPosition(component.iOffsetX, component.iOffsetY);
    m_hull->add(part);
}

/// Its icon, or that of any tank: all battles have them, and nobody is invisible.
void TankBodyView::showStandIn() {
    const auto* body = TankComponentExhibitData::getTemplet(m_bodyId);
    if (m_standIn || !body) return;
    const ResourcesPools& pools = ResourcesPools::instance();
    auto tanks =
        pools.pictures(ResPath::IMG_TANK_ICON, CStringUtility::deleteImageSuffix(body->szAvatarImage1));
    if (tanks.empty()) tanks = pools.pictures(ResPath::IMG_TANK_ICON);
    if (tanks.empty()) return;
    const Size size = tanks.front().size();
    m_standIn = std::make_shared<Picture>(tanks.front());
    m_standIn->setName("standIn");
    m_standIn->setPivot({size.width / 2, size.height / 2});
    // Makes the icon as wide as the hull: a picture 100 wide for a grid width of 60 is scaled to
    // 0.6.
    m_standIn->setScale(body->iGridWidth / size.width);
    m_standIn->setRotation(m_facing);
    // It hangs beside `m_hull`, not in it, because it has one picture for all directions and must
    // take the full angle.
    add(m_standIn);
}

void TankBodyView::face(f64 degrees) {
    using Art = TankComponentExhibitResModel;
    m_facing = degrees;
    // The picture already shows the nearest multiple of 45, so only the rest is turned. At 100
    // degrees that is the picture for 90 and a rotation of 10.
    m_hull->setRotation(degrees - 45.0 * std::lround(degrees / 45));
    if (m_speed) m_speed->parent()->setRotation(degrees);
    if (m_standIn) m_standIn->setRotation(degrees);

    const i32 direction = Art::directionIndex(degrees);
    // A turn calls this for each of its steps; pictures are looked up only when the nearest
    // direction changes.
    if (direction == std::exchange(m_shownDirection, direction)) return;
    const auto change = [](const Part& part, std::vector<Image> pictures) {
        if (!pictures.empty()) part->setPictures(std::move(pictures));
    };
    if (m_body) change(m_body, Art::getBodyImageList(m_bodyId, degrees, m_camp));
    if (m_engine) change(m_engine, Art::getEngineImage(m_engineId, degrees, m_bodyId));
}

void TankBodyView::setFront(i32 direction) {
    if (!isDirection(direction)) return;
    // The remainder picks the shorter way: from 270 to 0 it gives 90, so the target is 360.
    // `m_facing` may therefore leave the range from 0 to 360.
    const f64 target = m_facing + std::remainder(wayOf(direction).rotation - m_facing, 360);
    // A turn still running would go on writing `m_facing`. The next one starts from the angle
    // reached so far.
    m_turn.end();
    if (target == m_facing) return;
    if (m_turnsAtOnce) return face(target);
    m_turn = play(change(m_facing, target, {TURN_SECONDS, Ease::CUBIC_OUT}, [this](f64 now) { face(now); }));
}

void TankBodyView::beginMoving() {
    m_isMoving = true;
    if (m_body && !m_body->isPlaying()) m_body->play(true);
    if (!m_speed) return;
    m_speed->setVisible(true);
    if (!m_speed->isPlaying()) m_speed->play(true);
}

void TankBodyView::stopMoving() {
    m_isMoving = false;
    if (m_body && !m_tracksAlwaysRun) m_body->pause();
    if (!m_speed) return;
    m_speed->setVisible(false);
    m_speed->pause();
}

void TankBodyView::initSpeedBuff() {
    if (m_speed) return;
    auto pictures = ResourcesPools::instance().pictures(ResPath::SPRITESHEET_SPEED_BUFF, "jiasu");
    if (pictures.empty()) return CLog::log("找不到加速buff", className());
    m_speed = std::make_shared<PictureSequence>(std::move(pictures), GameDefine::TOTAL_FRAME);
    m_speed->setPosition(-75, -75);
    m_speed->setVisible(false);
    // This node takes the facing, while the sequence keeps its fixed offset inside it. `face` and
    // `releaseSpeedBuff` reach it as the parent of `m_speed`.
    const auto turned = std::make_shared<Node>();
    turned->add(m_speed);
    turned->setRotation(m_facing);
    add(turned);
    if (m_isMoving) beginMoving();
}

void TankBodyView::releaseSpeedBuff() {
    if (!m_speed) return;
    m_speed->release();
    // The outer node has to go too, and `m_speed` is needed to find it, so the pointer is cleared
    // last.
    remove(m_speed->parent()->shared_from_this());
    m_speed.reset();
}

}  // namespace kv
