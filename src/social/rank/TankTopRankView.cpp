/*
 * A row of tank cards is shown with two offers below it, through which the player worships the
 * owner of the chosen card. A tap on an offer goes through askToWorship and a question box to
 * worship, which notes the tribute and sends the request. Success is seen only indirectly:
 * LIMIT_INFO_UPDATE leads to refreshWorshipStatus, and if worshipping is no longer possible while
 * a tribute is noted, thank plays the heart, raises the count and tells the player. The list and
 * the rows of the proxy share their indices, so a selected index also finds the owner's id.
 */
#include "social/rank/TankTopRankView.h"

#include "core/FontDefine.h"
#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/PendingAnswer.h"
#include "player/QueryRows.h"
#include "protocol/CharMessages.h"
#include "protocol/EconomyCodes.h"
#include "social/rank/RankParts.h"
#include "theme/EmptyNote.h"
#include "theme/TextLine.h"

namespace kv {

// ---- a card

TankTopRankRender::TankTopRankRender() : RowOf(276, 556) {
    constexpr f64 TANK_SCALE = 1.6;
    build({
        part<C2DImage>(ui("rank/tank.png")),
        part<C2DImage>(ui("rank/tank_selected.png")).as(NAMED(m_chosen)),
        part<TextLabel>()
            .as(NAMED(lblCharName))
            .at(16, 22)
            .wide(244)
            .set(&Label::setFontSize, 38)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setOutline, Tone::DARK, 3)
            .set(&Label::setShrinking, true),
        part<TankIconFrame>().as(NAMED(frmItem)).at(18, 92).scaled(TANK_SCALE),
        part<Row>(8.0)
            .anchored({.top = 442, .centreX = 0})
            .with({
                part<C2DImage>(ui("rank/worship.png")).as(NAMED(imgHeart)).sized(60, 60),
                part<NumLabel>().as(NAMED(lblOrzCount)).set(&Label::setFontSize, 42),
            }),
    });
    // The icon proxy needs frmItem, which exists only after build; that is why it is an optional
    // filled here. show() relies on it being there.
    m_icon.emplace(frmItem);
    // Brings the card into its unselected look from the start, without waiting for a first change
    // of selection.
    selectionChanged();
}

void TankTopRankRender::show(const FirstTankRankStruct& tank) {
    lblCharName->setText(tank.name);
    lblOrzCount->setText(std::to_string(tank.charWorship));
    // The star comes before the level in this call, the other way round than in the struct.
    m_icon->setTank(tank.tankId, tank.tankStar, tank.tankLevel, tank.tankGrade, tank.tankPower);
}

// Both pictures of the card are always present; the selected one is merely shown or hidden.
void TankTopRankRender::selectionChanged() {
    m_chosen->setVisible(isSelected());
    lblCharName->setColour(isSelected() ? Colour(0xffffff) : FontDefine::FONT_COLOR_WHITE);
}

