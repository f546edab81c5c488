/*
 * Keeps the four skill rows of a tank and the line with the skill points up to date, and sends the
 * request to raise a skill. TankSkillProxy owns a OneSkillProxy for each row and points them at
 * another tank through setTank(). A raise changes nothing on screen by itself: the row is redrawn
 * when the model reports SKILL_UPDATE. A lack of skill points travels upward as a signal, and the
 * panel answers it with the offer to buy some.
 */
#include "garage/TankSkillProxy.h"

#include "core/CLog.h"
#include "core/CTime.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/ResPath.h"
#include "core/ServerTimeManager.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/PendingAnswer.h"
#include "player/SkillTool.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"
#include "protocol/EconomyCodes.h"
#include "shell/SoundTool.h"

namespace kv {

namespace {

constexpr Size SKILL_ROW{586, 148};

// Takes the colour out and then darkens what is left. Only the first 15 entries are scaled; the
// others keep the values they came with.
ColourMatrix lockedLook() {
    constexpr float BRIGHTNESS = 0.62f;
    ColourMatrix look = GUITools::getRemoveColorFiler();
    for (std::size_t i = 0; i < 15; ++i)
        look[i] *= BRIGHTNESS;
    return look;
}

/// "" for a slot that is never locked.
std::string lockText(i32 slot) {
    // Slots count from 0, and the first has no lock text. Slot 0, a negative index or one above 3
    // is logged and gives an empty text.
    switch (slot) {
        case 1: return GameText::UI_TEXT_5;
        case 2: return GameText::UI_TEXT_6;
        case 3: return GameText::UI_TEXT_7;
        default: CLog::log(fmt::format("未处理的锁定技能索引：{}", slot), "OneSkillProxy"); return "";
    }
}

// Splits at each mark and drops empty pieces. Were the mark a single "|", "a||b" would give "a"
// and "b". The mark must not be empty, or from would stop advancing.
std::deque<std::string> linesOf(const std::string& text) {
    const std::string_view mark = GameText::SYMBOL_ENTER;
    std::deque<std::string> lines;
    for (std::size_t from = 0; from <= text.size();) {
        // Without a further mark, find() returns npos, which is cut down to the text's length. The
        // last piece is then taken, and from lands beyond the end and stops the loop.
        const std::size_t to = std::min(text.find(mark, from), text.size());
        if (to > from) lines.push_back(text.substr(from, to - from));
        from = to + mark.size();
    }
    return lines;
}

}  // namespace

TankSkillTipsFrame::TankSkillTipsFrame() : Layout(SKILL_ROW.width, SKILL_ROW.height) {
    // The tip lies over the neighbouring row while a finger is down, so it must not take part in
    // touches.
    setTouch(Touch::NONE);
    build({
        part<C2DImage>(ui("public/panel_blue_edge.png")).filling(),
        part<TextLabel>("")
            .as(NAMED(txtDesc))
            .at(32, 16)
            .sized(SKILL_ROW.width - 64, SKILL_ROW.height - 32)
            .set(&Label::setFontSize, 32)
            .set(&Label::setWrapping, true)
            .set(&Label::setShrinking, true)
            .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
    });
}

TankViewSkillRender::TankViewSkillRender() : Layout(SKILL_ROW.width, SKILL_ROW.height) {
    const auto text = [](double x, double y, Size size, double letters) {
        return part<TextLabel>("")
            .at(x, y)
            .sized(size.width, size.height)
            .touch(Touch::NONE)
            .set(&Label::setFontSize, letters)
            .set(&Label::setShrinking, true)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE);
    };
    // Parts marked only({UNLOCK}) or only({LOCK}) take turns when the state changes; the rest stay
    // in both. The picture and the texts ignore touches, so a press on them reaches imgBg, which
    // opens the tip. The tip sits at -148 - 12 = -160, one row's step above its own row.
    build({
        part<C2DImage>(ui("public/row.png")).as(NAMED(imgBg)).filling(),
        part<C2DImage>().as(NAMED(imgSkill)).at(18, 14).sized(120, 120).touch(Touch::NONE),
        text(160, 22, {292, 50}, 38).as(NAMED(lblSkillName)),
        text(352, 90, {100, 42}, 30)
            .as(NAMED(lblSkillLevel))
            .only({UNLOCK})
            .set(&Label::setAlign, TextAlign::RIGHT)
            .set(&Label::setColour, 0x7fe4f5),
        part<C2DImage>(ui("builtin/silver_coin.png"))
            .at(156, 80)
            .sized(48, 48)
            .touch(Touch::NONE)
            .only({UNLOCK}),
        text(210, 84, {136, 46}, 36).as(NAMED(lblNeedMoney)).only({UNLOCK}),
        part<C2DButton>(Btn_4_7)
            .as(NAMED(btnSkillUpgrade))
            .at(462, 25)
            .only({UNLOCK})
            .set(&C2DButton::setIcon, ui("icon/i15_plus.png")),
        text(160, 66, {410, 76}, 30)
            .as(NAMED(lblLockDesc))
            .only({LOCK})
            .set(&Label::setWrapping, true)
            .set(&Label::setColour, 0xbfe3f2),
        part<TankSkillTipsFrame>()
            .as(NAMED(frmTip))
            .at(0, -SKILL_ROW.height - 12)
            .set(&Node::setVisible, false),
    });
    setStates({UNLOCK, LOCK});
}

