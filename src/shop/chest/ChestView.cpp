/*
 * Shows the hall with its chests and carries out every wish to open one. The buttons here and in
 * the result window just send a message; ChestView::open() checks it and asks the server. The
 * result opens its own window and triggers a new request for the state of the chests. When
 * ChestModel announces that state, each panel reads prices and waiting times afresh, so the panels
 * keep hardly anything themselves.
 */
#include "shop/chest/ChestView.h"

#include "core/CLog.h"
#include "core/CTime.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "platform/motion/Ambience.h"
#include "platform/motion/Motion.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "player/PendingAnswer.h"
#include "player/VipTool.h"
#include "protocol/EconomyCodes.h"
#include "shell/SoundTool.h"
#include "shop/chest/ChestKind.h"
#include "shop/chest/ChestModel.h"
#include "shop/chest/ChestTool.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/ReadingText.h"
#include "theme/RedDot.h"
#include "theme/StageBackground.h"

namespace kv {

using namespace CHEST_TYPE;

namespace {

constexpr i64 SECOND = 1000;
constexpr Size PANEL{484, 806};

auto line(const std::string& text, f64 size, Colour colour) {
    return part<TextLabel>(text)
        .set(&Label::setFontSize, size)
        .set(&Label::setColour, colour)
        .set(&Label::setAlign, TextAlign::CENTRE)
        .set(&Label::setVerticalAlign, VerticalAlign::MIDDLE)
        .set(&Label::setShrinking, true);
}

}  // namespace

// ---- a chest

ChestPanel::ChestPanel(u32 chestType) : Layout(PANEL.width, PANEL.height), m_chestType(chestType) {
    // Must be a type that ChestKind knows, as the pointer isn't checked. ChestFrame passes gold,
    // cash and VIP.
    const ChestKind& kind = *ChestKind::of(chestType);
    add(part<C2DImage>(ui(kind.niche)).node());
    add(part<DialogBackground>(dialog7).filling().node());
    add(part<C2DImage>(ui("public/dialog_title.png")).at(29, -40).scaled(0.84).node());
    add(line(kind.title, 40, 0xffeebb)
            .at(110, -38)
            .sized(264, 62)
            .set(&Label::setOutline, Tone::DARK, 3)
            .node());
    // The pivot is the middle of the lower edge of the 366 x 345 picture. So the chest stands at
    // 242, half the panel's width, and tremble() rocks it on its foot. hop() relies on the height
    // 415.
    add(part<C2DImage>(ResPath::IMG_CHEST_LIST[chestType])
            .as(NAMED(imgChest))
            .set(&Node::setPivot, Point{183, 345})
            .at(242, 415)
            .sized(366, 345)
            .node());
    glitter(*this, {{86, 116}, {398, 150}, {242, 130}, {372, 330}}, 1.4);
}

// offer() is virtual, so this switches whatever the derived panel lists. Price and button are
// created by the derived constructors, which is why the base constructor can't call this.
void ChestPanel::refrshChestInfo() {
    for (const auto& part : offer())
        part->setVisible(ChestModel::getInstance().isKnown());
    const ChestKind& kind = *ChestKind::of(m_chestType);
    singlePrice->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(kind.coinType));
    singlePrice->lblPrice->setText(fmt::to_string(kind.singlePrice()));
}

void ChestPanel::tremble() {
    // The outer turns cover half the angle in half the time, so the speed stays even. One swing
    // lasts 0.03 + 0.06 + 0.03 = 0.12 seconds, three of them 0.36.
    constexpr f64 DEGREES = 3, SECONDS = 0.06;
    imgChest->keep(
        play(repeat(inOrder({turnTo(imgChest, DEGREES, SECONDS / 2), turnTo(imgChest, -DEGREES, SECONDS),
                             turnTo(imgChest, 0, SECONDS / 2)}),
                    3)));
}