TankTopRankFrame::TankTopRankFrame() : Layout(1920, 1080) {
    // Builds one offer, with the price and the gain in a row above the button. NAMED at the call
    // supplies two arguments, the member to fill and its name, which are passed on to the button.
    // The amounts are only texts for the screen: the request carries the kind of coin, but no
    // price.
    const auto offer = [](f64 x, const char* coin, const char* price, const char* gain,
                          const ButtonLook& look, const std::string& caption,
                          std::shared_ptr<C2DButton>& button, const char* name) {
        const auto amount = [](const char* icon, const char* text, Colour colour) {
            return part<Row>(8.0).with({
                part<C2DImage>(ui(icon)).sized(52, 52),
                part<NumLabel>(text).set(&Label::setFontSize, 38).set(&Label::setColour, colour),
            });
        };
        return part<Node>()
            .at(x, 806)
            .sized(282, 176)
            .touch(Touch::CHILDREN)
            .with({
                part<Row>(34.0)
                    .anchored({.top = 0, .centreX = 0})
                    .with({
                        amount(coin, price, 0xffffff),
                        amount("icon/i0_power.png", gain, 0x8dea45),
                    }),
                part<C2DButton>(look, caption).as(button, name).at(0, 74),
            });
    };
    // Five cards of 276 with gaps of 20 take up 1460 of the list's 1572, so part of a sixth shows
    // at the edge and hints that there is more. The offers and the tip share the lower plate with
    // lblAlreadyWorship, and refreshWorshipStatus shows either the one or the other.
    build({
        rankStadium(),
        rankPlate({150, 128, 1620, 620}),
        part<List>(List::Direction::HORIZONTAL)
            .as(NAMED(lstTank))
            .at(182, 160)
            .sized(1572, 556)
            .set(&List::setNote, std::make_shared<EmptyNote>(GameText::RANK_NONE))
            .set(&List::setGap, 20),
        part<C2DImage>(ui("public/card.png")).at(150, 772).sized(1620, 250),
        part<Node>()
            .as(NAMED(tip))
            .at(206, 832)
            .with({
                part<C2DImage>(ui("rank/worship.png")).as(NAMED(imgHeart)).sized(130, 130),
                textLine({160, 0, 620, 130}, 38, FontDefine::FONT_COLOR_WHITE, GameText::RANK_WORSHIP_TIP)
                    .set(&Label::setLineGap, 12),
            }),
        offer(1022, "icon/i0_diamond2.png", "10", "+30", Btn_2_6, GameText::RANK_WORSHIP_CASH,
              NAMED(btnCashWorship))
            .as(NAMED(grpCashWorship)),
        offer(1404, "icon/i0_gold.png", "10000", "+15", Btn_2_2, GameText::RANK_WORSHIP_GOLD,
              NAMED(btnGoldWorship))
            .as(NAMED(grpGoldWorship)),
        textLine({210, 802, 1500, 190}, 46, 0x8ee54e, GameText::RANK_WORSHIP_DONE)
            .as(NAMED(lblAlreadyWorship))
            .set(&Label::setOutline, 0x0b2a05, 2)
            .set(&Label::setAlign, TextAlign::CENTRE),
        rankArrow(false).as(NAMED(btnPreRank)),
        rankArrow(true).as(NAMED(btnNextRank)),
        part<ScreenHeader>(GameText::RANK_TITLE2).as(NAMED(frmHeader)),
    });
    lstTank->setRow<TankTopRankRender>();
}

// ---- the list

TankTopRankProxy::TankTopRankProxy(std::shared_ptr<TankTopRankFrame> frame)
    : RankProxyBase({"TankTopRankProxy", "坦克战力第一排行榜", "/cTopPowerTankList.php", {{"_t", "1"}}}),
      m_frame(std::move(frame)) {}

// The rows are kept besides being given to the list, because worship needs the owner's id and
// fakeWarshipData changes a count in them.
void TankTopRankProxy::take(const nlohmann::json& answer) {
    m_rows = rowsOf<FirstTankRankStruct>(answer);
    m_frame->lstTank->setItems(m_rows);
}

void TankTopRankProxy::fakeWarshipData(int index) {
    // The index was noted when the request was sent, so it is checked against the rows that are
    // there now.
    if (index < 0 || std::size_t(index) >= m_rows.size()) return;
    // The count rises here without asking the script again: 41 becomes 42, and the list is given
    // the changed rows.
    ++m_rows[std::size_t(index)].charWorship;
    m_frame->lstTank->setItems(m_rows);
}

// ---- the window

TankTopRankView::TankTopRankView() : CModalWindow(false) {
    showInMiddle(m_frame);
    listenToControls();
    keep(CharModel::getInstance().getMessage(CharEvent::LIMIT_INFO_UPDATE,
                                             [this] { refreshWorshipStatus(); }));
    // Sets the offers for the state at opening. No tribute is noted yet, so nobody is thanked if
    // today's worship was already given.
    refreshWorshipStatus();
    beat(m_frame->imgHeart);
    m_list.showFirstPage();
}

void TankTopRankView::release() {
    // The query goes first, so that a late answer doesn't reach the list of a closed window.
    m_list.release();
    CModalWindow::release();
}

