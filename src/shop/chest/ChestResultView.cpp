/*
 * Plays out what came from an opened chest, one thing after the other. The end of the chest's
 * animation, or an impatient tap, leads to empty(), which sets a timer for the price and the
 * buttons and starts a chain: showNext() sends out a card, and its landing moves m_next on and
 * calls showNext() again. A tank interrupts the chain, which goes on from showTank() once the
 * tank's own window has closed. The chest type and the tanks are read from ChestModel, so they
 * have to be there before the things fly out.
 */
#include "shop/chest/ChestResultView.h"

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "platform/motion/Clock.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "player/TankInstanceModel.h"
#include "player/TankInstanceTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/SkillData.h"
#include "player/tables/TankTables.h"
#include "protocol/EconomyCodes.h"
#include "shell/SoundTool.h"
#include "shop/chest/ChestKind.h"
#include "shop/chest/ChestModel.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/ReadingText.h"
#include "theme/StageBackground.h"

namespace kv {

namespace {
constexpr const char* CHEST_RESULT_VIEW = "CHEST_RESULT_VIEW";
constexpr Point CHEST{970, 100};
constexpr Size TANK_CARD{1203, 496};
// Also the delay before a card's light flashes, so flight and flash stay in step when this
// changes.
constexpr f64 FLIGHT_SECONDS = 0.2;
}  // namespace

// ---- the layouts

ChestResultFrame::ChestResultFrame() : Layout(1920, 1080) {
    build({
        part<StageBackground>(ui("chest/result.png")),
        part<C2DButton>(Btn_3_1, GameText::UI_TEXT_84).as(NAMED(btnCancel)).at(276, 892),
        part<C2DImage>(ui("public/input_focused.png")).as(NAMED(bgPrice)).at(884, 896).sized(312, 88),
        part<Node>()
            .at(884, 906)
            .sized(312, 66)
            .touch(Touch::NONE)
            .with({
                part<PriceFrame>().as(NAMED(singlePrice)).anchored({.centreX = 0}),
            }),
        part<C2DButton>(Btn_2_3).as(NAMED(btnConfirm)).at(1222, 872),
    });
    singlePrice->lblPrice->setFontSize(46);
    // They stay hidden until showPrice() has filled in the price and the caption.
    setButtonsVisible(false);
}

void ChestResultFrame::setButtonsVisible(bool areVisible) {
    for (const std::shared_ptr<Node>& control :
         std::initializer_list<std::shared_ptr<Node>>{bgPrice, singlePrice, btnConfirm, btnCancel})
        control->setVisible(areVisible);
}

ChestResultRender::ChestResultRender(const SettleItemInfo& item, bool isTank) : Layout(168, 226) {
    // The light's pivot is half its size and sits at 84, the middle of the 168 wide card, so it
    // turns on the spot. A tank's light reaches 270 - 84 = 186 beyond the card's edge. That is
    // more than the gap of 132 to the next card, hence BENEATH_ALL in flyOut().
    const f64 light = isTank ? 540 : 300;
    // The light itself keeps the animation that changes its alpha. The callback therefore holds a
    // raw pointer, as a shared one would make the light keep itself alive.
    std::shared_ptr<C2DImage> imgLight;
    std::shared_ptr<TextLabel> lblItemname;
    build({
        part<C2DImage>(ui("chest/tank_light.png"))
            .as(NAMED(imgLight))
            .set(&Node::setPivot, Point{light / 2, light / 2})
            .at(84, 84)
            .sized(light, light)
            .touch(Touch::NONE)
            .set(&Node::setAlpha, 0),
        part<BagItemNumFrame>(BagItemNumFrame::UP).as(NAMED(itemFrame)),
        part<TextLabel>()
            .as(NAMED(lblItemname))
            .at(-50, 174)
            .sized(268, 52)
            .set(&Label::setFontSize, 32)
            .set(&Label::setOutline, 0x061020, 5)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true),
    });
    // itemFrame is filled by build(), so the proxy can't be made any earlier. That is why it is
    // optional.
    m_proxyItem.emplace(itemFrame);
    m_proxyItem->setItem(item.m_itemId, item.m_count);
    // It flashes when the thing has come to its place.
    imgLight->keep(play(inOrder(
        {wait(FLIGHT_SECONDS),
         change(1, isTank ? 1 : 0.3, 0.4, [raw = imgLight.get()](f64 alpha) { raw->setAlpha(alpha); })})));
    if (isTank) turnSlowly(imgLight);
    if (const auto* row = ItemTempletData::getTemplet(item.m_itemId)) {
        lblItemname->setText(row->szName);
        lblItemname->setColour(ItemTool::getQualityColor(row->iQuality));
    }
}

