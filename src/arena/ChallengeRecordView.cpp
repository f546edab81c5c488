/*
 * Lists the player's past arena battles out of ChallengeModel. The window hands the history to the
 * list once, in its constructor, and doesn't listen for HISTORY_UPDATE. Each row reduces the
 * result code to won or lost and takes its pictures and colour from that, while the age of the
 * battle and the places moved are worked out when the row is filled.
 */
#include "arena/ChallengeRecordView.h"

#include <cstdlib>

#include "arena/ChallengeModel.h"
#include "core/CLog.h"
#include "core/GameText.h"
#include "core/ServerTimeManager.h"
#include "protocol/BattleCodes.h"
#include "theme/RowPlate.h"
#include "theme/TextLine.h"

namespace kv {

namespace {

/// Nobody wants to know it more exactly than in whole minutes, hours and days.
std::string howLongAgo(u32 second) {
    constexpr i32 MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR, MOST_DAYS = 20;
    // Signed on purpose: a battle stamped 5 seconds ahead of the server's clock gives -5 and falls
    // under the first case below, not under the days.
    const auto passed = static_cast<i32>(ServerTimeManager::getInstance().serverUtcSecond() - second);
    const auto in = [](const std::string& unit, i32 count) {
        return fill(unit, {{GameText::WILDCARD_TIME, count}});
    };
    // Each division rounds down: 5400 seconds are told as 1 hour, and 25 days are cut to 20.
    if (passed < 10 * MINUTE) return GameText::TIP_375;
    if (passed < HOUR) return in(GameText::TIP_376, passed / MINUTE);
    if (passed < DAY) return in(GameText::TIP_377, passed / HOUR);
    return in(GameText::TIP_378, std::min(passed / DAY, MOST_DAYS));
}

}  // namespace

SportsRecordRender::SportsRecordRender() : RowOf(SportsListFrame::ROW.width, SportsListFrame::ROW.height) {
    build({
        part<RowPlate>().filling(),
        part<C2DImage>().as(NAMED(imgResult)).at(28, 8).sized(96, 96),
        textLine({152, 28, 380, 56}, 40, FontDefine::FONT_COLOR_WHITE).as(NAMED(lblCharName)),
        textLine({560, 28, 290, 56}, 32, Tone::QUIET).as(NAMED(lblTime)),
        part<C2DImage>().as(NAMED(imgChange)).at(880, 22).sized(64, 64),
        textLine<NumLabel>({962, 24, 120, 64}, 50, 0xffffff).as(NAMED(lblChangeRank)),
    });
    // showResult() leaves the look alone when it doesn't know the code, so the row gets a complete
    // one before its first battle.
    showResult(BOOSTER_BATTLE_RESULT::BBR_CHALLENGE_WIN);
}

void SportsRecordRender::show(const CHALLENGE_BATTLE_INFO& battle) {
    showResult(battle.m_nBattleResult);
    lblCharName->setText(battle.m_strEnemy);
    lblTime->setText(howLongAgo(battle.m_nBattleTime));
    // Widened first, so that the difference can go below zero. From 12 to 9 and from 9 to 12 both
    // show 3; the direction is told by the arrow and the colour.
    lblChangeRank->setText(std::to_string(std::abs(i64{battle.m_nRankOld} - i64{battle.m_nRank})));
}

void SportsRecordRender::showResult(u32 result) {
    using namespace BOOSTER_BATTLE_RESULT;
    bool isWon = false;
    switch (result) {
        case BBR_CHALLENGE_WIN:
        case BBR_GUARD_WIN:
        case BBR_CHALLENGE_LOW_WIN: isWon = true; break;
        case BBR_CHALLENGE_LOSE:
        case BBR_GUARD_LOSE:
        case BBR_GUARD_HIGH_LOSE: break;
        default: return CLog::log(fmt::format("未处理的竞技场结果类型：{}", result), "SportsRecordRender");
    }
    imgResult->setSource(ui(isWon ? "arena/won.png" : "arena/lost.png"));
    imgChange->setSource(ui(isWon ? "arena/up.png" : "arena/down.png"));
    imgChange->setY(isWon ? 22 : 28);
    lblChangeRank->setColour(isWon ? 0x8dea45 : 0xff7a62);
}

ChallengeRecordView::ChallengeRecordView()
    : CModalWindow(false),
      m_frame(std::make_shared<SportsListFrame>(GameText::ARENA_RECORD, "lstRecord", GameText::TIP_380)) {
    showInMiddle(m_frame);
    m_frame->list->setRow<SportsRecordRender>();
    m_frame->list->setItems(ChallengeModel::getInstance().arrBattleHistory);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

}  // namespace kv