TankViewSideFrame::TankViewSideFrame() : Layout(634, 785) {
    build({
        part<C2DImage>(ui("public/card.png")).filling(),
        part<TextLabel>("")
            .as(NAMED(lblSkillPoint))
            .at(44, 692)
            .sized(330, 48)
            .set(&Label::setFontSize, 32)
            .set(&Label::setShrinking, true)
            .set(&Label::setColour, FontDefine::FONT_COLOR_WHITE),
        part<C2DButton>(Btn_4_9, GameText::CONTROL_TEXT150).as(NAMED(btnBuy)).at(386, 674),
    });
    // Rows stand 160 apart, at 24, 184, 344 and 504. The last ends at 504 + 148 = 652, clear of
    // the points label at 692.
    for (std::size_t i = 0; i < skills.size(); ++i) {
        add(skills[i] = std::make_shared<TankViewSkillRender>());
        skills[i]->setName("skill" + std::to_string(i + 1));
        skills[i]->setPosition(24, 24 + 160 * f64(i));
    }
}

// The handlers hold this, so a proxy has to stay at one address for as long as it lives; the
// std::list in TankSkillProxy grants that. row is moved from at once, so m_gains and the body use
// m_row, which is declared before m_gains.
OneSkillProxy::OneSkillProxy(std::shared_ptr<TankViewSkillRender> row, const std::string& tankUuid,
                             u32 skillId)
    : m_row(std::move(row)), m_gains(m_row, {160, 20}) {
    m_subscriptions += m_row->imgBg->on(EventType::PRESS, [this] { showTip(true); });
    // A finger can slide off the row before it lifts, so leaving the row hides the tip as well as
    // releasing does.
    for (const EventType end : {EventType::RELEASE, EventType::ROLL_OUT})
        m_subscriptions += m_row->imgBg->on(end, [this] { showTip(false); });
    m_subscriptions += m_row->btnSkillUpgrade->on(EventType::TAP, [this] { upgrade(); });
    TankInstanceModel& tanks = TankInstanceModel::getInstance();
    m_subscriptions += tanks.getMessage(TankInstanceEvent::SKILL_UPDATE,
                                        [this](const SkillUpdateStruct& update) { onRaised(update); });
    m_subscriptions += tanks.getMessage(TankInstanceEvent::LEVEL_UPDATE, [this] { refreshState(); });
    // Gold affects nothing but the colour of the price, so the full refresh isn't needed.
    m_subscriptions +=
        CharModel::getInstance().getMessage(CharEvent::GOLD_CHANGE, [this] { refreshNeedMoney(); });
    setSkill(tankUuid, skillId);
}