ChestResultTankRender::ChestResultTankRender(u32 tankId) : Layout(TANK_CARD.width, TANK_CARD.height) {
    // Four boxes, each inside the one before, make the frame of the portrait: 322, 316, 306 and
    // 300 wide. That leaves a gold band of 5 between two dark lines of 3.
    constexpr Colour GOLD = 0xffc94d, EDGE = 0x3c1c02, GROUND = 0x17384a;
    std::shared_ptr<C2DAnimClip> animTankAvatar;
    std::shared_ptr<TextLabel> lblTankName;
    std::shared_ptr<ReadingText> txtDesc;
    build({
        part<C2DImage>(ui("chest/tank_card.png")),
        part<DialogBackground>(dialog7).filling(),
        part<Box>(EDGE).at(71, 59).sized(322, 378),
        part<Box>(GOLD).at(74, 62).sized(316, 372),
        part<Box>(EDGE).at(79, 67).sized(306, 362),
        part<Box>(GROUND).at(82, 70).sized(300, 356),
        part<C2DAnimClip>()
            .as(NAMED(animTankAvatar))
            .at(82, 70)
            .sized(300, 356)
            .set(&C2DAnimClip::setAutoScale, true),
        part<TextLabel>()
            .as(NAMED(lblTankName))
            .at(452, 50)
            .sized(690, 92)
            .set(&Label::setFontSize, 68)
            .set(&Label::setColour, 0xffe9a8)
            .set(&Label::setOutline, 0x1c0c02, 4)
            .set(&Label::setShrinking, true),
        part<ReadingText>()
            .as(NAMED(txtDesc))
            .at(452, 152)
            .sized(680, 130)
            .set(&ReadingText::setFontSize, 36)
            .set(&ReadingText::setColour, FontDefine::FONT_COLOR_WHITE),
    });
    const auto* tank = TankBaseData::getTemplet(tankId);
    // An unknown tank leaves the bare card, without picture, name or skills.
    if (!tank) {
        CLog::log("无效的坦克模板ID:" + std::to_string(tankId), className());
        return;
    }
    animTankAvatar->setSource(TankInstanceTool::getTankAvatar(tankId));
    glitter(*this, {{76, 64}, {388, 110}, {380, 432}, {86, 400}});
    lblTankName->setText(tank->szName);
    txtDesc->setText(tank->szDesc);
    showSkills(*tank);
}

// Sets the icons side by side at x = 452, 612, 772 and 932, so there is a gap of 36 between them.
// The first id without a template ends the row, and the skills after it aren't shown.
void ChestResultTankRender::showSkills(const TankBaseTemplet& tank) {
    constexpr f64 STEP = 160;
    f64 x = 452;
    for (const u32 skillId : {tank.nSkill1, tank.nSkill2, tank.nSkill3, tank.nSkill4}) {
        const auto* skill = SkillData::getTemplet(skillId);
        if (!skill) return CLog::log("无效的技能模板ID:" + std::to_string(skillId), className());
        add(part<C2DImage>(ResPath::SKILL_ICON_PATH + skill->szIconPath1).at(x, 316).sized(124, 124).node());
        x += STEP;
    }
}

// ---- the window