ChestItemFrame::ChestItemFrame(u32 chestType) : ChestPanel(chestType) {
    build({
        line("", 32, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblTimer2)).at(40, 478).sized(404, 50),
        part<PriceFrame>().as(NAMED(singlePrice)).at(42, 552).scaled(0.81),
        part<C2DButton>(Btn_2_1, GameText::CHEST_OPEN_ONE).as(NAMED(btnSingleBuy)).at(226, 538).scaled(0.86),
        part<RedDot>().as(NAMED(imgTip)).at(418, 526),
        part<PriceFrame>().as(NAMED(batchPrice)).at(42, 650).scaled(0.81),
        part<C2DButton>(Btn_4_5, GameText::CHEST_OPEN_TEN).as(NAMED(btnBatchBuy)).at(226, 636),
        part<ReadingText>(*ChestKind::of(chestType)->batchDesc)
            .at(36, 722)
            .sized(412, 72)
            .touch(Touch::NONE)
            .set(&ReadingText::setFontSize, 28)
            .set(&ReadingText::setColour, 0xffd98a)
            .set(&ReadingText::setAlign, TextAlign::CENTRE)
            .set(&ReadingText::setVerticalAlign, VerticalAlign::MIDDLE),
    });
    constexpr f64 ROOM_BESIDE_THE_BUTTON = 142;
    singlePrice->lblPrice->setWidth(ROOM_BESIDE_THE_BUTTON);  // "free" is longer than a number
    singlePrice->lblPrice->setShrinking(true);
    // Says nothing about free or paid; ChestView::open() decides that at the moment of the tap.
    keep(btnSingleBuy->on(EventType::TAP,
                          [chestType] { Send::sendMessage(MsgType::CHEST_OPEN_ONE, chestType); }));
    keep(btnBatchBuy->on(EventType::TAP,
                         [chestType] { Send::sendMessage(MsgType::CHEST_OPEN_BATCH, chestType); }));
}

std::vector<std::shared_ptr<Node>> ChestItemFrame::offer() const {
    return {singlePrice, btnSingleBuy, batchPrice, btnBatchBuy, lblTimer2, imgTip};
}

void ChestItemFrame::refrshChestInfo() {
    constexpr Colour FREE = 0x9cff6a;
    // Has to come first: it makes all of offer() visible, the red dot included, and writes the
    // number of the price. Both may be changed again below.
    ChestPanel::refrshChestInfo();
    if (!ChestModel::getInstance().isKnown()) return;
    const ChestKind& kind = *ChestKind::of(m_chestType);
    batchPrice->imgCoinType->setSource(CurrencyTool::getCoinTypeImagePath(kind.coinType));
    batchPrice->lblPrice->setText(fmt::to_string(kind.batchPrice()));

    const bool isGold = m_chestType == CHEST_GOLD;
    const u32 left = ChestTool::getChestFreeTimes(m_chestType);
    const u32 wait = ChestTool::getChestFreeLeftSec(m_chestType);
    // The same condition as ChestTool::checkChestCanFreeOpen(), made from the two values that the
    // texts need anyway.
    const bool isFree = left > 0 && wait == 0;
    imgTip->setVisible(isFree);
    lblTimer2->setColour(isFree ? FREE : FontDefine::FONT_COLOR_WHITE);
    // An older countdown would otherwise go on writing over the text chosen below.
    m_timer.end();
    if (isFree) {
        // Used for the gold chest alone, which shows what is left of the total, such as 3/5.
        const u32 all = ChestModel::getInstance().gold().config.nFreeTimes;
        singlePrice->lblPrice->setText(GameText::CHEST_TIP3);
        lblTimer2->setText(isGold ? fmt::format("{}{}/{}", GameText::CHEST_TIP2, left, all)
                                  : GameText::CHEST_TIP3);
    } else if (isGold && left == 0) {
        // Nothing is left for the gold chest, so there is no time to count down.
        lblTimer2->setText(GameText::CHEST_TIP1);
    } else {
        // Reached by a gold chest that still has openings but must wait, and by the cash chest
        // whenever it isn't free, even with none left.
        countDown();
    }
    hop();
}

/// Shows the seconds, and asks how the chests stand once they are over.
void ChestItemFrame::countDown() {
    const u32 wait = ChestTool::getChestFreeLeftSec(m_chestType);
    lblTimer2->setText(CTime::secondToHHMMSS(i32(wait)) + GameText::CHEST_TIP4);
    // The cash chest may have no openings left although its time is over. With a timer it would
    // ask for a refresh two seconds later, get here again with the answer, and so on without end.
    if (wait == 0) return;
    m_timer = clock().every(SECOND, [this] {
        // Worked out from the clock on each tick instead of counted down, so late ticks don't add
        // up to a wrong time.
        const u32 now = ChestTool::getChestFreeLeftSec(m_chestType);
        if (now > 0)
            lblTimer2->setText(CTime::secondToHHMMSS(i32(now)) + GameText::CHEST_TIP4);
        else
            m_timer = clock().after(SECOND, [] { Send::sendMessage(MsgType::CHEST_REFRESH); });
    });
}

