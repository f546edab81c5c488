/*
 * Assembles the layer over the battlefield according to the room type, lays it out in stage pixels
 * and keeps it current through messages. The constructor adds the parts before it places them,
 * because placing uses nodes that adding creates; each later change of the stage size lays them
 * out again from fresh sizes. Parts that a room doesn't have stay null, and the later code tests
 * for that instead of asking for the room again.
 */
#include "battle/hud/BattleUiView.h"

#include <algorithm>
#include <fmt/format.h>

#include "battle/BattleTool.h"
#include "battle/control/Joystick.h"
#include "battle/hud/BattleDialogProxy.h"
#include "battle/hud/BattleReliveUi.h"
#include "battle/hud/BattleTankIcon.h"
#include "battle/hud/BattleUiMode.h"
#include "battle/hud/SkillGrid.h"
#include "battle/map/RoomKinds.h"
#include "battle/model/BattleModel.h"
#include "battle/model/BattleSkillModel.h"
#include "battle/model/TankModel.h"
#include "core/CLog.h"
#include "core/CPoint.h"
#include "core/CStringUtility.h"
#include "core/FrameManager.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Send.h"
#include "platform/base/Whole.h"
#include "platform/display/Stage.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "player/tables/GuideTables.h"
#include "player/tables/TankTables.h"
#include "shell/SystemSetModel.h"

