/*
 * A button that shows how long one skill of one tank must still wait, and passes taps on as
 * messages. setSkillId() chooses the tank and the skill, and the handlers from listen() drop what
 * concerns another tank or skill. The display is either covered or ready: showCover() and
 * showReady() switch between the two, and lifted() and use() read the state from the visibility of
 * m_cover. A skill with a cool time runs its own countdown between the messages, while one that
 * waits for points moves only when a message comes.
 */
#include "battle/hud/SkillGrid.h"

#include <algorithm>

#include "battle/BattleStructs.h"
#include "battle/model/SkillCoolManager.h"
#include "battle/model/TankModel.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/Skeleton.h"
#include "player/tables/SkillData.h"
#include "resources/cache/ResourcesPools.h"

namespace kv {

namespace {

constexpr f64 ICON_X = 13, ICON_Y = 7, ICON = 88;
constexpr Point MIDDLE{57, 51};

/// What the skill waits for in all: seconds, or points.
i32 totalOf(const SkillTemplet& skill) {
    // iCoolTime is in milliseconds and is cut to whole seconds: 12500 gives 12. A cool time of 0
    // means that the skill waits for iSp points.
    return skill.iCoolTime > 0 ? skill.iCoolTime / 1000 : skill.iSp;
}

}  // namespace

SkillGrid::SkillGrid()
    : HudButton(hudImage("button1_5")),
      m_icon(std::make_shared<Picture>()),
      m_cover(std::make_shared<Picture>()),
      m_coverPictures(ResourcesPools::instance().pictures(ResPath::GAME_UI, "cooldown")),
      m_seconds(hudNumber()),
      m_key(hudLabel()) {
    placeLine(*m_seconds, 40, {ICON_X, ICON_Y, ICON, ICON});
    // The key stands in the lower left corner of the icon: its box begins at 15, 73 and ends at
    // 95, level with the icon's lower edge.
    placeLine(*m_key, 18, {ICON_X + 2, ICON_Y + ICON - 22, 24, 22});
    m_icon->setPosition(ICON_X, ICON_Y);
    m_cover->setPosition(ICON_X, ICON_Y);
    for (const std::shared_ptr<Node>& part :
         std::initializer_list<std::shared_ptr<Node>>{m_icon, m_cover, m_seconds, m_key})
        addToFace(part);
    // Hidden until a message says otherwise, so a new button counts as ready for a tap, though
    // without the light.
    m_cover->setVisible(false);
    listen();
}

void SkillGrid::listen() {
    auto& cooling = SkillCoolManager::getInstance();
    keep(cooling.getMessage(SkillCoolEvent::BEGIN_COOL, [this](const SkillCoolStruct& cool) {
        // Without a skill, skillId() is 0 and could match a message with id 0, so m_skill is
        // checked before anything reads it.
        if (!m_skill || !isOf(cool.tankId, cool.templetId)) return;
        // Whole seconds again: 2500 ms count down from 2, and less than 1000 ms is ready at once.
        // For points, 30 of 100 leaves the cover at three tenths of its pictures.
        if (m_skill->iCoolTime > 0)
            coolDown(cool.coolMilliSecond / 1000);
        else if (cool.nowSp < m_skill->iSp)
            showCover(cool.nowSp, m_skill->iSp);
        else
            showReady();
    }));
    keep(cooling.getMessage(SkillCoolEvent::END_COOL, [this](const EndCoolStruct& end) {
        if (m_skill && isOf(end.tankId, end.skillId)) showReady();
    }));

    auto& tanks = TankModel::getInstance();
    const auto setGreyOn = [&](const Message<TankInfo>& event, bool isGrey) {
        // The handler outlives this method, so it copies isGrey and takes nothing by reference.
        keep(tanks.getMessage(event, [this, isGrey](const TankInfo& tank) {
            if (tank.m_tankObjId == m_tankId) setGrey(isGrey);
        }));
    };
    setGreyOn(TankEvent::SELF_TANK_INIT, false);
    setGreyOn(TankEvent::OTHER_TANK_ADD, false);
    setGreyOn(TankEvent::TANK_DEAD, true);
}

u32 SkillGrid::skillId() const {
    return m_skill ? m_skill->nId : 0;
}

void SkillGrid::setSkillId(const UINT64& tankId, u32 skill, i32 slot, bool isNeedCheckRange) {
    m_tankId = tankId;
    m_slot = slot;
    m_isNeedCheckRange = isNeedCheckRange;
    // Tank, slot and range check are taken over before this, so they change even where the skill
    // stays the same.
    if (m_skill && m_skill->nId == skill) return;
    m_skill = SkillData::getTemplet(skill);
    if (!m_skill) return CLog::log("找不到技能模板", "SkillGrid");
    m_icon->setImage(hudImage(CStringUtility::deleteImageSuffix(m_skill->szIconPath1)));
}

// ---- waiting

void SkillGrid::coolDown(i32 seconds) {
    if (seconds <= 0) return showReady();
    m_cooling = countDown(seconds, [this](i64 left) { left > 0 ? showLeftSeconds(i32(left)) : showReady(); });
}

void SkillGrid::showLeftSeconds(i32 seconds) {
    // With 12 seconds in all and 3 left, the cover gets part 9 of 12.
    const i32 total = totalOf(*m_skill);
    showCover(total - seconds, total);
    m_seconds->setText(std::to_string(seconds));
}

/// The first picture covers all.
void SkillGrid::showCover(i32 part, i32 whole) {
    // The member is null before the light is released, so the next showReady() builds a new one.
    GUITools::releaseChild(std::exchange(m_ready, nullptr));
    m_cover->setVisible(true);
    if (m_coverPictures.empty()) return;
    // With 20 pictures, part 9 of 12 gives picture 15. A part equal to the whole would give 20,
    // one past the end, and more seconds left than the total would give a negative number; the
    // clamp below catches both.
    const i64 last = i64(m_coverPictures.size()) - 1,
              reached = whole > 0 ? i64{part} * (last + 1) / whole : 0;
    m_cover->setImage(m_coverPictures[std::size_t(std::clamp<i64>(reached, 0, last))]);
}

void SkillGrid::showReady() {
    // The message about the end may come before the countdown reaches 0. Left running, its next
    // second would bring the cover back.
    m_cooling.end();
    m_cover->setVisible(false);
    m_seconds->setText("");
    // Both the countdown and the message can lead here for the same wait; the light that already
    // runs is kept.
    if (m_ready) return;
    const auto animation = ResourcesPools::instance().getSkeletonFactory(ResPath::ANIM_SKILL_USE_TIP);
    if (!animation) return;
    m_ready = std::make_shared<Skeleton>(animation);
    m_ready->setPosition(MIDDLE.x, MIDDLE.y);
    m_ready->setTouch(Touch::NONE);
    // A skill may become ready while its tank is lost. The light is then made but hidden, and
    // setGrey(false) shows it.
    m_ready->setVisible(!m_isGrey);
    m_ready->play(true);
    addToFace(m_ready);
}

void SkillGrid::setGrey(bool isGrey) {
    m_isGrey = isGrey;
    setFilters(isGrey ? Filters{GpuStageTool::getSaturationMatrix(-1)} : Filters{});
    if (m_ready) m_ready->setVisible(!isGrey);
}

// ---- taps

void SkillGrid::lifted(Point onStage) {
    constexpr f64 TOLERANCE = 1.5;  // a thumb slips to the right and down
    // A button 100 wide takes a lift from 0 to 150, but none to the left of it or above. Outside
    // this reach only skills with a range check are dropped; a covered button goes on to use(),
    // which shows the tip.
    const Rect reach{0, 0, width() * TOLERANCE, height() * TOLERANCE};
    if (m_cover->isVisible() || !m_isNeedCheckRange || reach.contains(toLocal(onStage))) use();
}

void SkillGrid::use() {
    if (m_cover->isVisible()) return Send::sendMessage(MsgType::SHOW_BATTLE_TIP, GameText::TIP_324);
    if (m_skill) Send::sendMessage(MsgType::SKILL_CLICK, {m_tankId, m_skill, m_slot, m_isNeedCheckRange});
}

}  // namespace kv