/// A chest that opens for free calls for attention.
void ChestItemFrame::hop() {
    // AT_REST has to match the height that ChestPanel gives to imgChest.
    constexpr f64 HEIGHT = 24, AT_REST = 415;
    m_hopping.end();
    // The last hop may have been cut off in the air, so the chest is put back on its place first.
    imgChest->setY(AT_REST);
    // The red dot stands for a free opening here, so refrshChestInfo() must set it before it calls
    // this.
    if (imgTip->isVisible())
        m_hopping = play(
            repeat(inOrder({wait(3), moveToY(imgChest, AT_REST - HEIGHT, {0.16, Ease::QUAD_OUT, true})})), {},
            ambience());
}

ChestHunFrame::ChestHunFrame() : ChestPanel(CHEST_SOLE) {
    const auto item = [](f64 x) {
        return part<Node>().at(x, 522).sized(92, 92).with(
            {part<C2DImage>(ui("bag/itemGround3.png")).sized(92, 92)});
    };
    build({
        line(GameText::CHEST_OF_WEEK, 28, 0xffd98a).at(30, 476).sized(112, 46),
        line(GameText::CHEST_OF_DAY, 28, 0xffd98a).at(156, 476).sized(284, 46),
        item(40),
        item(156),
        item(256),
        item(356),
        part<PriceFrame>().as(NAMED(singlePrice)).at(42, 659).scaled(0.9),
        part<C2DButton>(Btn_2_2, GameText::CHEST_OPEN_ONE).as(NAMED(btnSingleBuy)).at(206, 648).scaled(0.85),
    });
    // Added after build(), so each picture lies above its ground and beneath its border. With 76
    // of 92 it leaves 8 on every side.
    const auto picture = [this](std::shared_ptr<C2DImage>& member, f64 x, const char* border) {
        add(member = std::make_shared<C2DImage>());
        member->setPosition(x + 8, 530);
        member->setSize(76, 76);
        add(part<C2DImage>(ui(border)).at(x, 522).sized(92, 92).node());
    };
    picture(weekHot, 40, "bag/itemBorder4.png");
    // Gives x = 156, 256 and 356, the places of the last three grounds above.
    for (std::size_t i = 0; i < dayHot.size(); ++i)
        picture(dayHot[i], 156 + 100 * f64(i), "bag/itemBorder3.png");
    keep(btnSingleBuy->on(EventType::TAP, [] { Send::sendMessage(MsgType::CHEST_OPEN_SOLE); }));
}

void ChestHunFrame::refrshChestInfo() {
    ChestPanel::refrshChestInfo();
    const ChestModel& model = ChestModel::getInstance();
    // A week item of 0 means that nothing is known yet, so a later refresh tries again. Once
    // filled, the pictures aren't touched any more.
    if (m_hasHots || model.soleWeekHots() == 0) return;
    m_hasHots = true;  // they stay while the window is open
    showItem(*weekHot, model.soleWeekHots());
    // Stops at the shorter list: with two items the third picture stays empty, with five the last
    // two are left out.
    for (std::size_t i = 0; i < std::min(dayHot.size(), model.soleDayHots().size()); ++i)
        showItem(*dayHot[i], model.soleDayHots()[i]);
}

void ChestHunFrame::showItem(C2DImage& picture, u32 itemId) {
    const std::string icon = ItemTool::getItemIcon(itemId);
    // Without an icon the picture stays as it was.
    if (icon.empty()) return CLog::log("无效的物品模板id：" + std::to_string(itemId), "CHESTHUNBOXPROXY");
    picture.setSource(icon);
}

// ---- all of them

ChestFrame::ChestFrame(bool hasSoleChest) : Layout(1920, 1080) {
    constexpr f64 TOP = 196;
    build({
        part<StageBackground>(ui("chest/hall.png"), Point{960, 700}),
        windowEdges({
            longTopBar("Return").as(NAMED(frmMenu)),
            part<C2DButton>(ButtonSkin_back).as(NAMED(btnBack)),
        }),
    });
    // Puts each chest above the background, which is child 0, and beneath the bar and the back
    // button: the first at 1, the second at 2, the third at 3.
    const auto stand = [&](std::shared_ptr<ChestPanel> chest, const char* name, f64 x) {
        chest->setName(name);
        chest->setPosition(x, TOP);
        addAt(chest, 1 + chests.size());
        chests.push_back(std::move(chest));
    };
    // ChestView::open() uses the chest type as an index into chests, so this order has to follow
    // the CHEST_TYPE numbers. Three panels of 484 leave 117 at the edges and between them, two
    // leave 385 at the edges.
    stand(std::make_shared<ChestItemFrame>(CHEST_GOLD), "goldChest", hasSoleChest ? 117 : 385);
    stand(std::make_shared<ChestItemFrame>(CHEST_CASH), "cashChest", hasSoleChest ? 718 : 1051);
    if (hasSoleChest) stand(std::make_shared<ChestHunFrame>(), "soleChest", 1319);
}

