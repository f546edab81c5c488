/*
 * Lists the windows and screens of the game as entries that a test can open one after the other.
 * allWindows takes real tanks, items and maps from the models of the player "rich" and binds them
 * to the openers, while allScreens switches the state of the game or starts a battle. Building a
 * list opens nothing; that happens when an entry's open is called. The data is taken when the list
 * is built, so the models must be filled by then, and the player must not lose it before the
 * windows open.
 */
#pragma once

#include "app/GameRun.h"
#include "arena/ChallengeLineupViews.h"
#include "campaign/instances/ActInstanceTool.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "garage/TankSkillInfoView.h"
#include "match/RoomModel.h"
#include "net/NetMsg.h"
#include "player/AwardStructs.h"
#include "player/ItemStructs.h"
#include "player/PackageItemModel.h"
#include "player/TankInstanceModel.h"
#include "player/VipTool.h"
#include "player/tables/ItemTables.h"
#include "player/tables/StageTables.h"
#include "player/tables/TankTables.h"
#include "practice/answers/Post.h"
#include "practice/answers/TrialBattles.h"
#include "progress/tables/RewardTables.h"
#include "protocol/ArenaMessages.h"
#include "protocol/ExpeditionMessages.h"
#include "protocol/ProgressCodes.h"
#include "protocol/RewardRecords.h"
#include "shop/ShopModel.h"

