/*
 * Keeps a lineup of tank uuids while the player edits it. choose and leave change m_lineup and
 * call refresh, which sorts it, writes it through to the caller's m_kept and shows both the list
 * and the places again. Changes therefore remain even if the window is closed without confirming;
 * onConfirm hands the lineup to the derived class.
 */
#include "arena/SelectTeamView.h"

#include <algorithm>

#include "garage/BringTank.h"
#include "platform/motion/SmallMotions.h"
#include "player/TankInstanceTool.h"

namespace kv {

namespace {

bool isIn(const std::vector<std::string>& lineup, const TankInstance& tank) {
    return std::ranges::find(lineup, tank.m_tankUuid) != lineup.end();
}

}  // namespace

SelectTeamView::SelectTeamView(TankIconHpSpFrame::Kind kind, Uuids lineup, Uuids& kept)
    : CModalWindow(false),
      m_frame(std::make_shared<ChoiseTeamFrame>(kind)),
      m_lineup(std::move(lineup)),
      m_kept(kept),
      m_power(m_frame->csvCharPower) {
    showInMiddle(m_frame);
    m_frame->lstTank->setRow<ChoiseTeamRender>(
        kind, ChoiseTeamRender::Choose([this](const TankInstance& tank) { choose(tank); }));
    for (std::size_t place = 0; place < m_frame->frmOnBattle.size(); ++place)
        keep(m_frame->frmOnBattle[place]->on(EventType::TAP, [this, place] { leave(place); }));
    keep(m_frame->frmHeader->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frame->btnConfirm->on(EventType::TAP, [this] {
        m_kept = m_lineup;  // the server may have told another one since
        onConfirm(m_lineup);
    }));
    // This first refresh already sorts the given lineup and writes it to m_kept.
    refresh();
}

void SelectTeamView::choose(const TankInstance& tank) {
    // mayGo comes last because it may tell the player something; a full lineup or a tank already
    // in it is passed over in silence.
    if (m_lineup.size() >= ChoiseTeamFrame::PLACES || isIn(m_lineup, tank) || !mayGo(tank)) return;
    m_lineup.push_back(tank.m_tankUuid);
    refresh();
    // refresh has sorted the lineup, so the new tank need not be the last one and its place has to
    // be looked up.
    const auto place = std::ranges::find(m_lineup, tank.m_tankUuid) - m_lineup.begin();
    bringTank<ChoiseTeamRender>(m_frame->frmOnBattle[std::size_t(place)], *m_frame->lstTank, tank.m_tankUuid);
    land(m_frame->lblScore);
}

void SelectTeamView::leave(std::size_t place) {
    // A tap on an empty place does nothing. Removing a tank closes the gap: when place 1 is left,
    // the tank from 2 moves to 1.
    if (place >= m_lineup.size()) return;
    m_lineup.erase(m_lineup.begin() + static_cast<std::ptrdiff_t>(place));
    refresh();
}

void SelectTeamView::refresh() {
    std::ranges::stable_sort(
        m_lineup, {}, [](const std::string& uuid) { return TankInstanceTool::placeInLineup(ownTank(uuid)); });
    m_kept = m_lineup;
    showTanks();
    showLineup();
}

/// The highest level first, then as in their table from its end.
void SelectTeamView::showTanks() {
    std::vector<OnBattleTankStruct> rows;
    for (const TankPtr& tank : TankInstanceModel::getInstance().getTankList())
        rows.push_back({tank, isIn(m_lineup, *tank)});
    // greater turns both parts of the pair round: (10, 7) comes before (10, 3), and both before
    // (8, 9).
    std::ranges::stable_sort(rows, std::greater(), [](const OnBattleTankStruct& row) {
        return std::pair(row.tankInst->m_level, TankInstanceTool::placeInLineup(row.tankInst));
    });
    m_frame->lstTank->setItems(rows);
}

void SelectTeamView::showLineup() {
    u32 score = 0;
    for (std::size_t i = 0; i < m_frame->frmOnBattle.size(); ++i) {
        const TankPtr tank = i < m_lineup.size() ? ownTank(m_lineup[i]) : nullptr;
        TankIconHpSpFrame& place = *m_frame->frmOnBattle[i];
        tank ? place.setTank(*tank) : place.setNothing();
        if (tank) score += TankInstanceTool::getTankScoreWithInstance(*tank);
    }
    m_frame->lblScore->setText(std::to_string(score));
}

}  // namespace kv