namespace kv {

using namespace ROOM_TYPE;

namespace {

i32 roomType() {
    return BattleModel::getInstance().roomType;
}
/// The first lesson can't be left.
bool isLesson() {
    return roomType() == ROOM_TYRO_PVE;
}
// Decides only whether skill buttons show their key. The keys themselves are heard on every
// platform.
bool hasKeyboard() {
    return !CCapabilities::isIos() && !CCapabilities::isAndroid();
}

}  // namespace

BattleUiView::BattleUiView() {
    setTouch(Touch::CHILDREN);
    m_skills->setTouch(Touch::CHILDREN);
    addParts();
    place();
    keep(Define::resized.listen([this] { place(); }));
    hearKeys();

    auto& tanks = TankModel::getInstance();
    // The own tank may not be known yet when the parts are added. The buttons are then left out,
    // and these messages make up for it.
    keep(tanks.getMessage(TankEvent::SELF_TANK_INIT, [this] { refreshSkillIcon(); }));
    keep(tanks.getMessage(TankEvent::OTHER_TANK_ADD, [this] {
        refreshSkillIcon();
        refreshTankIcon();
    }));
    keep(Send::getMessage(MsgType::OPEN_GUIDE_TIP,
                          [this](const QuestGuideTemplet& guide) { onOpenGuideTip(guide); }));
    // Whichever of the two sources reports first ends both subscriptions, so this runs for the
    // first touch alone.
    const auto firstTouch = [this] {
        m_hasTouched = true;
        closeGuide();
        m_firstTouch.endAll();
    };
    m_firstTouch += on(EventType::TOUCH_END, firstTouch);
    m_firstTouch += Send::getMessage(MsgType::MAP_MOUSE_DOWN, firstTouch);
}

void BattleUiView::release() {
    Node::release();
    m_keys.end();
    m_timeExitCheck.end();
    m_tipClearing.end();
    m_firstTouch.endAll();
    // Walks a copy, so that the loop stays valid even if releasing a child takes it out of the
    // list.
    for (const auto& part : std::vector(children()))
        GUITools::releaseChild(part);
}

/// From back to front.
void BattleUiView::addParts() {
    // Parts added this way are also placed and told to make way through m_parts. Null is skipped,
    // as some battles have no mode.
    const auto addPart = [this](const std::shared_ptr<HudPart>& part) {
        if (!part) return;
        m_parts.push_back(part);
        add(part);
    };
    const bool isDriven = !isAutomatic(roomType());
    if (isDriven) {
        addJoystick();
        // Buttons go into this container, so one that is created late still lies behind the parts
        // added after it.
        add(m_skills);
        refreshSkillIcon();
        addPart(std::make_shared<BattleLifeUi>());
    }
    refreshTankIcon();
    addPing();
    // Made before the dialogue, which has to be told whether there is a mode, but added last so
    // that it lies in front.
    const std::shared_ptr<HudPart> mode = BattleUiModeManager::make();
    addPart(std::make_shared<BattleDialogProxy>(mode != nullptr));
    if (isDriven) {
        addPart(m_relive = std::make_shared<BattleReliveUi>());
        m_txtBattleTip = hudLabel(0xff0000, 0x200000);
        m_txtBattleTip->setName("txtBattleTip");
        add(m_txtBattleTip);
        constexpr i64 SHOW_BATTLE_TIP_TIME = 1000;
        keep(Send::getMessage(MsgType::SHOW_BATTLE_TIP, [this](const std::string& text) {
            showBattleTip(text, SHOW_BATTLE_TIP_TIME);
        }));
        if (!isLesson()) addExit();
    }
    addPart(mode);
}

void BattleUiView::place() {
    m_sizes = HudSizes::now();
    const auto& [width, height, design, scale, skills, letters, line] = m_sizes;
    setSize(width, height);
    for (const auto& part : m_parts)
        part->placeOn(m_sizes);
    if (m_joystick) putJoystickHome();
    for (std::size_t i = 0; i < SKILLS; ++i)
        placeSkill(i);
    placeTankIcons();
    if (m_btnExit) {
        m_btnExit->setScale(scale);
        m_btnExit->setPosition(width - 70 * scale, 0);
    }
    // Half the stage wide and centred: a width of 1280 gives a box of 640 that starts at 320.
    const f64 tipWidth = std::trunc(width / 2);
    if (m_txtBattleTip)
        placeLine(*m_txtBattleTip, letters,
                  {(width - tipWidth) / 2, tipMiddle() - line / 2.0, tipWidth, f64(line)});
    placeLine(*m_ping, 15, {width - 40, height - 25, 40, 25});
}

/// Below a tank in the middle of the stage, and below what is offered when it is lost.
f64 BattleUiView::tipMiddle() const {
    return m_sizes.height * 0.7;
}

void BattleUiView::makeWayFor(const Rect& tank, f64 seconds) {
    for (const auto& part : m_parts)
        part->makeWayFor(tank, seconds);
    // Fades the container, because the joystick's own alpha already tells rest, tapping and
    // steering apart.
    if (m_joystick) makeWay(*m_wheel, covers(*m_wheel, tank), seconds);
    if (m_txtBattleTip) {
        const f64 half = m_sizes.lineHeight / 2.0, middle = tipMiddle();
        // Compares heights only, wherever the tank is across the stage. With a line of 62 around a
        // middle of 700, the tip spans 669 to 731. A tank from 680 to 760 overlaps it, so the
        // middle moves to 680 - 31 = 649 and the tip ends where the tank begins.
        const bool isInTheWay = tank.y < middle + half && tank.y + tank.height > middle - half;
        m_txtBattleTip->setY(isInTheWay ? tank.y - half : middle);
    }
    for (const auto& button : m_arrSkillGrid)
        if (button) makeWay(*button, covers(*button, tank), seconds);
    if (m_btnExit) makeWay(*m_btnExit, covers(*m_btnExit, tank), seconds);
}

// ---- keys

void BattleUiView::hearKeys() {
    // The stage can only be listened to once this node is on it.
    keep(on(EventType::ADDED_TO_STAGE, [this] {
        m_keys = stage()->on(EventType::KEY_DOWN, [this](Event& key) {
            if (!stage()->typingPlace()) onKey(key);
        });
    }));
}

void BattleUiView::onKey(const Event& key) {
    if (key.key == Key::ENTER && m_relive) return m_relive->buyLife();
    if (key.key != Key::CHARACTER || key.text.size() != 1) return;
    // '1' gives place 0 and '4' gives 3. A character below '1' wraps round to a huge unsigned
    // number, so the single comparison with SKILLS rejects both sides.
    const std::size_t place = std::size_t(key.text.front()) - '1';
    if (place < SKILLS && m_arrSkillGrid[place]) m_arrSkillGrid[place]->use();
}

// ---- the joystick

void BattleUiView::addJoystick() {
    // Governs the joystick at rest only; a finger that steers makes it visible in any case.
    m_isShowJoystick = SystemSetModel::getInstance().isShowJoystick() && !isLesson();
    m_joystick = std::make_shared<Joystick>(0, 0);
    m_joystick->setName("joystick");
    m_wheel->setTouch(Touch::NONE);
    m_wheel->add(m_joystick);
    add(m_wheel);
    constexpr f64 FAINT = 0.25, STEERING = 1;  // who only taps wants to see what is there
    keep(Send::getMessage(MsgType::SHOW_JOYSTICK, [this](const CPoint& centre) {
        m_joystick->setPosition(centre.x, centre.y);
        m_joystick->setVisible(true);
        // This message also comes while the joystick is being pulled along. One that is already
        // steering has full alpha and must not turn faint again.
        if (m_joystick->alpha() < STEERING) m_joystick->setAlpha(FAINT);
    }));
    keep(Send::getMessage(MsgType::HIDE_JOYSTICK, [this] { putJoystickHome(); }));
    keep(Send::getMessage(MsgType::UPDATE_MOVE_OFFSET, [this](const CPoint& offset) {
        m_joystick->setStickPos(offset.x, offset.y);
        // A zero offset only centres the stick. The alpha is left to putJoystickHome, which the
        // hide message calls.
        if (!offset.isZero()) m_joystick->setAlpha(STEERING);
    }));
}

void BattleUiView::putJoystickHome() {
    constexpr f64 JOY_OFFSET = 120, AT_REST = 0.55;
    m_joystick->setScale(m_sizes.scale);
    m_joystick->setPosition(JOY_OFFSET * m_sizes.scale, m_sizes.height - JOY_OFFSET * m_sizes.scale);
    m_joystick->setVisible(m_isShowJoystick);
    m_joystick->setAlpha(AT_REST);
}

// ---- skills

void BattleUiView::refreshSkillIcon() {
    const TankInfo* self = TankModel::getInstance().getSelfTankInfo();
    if (!self || !SystemSetModel::getInstance().isShowSkillIcon()) return;
    const BattleSkillModel& skills = BattleSkillModel::getInstance();
    showSkill(0, self->m_tankObjId, skills.getSkill(SKILL_SLOT::SSLOT_TRAIT), true);
    showSkill(1, self->m_tankObjId, skills.getSkill(SKILL_SLOT::SSLOT_STUNT), true);
    if (roomType() != ROOM_PVE) return;
    std::size_t place = 2;
    for (const TankInfo* tank : TankModel::getInstance().getAllTankInfo()) {
        const auto* slots = skills.getOtherTankSkillList(tank->m_tankObjId);
        // A tank without a skill list takes up no place, and the check of the place keeps
        // showSkill within the array.
        if (!slots || tank->m_tankObjId == self->m_tankObjId || place >= SKILLS) continue;
        const auto stunt = slots->find(SKILL_SLOT::SSLOT_STUNT);
        // A tank that has a list but no stunt still uses up its place. If the first helper lacks
        // one, the second helper's skill appears at place 3, under key 4.
        showSkill(place++, tank->m_tankObjId, stunt == slots->end() ? nullptr : &stunt->second, false);
    }
}

/// Without a skill, the button stays as it was.
void BattleUiView::showSkill(std::size_t place, const UINT64& tankId, const PropsInfo* skill,
                             bool isNeedCheckRange) {
    if (!skill) return;
    auto& button = m_arrSkillGrid[place];
    const bool isNew = !button;
    if (isNew) {
        button = std::make_shared<SkillGrid>();
        button->setName(fmt::format("skill{}", place));
        // Has to agree with onKey, which turns the character back into the place.
        if (hasKeyboard()) button->setKey(std::to_string(place + 1));
    }
    button->setSkillId(tankId, skill->nPropsId, skill->bSlotno, isNeedCheckRange);
    // An existing button only changes its skill. A new one is placed here, since place() may not
    // run again before the stage is resized.
    if (!isNew) return;
    m_skills->add(button);
    placeSkill(place);
}

void BattleUiView::placeSkill(std::size_t place) {
    // One offset from the middle for each place, so the list must be as long as SKILLS. At a skill
    // scale of 1.5 on 1920 by 1080, x is 1755 and the buttons stand at y 210, 375, 540 and 705.
    constexpr f64 SKILL_GRID_Y_OFFSET_LIST[] = {-220, -110, 0, 110}, FROM_RIGHT = 110;
    const auto& button = m_arrSkillGrid[place];
    if (!button) return;
    button->setScale(m_sizes.skills);
    button->setPosition(m_sizes.width - FROM_RIGHT * m_sizes.skills,
                        m_sizes.height / 2 + SKILL_GRID_Y_OFFSET_LIST[place] * m_sizes.skills);
}

// ---- tanks that fight by themselves

void BattleUiView::refreshTankIcon() {
    if (roomType() != ROOM_EXPEDITION) return;
    auto tanks = TankModel::getInstance().getTankInfoList(CAMP_TYPE::CAMP_A);
    // Highest sort value first. A tank without a template counts as -1, and equal tanks keep the
    // order of the list, so icons don't swap between refreshes for no reason.
    std::ranges::stable_sort(tanks, std::greater(), [](const TankInfo* tank) {
        const TankBaseTemplet* base = TankBaseData::getTemplet(tank->m_tpltId);
        return base ? i64{base->nSortVal} : -1;
    });
    for (std::size_t i = 0; i < tanks.size(); ++i) {
        // Icons are used again for whichever tank now has that rank; a new one is made only when
        // the row is too short.
        if (i == m_arrTankIcon.size()) {
            m_arrTankIcon.push_back(std::make_shared<BattleTankIcon>());
            m_arrTankIcon.back()->setName(fmt::format("tankIcon{}", i));
            add(m_arrTankIcon.back());
        }
        m_arrTankIcon[i]->setTank(*tanks[i]);
    }
    placeTankIcons();
}

void BattleUiView::placeTankIcons() {
    constexpr f64 TANK_ICON_WIDTH = 120, FROM_BOTTOM = 140;
    // Centres the row on whole pixels. Three icons at scale 1 on a width of 1280 take 360, so they
    // start at 460, 580 and 700.
    const f64 width = std::trunc(TANK_ICON_WIDTH * m_sizes.scale),
              left = std::trunc((m_sizes.width - width * f64(m_arrTankIcon.size())) / 2);
    for (std::size_t i = 0; i < m_arrTankIcon.size(); ++i) {
        m_arrTankIcon[i]->setScale(m_sizes.scale);
        m_arrTankIcon[i]->setPosition(left + f64(i) * width, m_sizes.height - FROM_BOTTOM * m_sizes.scale);
    }
}

// ---- leaving

void BattleUiView::addExit() {
    const Image face = hudImage("button1_6");
    // Without the image the back key isn't heard either, as its subscription comes further down.
    if (!face) return;
    m_btnExit = std::make_shared<HudButton>(face);
    m_btnExit->setName("btnExit");
    const auto sign = std::make_shared<Picture>(hudImage("i1_off"));
    sign->setPosition(12, 12);
    m_btnExit->addToFace(sign);
    add(m_btnExit);
    keep(m_btnExit->tap.listen([this] { exitBattleCheck(); }));
    keep(Send::getMessage(MsgType::COMMOM_KEYDOWN_BACK, [this] { exitBattleCheck(); }));
}

void BattleUiView::exitBattleCheck() {
    constexpr i64 EXIT_ASK_TIME = 3000;
    // Leaving takes two presses within EXIT_ASK_TIME. Presses at 0 and 2 seconds leave; at 0 and 4
    // seconds both merely ask, because the timer has cleared the flag in between. The tip stays
    // for the same time.
    if (m_isSecondExit) return BattleTool::reqExitBattle();
    m_isSecondExit = true;
    showBattleTip(GameText::TIP_404, EXIT_ASK_TIME);
    m_timeExitCheck = clock().after(EXIT_ASK_TIME, [this] { m_isSecondExit = false; });
}

// Needs the tip's label. Both callers are set up in addParts after it has been created.
void BattleUiView::showBattleTip(const std::string& text, i64 milliseconds) {
    m_txtBattleTip->setText(text);
    m_tipClearing = TimeManager::getInstance().add(
        [this] {
            m_txtBattleTip->setText("");
            // The time manager calls repeatedly, which the ping relies on, so a single clearing
            // has to end itself.
            m_tipClearing.end();
        },
        milliseconds);
}

void BattleUiView::addPing() {
    m_ping = hudLabel(0x000000, {0xffffff, 0.6});
    m_ping->setName("lblPing");
    add(m_ping);
    keep(TimeManager::getInstance().add(
        [this] { m_ping->setText(fmt::to_string(CharModel::getInstance().ping)); }, 1000));
}

// ---- what a quest points out

void BattleUiView::onOpenGuideTip(const QuestGuideTemplet& guide) {
    const auto names = CStringUtility::parseSeparatorText(guide.szTipContent, ",");
    const auto placesX = CStringUtility::parseSeparatorNumbers(guide.iPosX, ","),
               placesY = CStringUtility::parseSeparatorNumbers(guide.iPosY, ",");
    // The three lists belong together by index, and a missing coordinate counts as 0: with x
    // "10,20" and y "30", the second picture is at (20, 0).
    const auto at = [](const std::vector<i32>& places, std::size_t i) {
        return i < places.size() ? places[i] : 0;
    };
    closeGuide();
    m_guide = std::make_shared<Node>();
    m_guide->setTouch(Touch::NONE);
    // Places are given for a stage of GAME_WIDTH by GAME_HEIGHT and are stretched to the real one,
    // each axis by itself.
    m_guide->setScale(m_sizes.width / GameDefine::GAME_WIDTH, m_sizes.height / GameDefine::GAME_HEIGHT);
    for (std::size_t i = 0; i < names.size(); ++i) {
        const Image image = hudImage(names[i]);
        if (!image) {
            CLog::log("找不到对应的引导图片：" + names[i], "BattleUiView");
            continue;
        }
        const auto picture = std::make_shared<Picture>(image);
        picture->setPosition(at(placesX, i), at(placesY, i));
        // Undoes the uneven stretching: with 2 across and 1.5 down, the picture gets 2 / 1.5, and
        // so 2 in both directions.
        picture->setScaleY(m_guide->scaleX() / m_guide->scaleY());  // it keeps its shape
        m_guide->add(picture);
    }
    add(m_guide);
    if (!guide.isModal) return;
    m_modalBg = std::make_shared<Box>(Colour(0x000000, 0.7));
    m_modalBg->setAnchors({.left = 0, .right = 0, .top = 0, .bottom = 0});
    if (m_hasTouched) m_modalBg->setTouch(Touch::NONE);  // nothing would take it away
    // Behind all the other parts, so that they and the guide stay bright while what lies beneath
    // this layer is darkened.
    addAt(m_modalBg, 0);
}

void BattleUiView::closeGuide() {
    GUITools::releaseChild(std::exchange(m_guide, nullptr));
    GUITools::releaseChild(std::exchange(m_modalBg, nullptr));
}

}  // namespace kv
