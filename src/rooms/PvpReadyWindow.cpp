/*
 * Lets the player choose a tank while a countdown runs. The sorted tanks are shown in pages
 * through a fixed set of boxes, which are refilled when the page turns. A tap marks the tank
 * faintly and sends the choice; PVP_STATE_CHANGE then brings the tank that is really set, and the
 * mark follows it. When the countdown ends, choosing stops and a last timer waits for the battle.
 */
#include "rooms/PvpReadyWindow.h"

#include <algorithm>

#include "battle/BattleTool.h"
#include "core/GUITools.h"
#include "core/GameDefine.h"
#include "core/GameText.h"
#include "match/PvpReadyModel.h"
#include "platform/motion/Clock.h"
#include "platform/motion/SmallMotions.h"
#include "player/tables/ItemTables.h"
#include "player/tables/TankTables.h"
#include "protocol/TankCodes.h"
#include "theme/PressAnswer.h"

namespace kv {

// ---- one tank

TankBoxProxy::TankBoxProxy(std::shared_ptr<TankShowFrame> frame)
    : m_frmTank(std::move(frame)),
      m_taps(m_frmTank->on(EventType::TAP, [this] { tankSelect.send(m_tankInstance); })) {
    // The tap handler reads m_tankInstance when the tap comes, so it needs no renewal when the box
    // gets another tank.
    answerPress(*m_frmTank);
}

void TankBoxProxy::setTank(const TankPtr& tank) {
    m_tankInstance = tank;
    // Null stands for an empty place: the box disappears and keeps its old texts unseen.
    m_frmTank->setVisible(tank != nullptr);
    if (!tank) return;
    m_frmTank->lblLevel->setText(fmt::format("LV.{}", tank->m_level));
    m_frmTank->animTankAvatar->setSource(TankInstanceTool::getTankAvatarByInstance(*tank));
    const std::string skin = ItemTempletData::getTankSkinName(tank->m_externalId);
    const auto* row = TankBaseData::getTemplet(tank->m_tpltId);
    // The name of the skin goes before that of the tank type; without a row in the table the label
    // stays empty.
    m_frmTank->lblTankName->setText(!skin.empty() ? skin : row ? row->szName : "");
}

void TankBoxProxy::setSelect(bool isSelected, bool isAgreed) {
    m_frmTank->imgOnBattle->setVisible(isSelected);
    m_frmTank->imgOnBattle->setAlpha(isAgreed ? 1 : 0.5);
}

// ---- the screen

PvpReadyWindow::PvpReadyWindow() : m_tanks(TankInstanceModel::getInstance().getTankList()) {
    // Tanks with equal counts keep the order of the list. The pages refer to places in this order,
    // so it must be settled before the first page is shown.
    std::ranges::stable_sort(m_tanks, std::greater(), [](const TankPtr& tank) { return tank->m_warCount; });
    GUITools::windowScale(*this);
    setSize(GameDefine::GAME_WIDTH, GameDefine::GAME_HEIGHT);
    add(m_frame);
    m_frame->arrangeTanks(m_tanks.size());
    for (const auto& box : m_frame->tanks) {
        m_boxes.push_back(std::make_unique<TankBoxProxy>(box));
        keep(m_boxes.back()->tankSelect.listen([this](const TankPtr& tank) { choose(tank); }));
    }
    keep(TankInstanceModel::getInstance().getMessage(TankInstanceEvent::PVP_STATE_CHANGE,
                                                     [this] { showChoice(); }));
    keep(m_frame->btnRollLeft->on(EventType::TAP, [this] { turnPage(-1); }));
    keep(m_frame->btnRollRight->on(EventType::TAP, [this] { turnPage(1); }));
    keep(PvpReadyModel::getInstance().getMessage(PvpReadyEvent::CHARINFO_UPDATE, [this] { showTeam(); }));
    showTeam();
    // Looked at only after showTeam has filled the frames. It is done here and not in showTeam,
    // which runs again at each update and would shift the pair further each time.
    if (m_frame->cvsLoading0->isVisible() && !m_frame->cvsLoading1->isVisible()) m_frame->centrePair();
    showPage(0);
    startCountdown();
    comeIn({m_frame->cvsLoading0, m_frame->frmSelf, m_frame->cvsLoading1}, FROM_ABOVE);
    comeIn({m_frame->tanks.begin(), m_frame->tanks.end()});
}

void PvpReadyWindow::release() {
    m_starTimer.end();
    m_self.release();
    for (PlayerLoadingProxy& mate : m_mates)
        mate.release();
    Node::release();
    GUITools::releaseChild(std::exchange(m_frame, nullptr));
}

void PvpReadyWindow::showTeam() {
    // Index 0 is the player; the mates are 1 and 2.
    m_self.updatePlayerFrame(0);
    for (u32 mate = 0; mate < std::size(m_mates); ++mate)
        m_mates[mate].updatePlayerFrame(mate + 1);
}

void PvpReadyWindow::showPage(std::size_t page) {
    m_page = page;
    for (std::size_t i = 0; i < m_boxes.size(); ++i) {
        // With 7 boxes, the third box of page 1 shows place 9. Places past the end of the list get
        // null, which hides the box.
        const std::size_t place = page * m_boxes.size() + i;
        m_boxes[i]->setTank(place < m_tanks.size() ? m_tanks[place] : nullptr);
    }
    markWanted();
}

void PvpReadyWindow::markWanted() {
    // The same agreement applies to every box, but shows only on the one with the wanted tank.
    for (const auto& box : m_boxes)
        box->setSelect(box->tank() == m_wanted, TankInstanceTool::isPVPTank(m_wanted));
}

void PvpReadyWindow::turnPage(int by) {
    // Rounded up: 15 tanks in 7 boxes make (15 + 6) / 7 = 3 pages.
    const std::size_t pages =
        std::max<std::size_t>(1, (m_tanks.size() + m_boxes.size() - 1) / m_boxes.size());
    // Turns in a circle. Adding the page count first keeps a step back from going below zero: from
    // page 0 of 3, (0 + 3 - 1) % 3 = 2. The cast of -1 wraps round, and the unsigned sum wraps
    // back.
    if (pages > 1) showPage((m_page + pages + std::size_t(by)) % pages);
}

void PvpReadyWindow::choose(const TankPtr& tank) {
    // A wanted tank that isn't agreed yet may be tapped again, which repeats the request.
    if (m_leftSecond == 0 || !tank || (tank == m_wanted && TankInstanceTool::isPVPTank(tank))) return;
    m_wanted = tank;
    markWanted();
    TankInstanceTool::setOnBattleTank(tank, TANK_EXT_FLAG_BIT::TEF_PVP);
}

/// The mark goes where the server has put it.
void PvpReadyWindow::showChoice() {
    // This may differ from the player's last tap, which is then given up.
    m_wanted = TankInstanceTool::getPVPOnBattleTank();
    markWanted();
    for (const auto& tank : m_frame->tanks)
        if (tank->imgOnBattle->isVisible()) land(tank->imgOnBattle, 1.3);
}

void PvpReadyWindow::startCountdown() {
    constexpr i64 DELAY = 100;
    m_leftSecond = PvpReadyModel::getInstance().m_starSecond;
    // Ten ticks of 100 milliseconds make a second: 20 seconds give 200 ticks.
    m_allTicks = i64{m_leftSecond} * 10;
    m_frame->lblTimeCount->setText(fmt::to_string(m_leftSecond));
    m_frame->animTime->loadAndStop(ui("anim/match_clock.anim"));
    // With no time left there is nothing to tick, and tick would divide by zero.
    if (m_allTicks == 0) return closeChoice();
    m_starTimer = clock().repeat(
        DELAY, m_allTicks, [this] { tick(); }, [this] { closeChoice(); });
}

void PvpReadyWindow::tick() {
    constexpr i64 TOTAL_FRAME = 61;
    constexpr u32 HURRY = 5;
    ++m_ticks;
    // The clock's picture follows the share of time used: after 50 of 200 ticks, 50 * 61 / 200
    // gives frame 15.
    m_frame->animTime->stopAtFrame(i32(m_ticks * TOTAL_FRAME / m_allTicks));
    // The number changes once a second, while the picture moves at each tick.
    if (m_ticks % 10 != 0) return;
    if (m_leftSecond > 0) --m_leftSecond;
    m_frame->lblTimeCount->setText(fmt::to_string(m_leftSecond));
    if (m_leftSecond > HURRY) return;
    m_frame->lblTimeCount->setColour(0xff6a52);
    land(m_frame->lblTimeCount, 1.2);
}

/// The battle comes: only the chosen tank stays lit.
void PvpReadyWindow::closeChoice() {
    constexpr f64 DARK = 0.45;
    // Takes the place of the countdown in m_starTimer, so release also ends this wait, and the way
    // home isn't offered once the screen has gone.
    m_starTimer =
        clock().after(BattleTool::UNTIL_ALL_IS_LOST, [] { BattleTool::offerWayHome(GameText::SYS_5); });
    for (const auto& tank : m_frame->tanks)
        if (!tank->imgOnBattle->isVisible()) tank->setAlpha(DARK);
}

}  // namespace kv
