/*
 * Shows the arena's ranking and, on a tap, the tanks of one fighter. The window asks the query
 * script in its constructor, take() turns the answer into rows for the list, and each row hands
 * its fighter through the Choose callback to showDetail(). The detail frame is made at the first
 * tap and filled anew for each later one. The callbacks hold a bare pointer to the window, so
 * release() lets go of the query before it releases the window itself.
 */
#include "arena/ChallengeRankView.h"

#include <nlohmann/json.hpp>

#include "core/CLog.h"
#include "core/GameText.h"
#include "player/QueryAnswer.h"
#include "player/QueryRows.h"
#include "theme/TextLine.h"

namespace kv {

// ---- what the script tells

OneChallengeRankData OneChallengeRankData::fillData(const nlohmann::json& row) {
    OneChallengeRankData fighter{.rank = wholeCount(row, "rank"),
                                 .level = wholeCount(row, "charLevel"),
                                 .avatarId = wholeCount(row, "charAvatar"),
                                 .winCount = wholeCount(row, "winCount"),
                                 .playerName = textField(row, "charName")};
    // The script counts the tanks from 1 and the array from 0: i = 0 reads tankD1Id, tankD1Level
    // and so on, i = 4 ends with tankD5Power.
    for (std::size_t i = 0; i < fighter.tanks.size(); ++i) {
        const auto field = [&](const char* name) {
            return wholeCount(row, fmt::format("tankD{}{}", i + 1, name).c_str());
        };
        fighter.tanks[i] = {field("Id"), field("Level"), field("Star"), field("Grade"), field("Power")};
    }
    return fighter;
}

// Summed anew at each call and stored nowhere, so it follows the tanks: powers of 100, 200, 0, 0
// and 0 give 300.
u32 OneChallengeRankData::score() const {
    u32 sum = 0;
    for (const Tank& tank : tanks)
        sum += tank.power;
    return sum;
}

// ---- the list

RankSportsRender::RankSportsRender(const Choose& choose)
    : RowOf(SportsListFrame::ROW.width, SportsListFrame::ROW.height) {
    build({
        part<RowPlate>().as(m_ground, "").filling(),
        textLine<NumLabel>({30, 24, 110, 64}, 46, FontDefine::FONT_COLOR_WHITE)
            .as(NAMED(lblRank))
            .set(&Label::setAlign, TextAlign::CENTRE),
        textLine({176, 28, 140, 56}, 36, 0x8fe9ff).as(NAMED(lblLevel)),
        textLine({336, 28, 440, 56}, 40, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblCharName)),
        part<C2DImage>(ui("arena/swords.png")).at(800, 24).sized(64, 64),
        textLine<NumLabel>({880, 24, 210, 64}, 44, 0xffd75a).as(NAMED(lblScore)),
    });
    // The callback is copied, as the reference may not outlive the constructor. m_fighter is read
    // only at the tap, so a row that has been filled again passes on the fighter it shows now.
    keep(on(EventType::TAP, [this, choose] { choose(m_fighter); }));
}

void RankSportsRender::show(const OneChallengeRankData& fighter) {
    constexpr u32 MEDALS = 3;
    m_fighter = fighter;
    // Set either way, not just for the medals: a row that goes from rank 3 to rank 4 must lose its
    // gold.
    m_ground->setGolden(fighter.rank <= MEDALS);
    lblRank->setText(std::to_string(fighter.rank));
    lblLevel->setText(fmt::format("LV.{}", fighter.level));
    lblCharName->setText(fighter.playerName);
    lblScore->setText(std::to_string(fighter.score()));
}

// ---- the window

ChallengeRankView::ChallengeRankView()
    : CModalWindow(false),
      m_frame(
          std::make_shared<SportsListFrame>(GameText::ARENA_RANKING_TITLE, "lstRank", GameText::RANK_NONE)) {
    showInMiddle(m_frame);
    m_frame->list->setRow<RankSportsRender>(
        RankSportsRender::Choose([this](const OneChallengeRankData& fighter) { showDetail(fighter); }));
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
    // A missing answer becomes an empty text, so take() has one path for both.
    m_query.ask("/cPVPRankQuery.php", {},
                [this](const std::optional<std::string>& answer) { return take(answer.value_or("")); });
}

void ChallengeRankView::release() {
    m_query.release();
    CModalWindow::release();
}

// Tells whether the answer was JSON at all. The parser is told not to throw, so an empty or broken
// text comes back as a discarded value, and the result is false.
bool ChallengeRankView::take(const std::string& answer) {
    if (answer.empty()) CLog::log("竞技场排行榜数据为空", "ChallengeRankView");
    const auto ranking = nlohmann::json::parse(answer, nullptr, false);
    m_frame->list->setItems(rowsOf<OneChallengeRankData>(ranking, "datas"));
    return !ranking.is_discarded();
}

void ChallengeRankView::showDetail(const OneChallengeRankData& fighter) {
    if (!m_detail) {
        m_detail = std::make_shared<RankSportsDetailFrame>();
        m_detail->setName("frmDetail");
        m_detail->setAnchors({.centreX = 0, .centreY = RankSportsDetailFrame::BELOW_MIDDLE});
        // The detail frame keeps its own handler, which thus lasts as long as the frame. A tap
        // only hides it, and the next showDetail() makes it visible again.
        m_detail->keep(m_detail->on(EventType::TAP, [this] { m_detail->setVisible(false); }));
        m_frame->add(m_detail);
    }
    m_detail->setVisible(true);
    const auto number = [](const std::string& text, u32 value) {
        return fill(text, {{GameText::WILDCARD_NUM_1, value}});
    };
    PortraitProxy(m_detail->frmHead).setPlayer(fighter.avatarId, fighter.level, fighter.playerName);
    m_detail->lblRank->setText(number(GameText::UI_TEXT_48, fighter.rank));
    m_detail->lblWin->setText(number(GameText::UI_TEXT_53, fighter.winCount));
    m_detail->lblScore->setText(number(GameText::UI_TEXT_75, fighter.score()));
    for (std::size_t i = 0; i < fighter.tanks.size(); ++i) {
        const OneChallengeRankData::Tank& tank = fighter.tanks[i];
        TankIconProxy icon(m_detail->tanks()[i]);
        // An empty place has to be cleared expressly, because the same icons may still show the
        // tanks of the fighter before.
        tank.id != 0 ? icon.setTank(tank.id, tank.star, tank.level, tank.grade, tank.power)
                     : icon.setNothing();
    }
}

}  // namespace kv
