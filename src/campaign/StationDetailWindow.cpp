/*
 * Shows one stage and leads the player from it into battle, a sweep or a reset of the day's
 * entries. The constructor looks up the map and its StageKind, connects the controls and the
 * models, and fills the frame once; later messages from the models redraw only the part they
 * concern. Each action checks its conditions in turn and ends at the first that fails, mostly by
 * offering the remedy: a download, a reset, more thew or a higher VIP level. Requests are sent
 * only after that, and changed progress comes back through PveLockModel, whose update redraws the
 * panel.
 */
#include "campaign/StationDetailWindow.h"

#include <algorithm>

#include "campaign/MapTool.h"
#include "campaign/PveLockModel.h"
#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "platform/motion/SmallMotions.h"
#include "player/CharModel.h"
#include "player/CharTool.h"
#include "player/ItemTool.h"
#include "player/TankInstanceTool.h"
#include "player/VipTool.h"
#include "player/tables/MapTables.h"
#include "player/tables/StageTables.h"
#include "protocol/BattleCodes.h"
#include "resources/update/ResLocalConfigTool.h"

namespace kv {

namespace {

constexpr u32 SWEEP_ITEM = 40100;
constexpr u32 ALL_STARS = 3;

// Only a heroic map gets the suffix in brackets; the others use the name that the templet marks
// itself.
std::string titleOf(const MapTemplet& map) {
    const bool isHeroic = map.nDifficulty == MAP_DIFFICUTY_TYPE::MAP_DT_HERO;
    return isHeroic ? map.szMapName + "(" + GameText::CONTROL_TEXT313 + ")" : map.markedName();
}

/// Asks, and does it if the diamonds are there then. The window may be gone by that time.
void askForDiamonds(const std::string& question, i64 price, std::function<void()> pay) {
    Send::sendMessage(MsgType::SHOW_ASK_BOX,
                      {question, [price, pay = std::move(pay)] {
                           // The diamonds are compared when the player answers, since their number
                           // can change while the box is open. The price stays the one that was
                           // asked: at a price of 50, 49 diamonds lead to the other view and 50
                           // are enough.
                           if (CharModel::getInstance().cash < price)
                               return Send::sendMessage(MsgType::OPEN_MONEY_NOT_ENOUGH_VIEW);
                           pay();
                       }});
}

// A null tank empties the icon, so one that has been taken away doesn't stay in view.
void show(TankIconProxy icon, const TankPtr& tank) {
    tank ? icon.setTank(*tank) : icon.setNothing();
}

}  // namespace

StationDetailWindow::StationDetailWindow(u32 mapId)
    : CModalWindow(false),
      m_mapId(mapId),
      m_map(MapTempletData::getTemplet(mapId)),
      m_kind(StageKind::ofMap(mapId)) {
    showInMiddle(m_frame);
    // Connected before the check below, so that the window can be closed even when the map is
    // unknown.
    keep(m_frame->btnBack->on(EventType::TAP, [this] { closeSelf(); }));
    // Nothing is connected or filled without both pointers. The other methods rely on this and use
    // m_map and m_kind without asking again.
    if (!m_map || !m_kind) {
        CLog::log(fmt::format("无效副本地图ID: {}", mapId), "StationDetailWindow");
        return;
    }
    listenToControls();
    listenToModels();
    showStage();
}

void StationDetailWindow::listenToControls() {
    const auto on = [this](const std::shared_ptr<Node>& control, auto action) {
        keep(control->on(EventType::TAP, std::move(action)));
    };
    on(m_frame->btnQuickJoin, [this] { tryEnterMap(); });
    on(m_frame->btnAuto, [this] { sweep(1); });
    // The number is worked out at the tap and not when connecting, so it follows the entries left
    // by then.
    on(m_frame->btnAutoTriple, [this] { sweep(sweepsAtOnce()); });
    on(m_frame->btnReset, [this] { tryResetMap(); });
    on(m_frame->frmTank, [] { CWindowManager::getInstance().openWindow(WindowId::UI_ROOM_SELECT_TANK); });
    on(m_frame->frmTankIcon0, [] { CWindowManager::getInstance().openWindow(WindowId::SELECT_ASSIST_TANK); });
    // The second place reacts only once it has been opened; until then the lock is shown over it.
    on(m_frame->frmTankIcon1, [] {
        if (TankInstanceTool::isAssistTank2Opend())
            CWindowManager::getInstance().openWindow(WindowId::SELECT_ASSIST_TANK);
    });
}

void StationDetailWindow::listenToModels() {
    TankInstanceModel& tanks = TankInstanceModel::getInstance();
    // A change of the tank in battle also repeats its landing, unlike the change of power below,
    // which only redraws.
    keep(tanks.getMessage(TankInstanceEvent::BATTLE_STATE_CHANGE, [this] {
        showBattleTank();
        land(m_frame->frmTank->frmLargeTank->imgTank);
    }));
    keep(tanks.getMessage(TankInstanceEvent::ASSIST_STATE_CHANGE, [this] { showAssistants(); }));
    // The garage can be opened from here. Whatever a tank gains there changes its commander's power.
    keep(CharModel::getInstance().getMessage(CharEvent::MILEXP_CHANGE, [this] {
        showBattleTank();
        showAssistants();
    }));
    // The number of sweep items is part of the progress, so a change in the bag has to redraw it.
    keep(PackageItemModel::getInstance().getMessage(PackageItemEvent::GROCERY_UPDATE,
                                                    [this] { showProgress(); }));
    keep(PveLockModel::getInstance().getMessage(PveEvent::CITY_INFO_UPDATE, [this] { showProgress(); }));
}

// Runs once, from the constructor. Of the four calls at its end, showDrops() must not be repeated,
// as it appends to m_drops each time; the other three can be.
void StationDetailWindow::showStage() {
    m_frame->lblMapName->setText(titleOf(*m_map));
    m_frame->txtDesc->setText(m_map->szPveDesc);
    m_frame->lblRecommandPower->setText(
        fill(GameText::UI_TEXT_134, {{GameText::WILDCARD_NUM_1, m_map->nRecommendPower}}));
    m_frame->lblThewCost->setText(
        fill(GameText::INSTANCE_TEXT_3, {{GameText::WILDCARD_NUM_1, m_map->iNeedThew}}));
    showProgress();
    showDrops();
    showBattleTank();
    showAssistants();
}

void StationDetailWindow::showProgress() {
    constexpr u32 VIP_THAT_SWEEPS_ON = 4;
    const u32 stars = PveLockModel::getInstance().starsOf(m_mapId);
    // The stars fill from the left: with 2 won, images 0 and 1 are full and image 2 is empty.
    for (u32 i = 0; i < ALL_STARS; ++i)
        m_frame->imgStars[i]->setSource(i < stars ? ResPath::IMG_BIG_STAR : ResPath::IMG_BIG_STAR_EMPTY);
    // Sweeping takes all three stars; with fewer the whole group of sweep controls is hidden,
    // whatever the settings of the single buttons below.
    m_frame->arrangePanel(m_kind->isLimited(), stars == ALL_STARS);
    // For a kind without a limit this would read 0 of 0, but arrangePanel() has hidden the label
    // then.
    m_frame->lblEnterCount->setText(
        fill(GameText::INSTANCE_TEXT_2, {{GameText::WILDCARD_NUM_1, m_kind->entriesLeft(m_mapId)},
                                         {GameText::WILDCARD_NUM_2, m_kind->entries}}));
    m_frame->lblAutoCost->setText(
        fill(GameText::INSTANCE_TEXT_4, {{GameText::WILDCARD_MONEY, ItemTool::getItemNum(SWEEP_ITEM)}}));
    // Offered only if it does more than the single button. HARD with 1 entry left gives 1 and
    // hides it; with none left it gives 3 and shows it, and the tap leads to the reset. HERO never
    // gets past 1.
    m_frame->btnAutoTriple->setVisible(sweepsAtOnce() > 1 &&
                                       VipTool::getSelfVipLevel() >= VIP_THAT_SWEEPS_ON);
    m_frame->btnAutoTriple->caption()->setText(
        fill(GameText::INSTANCE_TEXT_15, {{GameText::WILDCARD_NUM_1, sweepsAtOnce()}}));
}

void StationDetailWindow::showDrops() {
    const MapDropTemplate* drops = MapDropTempletData::getTemplet(m_mapId);
    if (!drops) CLog::log(fmt::format("无效地图掉落表ID: {}", m_mapId), "StationDetailWindow");
    // A default templet stands in for a missing one, so that the lines below need no null check.
    const MapDropTemplate none;
    const MapDropTemplate& shown = drops ? *drops : none;
    // Must have as many elements as frmItems, since one index runs through both.
    const u32 items[] = {shown.nItemId1, shown.nItemId2, shown.nItemId3, shown.nItemId4, shown.nItemId5};
    for (std::size_t i = 0; i < m_frame->frmItems.size(); ++i) {
        // The proxies stay in m_drops for the life of the window. A deque doesn't move its
        // elements when one is appended, so references to earlier cells hold.
        BagItemFrameProxy& cell = m_drops.emplace_back(m_frame->frmItems[i]);
        cell.setVisible(items[i] != 0);
        if (items[i] != 0) cell.setItem(items[i]);
    }
}

void StationDetailWindow::showBattleTank() {
    m_frame->frmTank->setTank(TankInstanceModel::getInstance().getOnBattleTank());
}

// Draws both places anew from the list. With one assistant and the second place open, icon 0 shows
// the tank and icon 1 is empty under a plus sign; with that place closed, the lock takes the plus
// sign's place.
void StationDetailWindow::showAssistants() {
    // With a nRedNum of 1 the stands are hidden as a whole; the rest is set all the same.
    const bool isAlone = m_map->nRedNum == 1;
    const bool hasSecond = TankInstanceTool::isAssistTank2Opend();
    const auto tanks = TankInstanceTool::getAssistTankList();
    m_frame->showAssistants(!isAlone);
    show(TankIconProxy(m_frame->frmTankIcon0), tanks.empty() ? nullptr : tanks[0]);
    show(TankIconProxy(m_frame->frmTankIcon1), tanks.size() < 2 ? nullptr : tanks[1]);
    m_frame->grpAssTank0Select->setVisible(tanks.empty());
    m_frame->grpAssTank1Select->setVisible(hasSecond && tanks.size() < 2);
    m_frame->imgTankLock1->setVisible(!hasSecond);
}

void StationDetailWindow::tryEnterMap() {
    // Can't be null here: StageKind::ofMap() found the same templet in the constructor, or this
    // tap would not be connected.
    const u32 level = CityTempleteData::getTemplete(m_mapId)->nLevelMin;
    if (!ResLocalConfigTool::checkIsDownLoad(m_mapId)) {
        CWindowManager::getInstance().openWindow(WindowId::UI_DOWN_MAPS);
        return;
    }
    if (CharModel::getInstance().level < level)
        return tellPlayer(fill(GameText::TIP_80, {{GameText::WILDCARD_NUM_1, level}}));
    // A used-up day leads to the offer of a reset instead of a bare refusal.
    if (m_kind->isLimited() && m_kind->entriesLeft(m_mapId) < 1) return tryResetMap();
    if (CharModel::getInstance().curThew < m_map->iNeedThew) return CharTool::buyThewHandle();
    m_battle.askBy(m_frame->btnQuickJoin, RequestSelectTutorMap{.m_nMapId = m_mapId},
                   {MSG_REJECT_SELECT_SCENE});
}

/// As many as the kind allows and the day has left. Without any left the tap leads to new ones.
u32 StationDetailWindow::sweepsAtOnce() const {
    // 0 stands for both no limit and nothing left, and either gives the full number of the kind.
    // HARD with 2 left gives 2, with none left 3; NORMAL gives 10.
    const i64 left = m_kind->isLimited() ? m_kind->entriesLeft(m_mapId) : 0;
    return left > 0 ? std::min(u32(left), m_kind->sweeps) : m_kind->sweeps;
}

void StationDetailWindow::sweep(u32 times) {
    // After sweepsAtOnce() this is true only when no entry is left, so tryResetMap() goes on to
    // the reset and doesn't answer that there are still entries.
    if (m_kind->isLimited() && m_kind->entriesLeft(m_mapId) < times) return tryResetMap();
    // Widened before multiplying, so that the product can't wrap around in 32 bits.
    if (CharModel::getInstance().curThew < i64{m_map->iNeedThew} * times) return CharTool::buyThewHandle();
    if (ItemTool::getItemNum(SWEEP_ITEM) >= times) return MapTool::requestSweepMap(m_mapId, times);
    // The items have to cover all sweeps, or diamonds are asked for all of them, one each: with 2
    // items and 3 sweeps the price is 3, not 1. The lambda copies the map's id instead of holding
    // the window, which may be closed before the answer.
    askForDiamonds(fill(GameText::INSTANCE_TEXT_11, {{GameText::WILDCARD_NUM_1, times}}), times,
                   [mapId = m_mapId, times] { MapTool::requestSweepMap(mapId, times, true); });
}

// Reached from the reset button and from an entry or sweep without entries left. Nothing happens
// for a stage that PveLockModel has no record of.
void StationDetailWindow::tryResetMap() {
    const CITY_INFO* stage = PveLockModel::getInstance().getCityInfo(m_mapId);
    if (!stage) return;
    if (m_kind->entriesLeft(m_mapId) > 0) return tellPlayer(GameText::INSTANCE_TEXT_13);
    const u32 vipLevel = VipTool::getSelfVipLevel();
    // Compares the resets already made: with 2 allowed, the player gets past this after 1 but not
    // after 2. If there is no templet for the next VIP level, the highest is reached and only a
    // tip remains; otherwise that level is suggested.
    if (stage->m_nResetTime >= m_kind->resetsAllowed(vipLevel)) {
        if (!VipData::getTemplet(vipLevel + 1)) return tellPlayer(GameText::INSTANCE_TEXT_16);
        return VipTool::showLookVipConfirm(
            fill(GameText::TIP_402, {{GameText::WILDCARD_NUM_1, vipLevel + 1}}), vipLevel + 1);
    }
    // The price depends on the resets made before this one, so on HARD the first three cost 25
    // each and the fourth 50.
    const i64 price = m_kind->priceOfReset(stage->m_nResetTime);
    askForDiamonds(fill(GameText::INSTANCE_TEXT_14,
                        {{GameText::WILDCARD_MONEY, price}, {GameText::WILDCARD_NUM_1, stage->m_nResetTime}}),
                   price, [mapId = m_mapId] { MapTool::requestRestMapEnterCount(mapId); });
}

}  // namespace kv
