/*
 * Shows awards as a row of cells under a title, with a chest and turning rays, until the player
 * confirms. `GetAwardView` takes a finished list; `SettleAwardView` first turns a settlement
 * notice into such a list with `awardsOf`. `setAwards` fits the row's width to the number of
 * cells, and each cell chooses its look by the award type. On confirming, the cells fly to the top
 * bar and the window closes.
 */
#include "bag/AwardShowFrame.h"

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "platform/motion/SmallMotions.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/Celebration.h"
#include "theme/Lights.h"

namespace kv {

namespace {

constexpr f64 AWARD_CELL = 168, AWARD_GAP = 36;
// Seven cells take 7 * 204 - 36 = 1392, which fits into the frame's 1920. Further awards stay in
// the list and are reached by scrolling.
constexpr std::size_t MOST_SHOWN = 7;

std::vector<AwardItemStruct> awardsOf(const SettleAwardInfo& info) {
    using Award = AwardItemStruct;
    std::vector<Award> awards;
    // Counts of zero or less are dropped, so a settlement without gold shows no empty gold cell.
    // The order of the calls is the order on screen: currencies, experience, thew, then items.
    const auto add = [&](i32 type, i32 count, i32 coinType = 0) {
        if (count > 0) awards.push_back({.m_awardtype = type, .m_moneytype = coinType, .m_count = count});
    };
    add(Award::AWARD_TYPE_MONEY, info.m_cash, COIN_TYPE::COIN_CASH);
    add(Award::AWARD_TYPE_MONEY, info.m_golden, COIN_TYPE::COIN_GOLDEN);
    // Here the notice itself says which currency it is, unlike the two fixed ones above.
    add(Award::AWARD_TYPE_MONEY, info.m_tokenNum, info.m_tokenType);
    add(Award::AWARD_TYPE_EXP, info.m_exp);
    add(Award::AWARD_TYPE_THEW, info.m_thew);
    // Both item lists are joined, the regular one first. Ids that the item table doesn't know are
    // left out, as there would be nothing to show for them.
    for (const auto* items : {&info.m_itemVec, &info.m_addItemVec})
        for (const SettleItemInfo& item : *items)
            if (ItemTempletData::getTemplet(item.m_itemId))
                awards.push_back({.m_awardtype = Award::AWARD_TYPE_ITEM,
                                  .m_count = item.m_count,
                                  .m_itemId = static_cast<i32>(item.m_itemId)});
    return awards;
}

}  // namespace

AwardItemRenderer::AwardItemRenderer() : RowOf(AWARD_CELL, AWARD_CELL) {
    build({part<BagItemNumFrame>(BagItemNumFrame::UP).as(NAMED(bagItem))});
}

void AwardItemRenderer::show(const AwardItemStruct& award) {
    using Award = AwardItemStruct;
    // A cell may be shown again with another award: `emplace` ends the former proxy before it
    // makes one for the new content.
    m_proxyItem.emplace(bagItem);
    switch (award.m_awardtype) {
        case Award::AWARD_TYPE_EXP: return m_proxyItem->setExp(award.m_count);
        case Award::AWARD_TYPE_THEW: return m_proxyItem->setThew(award.m_count);
        case Award::AWARD_TYPE_MONEY: return m_proxyItem->setCurrency(award.m_moneytype, award.m_count);
        case Award::AWARD_TYPE_ITEM:
            return m_proxyItem->setItem(static_cast<u32>(award.m_itemId), award.m_count);
        // An unknown type is logged and gives the cell no content; the other cells aren't
        // affected.
        default: CLog::log(fmt::format("未处理的奖励类型：{}", award.m_awardtype), "AwardItemRenderer");
    }
}

AwardShowFrame::AwardShowFrame() : Layout(1920, 1080) {
    const auto line = [](f64 y) { return part<C2DImage>(ui("public/line5.png")).at(0, y).sized(1920, 28); };
    build({
        part<C2DImage>(ui("award/rays.png"))
            .as(NAMED(imgRays))
            .at(960, 300)
            .set(&Node::setPivot, Point{755, 755}),
        part<C2DImage>(ui("public/band.png")).at(0, 440).sized(1920, 400),
        line(426),
        line(826),
        part<C2DImage>(ui("award/confetti.png")).as(NAMED(imgPaper)),
        part<C2DImage>(ui("chest/chest_gold_open.png")).as(NAMED(imgChest)).at(731, 52).sized(458, 431),
        part<TextLabel>(GameText::AWARD_TITLE)
            .as(NAMED(lblAwardDesc))
            .at(260, 500)
            .sized(1400, 68)
            .set(&Label::setFontSize, 54)
            .set(&Label::setFadingColour, 0xfffbd0, 0xff9c10)
            .set(&Label::setOutline, 0x4a2002, 4)
            .set(&Label::setAlign, TextAlign::CENTRE)
            .set(&Label::setShrinking, true),
        part<List>(Scroller::Direction::HORIZONTAL)
            .as(NAMED(lstAward))
            .anchored({.top = 604, .centreX = 0})
            .high(AWARD_CELL)
            .set(&List::setGap, AWARD_GAP)
            .set(&List::setSelectable, false),
        part<C2DButton>(Btn_2_3, GameText::UI_TEXT_84).as(NAMED(btnConfirm)).at(749, 880),
    });
    // The list has to know its row type before `setAwards` gives it items.
    lstAward->setRow<AwardItemRenderer>();
}

void AwardShowFrame::setAwards(const std::vector<AwardItemStruct>& awards) {
    const f64 shown = f64(std::min(awards.size(), MOST_SHOWN));
    // A gap follows each cell but the last, so one is taken off: three awards give 3 * 204 - 36 =
    // 576. For an empty list that would be -36, hence the lower limit of 0. The exact width keeps
    // a short row centred.
    lstAward->setWidth(std::max(0.0, shown * (AWARD_CELL + AWARD_GAP) - AWARD_GAP));
    lstAward->setItems(awards);
}

GetAwardView::GetAwardView(const GetAwardStruct& awards) : CModalWindow(false) {
    constexpr f64 VEIL = 0.78;
    setBackgroundAlpha(VEIL);
    showInMiddle(m_frame);
    m_frame->setAwards(awards.awardList);
    // Without a text of its own the window keeps the title that the frame was built with.
    if (!awards.awardDesc.empty()) m_frame->lblAwardDesc->setText(awards.awardDesc);
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] {
        // The flight starts from the cells in the list, so it must be set off before the window
        // closes.
        flyToTopBar(m_frame->lstAward->content()->children());
        closeSelf();
    }));
    // When the connections are dropped, the window closes without a tap and without the flight.
    keep(Send::getMessage(MsgType::DISCONNECT_ALL_SERVER, [this] { closeSelf(); }));
    turnSlowly(m_frame->imgRays);
    comeIn({m_frame->imgChest}, {0, -300});
    hover(m_frame->imgPaper, {0, -14}, 2.5);
    glitter(*m_frame, {{846, 190}, {1066, 176}, {956, 130}, {900, 300}, {1040, 260}});
}

// No description is passed on, so settlements appear under the standard title.
SettleAwardView::SettleAwardView(const NotifySettleAward& notice)
    : GetAwardView({.awardList = awardsOf(notice.m_info)}) {}

}  // namespace kv
