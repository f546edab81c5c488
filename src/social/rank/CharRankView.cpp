/*
 * Runs the leaderboard of commanders: it loads the rows, lets the player help one of them, and
 * opens garages above the list. CharRankProxy keeps the rows of the latest answer and puts them
 * into the frame's list; help reads the chosen commander from those same rows, so list index and
 * row index have to agree. Controls either act at once or send a request, and the messages in
 * listenToGame bring the results back. The garage window is made when first needed and reused
 * while it is open.
 */
#include "social/rank/CharRankView.h"

#include "core/CWindowManager.h"
#include "core/GUITools.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/PendingAnswer.h"
#include "player/QueryAnswer.h"
#include "player/QueryRows.h"
#include "protocol/ProgressCodes.h"
#include "protocol/WorshipMessages.h"
#include "shell/ShellNeeds.h"

namespace kv {

namespace {

constexpr i32 LAST_TO_HELP = 10;

/// Why this commander can't be helped; nothing when he can.
const std::string* refusalOf(const CharRankStruct& commander) {
    // The first reason that applies is the one told, so the order matters: for a commander in
    // place 11 who gives nothing, the player hears about the place. The stock is checked after
    // that: giveNum 5 with leftNum 3 is refused, with 5 it passes.
    if (commander.rank > LAST_TO_HELP) return &GameText::TIP_134;
    if (commander.giveNum == 0) return &GameText::TIP_331;
    if (commander.giveNum > commander.leftNum) return &GameText::TIP_332;
    if (commander.charUuid == CharModel::getInstance().charUuid()) return &GameText::TIP_365;
    return nullptr;
}

}  // namespace

// ---- the list

CharRankProxy::CharRankProxy(std::shared_ptr<CharRankFrame> frame)
    : RankProxyBase(
          {"CharRankProxy", "角色坦克战力排行榜", "/cRankQuery.php", {{"rt", "7"}, {"rd", "0"}}, 50}),
      m_frame(std::move(frame)) {}

// Each answer replaces the rows. The player's own place is noted only when one of the first ten
// rows by rank carries his uuid.
void CharRankProxy::take(const nlohmann::json& answer) {
    setRowCount(wholeNumber(answer, "amount"));
    m_rows = rowsOf<CharRankStruct>(answer, "rank");
    for (const CharRankStruct& row : m_rows)
        if (row.rank <= LAST_TO_HELP && row.charUuid == CharModel::getInstance().charUuid())
            m_selfRank = u32(row.rank);
    m_frame->lstRank->setItems(m_rows);
}

// The index comes from the list's selection, which is negative when nothing is chosen. That is
// checked before the cast, as -1 would turn into a huge unsigned number.
void CharRankProxy::fakeWarshipData(int index) {
    if (index < 0 || std::size_t(index) >= m_rows.size()) return;
    ++m_rows[std::size_t(index)].totalWorship;
    // The list is given the rows again, since raising the number in m_rows alone doesn't redraw
    // it.
    m_frame->lstRank->setItems(m_rows);
}

// ---- a garage

CharRankDetailView::CharRankDetailView() {
    showWithin(m_frame);
    keep(m_frame->btnClose->on(EventType::TAP, [this] { closeSelf(); }));
}

void CharRankDetailView::setDetail(const CharWatchInfoStruct& garage) {
    m_frame->lblTitle->setText(fill(GameText::CONTROL_TEXT409, {{GameText::WILDCARD_NAME, garage.charName}}));
    m_frame->lstTank->setItems(garage.charTank);
}

// ---- the window

CharRankView::CharRankView() : CModalWindow(false) {
    showInMiddle(m_frame);
    m_list.showFirstPage();
    listenToControls();
    listenToGame();
    showHelp();
    shellNeeds().notifyOpenUI(UI_TYPE::UI_COMMANDER);
}

void CharRankView::release() {
    m_list.release();
    // m_detail is emptied before the garage is released, so that anything the release sets off
    // finds no window to release again.
    GUITools::releaseChild(std::exchange(m_detail, nullptr));
    CModalWindow::release();
}

void CharRankView::listenToControls() {
    keep(m_frame->frmHeader->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnHelpTech->on(EventType::TAP, [this] { help(); }));
    keep(m_frame->btnTechCenter->on(EventType::TAP,
                                    [] { CWindowManager::getInstance().openWindow(WindowId::TECH_CENTER); }));
    // Both arrows do the same: this window closes, and a message asks for the tank leaderboard.
    for (const auto& arrow : {m_frame->btnPreRank, m_frame->btnNextRank})
        keep(arrow->on(EventType::TAP, [this] {
            closeSelf();
            Send::sendMessage(MsgType::OPEN_TANK_RANK_VIEW);
        }));
    keep(m_frame->lstRank->on(RankEvent::RENDER_WATCH, [](Event& event) {
        event.stop();
        // The content has to be a CharRankStruct, as CharRankRender sends it; with another type
        // the cast throws. Only the uuid is passed on, and a garage is shown when
        // OPEN_WATCH_PLAYER_VIEW brings one.
        CharTool::requestWatchPlayer(std::any_cast<const CharRankStruct&>(event.content).charUuid);
    }));
}

void CharRankView::listenToGame() {
    keep(CharModel::getInstance().getMessage(CharEvent::LIMIT_INFO_UPDATE, [this] { showHelp(); }));
    keep(Send::getMessage(MsgType::OPEN_WATCH_PLAYER_VIEW,
                          [this](const CharWatchInfoStruct& garage) { showGarage(garage); }));
    keep(Send::getMessage(MsgType::REFRESH_CHAR_RANK, [this] { m_list.showFirstPage(); }));
    keep(Send::getMessage(MsgType::CHAR_WORSHIP_SUCCESS,
                          [this] { m_list.fakeWarshipData(m_frame->lstRank->selectedIndex()); }));
}

// Shows either the invitation with its button or the note that help was given, never both. It runs
// on opening and again when the limits change.
void CharRankView::showHelp() {
    const bool canHelp = CharTool::checkCanHelp();
    m_frame->lblTip->setVisible(canHelp);
    m_frame->grpHelpTech->setVisible(canHelp);
    m_frame->lblAlreadyHelp->setVisible(!canHelp);
}

void CharRankView::help() {
    const int chosen = m_frame->lstRank->selectedIndex();
    if (chosen < 0) return tellPlayer(GameText::TIP_383);
    // The reference points into the proxy's rows, which the next answer replaces, so it mustn't be
    // kept beyond this call.
    const CharRankStruct& commander = m_list.rows()[std::size_t(chosen)];
    if (const std::string* refusal = refusalOf(commander)) return tellPlayer(*refusal);
    // Set before the request goes out, so the amount is already there when the answer comes.
    CharModel::getInstance().getHelpItemCount = commander.giveNum;  // for the window with the gain
    sendAndWait(RequestWorshipChar{.m_targetUuid = commander.charUuid, .m_itemCount = commander.giveNum},
                {MSG_NOTIFY_WORSHIP_CHAR});
}

void CharRankView::showGarage(const CharWatchInfoStruct& garage) {
    if (!m_detail) {
        m_detail = std::make_shared<CharRankDetailView>();
        // When the player closes the garage, m_detail becomes empty, and the next call builds a
        // new window. Without this, setDetail would fill one that is no longer shown.
        m_detail->keep(m_detail->windowClose.listen(
            [this] { GUITools::releaseChild(std::exchange(m_detail, nullptr)); }));
        add(m_detail);
    }
    m_detail->setDetail(garage);
}

}  // namespace kv