ChestResultView::ChestResultView(const std::vector<SettleItemInfo>& result)
    : CModalWindow(false), m_result(result) {
    showInMiddle(m_frmResult);
    keep(m_frmResult->btnCancel->on(EventType::TAP, [this] { back(); }));
    keep(m_frmResult->btnConfirm->on(EventType::TAP, [this] { openAgain(); }));
    // For those who can't wait. Their next tap comes at once, and shouldn't buy anything.
    constexpr i64 IMPATIENCE = 700;
    keep(m_frmResult->on(EventType::TAP, [this] { empty(IMPATIENCE); }));
    // Attached before loadAndPlay(), so the end of the animation can't be missed. Tap and end both
    // lead to empty(), and whichever comes first counts.
    keep(m_chest->on(C2DAnimClip::PLAY_COMPLETE, [this] { empty(0); }));
    // The flag is set by showNext() when it opens the tank window. Taking it back here makes one
    // closing continue the chain once, and a closing that this window isn't waiting for does
    // nothing.
    keep(Send::getMessage(MsgType::GET_NEW_TANK_CLOSED, [this] {
        if (std::exchange(m_isTankShown, false)) showTank();
    }));
    m_frmResult->add(m_chest);
    m_chest->setPosition(420, 0);
    m_chest->loadAndPlay(ResPath::CHEST_OPEN, 1);
}

// Flight and timer call back into this window, so both have to end before it is taken down.
void ChestResultView::release() {
    m_flight.end();
    m_price.end();
    CModalWindow::release();
}

void ChestResultView::back() {
    closeSelf();
    CharTool::checkIsNeedShowMilExpMovie();
}

/// The chest is open. The buttons follow after some milliseconds.
void ChestResultView::empty(i64 pause) {
    // A missing chest means that this has run already. A second run would start a second chain,
    // and m_next would move on twice for each step.
    if (!m_chest) return;
    std::exchange(m_chest, nullptr)->clearDisplay();
    if (m_result.empty()) return;
    // The timer runs beside the flights and doesn't wait for them. Ten things need at least 10 x
    // 0.2 = 2 seconds, so after a tap the buttons are there at 0.7 seconds while cards still fly.
    m_price = clock().after(pause, [this] { showPrice(); });
    showNext();
}

void ChestResultView::showPrice() {
    const u32 chestType = ChestModel::getInstance().lastOpenChest();
    const ChestKind* kind = ChestKind::of(chestType);
    if (!kind) return CLog::log("未知的宝箱类型：" + std::to_string(chestType), CHEST_RESULT_VIEW);
    // How the chest was opened isn't stored, so the number of things tells. The VIP chest is left
    // out because several things may come from one opening: 4 things from it still show the single
    // price, 10 from a gold chest the batch price.
    const bool isBatch = chestType != CHEST_TYPE::CHEST_SOLE && m_result.size() > 1;
    m_frmResult->singlePrice->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(kind->coinType));
    m_frmResult->singlePrice->lblPrice->setText(
        fmt::to_string(isBatch ? kind->batchPrice() : kind->singlePrice()));
    m_frmResult->btnConfirm->caption()->setText(isBatch ? GameText::CHEST_TIP5 : GameText::CHEST_TIP6);
    m_frmResult->setButtonsVisible(true);
}

// One step of the chain, which ends when m_next has reached the size of the result. An unknown
// item or tank template is logged and ends it too.
void ChestResultView::showNext() {
    if (m_next == m_result.size()) return;
    const SettleItemInfo& item = m_result[m_next];
    if (!ItemTempletData::getTemplet(item.m_itemId))
        return CLog::log("无效的物品模板id：" + std::to_string(item.m_itemId), CHEST_RESULT_VIEW);
    const ChestModel& model = ChestModel::getInstance();
    const NotifyGiveTank* given = model.opendTank(item.m_itemId);
    // No tank is noted for this item, so it is an ordinary thing and flies out at once.
    if (!given)
        return flyOut(std::make_shared<ChestResultRender>(item, false),
                      placeOf(model.lastOpenChest(), m_next, m_result.size()));
    const auto* tank = TankBaseData::getTemplet(given->m_nTankId);
    if (!tank) return CLog::log("无效的坦克模板id：" + std::to_string(given->m_nTankId), CHEST_RESULT_VIEW);
    // Set before the window opens, so that its closing finds the flag. m_next stays where it is
    // until then.
    m_isTankShown = true;
    CWindowManager::getInstance().openWindow(WindowId::GET_NEW_TANK, {tank->nTankId, tank->nStar, {}});
    SoundTool::playUISoundEffect(ResPath::MP3_CHEST_TANK);
}

