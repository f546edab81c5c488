/*
 * Gives windows numbers that carry, in their type, what the window is opened with. WindowOf holds
 * nothing but the id inherited from AnyWindow; its Data parameter exists at compile time alone,
 * where code that opens a window can check its argument against it. Code that needs just the
 * identity takes an AnyWindow, to which each constant converts by losing its Data. The constants
 * are constexpr, so they depend on no order of initialisation. A new window needs an unused id,
 * its Data type and, for a struct, a forward declaration above.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

// What the windows are opened with; each is declared by the lowest room that needs it.
struct ActInstanceStruct;
// Declarations are enough here, because WindowOf never makes, stores or measures a Data. Whoever
// builds such a value to open a window with has to include its definition.
struct AppUpdateStruct;
struct BuyMeterialStruct;
struct ChallengeSelectInitStruct;
struct GetAwardStruct;
struct GetNewTankStruct;
struct GoodsStruct;
struct HallRoomStruct;
// Stays incomplete even inside ItemPtr: a std::shared_ptr takes its deleter where it is first made
// from a raw pointer, so holding, copying and dropping one doesn't need the definition.
struct ITEM_INSTANCE;
struct ItemChannelInitStruct;
struct ItemTipStruct;
struct NotifyExpeditionEnemyInfo;
struct NotifyGetChallengeBestRank;
struct QuestGuideTemplet;
struct SettleAwardInfo;
struct SettleItemInfo;
struct SigninTemplate;
struct SkillInfoStruct;
struct TankEquipInfoStruct;
struct VipOpenData;
struct VipTipStruct;

/// Names a window, whatever it is opened with.
struct AnyWindow {
    // 0 is the id of no window listed below, so a default AnyWindow is equal to none of them.
    i32 id = 0;
    // Compares ids alone. Both operands convert to AnyWindow, so constants with different Data can
    // be compared: UI_SHOP == UI_TANK compares 1 with 3 and is false. Two constants with the same
    // id would count as one window, and the compiler wouldn't tell.
    friend bool operator==(AnyWindow, AnyWindow) = default;
};

/// Names a window that is opened with `Data`: with nothing, or, for an optional, also without it.
template <class Data = void>
struct WindowOf : AnyWindow {};

/// The windows that anybody can open through CWindowManager.
struct WindowId {
    using ItemPtr = std::shared_ptr<const ITEM_INSTANCE>;
    using ItemList = std::vector<ItemPtr>;

    // The braces fill the id of the AnyWindow base, which works as long as both structs stay
    // aggregates, without constructors of their own. Data is a bare i32, as for QUEST_VIEW, so the
    // compiler can't tell a STORE_TYPE from a QUEST_TYPE.
    static constexpr WindowOf<i32> UI_SHOP{1};  // a STORE_TYPE
    static constexpr WindowOf<> UI_SHOP_ENTRANCE{2};
    static constexpr WindowOf<> UI_TANK{3};
    // The ids have gaps: 4, 8 and 14 are not used in this list.
    static constexpr WindowOf<std::optional<i32>> UI_SELECT_MAP{5};
    static constexpr WindowOf<> UI_SYSTEM_SET{6};
    static constexpr WindowOf<SkillInfoStruct> UI_SKILL_INFO{7};
    static constexpr WindowOf<std::optional<i32>> UI_ROOM_SELECT_TANK{9};  // a ROOM_TYPE
    static constexpr WindowOf<u32> UI_INSTANCE_DOWN{10};                   // a map
    // An optional bool has three states: absent, false and true. Test for a value before reading
    // it, and read it explicitly, since an optional that holds false is itself true in a
    // condition.
    static constexpr WindowOf<std::optional<bool>> UI_DOWN_MAPS{11};       // can't the player go on without?
    static constexpr WindowOf<> UI_BUY_THEW{12};
    static constexpr WindowOf<GoodsStruct> UI_BUY_ITEM{13};
    static constexpr WindowOf<> UI_CHALLENGE{15};
    static constexpr WindowOf<QuestGuideTemplet> UI_GUIDE_TIP{16};
    static constexpr WindowOf<> UI_CHARGE_CARD{17};
    static constexpr WindowOf<std::optional<bool>> COMMON_ASK_WINDOW{18};  // scaled to the stage?
    static constexpr WindowOf<std::string> UI_TANK_INFO{19};               // the uuid of a tank
    static constexpr WindowOf<> CHAR_LEVEL_UP{20};
    static constexpr WindowOf<std::string> TANK_USE_EXP{21};  // the uuid of a tank
    static constexpr WindowOf<> UI_CHEST{22};
    static constexpr WindowOf<> UI_BAG{23};
    static constexpr WindowOf<ItemChannelInitStruct> ITEM_CHANNEL{24};
    static constexpr WindowOf<std::string> TANK_ADD_STAR_SUCCESS{25};  // the uuid of a tank
    static constexpr WindowOf<TankEquipInfoStruct> EQUIP_INFO_VIEW{26};
    static constexpr WindowOf<> UI_GOLDHAND{27};
    static constexpr WindowOf<std::string> TANK_UPGRADE_SUCCESS{28};  // the uuid of a tank
    // ItemPtr shares ownership of an item that can't be changed through it, so the item lives at
    // least as long as the argument that holds it.
    static constexpr WindowOf<ItemPtr> SELL_ITEM{29};
    static constexpr WindowOf<std::vector<SettleItemInfo>> UI_CHEST_RESULT{30};
    static constexpr WindowOf<ChallengeSelectInitStruct> CHALLENGE_SELECT_TANK{31};
    static constexpr WindowOf<> CHALLENGE_RANK{32};
    static constexpr WindowOf<std::vector<std::string>> CHALLENGE_SET_DEFENCE{33};  // uuids of tanks
    static constexpr WindowOf<> EXPEDITION_VIEW{34};
    static constexpr WindowOf<> CHALLENGE_RULE{35};
    static constexpr WindowOf<VipOpenData> UI_VIP_VIEW{36};
    static constexpr WindowOf<> UI_CHARGE_VIEW{37};
    static constexpr WindowOf<u32> STATION_DETAIL_WINDOW{38};  // a map
    static constexpr WindowOf<> CHALLENGE_RECORD{39};
    static constexpr WindowOf<i32> QUEST_VIEW{40};  // a QUEST_TYPE
    static constexpr WindowOf<GetNewTankStruct> GET_NEW_TANK{41};
    static constexpr WindowOf<std::vector<SettleAwardInfo>> PVE_SWEEP_RESULT{42};  // one for each run
    static constexpr WindowOf<> EXPEDITION_RULE{43};
    static constexpr WindowOf<NotifyGetChallengeBestRank> CHALLENGE_BEST_RANK{44};
    static constexpr WindowOf<> UI_MAIL{45};
    static constexpr WindowOf<NotifyExpeditionEnemyInfo> EXPEDITION_ENEMY{46};
    static constexpr WindowOf<> EXPEDITION_SELECT_TANK{47};
    static constexpr WindowOf<std::string> UI_MAIL_CONTENT{48};  // the uuid of a mail
    static constexpr WindowOf<VipTipStruct> VIP_TIP{49};
    static constexpr WindowOf<ActInstanceStruct> ACT_INSTANCE_DIFFICULT{50};
    static constexpr WindowOf<u32> ACT_INSTANCE_SELECT_TANK{51};  // a map
    static constexpr WindowOf<ActInstanceStruct> ACT_INSTANCE_USE_MULTIPLE{52};
    static constexpr WindowOf<> INSTANCE{53};
    static constexpr WindowOf<ItemList> SELL_GOLD_ITEM{54};
    static constexpr WindowOf<ItemList> SELL_DIAMOND_ITEM{55};
    static constexpr WindowOf<> UI_SIGNIN_VIEW{56};
    static constexpr WindowOf<SigninTemplate> SIGNIN_AWARD_INFO_VIEW{57};
    static constexpr WindowOf<SigninTemplate> SIGNIN_AWARD_TIP_VIEW{58};
    static constexpr WindowOf<ItemTipStruct> ITEM_TIP_WINDOW{59};
    static constexpr WindowOf<> SELECT_ASSIST_TANK{60};
    static constexpr WindowOf<> UI_ACT_AWARD{61};
    static constexpr WindowOf<> UI_FIRST_CHARGE_GIFT{62};
    static constexpr WindowOf<> UI_IN_APP_PURCHASE{63};
    static constexpr WindowOf<AppUpdateStruct> UI_APP_UPDATE{64};
    static constexpr WindowOf<> UI_PVP_RANK{65};
    static constexpr WindowOf<> SIGNIN_RULE{66};
    static constexpr WindowOf<> UI_RANK_ENTRANCE{67};
    static constexpr WindowOf<> UI_CHAR_RANK{68};
    static constexpr WindowOf<> UI_TANKTOP_RANK{69};
    static constexpr WindowOf<> UI_CHAR_POPULAR{70};
    static constexpr WindowOf<ItemPtr> USE_ITEM{71};
    static constexpr WindowOf<> UI_DIAMOND_MALL{72};
    static constexpr WindowOf<ItemPtr> USE_BUY_ITEM_ASK{73};
    static constexpr WindowOf<std::optional<bool>> UI_INGAME_DOWNLOAD{74};  // with the extension packs?
    static constexpr WindowOf<ItemList> UPDATE_CHAR_EQUIP{75};
    static constexpr WindowOf<BuyMeterialStruct> QUICK_BUY_ITEM{76};
    // A plain u32 like the map of STATION_DETAIL_WINDOW: the type lets a map and an item pass for
    // each other, so the caller must hand over the right kind.
    static constexpr WindowOf<u32> METERIAL_CONVERT{77};  // an item
    static constexpr WindowOf<> UI_OPENSERVER_ACTIVITY{78};
    static constexpr WindowOf<> CHAR_EQUIP_RULE{79};
    static constexpr WindowOf<> UI_INVEST_ACTIVITY{80};
    static constexpr WindowOf<> UI_MONTHCARD{81};
    static constexpr WindowOf<> CHAR_POWER_INFO{82};
    static constexpr WindowOf<GetAwardStruct> GET_AWARD{83};
    static constexpr WindowOf<> TECH_CENTER{84};
    static constexpr WindowOf<> BATTLE_RESEARCH{85};
    static constexpr WindowOf<> SET_PRODUCT_NUM{86};
    static constexpr WindowOf<> TECH_RULE{87};
    static constexpr WindowOf<std::optional<bool>> UI_PVP_SELECT_TANK{88};
    static constexpr WindowOf<> UI_PVP_PAIR{89};
    static constexpr WindowOf<> UI_PVP_CREATE_ROOM{90};
    static constexpr WindowOf<> UI_SET_ROOM_PASSWORD{91};
    static constexpr WindowOf<HallRoomStruct> UI_ENTER_ROOM_PASSWORD{92};
    static constexpr WindowOf<> UI_PVP_SELECT_MAP{93};
    static constexpr WindowOf<> UI_FIND_ROOM{94};
};

}  // namespace kv