// The ids are stored first because refreshState() finds the tank through them. For an unknown
// skill the picture and name from before remain, and the state is refreshed all the same.
void OneSkillProxy::setSkill(const std::string& tankUuid, u32 skillId) {
    m_tankUuid = tankUuid;
    m_skillId = skillId;
    if (const auto* skill = SkillData::getTemplet(skillId)) {
        m_row->imgSkill->setSource(ResPath::SKILL_ICON_PATH + skill->szIconPath1);
        m_row->lblSkillName->setText(skill->szName);
    } else {
        CLog::log(fmt::format("无效的技能模板ID:{}", skillId), "OneSkillProxy");
    }
    refreshState();
}

void OneSkillProxy::refreshState() {
    const TankPtr shown = tank();
    if (!shown) return;
    const bool isUnlocked = SkillTool::isSkillUnlock(*shown, m_skillId);
    m_row->setState(isUnlocked ? TankViewSkillRender::UNLOCK : TankViewSkillRender::LOCK);
    m_row->imgSkill->setFilters(isUnlocked ? Filters{} : Filters{lockedLook()});
    const i32 slot = SkillTool::getSkillIndex(shown->m_tpltId, m_skillId);
    // A locked row ends here: its level, price and button belong to the other state and keep their
    // old values until the skill opens.
    if (!isUnlocked) return m_row->lblLockDesc->setText(lockText(slot));
    const u32 level = SkillTool::getSkillLevel(*shown, m_skillId);
    m_row->lblSkillLevel->setText(fmt::format("LV. {}", level));
    // The button depends on the skill's level, its slot and the tank's level. Gold and skill
    // points are checked on the tap instead, so that a shortage can be explained to the player.
    m_row->btnSkillUpgrade->setEnabled(SkillTool::canSkillUpgrade(level, slot, shown->m_level));
    refreshNeedMoney();
}

void OneSkillProxy::refreshNeedMoney() {
    const TankPtr shown = tank();
    if (!shown) return;
    const u32 price = SkillTool::getUpgradeNeedGold(*shown, m_skillId);
    m_row->lblNeedMoney->setText(fmt::to_string(price));
    m_row->lblNeedMoney->setColour(CharTool::checkCurrencyEnough(COIN_TYPE::COIN_GOLDEN, price) ? 0xffffff
                                                                                                : 0xff0000);
}

// The text is fetched at each press, so it fits the level the skill has by then. Without a tank
// the tip stays hidden, though the row's background still changes.
void OneSkillProxy::showTip(bool isShown) {
    const TankPtr shown = tank();
    if (isShown && shown)
        m_row->frmTip->txtDesc->setText(
            SkillTool::getSkillDesc(m_skillId, SkillTool::getSkillLevel(*shown, m_skillId)));
    m_row->frmTip->setVisible(isShown && shown);
    m_row->imgBg->setSource(ui(isShown ? "public/row_selected.png" : "public/row.png"));
}

// Gold is checked before skill points, so a player short of both hears about the gold first.
// Either shortage ends the attempt with nothing sent.
void OneSkillProxy::upgrade() {
    const TankPtr shown = tank();
    if (!shown) return;
    if (!CharTool::checkCurrencyEnough(COIN_TYPE::COIN_GOLDEN,
                                       SkillTool::getUpgradeNeedGold(*shown, m_skillId)))
        return CharTool::dealCashNotEnough(COIN_TYPE::COIN_GOLDEN);
    if (CharModel::getInstance().skillPoint == 0) return NO_SKILL_POINT.send();
    const i32 slot = SkillTool::getSkillIndex(shown->m_tpltId, m_skillId);
    // The request counts slots from 1, so index 0 goes out as 1. Both the update and the failure
    // message are named as answers, so a refusal ends the wait too.
    if (slot >= 0)
        sendAndWait(RequestTankSkillUp{.m_tankUuid = m_tankUuid, .m_nSlot = u32(slot) + 1},
                    {MSG_UPDATE_TANK_INSTANCE, MSG_NOTIFY_TANK_OP_FAIL});
}

