/*
 * Takes the server's notices about items and tanks and turns them into calls on the models,
 * windows or messages to the rest of the program. The handlers are free functions without state of
 * their own: what must outlast a notice goes into the item, tank or character model or to
 * playerNeeds(). The constructor connects them, and the subscriptions it gathers in m_handlers
 * last until release() ends them. Two notices work together when a used item gives a tank:
 * onGiveTank stores the drawings, and onSettleAward later looks for them to decide who shows the
 * award.
 */
#include "player/ItemManager.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CWindowManager.h"
#include "core/Send.h"
#include "core/SystemTipTool.h"
#include "net/NetMsg.h"
#include "player/CharModel.h"
#include "player/PackageItemModel.h"
#include "player/PlayerNeeds.h"
#include "player/TankInstanceModel.h"
#include "player/tables/ItemTables.h"
#include "player/tables/TankTables.h"
#include "protocol/ChapterMessages.h"
#include "protocol/EconomyCodes.h"
#include "protocol/TankCodes.h"
#include "resources/update/ResLocalConfigTool.h"

namespace kv {
namespace {

using namespace CONTAINER_TYPE;
constexpr const char* ITEM_MANAGER = "ItemManager";

PackageItemModel& items() {
    return PackageItemModel::getInstance();
}
TankInstanceModel& tanks() {
    return TankInstanceModel::getInstance();
}

void logUnknown(const char* what, i64 value) {
    CLog::log(fmt::format("{}：{}", what, value), ITEM_MANAGER);
}

/// The containers whose lists are kept. Portraits only come one by one, and boosters not at all.
bool isListKept(i32 container) {
    // A container that is added here must also have an init event in the model's table, or the
    // model ignores its lists.
    return container == CT_EQUIP || container == CT_GROCERY || container == CT_MATERIAL ||
           container == CT_TANK_SKIN;
}

// Portraits and boosters leave before the check, so their lists don't reach the log as unknown.
// For the kept containers, login and refresh replace the whole slot list, while ADD_ITEM only
// touches the slots it names.
void onItemList(const NotifyItemList& notice) {
    const i32 container = static_cast<i32>(notice.m_contType);
    if (container == CT_CLOSET || container == CT_BOOSTER) return;
    if (!isListKept(container)) return logUnknown("未处理的容器类型", container);
    switch (notice.m_notifyType) {
        case NotifyItemList::PLAYER_LOGIN_ITEM:
        case NotifyItemList::REFRESH_ITEM:
            items().initItems(container, notice.m_slotVec, notice.m_itemVec);
            break;
        case NotifyItemList::ADD_ITEM: items().addItems(container, notice.m_slotVec, notice.m_itemVec); break;
        default:
            logUnknown(container == CT_TANK_SKIN ? "未处理的坦克皮肤列表通知" : "未处理的装备列表通知",
                       notice.m_notifyType);
    }
}

// These two are the containers that the model lets the player tidy by hand. The model exchanges
// the slots, tells of it and then releases both locks.
void onSwap(const ItemSwapOk& notice) {
    const i32 container = static_cast<i32>(notice.m_contType);
    if (container == CT_EQUIP || container == CT_GROCERY)
        items().swapItems(container, notice.m_slotA, notice.m_slotB);
    else
        CLog::log(fmt::format("未处理的交换成功容器类型：{}", container));
}

void onUpdateItem(const UpdateItemInstance& notice) {
    const i32 container = static_cast<i32>(notice.m_contType);
    items().setItem(container, notice.m_slotNo, notice.m_item);
    // Comes after setItem, so whoever hears of the released slot already reads the new item there.
    // For a container without locks it does nothing.
    items().unlock(container, notice.m_slotNo);
}

// Slots and uuids belong together by their index: the model empties the slot and forgets the item
// of the same position.
void onDeleteItem(const NotifyDeleteItem& notice) {
    const i32 container = static_cast<i32>(notice.m_contType);
    if (isListKept(container))
        items().deleteItems(container, notice.m_slotVec, notice.m_itemUuidVec);
    else
        logUnknown("未处理的物品删除容器类型", container);
}

/// The award names a tank for which the player got design drawings instead: the new-tank window counts them.
bool hasTankTurnedIntoDrawings(const SettleAwardInfo& award) {
    const auto isOne = [](const SettleItemInfo& given) {
        const auto* item = ItemTempletData::getTemplet(given.m_itemId);
        // For an item of this type iReuseA is the tank's template id. The count is above 0 only
        // once drawings have been stored for that tank, so the notice of the tank has to be
        // handled before the award.
        return item && item->nType == ITEM_TYPE::ITEM_T_TANK &&
               items().getStoreTankDesginNum(static_cast<u32>(item->iReuseA)) > 0;
    };
    return std::ranges::any_of(award.m_itemVec, isOne) || std::ranges::any_of(award.m_addItemVec, isOne);
}

void onSettleAward(const NotifySettleAward& notice) {
    using namespace SETTLE_TYPE;
    // A case that returns has dealt with the award or drops it; one that breaks goes on to the tip
    // at the end. Battle awards are put aside for later, the roulette's award is kept for its own
    // display, and a conversion shows nothing here.
    switch (notice.m_opType) {
        case ST_BATTLE_AWARD:
        case ST_SOLO_ADD:
        case ST_PVP_AWARD: playerNeeds().setBattleReward(notice); return;
        case ST_CONVERT: return;
        case ST_ROULETTE: CharModel::getInstance().gamblingReward = notice; return;
        case ST_USE_ITEM:
            if (CWindowManager::getInstance().isWindowOpened(WindowId::GET_NEW_TANK) &&
                hasTankTurnedIntoDrawings(notice.m_info)) {
                // Kept for the new-tank window that is open now. A tip on top of it would show the
                // same award twice.
                items().useItemNotify = notice;
                return;
            }
            break;
        default: break;
    }
    Send::sendMessage(MsgType::SHOW_SETTLE_ITEM_TIP, notice);
}

/// One new tank is shown at a time; the others wait.
void showNewTank(u32 tankId) {
    // With tank 7 on show, a notice for 9 makes the waiting list {9}; another for 9 or for 7
    // changes nothing. So a tank waits at most once, and in the order of arrival.
    if (const auto shown = playerNeeds().getShownNewTank()) {
        auto& waiting = items().arrTankIdForDisplay;
        if (*shown != tankId && std::ranges::find(waiting, tankId) == waiting.end())
            waiting.push_back(tankId);
        return;
    }
    // The window needs the star rating from the table, so an id without a row opens nothing.
    if (const auto* tank = TankBaseData::getTemplet(tankId))
        CWindowManager::getInstance().openWindow(WindowId::GET_NEW_TANK,
                                                 GetNewTankStruct{tankId, tank->nStar, {}});
}

void onGiveTank(const NotifyGiveTank& notice) {
    switch (notice.m_bType) {
        case NotifyGiveTank::TANK_CHEST: Send::sendMessage(MsgType::CHEST_OPENED_TANK, notice); break;
        case NotifyGiveTank::TANK_USEITEM:
            // Must happen before the fall-through: showNewTank may open the window at once, and
            // the count has to be in the model by then.
            if (notice.m_nTankChip > 0)
                items().storeTankDesign(notice.m_nTankId, static_cast<u32>(notice.m_iChipCount));
            [[fallthrough]];
        case NotifyGiveTank::TANK_BECKON:
        case NotifyGiveTank::TANK_SINGIN:
        case NotifyGiveTank::TANK_AWARD: showNewTank(notice.m_nTankId); break;
        default: CLog::log(fmt::format("未处理的获得坦克类型：{}", notice.m_bType));
    }
}

// An error number wins over everything else and is shown as a system tip. Without one, an
// enhancement reports success and failure alike, as true or false, while an IAT_PLANT_EQUIP result
// is only told when it succeeded. Results of other actions are ignored.
void onEquipResult(const NotifyEquipResult& notice) {
    const bool isEnhanced = notice.m_type == ITEM_ACTION_TYPE::IAT_STTH_EQUIP;
    if (!isEnhanced && notice.m_type != ITEM_ACTION_TYPE::IAT_PLANT_EQUIP) return;
    const bool isOk = notice.m_isOk == 1;
    if (!isOk && notice.m_errNo != 0)
        SystemTipTool::showSystemTip(static_cast<i32>(notice.m_errNo));
    else if (isEnhanced)
        Send::sendMessage(MsgType::NOTIFY_EQUIP_ENHANCE_RESULT, isOk);
    else if (isOk)
        Send::sendMessage(MsgType::NOTIFY_EQUIP_UPGRADE_SUCCESS);
}

// At login only the list of owned tanks goes to initTankList. Lists of other containers that come
// at login are added, just like tanks won later.
void onTankList(const NotifyTankList& notice) {
    const bool isLogin = notice.m_notifyType == NotifyTankList::PLAYER_LOGIN_TANK;
    if (isLogin && notice.m_contType == TANK_CONTAINER_TYPE::TANK_CT_OWN)
        tanks().initTankList(notice.m_tankVec);
    else if (isLogin || notice.m_notifyType == NotifyTankList::ADD_TANK)
        tanks().addTankList(notice.m_tankVec);
    else
        logUnknown("未处理的通知坦克列表类型", notice.m_notifyType);

    // Checked for whatever tanks the notice names, after the models have taken them in. One tank
    // whose pack is missing is enough to open the window.
    constexpr bool IS_FORCED = true;  // the player can't go on without the pack
    if (std::ranges::any_of(notice.m_tankVec, [](const TankInstance& tank) {
            return ResLocalConfigTool::checkNeedDownLoad(tank.m_tpltId);
        }))
        CWindowManager::getInstance().openWindow(WindowId::UI_DOWN_MAPS, IS_FORCED);
}

}  // namespace

ItemManager::ItemManager() {
    // The handler's parameter type alone decides which notice it is connected to, so a new handler
    // needs nothing more than a line below.
    const auto on = [this]<class Notice>(void (*handler)(const Notice&)) {
        m_handlers += NetMsg::on<Notice>(handler);
    };

    on(onItemList);
    on(onSwap);
    on(onUpdateItem);
    on(onDeleteItem);
    on(onSettleAward);
    on(onEquipResult);
    // The plus turns the lambda into a plain function pointer. Without it the compiler couldn't
    // deduce Notice, as a lambda isn't converted during template deduction.
    on(+[](const NotifyUseItem&) {});  // changes nothing

    on(onTankList);
    on(onGiveTank);
    on(+[](const UpdateTankInstance& notice) { tanks().updateTankInstance(notice); });
    on(+[](const NotifyDeleteTank& notice) { tanks().deleteTank(notice.m_tankUuid); });
}

}  // namespace kv
