/*
 * Shows the rules of the arena, the reward for the player's own rank and those for the first six
 * ranks. SportsRuleFrame lays out the page with empty reward rows, and the constructor of
 * ChallengeRuleView then fills them from ChallengeAwardData, which is asked by rank. A
 * RankAwardRow turns one reward into pictures with amounts, side by side. Everything is filled
 * once, so an open window doesn't follow a change of rank.
 */
#include "arena/ChallengeRuleView.h"

#include "arena/ChallengeModel.h"
#include "arena/tables/AwardTables.h"
#include "core/CLog.h"
#include "core/GameText.h"
#include "core/ResPath.h"
#include "player/CurrencyTool.h"
#include "player/ItemTool.h"
#include "player/tables/ItemTables.h"
#include "protocol/EconomyCodes.h"
#include "theme/DialogBackground.h"
#include "theme/Lights.h"
#include "theme/ReadingText.h"
#include "theme/RowPlate.h"
#include "theme/TextLine.h"

namespace kv {

// ---- a reward

void RankAwardRow::setAward(const ChallengeAwardTemplet& award) {
    const std::pair<i32, u32> money[] = {{COIN_TYPE::COIN_CASH, award.nCash},
                                         {COIN_TYPE::COIN_GOLDEN, award.nGold},
                                         {COIN_TYPE::COIN_CHALLENGE, award.nChgToken}};
    // The three currencies are added even when the amount is 0, which keeps them in the same
    // columns in each row: cash at 0, gold at 210, tokens at 460. The item comes last because it
    // may be left out, when there is none to give or its template isn't found, and so it leaves no
    // gap.
    for (const auto& [coinType, amount] : money)
        addAmount(CurrencyTool::getCoinTypeImagePath(coinType), std::to_string(amount));
    const auto* item = ItemTempletData::getTemplet(ItemTool::TANK_EXP_ITEM_3_ID);
    if (award.nExpItem > 0 && item)
        addAmount(ResPath::ITEM_ICON_PATH + item->szIconPath1, " " + std::to_string(award.nExpItem));
}

void RankAwardRow::addAmount(const std::string& picture, const std::string& amount) {
    constexpr f64 COLUMNS[] = {0, 210, 460, 690};  // large amounts need more room
    const auto cell = std::make_shared<PriceFrame>();
    cell->imgCoinType->setSource(picture);
    cell->lblPrice->setText(amount);
    // The number of cells already there picks the column, so this must come before add(): the
    // first cell goes to 0, the fourth to 690. There are four columns and setAward() adds up to
    // four cells, so a row may be filled only once.
    cell->setX(COLUMNS[children().size()]);
    add(cell);
}

// ---- the page

SportsRuleFrame::SportsRuleFrame() : Layout(1600, 900) {
    const auto heading = [](const std::string& text, f64 x) {
        return part<TextLabel>(text).at(x, 258).set(&Label::setColour, 0xc0f2ff);
    };
    // The rays are clipped to 542 by 512, which leaves a rim of 4 units of the inset of 550 by 520
    // on each side, and their centre at 271 is half of that width. topRanks() runs while this list
    // is put together, so grpTopAwards is complete when the constructor ends.
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(GameText::ARENA_RULES_TITLE),
        part<RowPlate>().at(60, 84).sized(1480, 156).set(&RowPlate::setGolden, true),
        part<C2DImage>("res/zh_CN/icon/quest/arena.png").at(84, 92).sized(140, 140),
        part<TextLabel>()
            .as(NAMED(lblNowRank))
            .at(250, 98)
            .sized(1250, 56)
            .set(&Label::setFontSize, 38)
            .set(&Label::setShrinking, true),
        part<RankAwardRow>(1.1).as(NAMED(grpRankAward)).at(250, 158),
        heading(GameText::CONTROL_TEXT376, 60),
        topRanks(),
        heading(GameText::CONTROL_TEXT385, 990),
        part<C2DImage>(ui("public/inset.png")).at(990, 314).sized(550, 520),
        part<Node>()
            .at(994, 318)
            .sized(542, 512)
            .set(&Node::setClip, Rect{0, 0, 542, 512})
            .with({turningRays({271, 420}, 640).set(&Node::setAlpha, 0.35)}),
        part<C2DImage>(ui("home/arena.png")).at(1150, 654).sized(230, 184),
        part<ReadingText>(GameText::ARENA_RULES_TEXT1 + "\n\n" + GameText::ARENA_RULES_TEXT2)
            .at(1020, 336)
            .sized(490, 316)
            .set(&ReadingText::setColour, FontDefine::FONT_COLOR_WHITE),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

// Row i begins at 314 + 88 * i and is 80 high, which leaves 8 between two rows. The sixth runs
// from 754 to 834 and so ends level with the inset on the right.
std::shared_ptr<Node> SportsRuleFrame::topRanks() {
    constexpr f64 TOP = 314, PITCH = 88, MEDALS = 3;
    const auto rows = std::make_shared<Node>();
    for (u32 i = 0; i < TOP_RANKS; ++i) {
        const f64 y = TOP + PITCH * i;
        const std::string rank = std::to_string(i + 1);
        rows->add(part<RowPlate>().at(60, y).sized(890, 80).node());
        // The first three ranks get a medal, the others their number in a place of the same width.
        if (i < MEDALS)
            rows->add(part<C2DImage>(ui(i == 0   ? "pvp/1st.png"
                                        : i == 1 ? "pvp/2nd.png"
                                                 : "pvp/3rd.png"))
                          .at(82, y + 2)
                          .sized(76, 76)
                          .node());
        else
            rows->add(textLine<NumLabel>({82, y, 76, 80}, 44, FontDefine::FONT_COLOR_WHITE, rank)
                          .set(&Label::setAlign, TextAlign::CENTRE)
                          .node());
        // The array counts from 0 and the names from 1: rank 4 is grpTopAwards[3], named
        // grpRank4Award. At a scale of 0.86 the last column begins about 593 into the row instead
        // of 690, which keeps it on the plate of 890.
        rows->add(part<RankAwardRow>(0.86)
                      .as(grpTopAwards[i], ("grpRank" + rank + "Award").c_str())
                      .at(196, y + 12)
                      .node());
    }
    return rows;
}

ChallengeRuleView::ChallengeRuleView() : CModalWindow(false) {
    showInMiddle(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    showOwnBand();
    // A rank without a template keeps its plate and its medal or number, and only its reward stays
    // empty.
    for (u32 i = 0; i < SportsRuleFrame::TOP_RANKS; ++i)
        if (const auto* award = ChallengeAwardData::getTempletByRank(i + 1))
            m_frame->grpTopAwards[i]->setAward(*award);
}

void ChallengeRuleView::showOwnBand() {
    const u32 rank = ChallengeModel::getInstance().rank;
    const auto* band = ChallengeAwardData::getTempletByRank(rank);
    // Without a band the label and the reward at the top stay empty. The constructor goes on all
    // the same, so the first six ranks are still shown.
    if (!band) return CLog::log(fmt::format("无效的挑战赛奖励排行：{}", rank), "ChallengeRuleView");
    // A band from 1 to 1 is worded as a single rank, one from 11 to 20 as a span. Both numbers are
    // handed over in either case.
    const bool isOneRank = band->nBeginRank == band->nEndRank;
    m_frame->lblNowRank->setText(
        fill(isOneRank ? GameText::UI_TEXT_60 : GameText::UI_TEXT_61,
             {{GameText::WILDCARD_NUM_1, band->nBeginRank}, {GameText::WILDCARD_NUM_2, band->nEndRank}}));
    m_frame->grpRankAward->setAward(*band);
}

}  // namespace kv
