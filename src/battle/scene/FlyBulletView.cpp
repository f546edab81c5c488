/*
 * Flies one bullet along a straight line and picks its picture for each moment. initBullet() loads
 * the pictures, fly() sets the way and starts it from 0, and advance() moves it on by the elapsed
 * seconds. Two measures drive this: m_flown gives the place, and m_age, which runs on after
 * arrival, gives the frames of trails and of pictures that go round.
 */
#include "battle/scene/FlyBulletView.h"

#include <cmath>
#include <fmt/format.h>

#include "battle/map/ScrollTool.h"
#include "battle/model/BattleModel.h"
#include "core/CLog.h"
#include "core/CMath.h"
#include "core/ResPath.h"
#include "platform/base/Whole.h"
#include "platform/display/Canvas.h"
#include "player/tables/LookTables.h"
#include "protocol/BattleCodes.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

namespace {

constexpr f64 PICTURES_PER_SECOND = 12;

/// What becomes of the pictures of a bullet that has several.
namespace BulletLoopType {
constexpr u32 ONCE = 0;  // they follow the flight
constexpr u32 ALWAYS = 1;
}  // namespace BulletLoopType

const std::string& tailOf(const BulletExhibitTemplete& look, i32 camp) {
    const i32 colours = battle().colourCamp(camp);
    if (colours == CAMP_TYPE::CAMP_A) return look.szRedTails;
    return colours == CAMP_TYPE::CAMP_B ? look.szBlueTails : look.szNoneTails;
}

// The list must not be empty, as its size is the divisor. With 4 pictures, 0.5 seconds gives 6,
// and 6 % 4 shows picture 2.
const Image& atTime(const std::vector<Image>& pictures, f64 seconds) {
    return pictures[static_cast<std::size_t>(seconds * PICTURES_PER_SECOND) % pictures.size()];
}

}  // namespace

FlyBulletView::FlyBulletView() {
    setTouch(Touch::NONE);
}

void FlyBulletView::initBullet(u32 exhibitId, i32 speed, i32 camp) {
    m_speed = speed;
    // The speed is taken before this test, because the same look can come back with another speed;
    // its pictures are then kept.
    if (exhibitId == m_exhibitId && camp == m_camp) return;
    m_exhibitId = exhibitId;
    m_camp = camp;
    takePictures();
}

void FlyBulletView::takePictures() {
    // Cleared first, so that a look that can't be loaded draws nothing instead of the last bullet.
    m_pictures.clear();
    m_tail.clear();
    const auto* look = BulletExhibitTableData::getTemplet(m_exhibitId);
    const auto sheet = ResourcesPools::instance().getTextureAtlas(ResPath::IMG_BULLET_PATH);
    if (!look || !sheet || look->szBulletImage.empty()) return;
    m_goesRound = look->nBulletImageFrame > 1 && look->nBulletLoopType == BulletLoopType::ALWAYS;
    if (look->nBulletImageFrame > 1)
        m_pictures = sheet->pictures(look->szBulletImage);
    else if (const Image picture = sheet->picture(look->szBulletImage))
        m_pictures = {picture};
    if (m_pictures.empty()) return CLog::log("获取子弹纹理失败：" + look->szBulletImage, className());

    const std::string& tail = tailOf(*look, m_camp);
    if (m_pictures.size() > 1 || tail.empty()) return;
    m_tail = sheet->pictures(tail);
    if (m_tail.empty()) CLog::log("找不到子弹拖尾资源" + tail, className());
}

void FlyBulletView::fly(CPoint from, CPoint to, bool isRemoveWhenFlyEnd) {
    m_from = from;
    m_to = to;
    m_isRemoveWhenFlyEnd = isRemoveWhenFlyEnd;
    m_flown = m_age = 0;
    setRotation(CMath::getRotation(from.x, from.y, to.x, to.y));
    setPosition(from.x, from.y);
    setVisible(ScrollTool::isInScroll(from.x, from.y));
}

void FlyBulletView::advance(f64 seconds) {
    m_age += seconds;
    if (m_flown < 1) {
        // At 300 pixels a second over 600 pixels, a step of 0.04 seconds adds 12 / 600 = 0.02. A
        // way shorter than 1 pixel counts as flown at once, which also keeps the division away
        // from 0; a negative speed counts as 0.
        const f64 length = std::trunc(CMath::getDistance(m_from.x, m_from.y, m_to.x, m_to.y));
        // Without a speed it stays at its start until the server takes it away.
        if (length < 1)
            m_flown = 1;
        else
            m_flown = std::min(1.0, m_flown + std::max(m_speed, 0) * seconds / length);
        setPosition(m_from.x + (m_to.x - m_from.x) * m_flown, m_from.y + (m_to.y - m_from.y) * m_flown);
    }
    const bool isOver = m_flown >= 1 && m_isRemoveWhenFlyEnd;
    setVisible(!isOver && ScrollTool::isInScroll(whole<i32>(x()), whole<i32>(y())));
    if (isVisible() && m_pictures.size() + m_tail.size() > 1) repaint();
}

bool FlyBulletView::isNeedRotateBlowEffect() const {
    const auto* look = BulletExhibitTableData::getTemplet(m_exhibitId);
    return look && look->isRotateBlow && m_pictures.size() <= 1;
}

const Image& FlyBulletView::pictureNow() const {
    if (m_goesRound) return atTime(m_pictures, m_age);
    // Of 5 pictures, half the way gives 0.5 * 4 = 2, and the last one comes only at the very end.
    // The list must not be empty: paint() checks that before it asks.
    return m_pictures[static_cast<std::size_t>(m_flown * f64(m_pictures.size() - 1))];
}

void FlyBulletView::paint(Canvas& canvas) {
    if (m_pictures.empty()) return;
    const Image& bullet = pictureNow();
    const auto [width, height] = bullet.size();
    // The origin is the bullet's centre. The trail hangs from its lower edge and turns with it, by
    // the rotation set in fly().
    if (!m_tail.empty()) {
        const Image& tail = atTime(m_tail, m_age);
        canvas.draw(tail, {-tail.size().width / 2, height / 2, tail.size().width, tail.size().height});
    }
    canvas.draw(bullet, {-width / 2, -height / 2, width, height});
}

Rect FlyBulletView::paintedExtent() const {
    if (m_pictures.empty()) return {};
    const auto [width, height] = m_pictures.front().size();
    const Size tail = m_tail.empty() ? Size{} : m_tail.front().size();
    const f64 widest = std::max(width, tail.width);
    return {-widest / 2, -height / 2, widest, height + tail.height};
}

}  // namespace kv
