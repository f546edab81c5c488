/*
 * Pairs a name with an action that brings up one window or one state of the game, so that a caller
 * can run through them alike. Building the lists opens nothing: each action does its work only
 * when it is called. The windows go through `CWindowManager` with sample data from the tank and
 * item models, so these must be filled first. The screens send a change of state, except for the
 * battle, which asks the practice server of a `DrawnGame` for it.
 */
#pragma once

#include "DrawnGame.h"
#include "arena/ChallengeLineupViews.h"
#include "core/CWindowManager.h"
#include "core/Send.h"
#include "garage/TankSkillInfoView.h"
#include "player/AwardStructs.h"
#include "player/ItemStructs.h"
#include "player/PackageItemModel.h"
#include "player/TankInstanceModel.h"
#include "player/VipTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/StageTables.h"
#include "practice/answers/TrialBattles.h"
#include "protocol/ArenaMessages.h"
#include "protocol/RewardRecords.h"
#include "resources/start/AppVersion.h"
#include "shop/ShopModel.h"

namespace kv {

/// Something that a player can open.
struct Opening {
    // A label only; two openings may lead to the same state, as "home" and "home again" do.
    std::string name;
    // Returns at once and doesn't wait for the window or screen to be there: turning the frames is
    // up to the caller.
    std::function<void()> open;
};

// The id's type fixes `Data`, but `data` is passed on as it comes, so a window without data takes
// none. The lambda captures by value: it keeps its own copies and still works when the locals of
// `windows()` are gone.
template <class Data>
Opening window(const char* name, const WindowOf<Data>& id, auto... data) {
    return {name, [=] { CWindowManager::getInstance().openWindow(id, data...); }};
}
// `#id` makes the name from the identifier itself, so the two can't differ. `__VA_OPT__` drops the
// comma when there is no data: `WINDOW(UI_TANK)` becomes `window("UI_TANK", WindowId::UI_TANK)`.
#define WINDOW(id, ...) window(#id, WindowId::id __VA_OPT__(, ) __VA_ARGS__)

// Reads the models once, at the call. What the player gains or loses later doesn't change the data
// in the list.
inline std::vector<Opening> windows() {
    // `front()` has no answer for an empty list: the player must own a tank and an item, and the
    // table of cities must be read, before this is called.
    const TankPtr tank = TankInstanceModel::getInstance().getTankList().front();
    const ItemList items = PackageItemModel::getInstance().getAllItemWithoutEquipedEquip();
    const u32 map = CityTempleteData::arrCitys().front()->nMapId, item = items.front()->m_templateId;
    // Ten equal entries, so that the windows with results have a list to show. The sweep's result
    // holds ten such lists, thus a hundred entries.
    const std::vector<SettleItemInfo> things(10, {item, 3});
    return {
        WINDOW(UI_SHOP, STORE_TYPE::STORE_PUBLIC),
        WINDOW(UI_SHOP_ENTRANCE),
        WINDOW(UI_TANK),
        WINDOW(UI_SELECT_MAP),
        WINDOW(UI_SYSTEM_SET),
        WINDOW(UI_SKILL_INFO, SkillInfoStruct{105, 1}),
        WINDOW(UI_ROOM_SELECT_TANK),
        WINDOW(UI_DOWN_MAPS),
        WINDOW(UI_BUY_THEW),
        WINDOW(UI_CHALLENGE),
        WINDOW(UI_CHARGE_CARD),
        WINDOW(COMMON_ASK_WINDOW),
        WINDOW(UI_TANK_INFO, tank->m_tankUuid),
        WINDOW(CHAR_LEVEL_UP),
        WINDOW(TANK_USE_EXP, tank->m_tankUuid),
        WINDOW(UI_CHEST),
        WINDOW(UI_BAG),
        WINDOW(ITEM_CHANNEL, ItemChannelInitStruct{item, 1, ""}),
        WINDOW(TANK_ADD_STAR_SUCCESS, tank->m_tankUuid),
        WINDOW(EQUIP_INFO_VIEW, TankEquipInfoStruct{0, tank->m_tankUuid, 0}),
        WINDOW(UI_GOLDHAND),
        WINDOW(TANK_UPGRADE_SUCCESS, tank->m_tankUuid),
        WINDOW(SELL_ITEM, items.front()),
        WINDOW(UI_CHEST_RESULT, things),
        WINDOW(CHALLENGE_SELECT_TANK, ChallengeSelectInitStruct{{tank->m_tankUuid}, 1, ""}),
        WINDOW(CHALLENGE_RANK),
        WINDOW(CHALLENGE_SET_DEFENCE, std::vector{tank->m_tankUuid}),
        WINDOW(EXPEDITION_VIEW),
        WINDOW(CHALLENGE_RULE),
        WINDOW(UI_VIP_VIEW, VipOpenData{}),
        WINDOW(UI_CHARGE_VIEW),
        WINDOW(STATION_DETAIL_WINDOW, map),
        WINDOW(CHALLENGE_RECORD),
        WINDOW(QUEST_VIEW, 0),
        WINDOW(GET_NEW_TANK, GetNewTankStruct{tank->m_tpltId, 1, {}}),
        WINDOW(PVE_SWEEP_RESULT, std::vector(10, SettleAwardInfo{.m_itemVec = things})),
        WINDOW(EXPEDITION_RULE),
        WINDOW(CHALLENGE_BEST_RANK, NotifyGetChallengeBestRank{.m_nOldRank = 9, .m_nNewRank = 3}),
        WINDOW(UI_MAIL),
        WINDOW(EXPEDITION_SELECT_TANK),
        WINDOW(VIP_TIP, VipTipStruct{"VIP", 3}),
        WINDOW(INSTANCE),
        WINDOW(SELL_GOLD_ITEM, items),
        WINDOW(SELL_DIAMOND_ITEM, items),
        WINDOW(UI_SIGNIN_VIEW),
        WINDOW(ITEM_TIP_WINDOW, ItemTipStruct{.itemId = item}),
        WINDOW(SELECT_ASSIST_TANK),
        WINDOW(UI_ACT_AWARD),
        WINDOW(UI_FIRST_CHARGE_GIFT),
        WINDOW(UI_IN_APP_PURCHASE),
        WINDOW(UI_PVP_RANK),
        WINDOW(SIGNIN_RULE),
        WINDOW(UI_RANK_ENTRANCE),
        WINDOW(UI_CHAR_RANK),
        WINDOW(UI_TANKTOP_RANK),
        WINDOW(UI_CHAR_POPULAR),
        WINDOW(USE_ITEM, items.front()),
        WINDOW(UI_DIAMOND_MALL),
        WINDOW(UI_INGAME_DOWNLOAD),
        WINDOW(UPDATE_CHAR_EQUIP, ItemList{items.front()}),
        WINDOW(QUICK_BUY_ITEM, BuyMeterialStruct{item, 1}),
        WINDOW(METERIAL_CONVERT, item),
        WINDOW(UI_OPENSERVER_ACTIVITY),
        WINDOW(CHAR_EQUIP_RULE),
        WINDOW(UI_INVEST_ACTIVITY),
        WINDOW(UI_MONTHCARD),
        WINDOW(CHAR_POWER_INFO),
        WINDOW(GET_AWARD, GetAwardStruct{{{AwardItemStruct::AWARD_TYPE_ITEM, 0, 3, i32(item)}}, ""}),
        WINDOW(TECH_CENTER),
        WINDOW(BATTLE_RESEARCH),
        WINDOW(SET_PRODUCT_NUM),
        WINDOW(TECH_RULE),
        WINDOW(UI_PVP_PAIR),
        WINDOW(UI_PVP_CREATE_ROOM),
        WINDOW(UI_SET_ROOM_PASSWORD),
        WINDOW(UI_PVP_SELECT_MAP),
        WINDOW(UI_FIND_ROOM),
    };
}

// `state` is copied into the lambda, and the message goes out when the opening is called.
inline Opening screen(const char* name, GameState state) {
    return {name, [=] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, state); }};
}

// The order matters: the way leads from screen to screen and home again before the battle, and
// home once more after it. The battle's action refers to `game`, which must therefore outlive the
// list.
inline std::vector<Opening> screens(DrawnGame& game) {
    return {
        screen("office", GameState::SELF_INFO),
        screen("home", GameState::MAIN),
        screen("lobby", GameState::PVP_ROOM_LIST),
        screen("ladder", GameState::LADDER_ROOM),
        screen("free room", GameState::FREE_ROOM),
        screen("home again", GameState::MAIN),
        {"battle",
         [&] {
             // Looked up only when the battle is opened. The result is dereferenced unchecked, so
             // the server must know a player "rich".
             PracticeServer& server = game.run().server;
             tryBattle(server, *server.findPlayer("rich"), CityTempleteData::arrCitys().front()->nMapId);
         }},
        screen("home after it", GameState::MAIN),
    };
}

}  // namespace kv