ChestView::ChestView()
    : CModalWindow(false),
      m_frmChest(std::make_shared<ChestFrame>(VipTool::isSoleChestOpen())),
      m_proxyTopMenu(m_frmChest->frmMenu) {
    showInMiddle(m_frmChest);
    const auto refresh = [this] {
        for (const auto& chest : m_frmChest->chests)
            chest->refrshChestInfo();
    };
    // Also needed before the server has answered, as this is what hides prices and buttons until
    // then.
    refresh();
    keep(ChestModel::getInstance().getMessage(ChestEvent::DATA_INIT, refresh));
    keep(m_frmChest->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    keep(Send::getMessage(MsgType::CHEST_OPEN_ONE, [this](u32 chestType) { open(chestType, false); }));
    keep(Send::getMessage(MsgType::CHEST_OPEN_BATCH, [this](u32 chestType) { open(chestType, true); }));
    keep(Send::getMessage(MsgType::CHEST_OPEN_SOLE, [this] { open(CHEST_SOLE, false); }));
    keep(Send::getMessage(MsgType::CHEST_OPEN_RESULT, showResult));
    keep(Send::getMessage(MsgType::CHEST_REFRESH, [] { NetMsg::send(RequestChestUI()); }));
    // With a known state the hall can be used at once and is just brought up to date. Otherwise
    // there is nothing to offer yet, so it waits for the answer.
    if (ChestModel::getInstance().isKnown())
        NetMsg::send(RequestChestUI());
    else
        sendAndWait(RequestChestUI(), {MSG_NOTIFY_CHAR_CHEST});
}

void ChestView::release() {
    for (const auto& chest : m_frmChest->chests)
        chest->release();
    m_proxyTopMenu.release();
    CModalWindow::release();
}

void ChestView::onOpen() {
    comeIn({m_frmChest->chests.begin(), m_frmChest->chests.end()});
}

void ChestView::open(u32 chestType, bool isBatch) {
    const ChestKind* kind = ChestKind::of(chestType);
    if (!kind) return;
    if (!kind->isOpen()) return tellPlayer(GameText::CONTROL_TEXT404);
    // A batch is always paid. The VIP chest is ruled out before ChestTool is asked, which would
    // log it as an unknown type.
    const bool isFree = !isBatch && chestType != CHEST_SOLE && ChestTool::checkChestCanFreeOpen(chestType);
    const u32 price = isBatch ? kind->batchPrice() : kind->singlePrice();
    if (!isFree && !CharTool::checkCurrencyEnough(kind->coinType, price))
        return CharTool::dealCashNotEnough(u32(kind->coinType));
    const RequestChestOpen request{.m_chestType = u16(chestType), .m_isBatch = isBatch, .m_isFree = isFree};
    // If the request doesn't go out, the last chest stays as it was and nothing trembles.
    if (!sendAndWait(request, {MSG_NOTIFY_CHEST_RESULT, MSG_NOTIFY_CHEST_ERROR})) return;
    // The result that arrives is just a list of items, so the type is noted here for
    // ChestResultView, which needs it for prices and places.
    ChestModel::getInstance().setLastOpenChest(chestType);
    // The VIP chest may be missing from the hall, hence the check of the index.
    if (chestType < m_frmChest->chests.size()) m_frmChest->chests[chestType]->tremble();
}

void ChestView::showResult(const std::vector<SettleItemInfo>& result) {
    // The result window needs at least one thing to show, so an empty result opens none.
    if (result.empty()) return;
    SoundTool::playUISoundEffect(ResPath::MP3_CHEST_OPEN);
    CWindowManager::getInstance().openWindow(WindowId::UI_CHEST_RESULT, result);
    // The opening may have used up a free one, so the panels need the new state.
    Send::sendMessage(MsgType::CHEST_REFRESH);
}

}  // namespace kv