void TankTopRankView::listenToControls() {
    keep(m_frame->frmHeader->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnGoldWorship->on(EventType::TAP, [this] { askToWorship(COIN_TYPE::COIN_GOLDEN); }));
    keep(m_frame->btnCashWorship->on(EventType::TAP, [this] { askToWorship(COIN_TYPE::COIN_CASH); }));
    // Both arrows lead to the same place, as the commanders' leaderboard is the neighbour on
    // either side.
    for (const auto& arrow : {m_frame->btnPreRank, m_frame->btnNextRank})
        keep(arrow->on(EventType::TAP, [this] {
            // After closing, the handler no longer touches the window; the message is sent through
            // a static call.
            closeSelf();
            Send::sendMessage(MsgType::OPEN_CHAR_RANK_VIEW);
        }));
}

void TankTopRankView::refreshWorshipStatus() {
    const bool canWorship = CharTool::checkCanWorship();
    for (const auto& part : {m_frame->grpGoldWorship, m_frame->grpCashWorship, m_frame->tip})
        part->setVisible(canWorship);
    m_frame->lblAlreadyWorship->setVisible(!canWorship);
    // The tribute is taken out before thanking, so a further update can't thank twice. An update
    // that comes while worshipping is still possible leaves it waiting.
    if (!canWorship && m_tribute) thank(*std::exchange(m_tribute, std::nullopt));
}

void TankTopRankView::askToWorship(i32 coinType) {
    if (!CharTool::checkCanWorship()) return;
    // A negative index means that no card is chosen; the player is told so before any question is
    // asked.
    if (m_frame->lstTank->selectedIndex() < 0) return tellPlayer(GameText::TIP_425);
    const std::string& question = coinType == COIN_TYPE::COIN_CASH ? GameText::TIP_429 : GameText::TIP_428;
    // The box may still be open when the window is gone. It therefore holds only a weak pointer,
    // and a late yes then does nothing.
    Send::sendMessage(MsgType::SHOW_ASK_BOX, {question, [coinType, view = weak_from_this()] {
                                                  if (const auto self = view.lock())
                                                      static_cast<TankTopRankView&>(*self).worship(coinType);
                                              }});
}

/// It flies to the one who has been chosen.
void TankTopRankView::giveHeart(int chosen) const {
    // Without a card for this index, or with a row of another type, the cast gives null and no
    // heart flies; thank still raises the count and tells the player.
    const auto card = std::dynamic_pointer_cast<TankTopRankRender>(m_frame->lstTank->row(chosen));
    if (!card) return;
    // The target is the middle of the card's heart, converted to the stage because the two hearts
    // have different parents. For a heart of 60 by 60 that is the point 30, 30 within it.
    flyTo(card->imgHeart->toStage({card->imgHeart->width() / 2, card->imgHeart->height() / 2}),
          {m_frame->imgHeart});
    land(card->lblOrzCount, 1.4);
}

void TankTopRankView::worship(i32 coinType) {
    // The selection is read again, since it may have changed while the question was open. It must
    // be tested before it becomes an unsigned index, where -1 would turn into a huge number.
    const int chosen = m_frame->lstTank->selectedIndex();
    if (chosen < 0) return;
    // Noted before sending, so that it is in place when the limit update arrives. The index is
    // stored because the selection may move on in the meantime.
    m_tribute = {chosen, coinType == COIN_TYPE::COIN_CASH};
    sendAndWait(RequestAdoredChar{.m_isCash = m_tribute->isCash,
                                  .m_targetUuid = m_list.rows()[std::size_t(chosen)].charUuid},
                {MSG_NOTIFY_LIMIT_INFO});
}

void TankTopRankView::thank(const Tribute& tribute) {
    // The heart looks up its card before fakeWarshipData gives the list its items anew.
    giveHeart(tribute.chosen);
    m_list.fakeWarshipData(tribute.chosen);
    tellPlayer(tribute.isCash ? GameText::TIP_427 : GameText::TIP_426);
}

}  // namespace kv
