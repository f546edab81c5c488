/*
 * Shows a tank and plays back the moves it is told. addToMoveList() begins a move at once or
 * queues it, advance() carries the tank along the present step on each frame, and nextMove()
 * fetches the following one, or whatever a subclass puts in its place. Body and gun share m_hull,
 * with buff effects beneath and above it, while name and life bar sit in a badge outside the tank
 * that has to follow its place, alpha and visibility by hand. The buffs in force decide on
 * transparency, on who sees the tank and on the look of speed.
 */
#include "battle/scene/TankActor.h"

#include <cmath>
#include <fmt/format.h>

#include "battle/map/ScrollTool.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleObjectTool.h"
#include "battle/model/MapModel.h"
#include "battle/scene/BulletTool.h"
#include "battle/scene/Skeletons.h"
#include "battle/tables/SkillTables.h"
#include "core/CLog.h"
#include "core/CMath.h"
#include "core/FontDefine.h"
#include "core/GUITools.h"
#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "platform/motion/Motion.h"
#include "player/tables/LookTables.h"
#include "protocol/BattleRecords.h"
#include "protocol/TankCodes.h"
#include "shell/SystemSetModel.h"

namespace kv {

namespace {

/// What a buff of the table stands before.
namespace BuffLayerDefine {
constexpr i32 TOP = 0;
}

constexpr ColourMatrix brighter(f32 by) {
    // Adds the same amount to red, green and blue through the fifth column and leaves alpha alone.
    return {1, 0, 0, 0, by, 0, 1, 0, 0, by, 0, 0, 1, 0, by, 0, 0, 0, 1, 0};
}

/// The camp's own colour is too deep to be read on grass.
Colour nameColour(i32 camp) {
    const Colour colour(CampColor::getCampColor(battle().colourCamp(camp)));
    // Goes six tenths of the way to white: 0 becomes 153, 100 becomes 193, and 255 stays.
    const auto lighter = [](u8 value) { return static_cast<u32>(value + (255 - value) * 6 / 10); };
    return lighter(colour.red) << 16 | lighter(colour.green) << 8 | lighter(colour.blue);
}

bool isFast(const BuffTemplet& buff) {
    return buff.nEffectType == BUFF_TYPE::BUT_SPEED && buff.iAspect == 1;
}

}  // namespace

TankActor::TankActor()
    : m_buffsBelow(std::make_shared<Node>()),
      m_hull(std::make_shared<Node>()),
      m_body(std::make_shared<TankBodyView>()),
      m_buffsAbove(std::make_shared<Node>()),
      m_badge(std::make_shared<Node>()) {
    setTouch(Touch::NONE);  // targets are picked by their places
    m_hull->add(m_body);
    // The order of adding is the order of drawing, from the bottom up.
    for (const auto& part : {m_buffsBelow, m_hull, m_buffsAbove})
        add(part);
    // The badge isn't a child of the tank, so it wouldn't leave the stage together with it.
    keep(on(EventType::REMOVED_FROM_STAGE, [this] { m_badge->removeFromParent(); }));
}

// ---- what makes it this tank

void TankActor::setLook(u32 exhibitId, i32 marks) {
    m_exhibitId = exhibitId;
    m_marks = marks;
    const auto* look = TankExhibitData::getTemplet(exhibitId);
    // Without a row for the exhibit the old look stays, though its id and marks are already noted.
    if (!look) return;
    if (look->nVisibleEdge > 0) m_halfVisible = static_cast<i32>(look->nVisibleEdge);
    m_body->setDisplay(look->nBodyId, look->nEngineId, marks);
    if (m_cannon && m_cannon->getCannonComponentId() == look->nCrenelId) return;
    if (m_cannon) m_hull->remove(m_cannon);
    m_cannon = CannonBase::make(look->nCrenelId, look->nBodyId, marks, isPlayerTank());
    // Joins the body in m_hull, above it, so that flash() lights up both.
    if (m_cannon) m_hull->add(m_cannon);
}

bool TankActor::isRed() const {
    return battle().colourCamp(m_marks) == CAMP_TYPE::CAMP_B;
}

void TankActor::setSide(i32 camp, bool isOnViewersSide) {
    m_camp = camp;
    m_isOnViewersSide = isOnViewersSide;
}

void TankActor::setLifeBar(std::optional<i32> camp) {
    if (m_lifeBar) m_badge->remove(m_lifeBar);
    m_lifeBar = camp ? ResTool::makeLifeBar(*camp) : nullptr;
    if (!m_lifeBar) return;
    m_lifeBar->setPosition(-43, 63);
    m_badge->add(m_lifeBar);
}

void TankActor::setName(const std::string& name, const char* font, f64 y) {
    if (!m_name) {
        m_name = std::make_shared<Label>();
        m_badge->add(m_name);
    }
    m_name->setText(name);
    m_name->setStyle({.font = font,
                      .size = 16,
                      .bold = true,
                      .colour = nameColour(m_marks),
                      .outline = 0x000000,
                      .outlineWidth = 2});
    // The text and style must be set first, as the width that centres the name depends on them.
    m_name->setPosition(-std::trunc(m_name->width() / 2), y);
}

void TankActor::showHp(i32 hp, i32 maxHp) {
    if (m_lifeBar) m_lifeBar->setProgress(hp, maxHp);
}

void TankActor::flash() {
    constexpr i64 MILLISECONDS = 100;
    // A hit during a flash doesn't prolong it.
    if (GlobalData::isLowRAMMode || m_flash.isActive()) return;
    m_hull->setFilters({brighter(FilterDefine::HIGH_LIGHT_INDENCITY)});
    m_flash = clock().after(MILLISECONDS, [this] { m_hull->setFilters({}); });
}

void TankActor::rest() {
    m_step.reset();
    m_moves.clear();
    m_direction = DirectionType::NONE;
    removeAimEffect();
    m_body->stopMoving();
    setBuffs({});
    // Ending the timer also drops its callback, so the filter has to be taken off here.
    m_flash.end();
    m_hull->setFilters({});
}

/// Where the map ends below the tank, the badge lies above it.
void TankActor::moved() {
    constexpr f64 BELOW = 98, TO_ABOVE = -160;
    const i32 end = MapModel::getInstance().mapHeight();
    // On a map 1000 high, a tank at y 902 keeps its badge at 902, as 1000 isn't beyond the end; at
    // 910 the badge goes to 750. While the height is 0 it stays at the tank's own y.
    m_badge->setPosition(x(), y() + (end > 0 && y() + BELOW > end ? TO_ABOVE : 0));
}

void TankActor::updateVisible() {
    const CPoint at = place();
    // With stealth only the side decides, wherever the tank is; otherwise the visible part of the
    // map does.
    setVisible(hasBuff(BUFF_TYPE::BUT_STEALTH)
                   ? m_isOnViewersSide
                   : ScrollTool::isInScroll(at.x, at.y, m_halfVisible, m_halfVisible));
    m_badge->setVisible(isVisible());
}

// ---- buffs

bool TankActor::hasBuff(i32 effectType) const {
    return std::ranges::any_of(m_buffs, [&](const auto& buff) {
        return buff.second.templet->nEffectType == static_cast<u32>(effectType);
    });
}

void TankActor::setBuffs(const std::vector<BuffInfo>& buffs) {
    // Each call takes away one count, so a buff that is stacked three times needs three rounds.
    while (!m_buffs.empty())
        removeBuff(m_buffs.begin()->first);
    for (const BuffInfo& buff : buffs)
        addBuff(buff.m_nBuffTpltId);
}

void TankActor::addBuff(u32 buffId) {
    const auto* templet = BuffTempletData::getTemplet(buffId);
    if (!templet) return CLog::log(fmt::format("无效的buff ID:{}", buffId), className());
    Buff& buff = m_buffs[buffId];
    // The same buff again only raises the count; effect and look belong to the first.
    if (++buff.count > 1) return;
    // Must be set before showBuffs(), which reads the template of each buff in the map.
    buff.templet = templet;
    buff.effect = makeEffect(*templet);
    if (buff.effect)
        (templet->iBuffLayer == BuffLayerDefine::TOP ? m_buffsAbove : m_buffsBelow)->add(buff.effect);
    showBuffs();
}

void TankActor::removeBuff(u32 buffId) {
    const auto found = m_buffs.find(buffId);
    // The effect goes only with the last count. An unknown id is ignored.
    if (found == m_buffs.end() || --found->second.count > 0) return;
    GUITools::releaseChild(found->second.effect);
    m_buffs.erase(found);
    showBuffs();
}

std::shared_ptr<Skeleton> TankActor::makeEffect(const BuffTemplet& buff) const {
    // Speed has no effect of its own here; showBuffs() lets the body show it.
    if (buff.szBuffAnim.empty() || isFast(buff)) return nullptr;
    // The player's setting can suppress effects, except those that the table wants kept. The buff
    // itself still counts.
    if (!SystemSetModel::getInstance().isShowSkillEffect() && !buff.isKeepBuffEffect) return nullptr;
    auto effect =
        makeSkeleton(ResPath::ANIM_BUFF_EFFECT_PATH + buff.szBuffAnim, "找不到buff动画：", className());
    if (!effect) return nullptr;
    effect->setScale(buffScale(buff));
    effect->play(true);
    return effect;
}

/// What buffs do to the look of the tank itself.
void TankActor::showBuffs() {
    // The badge is no child of the tank and needs the alpha separately.
    for (Node* part : {static_cast<Node*>(this), m_badge.get()})
        part->setAlpha(hasBuff(BUFF_TYPE::BUT_STEALTH) ? 0.5 : 1);
    updateVisible();
    const bool fast =
        std::ranges::any_of(m_buffs, [](const auto& buff) { return isFast(*buff.second.templet); });
    fast ? m_body->initSpeedBuff() : m_body->releaseSpeedBuff();
}

// ---- the way

void TankActor::addToMoveList(const MoveStruct& move) {
    // A tank that stands begins at once, so moves wait only behind a running step.
    if (!m_step) return begin(move);
    m_moves.push_back(move);
    if (m_moves.size() > mostWaitingMoves()) {
        // Too far behind to catch up by driving: everything waiting is dropped, and the tank goes
        // straight to where the newest move begins.
        m_moves.clear();
        m_step.reset();
        return begin(move);
    }
    if (m_moves.size() < 2) return;
    // Several waiting moves are driven faster to catch up: with three of them, each gets three
    // times the speed of the newest. The running step keeps its pace.
    for (MoveStruct& waiting : m_moves)
        waiting.speed = move.speed * f64(m_moves.size());
}

void TankActor::begin(const MoveStruct& move) {
    m_direction = move.direction;
    if (isDirection(move.direction) && move.speed > 0) {
        // Comes before beginStep(), which takes the present position as the start of the step.
        setPosition(move.begin.x, move.begin.y);
        beginStep(stepFrom(move.begin, move.direction), move.speed);
    } else {
        stopMoveAt(move.begin);
    }
}

void TankActor::beginStep(const GridStep& step, f64 speed) {
    m_body->setFront(step.direction);
    m_body->beginMoving();
    // The speed must be above 0, which begin() has checked: a length of 32 at speed 64 takes half
    // a second.
    const f64 seconds = lengthOfStep(step.direction) / speed;
    m_step = Step{{x(), y()}, {f64(step.end.x), f64(step.end.y)}, seconds, seconds};
}

void TankActor::advance(f64 seconds) {
    if (!m_step) return;
    // What a step leaves of a frame belongs to the next ones, so that nobody is slower where frames are few.
    // A standstill isn't made up for: all that begins now would be over at once. But who has very many steps
    // waiting, after minutes in the background, begins an eighth of them, and has soon caught up.
    const std::size_t most = std::max<std::size_t>(2, m_moves.size() / 8);
    // With 0.1 seconds left, a frame of 0.25 and steps of 0.1, this ends the running step and the
    // next one and stops halfway through the third. At most two new steps begin in a frame while
    // fewer than 24 wait; with 80 waiting it is ten.
    for (std::size_t begun = 0; m_step; ++begun) {
        const f64 spent = std::min(seconds, m_step->left);
        m_step->left -= spent;
        seconds -= spent;
        // Reaches exactly 1 when nothing is left, so the tank lands on the end of the step without
        // rounding errors adding up.
        const f64 part = 1 - m_step->left / m_step->seconds;
        const auto [from, to] = std::pair(m_step->from, m_step->to);
        setPosition(from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part);
        // At the limit a finished step stays in place with nothing left, and the next frame begins
        // by moving on from it.
        if (m_step->left > 0 || begun == most) break;
        m_step.reset();
        nextMove();
    }
    updateVisible();
}

void TankActor::nextMove() {
    if (m_moves.empty()) return begin({place()});
    // A copy, because pop_front() destroys the element.
    const MoveStruct move = m_moves.front();
    m_moves.pop_front();
    begin(move);
}

void TankActor::stopMoveAt(CPoint at) {
    // Only a running step clears the direction. begin() comes here without one, so the direction
    // that it has just noted remains.
    if (m_step) m_direction = DirectionType::NONE;
    m_step.reset();
    m_body->stopMoving();
    setPosition(at.x, at.y);
    updateVisible();
}

// ---- fire

void TankActor::rotateCannon(f64 degrees) {
    if (m_cannon) m_cannon->setRotation(degrees);
}

void TankActor::fire(BulletFireStruct shot) {
    const i32 degrees = CMath::getRotation(shot.fireX, shot.fireY, shot.destX, shot.destY);
    rotateCannon(degrees);
    shot.campType = m_marks;
    // Sent before the gun is looked at, so a tank without one still shoots.
    Send::sendMessage(MsgType::BULLET_FIRE, shot);
    if (!m_cannon) return;
    m_cannon->fire(shot.bulletExhibitId);
    // Only players' tanks recoil, and a shot during a recoil doesn't push the gun back again.
    if (!isPlayerTank() || m_recoil.isActive()) return;
    constexpr f64 DISTANCE = 10;
    // A quarter turn on from the aim points backwards: at 0 degrees the gun jumps to (0, 10), at
    // 90 to (-10, 0), and then slides back to its origin.
    const f64 back = CMath::angleToRadian(degrees + 90);
    m_cannon->setPosition(DISTANCE * std::cos(back), DISTANCE * std::sin(back));
    m_recoil = play(moveTo(m_cannon, {0, 0}, {0.3, Ease::LINEAR}));
}

u32 TankActor::getBulletExhibitId(u32 skillId) const {
    return BulletTool::exhibitOf(skillId);
}

}  // namespace kv
