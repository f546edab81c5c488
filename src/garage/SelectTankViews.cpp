/*
 * Lets the player pick the tank for a battle, or the tanks that assist. Both views hold the choice
 * in m_chosen; a tap on a row goes through choose(), which may refuse it, and then refresh(),
 * which redraws the list and the chosen places from that state. Nothing takes effect before
 * onSureClick(): closing with the back button drops the choice. RoomSelectTankView then gives the
 * tank the flag of its room type, while SelectAssistTankView sends a request with the uuids.
 */
#include "garage/SelectTankViews.h"

#include <algorithm>

#include "core/GameText.h"
#include "net/NetMsg.h"
#include "player/TankInstanceTool.h"
#include "player/tables/StageTables.h"
#include "protocol/BattleCodes.h"
#include "protocol/ProgressCodes.h"
#include "protocol/TankCodes.h"
#include "shell/ShellNeeds.h"
#include "theme/PressAnswer.h"

namespace kv {

namespace {

/// The record in which the used tanks of a chapter stand; 0 for a map that is no stage.
u32 chapterOf(u32 mapId) {
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    return stage ? CityTempleteData::getChapterId(stage->nCityType, stage->nChapterId) : 0;
}

// Maps a room type to its bit in TankInstance::m_extFlag. The 0 for other types matches no tank,
// because firstWith() then tests x & 0.
i32 flagOf(i32 roomType) {
    switch (roomType) {
        case ROOM_TYPE::ROOM_PVE: return TANK_EXT_FLAG_BIT::TEF_JOIN_BATTLE;
        case ROOM_TYPE::ROOM_PVP: return TANK_EXT_FLAG_BIT::TEF_PVP;
        case ROOM_TYPE::ROOM_SOLO: return TANK_EXT_FLAG_BIT::TEF_SOLO;
        default: return 0;
    }
}

TankPtr firstWith(i32 flag) {
    const auto tanks = TankInstanceModel::getInstance().getTankList();
    const auto place = std::ranges::find_if(
        tanks, [flag](const TankPtr& tank) { return (tank->m_extFlag & u32(flag)) != 0; });
    return place == tanks.end() ? nullptr : *place;
}

}  // namespace

// ---- the tank that fights

PveSelectTankBase::PveSelectTankBase(u32 mapId, i32 roomType)
    : CModalWindow(false),
      m_roomtype(roomType),
      m_frmSelectTank(std::make_shared<ChoiseTankFrame>(GameText::UI_TEXT_92, 1)),
      m_checkChapterId(chapterOf(mapId)),
      m_proxyCharPower(m_frmSelectTank->csvCharPower) {
    // Members are set up in the order of their declaration: the frame has to precede
    // m_proxyCharPower, which takes csvCharPower from it.
    showInMiddle(m_frmSelectTank);
    // ROOM_SOLO starts without a choice, so chosenTank() is null until a tap, although
    // selectedTank() can still fall back on the flagged tank.
    if (roomType != ROOM_TYPE::ROOM_SOLO) m_chosen = firstWith(flagOf(roomType));
    m_frmSelectTank->lstTank->setRow<ChoiseATankRender>(
        ChoiseATankRender::Choose([this](const TankPtr& tank) { choose(tank); }));
    refresh();
    keep(m_frmSelectTank->frmHeader->btnBack->on(EventType::TAP, [this](Event& event) {
        event.stopAtOnce();
        closeSelf();
    }));
    keep(m_frmSelectTank->btnSure->on(EventType::TAP, [this] { onSureClick(); }));
}

TankPtr PveSelectTankBase::selectedTank() const {
    return m_chosen ? m_chosen : firstWith(flagOf(m_roomtype));
}

bool PveSelectTankBase::isUsed(const TankInstance& tank) const {
    // Asked by table id, not by uuid, so two tanks of one kind share the answer.
    return shellNeeds().isTankUsed(tank.m_tpltId, m_checkChapterId);
}

void PveSelectTankBase::choose(const TankPtr& tank) {
    if (isUsed(*tank)) return;
    m_chosen = tank;
    refresh();
}

void PveSelectTankBase::refresh() {
    m_frmSelectTank->showTanks(
        TankInstanceModel::getInstance().getTankList(), m_checkChapterId,
        [this](const TankInstance& tank) { return m_chosen && m_chosen->m_tankUuid == tank.m_tankUuid; });
    // With nothing chosen the list still has one entry, a null pointer.
    m_frmSelectTank->showOnBattle({m_chosen});
}

RoomSelectTankView::RoomSelectTankView() : RoomSelectTankView(ROOM_TYPE::ROOM_PVE) {}

RoomSelectTankView::RoomSelectTankView(i32 roomType) : PveSelectTankBase(0, roomType) {
    shellNeeds().notifyOpenUI(UI_TYPE::UI_PVE_TANK_SELECT);
}

void RoomSelectTankView::onSureClick() {
    const TankPtr tank = selectedTank();
    // Without a tank the button does nothing and the view stays open.
    if (!tank) return;
    const i32 flag = flagOf(m_roomtype);
    if ((tank->m_extFlag & u32(flag)) == 0) TankInstanceTool::setOnBattleTank(tank, flag);
    closeSelf();
}

// ---- those that help

SelectAssistTankView::SelectAssistTankView()
    : CModalWindow(false),
      m_frmSelectTank(std::make_shared<ChoiseTankFrame>(GameText::UI_TEXT_93, 2)),
      m_proxyCharPower(m_frmSelectTank->csvCharPower),
      m_chosen(TankInstanceTool::getAssistTankList()) {
    showInMiddle(m_frmSelectTank);
    m_frmSelectTank->imgTankLock->setVisible(!TankInstanceTool::isAssistTank2Opend());
    m_frmSelectTank->lstTank->setRow<ChoiseATankRender>(
        ChoiseATankRender::Choose([this](const TankPtr& tank) { choose(tank); }));
    refresh();
    for (std::size_t place = 0; place < m_frmSelectTank->frmOnBattle.size(); ++place) {
        answerPress(*m_frmSelectTank->frmOnBattle[place]);
        keep(m_frmSelectTank->frmOnBattle[place]->on(EventType::TAP, [this, place] {
            // A tap on a free place. The bound is checked at the tap, because m_chosen shrinks and
            // grows after the listener is made.
            if (place >= m_chosen.size()) return;
            // Those behind move up: of {A, B} a tap on place 0 leaves {B}, now at place 0.
            m_chosen.erase(m_chosen.begin() + std::ptrdiff_t(place));
            refresh();
        }));
    }
    keep(m_frmSelectTank->frmHeader->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    keep(m_frmSelectTank->btnSure->on(EventType::TAP, [this] { onSureClick(); }));
}

void SelectAssistTankView::choose(const TankPtr& tank) {
    const std::size_t places = TankInstanceTool::isAssistTank2Opend() ? 2 : 1;
    const auto isThis = [&](const TankPtr& one) { return one->m_tankUuid == tank->m_tankUuid; };
    // Full or chosen already: the tap is ignored, so no tank is added twice. A chosen one leaves
    // through its place, not through its row.
    if (m_chosen.size() >= places || std::ranges::any_of(m_chosen, isThis)) return;
    m_chosen.push_back(tank);
    refresh();
}

void SelectAssistTankView::refresh() {
    // Sorted at each refresh, so that the index a tap on a place uses agrees with what is shown.
    std::ranges::stable_sort(m_chosen, {}, TankInstanceTool::placeInLineup);
    std::vector<TankPtr> tanks = TankInstanceModel::getInstance().getTankList();
    std::erase_if(tanks, TankInstanceTool::isOnBattleTank);
    m_frmSelectTank->showTanks(tanks, 0, [this](const TankInstance& tank) {
        return std::ranges::any_of(m_chosen,
                                   [&](const TankPtr& one) { return one->m_tankUuid == tank.m_tankUuid; });
    });
    m_frmSelectTank->showOnBattle(m_chosen);
}

void SelectAssistTankView::onSureClick() {
    const auto uuidAt = [this](std::size_t place) {
        return place < m_chosen.size() ? m_chosen[place]->m_tankUuid : std::string();
    };
    // Sent in the sorted order. While the second place is closed, a second entry in m_chosen is
    // not sent.
    NetMsg::send(RequestTankAssistant{
        .m_tankUuid1 = uuidAt(0), .m_tankUuid2 = TankInstanceTool::isAssistTank2Opend() ? uuidAt(1) : ""});
    closeSelf();
}

}  // namespace kv
