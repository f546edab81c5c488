/*
 * Turns the state of the arena model into the arena window and passes the player's taps on.
 * ChallengeView builds the cards, subscribes to the model's events and then asks the server for
 * data; when an event comes, the matching show method reads arena() afresh. ChallengeStatusProxy
 * listens to COMPETE_INFO_INIT by itself and picks one of three states, with a timer while the
 * player has to wait. ChallengeEnemyProxy remembers the rank and uuid of one opponent and tests
 * count and wait again at the tap.
 */
#include "arena/ChallengeView.h"

#include "arena/ChallengeLineupViews.h"
#include "arena/ChallengeModel.h"
#include "arena/ChallengeTool.h"
#include "core/CTime.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharTool.h"
#include "player/PendingAnswer.h"
#include "player/TankInstanceTool.h"
#include "protocol/EconomyCodes.h"

namespace kv {

namespace {

std::string withNumber(const std::string& text, u32 number) {
    return fill(text, {{GameText::WILDCARD_NUM_1, number}});
}

}  // namespace

// ---- whether there is another challenge

ChallengeStatusProxy::ChallengeStatusProxy(std::shared_ptr<SportsStatusFrame> frame)
    : m_frame(std::move(frame)) {
    m_kept += m_frame->btnChangeEnemy->on(EventType::TAP, &ChallengeTool::reqChangeEnemy);
    m_kept += m_frame->btnResetCool->on(EventType::TAP, &ChallengeTool::showClearCoolAsk);
    m_kept += m_frame->btnResetChallenge->on(EventType::TAP, &ChallengeTool::showResetCountAsk);
    m_kept += arena().getMessage(ChallengeEvent::COMPETE_INFO_INIT, [this] { refreshState(); });
    refreshState();
}

// Having no challenges left outranks waiting: count 0 with 90 seconds to go gives STATE_RESET,
// count 2 with 90 seconds STATE_COUNT_DOWN, and count 2 with 0 seconds STATE_NORMAL.
void ChallengeStatusProxy::refreshState() {
    constexpr i64 SECOND = 1000;
    m_frame->setVisible(arena().isKnown());
    const bool isOut = arena().challengeCount <= 0, isCooling = !isOut && arena().coolSeconds() > 0;
    m_frame->setState(isOut       ? SportsStatusFrame::STATE_RESET
                      : isCooling ? SportsStatusFrame::STATE_COUNT_DOWN
                                  : SportsStatusFrame::STATE_NORMAL);
    // The old timer ends before a new one can start, so repeated events don't leave several
    // running.
    m_countDown.end();
    if (!isCooling) return;
    refreshCountDown();
    m_countDown = clock().every(SECOND, [this] { refreshCountDown(); });
}

void ChallengeStatusProxy::refreshCountDown() {
    const i32 left = arena().coolSeconds();
    // Zero is still shown as a time; below zero the state is chosen anew. refreshState comes back
    // here just when it has seen more than zero seconds left.
    if (left < 0) return refreshState();
    m_frame->lblCountDown->setText(
        fill(GameText::UI_TEXT_49, {{GameText::WILDCARD_TIME, CTime::secondToMinuteAndSecond(left)}}));
}

// ---- an opponent

ChallengeEnemyProxy::ChallengeEnemyProxy(std::shared_ptr<SportsItemFrame> frame) : m_frame(std::move(frame)) {
    m_tap = m_frame->btnChallenge->on(EventType::TAP, [this] { challenge(); });
    setEnemy(nullptr);
}

// Rank and uuid are copied, so the pointer into the model's list has to hold only during this
// call. Null hides the card and changes nothing else.
void ChallengeEnemyProxy::setEnemy(const CHALLENGE_BRIEF* enemy) {
    m_frame->setVisible(enemy != nullptr);
    if (!enemy) return;
    m_rank = enemy->m_nRank;
    m_uuid = enemy->m_szUuid;
    u32 score = 0;
    for (const TankInstance& tank : enemy->m_vecTank)
        score += TankInstanceTool::getTankScoreWithInstance(tank);
    m_frame->imgHead->setSource(CharTool::getCharHead(enemy->m_nAvatar));
    m_frame->lblPlayerName->setText(enemy->m_szName);
    m_frame->lblLevel->setText(fmt::format("LV.{}", enemy->m_nLevel));
    m_frame->lblRank->setText(withNumber(GameText::UI_TEXT_48, m_rank));
    m_frame->lblScore->setText(std::to_string(score));
}

// Tests in the same order as refreshState, so the question fits the state on show. The attack
// lineup is read at the tap, not when the card was filled.
void ChallengeEnemyProxy::challenge() const {
    if (arena().challengeCount <= 0) return ChallengeTool::showResetCountAsk();
    if (arena().coolSeconds() > 0) return ChallengeTool::showClearCoolAsk();
    CWindowManager::getInstance().openWindow(WindowId::CHALLENGE_SELECT_TANK,
                                             ChallengeSelectInitStruct{arena().arrAttack, m_rank, m_uuid});
}

// ---- the window

ChallengeView::ChallengeView() : CModalWindow(false) {
    showInMiddle(m_frame);
    // The tap handler of a proxy captures its address, so proxies must stay where they are. Adding
    // at the end of a deque doesn't move the elements already there; a vector could.
    for (const auto& card : m_frame->frmEnemy)
        m_enemies.emplace_back(card);
    for (const auto& icon : m_frame->frmDefence)
        TankIconProxy(icon).setNothing();
    listenToControls();
    keep(arena().getMessage(ChallengeEvent::ENEMY_INFO_INIT, [this] { showEnemies(); }));
    keep(arena().getMessage(ChallengeEvent::COMPETE_INFO_INIT, [this] { showStanding(); }));
    keep(arena().getMessage(ChallengeEvent::DEFENCE_UPDATE, [this] { showDefence(); }));
    // Comes last, so that the handlers are in place before an answer can arrive.
    sendAndWait(RequestChallengeInfo{.m_nNeedEnemyList = 1}, {MSG_NOTIFY_CHALLENGE_ENEMY_LIST});
}

void ChallengeView::listenToControls() {
    const auto opens = [this](const std::shared_ptr<C2DButton>& button, auto... window) {
        keep(button->on(EventType::TAP, [=] { CWindowManager::getInstance().openWindow(window...); }));
    };
    opens(m_frame->btnRank, WindowId::CHALLENGE_RANK);
    opens(m_frame->btnRecord, WindowId::CHALLENGE_RECORD);
    opens(m_frame->btnRule, WindowId::CHALLENGE_RULE);
    opens(m_frame->btnShop, WindowId::UI_SHOP, STORE_TYPE::STORE_PVEARENA);
    // Doesn't go through opens, which would copy arrDefence now, before the server has answered.
    // Here the lineup is read at the tap.
    keep(m_frame->btnSetDefence->on(EventType::TAP, [] {
        CWindowManager::getInstance().openWindow(WindowId::CHALLENGE_SET_DEFENCE, arena().arrDefence);
    }));
    keep(m_frame->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
}

void ChallengeView::showEnemies() {
    const auto& enemies = arena().arrEnemy;
    for (std::size_t i = 0; i < m_enemies.size(); ++i)
        m_enemies[i].setEnemy(i < enemies.size() ? &enemies[i] : nullptr);
    const std::vector<std::shared_ptr<Node>> cards{m_frame->frmEnemy.begin(), m_frame->frmEnemy.end()};
    // exchange returns the old flag and sets it in one step: the first list comes in, later ones
    // turn up.
    std::exchange(m_hasEnemies, true) ? turnUp(cards) : comeIn(cards);
}

void ChallengeView::showStanding() {
    const std::string rank = std::to_string(arena().rank);
    // Compared before the new text is set, so the motion runs just when the rank differs from the
    // one on show.
    if (rank != m_frame->lblSelfRank->text()) {
        land(m_frame->lblSelfRank);
        land(m_frame->imgCup, 1.3);
    }
    m_frame->lblSelfRank->setText(rank);
    m_frame->lblLeftTime->setText(fmt::format("{}/5", arena().challengeCount));
}

void ChallengeView::showDefence() {
    const auto& lineup = arena().arrDefence;
    u32 score = 0;
    for (std::size_t i = 0; i < m_frame->frmDefence.size(); ++i) {
        TankIconProxy icon(m_frame->frmDefence[i]);
        // A uuid that ownTank doesn't find leaves its place empty and adds nothing to the score.
        const TankPtr tank = i < lineup.size() ? ownTank(lineup[i]) : nullptr;
        tank ? icon.setTank(*tank) : icon.setNothing();
        if (tank) score += TankInstanceTool::getTankScoreWithInstance(*tank);
    }
    m_frame->lblDefenceScore->setText(withNumber(GameText::UI_TEXT_75, score));
}

}  // namespace kv