namespace kv {

/// A window or screen, and what leads to it.
struct Opening {
    // Also names the picture of the entry, so two entries with the same name would overwrite each
    // other's.
    std::string name;
    std::function<void()> open;
    // Stays empty for a screen. That is how a test tells the two kinds apart, and what it looks up
    // to see whether a window has opened.
    AnyWindow window = {};
};

namespace openings {

// The id fixes the type of data its window takes. The closure keeps copies of the data, since it
// runs long after the locals of allWindows are gone.
template <class Data>
Opening window(const char* name, const WindowOf<Data>& id, auto... data) {
    return {name, [=] { CWindowManager::getInstance().openWindow(id, data...); }, id};
}

}  // namespace openings

/// Every window as "rich" sees it, who must be at home. Those that download something are left out: they
/// close at once where nothing is missing.
inline std::vector<Opening> allWindows(GameRun& run) {
// The name and the id come from one word, so they can't drift apart: WINDOW(UI_TANK) gives
// "UI_TANK" and WindowId::UI_TANK. __VA_OPT__ adds the comma only when there is data. Braces don't
// hide commas from the preprocessor, so SkillInfoStruct{105, 1} arrives as two arguments, and
// __VA_ARGS__ puts them together again.
#define WINDOW(id, ...) openings::window(#id, WindowId::id __VA_OPT__(, ) __VA_ARGS__)
    // Dereferenced unchecked: the server must know "rich". The same goes for the lines below,
    // which take the first tank, item and city without asking whether there is one.
    PracticePlayer& player = *run.server.findPlayer("rich");
    const TankPtr tank = TankInstanceModel::getInstance().getTankList().front();
    const ItemList items = PackageItemModel::getInstance().getAllItemWithoutEquipedEquip();
    const u32 map = CityTempleteData::arrCitys().front()->nMapId, item = items.front()->m_templateId;
    // What this tank can wear at its present grade; its first piece goes into EQUIP_INFO_VIEW.
    const auto equipment = TankStrengthData::getTemplet(tank->m_tpltId, u32{tank->m_grade})->equipment();
    // Needs at least five items in the bag, as the range is not checked.
    const ItemList few(items.begin(), items.begin() + 5);
    // Ten entries of three pieces each. The sweep result repeats them for ten rounds, which makes
    // 100 entries and fills its list well beyond one row.
    const std::vector<SettleItemInfo> things(10, {item, 3});
    const ActInstanceStruct vault{CITY_TYPE::CITY_TREASURE, 1, 5};
    const SigninTemplate day = *SigninTemplateData::getTemplet(1, 1);
    // UI_MAIL_CONTENT below takes the last letter while the list is built, so there has to be one.
    // The letter mixes Chinese and Vietnamese, so both scripts are drawn whatever the language of
    // the run.
    if (player.part<Mailbox>().mails.empty())
        post(player, {.sender = "北风", .title = "你好", .text = "Xin chào!", .coins = {20, 3000}});
    // EXPEDITION_ENEMY is written out because its opener sends a request to the server instead of
    // opening the window; the id only says which window to expect. An entry that leads away from
    // home, as the pairing does, belongs at the end, since the others count on being there.
    return {
        WINDOW(UI_SHOP, STORE_TYPE::STORE_PUBLIC),
        WINDOW(UI_SHOP_ENTRANCE),
        WINDOW(UI_TANK),
        WINDOW(UI_SELECT_MAP),
        WINDOW(UI_SYSTEM_SET),
        WINDOW(UI_SKILL_INFO, SkillInfoStruct{105, 1}),
        WINDOW(UI_ROOM_SELECT_TANK),
        WINDOW(UI_BUY_THEW),
        WINDOW(UI_BUY_ITEM, GoodsStruct{.m_goods = {.m_nItemId = item, .m_nQuantity = 5, .m_nPrice = 300}}),
        WINDOW(UI_CHALLENGE),
        WINDOW(UI_CHARGE_CARD),
        WINDOW(UI_TANK_INFO, tank->m_tankUuid),
        WINDOW(CHAR_LEVEL_UP),
        WINDOW(TANK_USE_EXP, tank->m_tankUuid),
        WINDOW(UI_CHEST),
        WINDOW(UI_BAG),
        WINDOW(ITEM_CHANNEL, ItemChannelInitStruct{item, 1, ""}),
        WINDOW(TANK_ADD_STAR_SUCCESS, tank->m_tankUuid),
        WINDOW(EQUIP_INFO_VIEW, TankEquipInfoStruct{equipment.front(), tank->m_tankUuid, 0}),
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
        WINDOW(QUEST_VIEW, QUEST_TYPE::QTT_COMMON),
        WINDOW(GET_NEW_TANK, GetNewTankStruct{tank->m_tpltId, 1, {}}),
        WINDOW(PVE_SWEEP_RESULT, std::vector(10, SettleAwardInfo{.m_itemVec = things})),
        WINDOW(EXPEDITION_RULE),
        WINDOW(CHALLENGE_BEST_RANK, NotifyGetChallengeBestRank{.m_nOldRank = 9, .m_nNewRank = 3}),
        WINDOW(UI_MAIL),
        WINDOW(UI_MAIL_CONTENT, player.part<Mailbox>().mails.back().brief.m_strUuid),
        {"EXPEDITION_ENEMY", [] { NetMsg::send(ReqExpeditionEnemyInfo{}); }, WindowId::EXPEDITION_ENEMY},
        WINDOW(EXPEDITION_SELECT_TANK),
        WINDOW(VIP_TIP, VipTipStruct{"VIP", 3}),
        WINDOW(ACT_INSTANCE_DIFFICULT, vault),
        WINDOW(ACT_INSTANCE_SELECT_TANK,
               CityTempleteData::getTempletByInfo(vault.cityType, vault.chapter, 1)->nMapId),
        WINDOW(ACT_INSTANCE_USE_MULTIPLE, vault),
        WINDOW(INSTANCE),
        WINDOW(SELL_GOLD_ITEM, few),
        WINDOW(SELL_DIAMOND_ITEM, few),
        WINDOW(UI_SIGNIN_VIEW),
        WINDOW(SIGNIN_AWARD_INFO_VIEW, day),
        WINDOW(SIGNIN_AWARD_TIP_VIEW, day),
        WINDOW(ITEM_TIP_WINDOW, ItemTipStruct{.itemId = item}),
        WINDOW(SELECT_ASSIST_TANK),
        WINDOW(UI_ACT_AWARD),
        WINDOW(UI_FIRST_CHARGE_GIFT),
        WINDOW(UI_IN_APP_PURCHASE),
        WINDOW(UI_APP_UPDATE, AppUpdateStruct{GameText::TIP_1, "http://127.0.0.1/"}),
        WINDOW(UI_PVP_RANK),
        WINDOW(SIGNIN_RULE),
        WINDOW(UI_RANK_ENTRANCE),
        WINDOW(UI_CHAR_RANK),
        WINDOW(UI_TANKTOP_RANK),
        WINDOW(UI_CHAR_POPULAR),
        WINDOW(USE_ITEM, items.front()),
        WINDOW(UI_DIAMOND_MALL),
        WINDOW(USE_BUY_ITEM_ASK, items.front()),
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
        WINDOW(UI_PVP_CREATE_ROOM),
        WINDOW(UI_SET_ROOM_PASSWORD),
        WINDOW(UI_ENTER_ROOM_PASSWORD, HallRoomStruct{.id = 7, .roomName = "北风", .isValidate = true}),
        WINDOW(UI_PVP_SELECT_MAP),
        WINDOW(UI_FIND_ROOM),
        WINDOW(UI_PVP_PAIR),  // finds a battle after a while
    };
#undef WINDOW
}

// The battle's opener refers to the run itself, so the run must outlive the list.
inline std::vector<Opening> allScreens(GameRun& run) {
    // Both values are copied into the opener. No window id is given, which marks the entry as a
    // screen.
    const auto screen = [](const char* name, GameState state) {
        return Opening{name, [=] { Send::sendMessage(MsgType::CHANGE_GAME_STATE, state); }};
    };
    // The order is a route, and each entry starts where the one before it ended. Home comes up
    // three times under three names, so that each visit has its own picture, also the ones after
    // the mine and after the battle. It ends at home, where windows from allWindows can follow.
    return {
        screen("office", GameState::SELF_INFO),
        screen("home", GameState::MAIN),
        screen("lobby", GameState::PVP_ROOM_LIST),
        screen("ladder", GameState::LADDER_ROOM),
        screen("free-room", GameState::FREE_ROOM),
        screen("mine", GameState::EARTH_MINE),
        screen("home-again", GameState::MAIN),
        {"battle",
         [&] {
             // No change of state is sent here: the practice server is told to start a battle for
             // the player, on the map of the first city. The city is looked up when the entry is
             // opened, not when the list is made.
             tryBattle(run.server, *run.server.findPlayer("rich"),
                       CityTempleteData::arrCitys().front()->nMapId);
         }},
        screen("home-after-battle", GameState::MAIN),
    };
}

}  // namespace kv