// Each row hears of every raised skill, so one that belongs to another tank or slot is passed
// over. The row is refreshed before the effects start, and they play over the new level.
void OneSkillProxy::onRaised(const SkillUpdateStruct& update) {
    const TankPtr shown = tank();
    if (!shown || update.tankUuid != m_tankUuid ||
        update.skillIndex != SkillTool::getSkillIndex(shown->m_tpltId, m_skillId))
        return;
    refreshState();
    land(m_row->imgSkill, 1.4);
    if (const auto* skill = SkillData::getTemplet(m_skillId)) m_gains.show(linesOf(skill->szUpDesc));
    SoundTool::playUISoundEffect(ResPath::MP3_SKILL_UPGRADE);
}

TankSkillProxy::TankSkillProxy(std::shared_ptr<TankViewSideFrame> frame) : m_frame(std::move(frame)) {
    m_subscriptions += m_frame->btnBuy->on(EventType::TAP, [] { SkillTool::showBuySkillPointAsk(); });
    CharModel& character = CharModel::getInstance();
    for (const auto& change : {CharEvent::SKILL_POINT_UPDATE, CharEvent::SKILL_POINT_TIME_UPDATE})
        m_subscriptions += character.getMessage(change, [this] { refreshSkillPoint(); });
    // A new grade can unlock skills, so all rows check their state again. Before the first
    // setTank() the list is empty and nothing happens.
    m_subscriptions += TankInstanceModel::getInstance().getMessage(TankInstanceEvent::GRADE_UPDATE, [this] {
        for (OneSkillProxy& skill : m_skills)
            skill.refreshState();
    });
}

// The points don't depend on the tank and are refreshed even if it isn't found. In that case the
// rows keep what they showed before.
void TankSkillProxy::setTank(const std::string& tankUuid) {
    refreshSkillPoint();
    const TankPtr tank = TankInstanceModel::getInstance().getTank(tankUuid);
    const TankBaseTemplet* base = tank ? TankBaseData::getTemplet(tank->m_tpltId) : nullptr;
    if (!base) return;
    const u32 skillIds[] = {base->nSkill1, base->nSkill2, base->nSkill3, base->nSkill4};
    // On the first call the list is empty and skill equals end(). It stays there while proxies are
    // appended, because a std::list keeps its iterators valid, so all four are created. Later
    // calls walk over those four and reuse them.
    auto skill = m_skills.begin();
    for (std::size_t i = 0; i < std::size(skillIds); ++i) {
        if (skill != m_skills.end()) {
            (skill++)->setSkill(tankUuid, skillIds[i]);
            continue;
        }
        OneSkillProxy& added = m_skills.emplace_back(m_frame->skills[i], tankUuid, skillIds[i]);
        // Connected once, when the proxy is made. Doing it for a reused proxy as well would open
        // the question several times for one tap.
        m_subscriptions += added.NO_SKILL_POINT.listen([] { SkillTool::showBuySkillPointAsk(); });
    }
}

// Serves as the handler of the model's messages and as the tick of its own countdown.
void TankSkillProxy::refreshSkillPoint() {
    const CharModel& character = CharModel::getInstance();
    const u32 points = character.skillPoint;
    m_frame->btnBuy->setVisible(points == 0 && !GlobalData::isBlockFunc());
    // Taken in i64 so that a moment already past gives a negative number and doesn't wrap around.
    const i64 left =
        i64(character.skillPointRefreshUtcSecond) - ServerTimeManager::getInstance().serverUtcSecond();
    const std::string time = left > 0 ? CTime::secondToMinuteAndSecond(i32(left)) : "";
    // The timer is started only if it isn't running, since each tick comes through here again. It
    // ends once the time is up.
    if (left <= 0)
        m_countdown.end();
    else if (!m_countdown.isActive())
        m_countdown = clock().every(1000, [this] { refreshSkillPoint(); });
    m_frame->lblSkillPoint->setText(
        points == 0
            ? fill(GameText::UI_TEXT_26, {{GameText::WILDCARD_TIME, time}})
            : fill(GameText::UI_TEXT_21, {{GameText::WILDCARD_NUM_1, points},
                                          {GameText::WILDCARD_TIME, time.empty() ? "" : "(" + time + ")"}}));
}

}  // namespace kv