/// After its own moment. Whoever had the tank already has got its drawings.
void ChestResultView::showTank() {
    // m_next still points at the tank that showNext() stopped at, so item and place are found anew
    // from it.
    const ChestModel& model = ChestModel::getInstance();
    const SettleItemInfo& item = m_result[m_next];
    const NotifyGiveTank* given = model.opendTank(item.m_itemId);
    if (!given) return;
    const Point place = placeOf(model.lastOpenChest(), m_next, m_result.size());
    // Three cases: drawings with their count for a tank the player has, the large card when the
    // tank is the whole result, and otherwise a small card among the others. The large card is
    // centred by its own size: (1920 - 1203) / 2 gives x = 358 after rounding down, (1080 - 496) /
    // 2 gives y = 292.
    if (given->m_nTankChip != 0 && TankInstanceModel::getInstance().hasTank(given->m_nTankId))
        flyOut(std::make_shared<ChestResultRender>(SettleItemInfo{given->m_nTankChip, given->m_iChipCount},
                                                   false),
               place);
    else if (m_result.size() == 1)
        flyOut(std::make_shared<ChestResultTankRender>(given->m_nTankId),
               {std::floor((m_frmResult->width() - TANK_CARD.width) / 2),
                std::floor((m_frmResult->height() - TANK_CARD.height) / 2)});
    else
        flyOut(std::make_shared<ChestResultRender>(item, true), place, BENEATH_ALL);
}

// The VIP chest has one row. Four things move half a step to the right, to x = 426 up to 1326,
// which leaves 426 free on both sides. Other chests have two rows, the upper one longer for an odd
// count. Of 10 things, index 7 lies in column 7 % 5 = 2 of row 1, at (876, 555). The count must be
// at least 1 there, or the division by columns fails.
Point ChestResultView::placeOf(u32 chestType, std::size_t index, std::size_t count) {
    constexpr Point SINGLE{876, 405}, BATCH{276, 205};
    constexpr f64 STEP_X = 300, STEP_Y = 350;
    if (chestType == CHEST_TYPE::CHEST_SOLE)
        return {BATCH.x + STEP_X * f64(index) + (count == 4 ? STEP_X / 2 : 0), SINGLE.y};
    if (count == 1) return SINGLE;
    const std::size_t columns = (count + 1) / 2;
    return {BATCH.x + STEP_X * f64(index % columns), BATCH.y + STEP_Y * f64(index / columns)};
}

void ChestResultView::flyOut(const std::shared_ptr<Node>& card, Point place, bool isBeneathAll) {
    // The stage background is child 0 of the frame.
    constexpr std::size_t ABOVE_BACKGROUND = 1;
    if (isBeneathAll)
        m_frmResult->addAt(card, ABOVE_BACKGROUND);
    else
        m_frmResult->add(card);
    card->setPosition(CHEST.x, CHEST.y);
    card->setScale(0);
    land(card, 1.2, FLIGHT_SECONDS);
    SoundTool::playUISoundEffect(ResPath::MP3_CHEST_ITEM);
    // Both movements last equally long, so the card has its full size when it arrives.
    m_flight =
        play(together({moveTo(card, place, FLIGHT_SECONDS), scaleTo(card, 1, FLIGHT_SECONDS)}), [this] {
            // Moves on only after the landing, because showTank() and the places depend on the
            // index until then. The next flight then takes over m_flight.
            ++m_next;
            showNext();
        });
}

// Sends the same messages as the buttons in the hall, so ChestView::open() checks price and free
// openings again. This window closes whether or not that leads to a purchase.
void ChestResultView::openAgain() {
    const u32 chestType = ChestModel::getInstance().lastOpenChest();
    if (chestType == CHEST_TYPE::CHEST_SOLE)
        Send::sendMessage(MsgType::CHEST_OPEN_SOLE);
    else
        Send::sendMessage(m_result.size() > 1 ? MsgType::CHEST_OPEN_BATCH : MsgType::CHEST_OPEN_ONE,
                          chestType);
    back();
}

}  // namespace kv
