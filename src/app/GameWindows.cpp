/*
 * Pairs window ids with the recipes that open them. A recipe carries a factory: for a built class
 * it makes the view, for the others it reports the class name and yields no window. Whoever calls
 * a factory must therefore cope with a null pointer. A row may carry a third value, HIDES, for a
 * window that covers what lies behind it. The table keeps no state and opens nothing by itself;
 * that is left to the receiver of the list.
 */
#include "app/GameScreens.h"
#include "core/MessageBoxes.h"
#include "shell/NotBuilt.h"
#include "shell/loading/ExtendDownloadView.h"
#include "shell/loading/InGameDownloadView.h"
#include "shell/settings/SystemSetView.h"
#include "shell/start/AppUpdateView.h"

namespace kv {

namespace {

/// These fill the screen.
constexpr bool HIDES = true;

// Makes the recipe for a window whose class does not exist yet. The name is used twice: as the
// first field of the WindowType and inside the factory, for the notice. The factory captures the
// bare pointer, not the text, so className must outlive every copy of the recipe. The string
// literals in the table last as long as the program; the c_str() of a local string would dangle by
// the time the window is opened.
WindowType notBuilt(const char* className) {
    // The argument has no name because nothing is read from it. It must still be in the signature,
    // so that this factory fits the same slot as those of windows opened with a value. Whatever a
    // caller passes along, the outcome is the same notice.
    return {className, [className](const std::any&) {
                // Runs when the window is asked for, not while the table is being built, so making
                // the list shows no notices. Each further attempt to open the window reports
                // again.
                tellNotBuilt(className);
                // The lambda's own return type is std::nullptr_t, which the slot turns into a null
                // pointer of its own type.
                return nullptr;
            }};
}

}  // namespace

// Builds a new list on each call, so a caller may keep or change its own without touching
// another's. A row reads as id, recipe and optional flag. UI_BAG ends in HIDES and so counts as
// filling the screen; SELL_ITEM gives only two values, which leaves the third field at its
// default. When a row gets its real class, the flag has to stay with it.
std::vector<GameWindow> gameWindows() {
    // The second template argument is the type a window is opened with. The value travels as
    // std::any, which remembers the exact type and does not convert: an int 1 put in cannot be
    // taken out as a bool. A change of type here therefore concerns the callers who open that
    // window too. The braces form an initializer list, whose elements are copied into the vector,
    // so a recipe must stay copyable; a factory that captured a unique_ptr would not compile.
    return {
        // The shell
        {WindowId::UI_SYSTEM_SET, windowType<SystemSetView>()},
        {WindowId::UI_DOWN_MAPS, windowType<ExtendDownloadView, bool>()},
        {WindowId::COMMON_ASK_WINDOW, windowType<AskBoxView, bool>()},
        {WindowId::UI_APP_UPDATE, windowType<AppUpdateView, AppUpdateStruct>()},
        {WindowId::UI_INGAME_DOWNLOAD, windowType<InGameDownloadView, bool>()},
        // The bag
        {WindowId::UI_BAG, notBuilt("BagView"), HIDES},
        {WindowId::ITEM_CHANNEL, notBuilt("ItemChannelView")},
        {WindowId::EQUIP_INFO_VIEW, notBuilt("TankEquipInfoView")},
        {WindowId::SELL_ITEM, notBuilt("SellItemView")},
        {WindowId::SELL_GOLD_ITEM, notBuilt("SellGoldItemView")},
        {WindowId::SELL_DIAMOND_ITEM, notBuilt("SellDiamondItemView")},
        {WindowId::ITEM_TIP_WINDOW, notBuilt("ItemTipWindow")},
        {WindowId::USE_ITEM, notBuilt("UseItemView")},
        {WindowId::GET_AWARD, notBuilt("GetAwardView")},
        // The garage
        {WindowId::UI_TANK, notBuilt("TankView"), HIDES},
        {WindowId::UI_SKILL_INFO, notBuilt("TankSkillInfoView")},
        {WindowId::UI_ROOM_SELECT_TANK, notBuilt("RoomSelectTankView")},
        {WindowId::UI_TANK_INFO, notBuilt("TankInfoView")},
        {WindowId::TANK_USE_EXP, notBuilt("TankUseExpView")},
        {WindowId::TANK_ADD_STAR_SUCCESS, notBuilt("TankAddStarSuccessView")},
        {WindowId::TANK_UPGRADE_SUCCESS, notBuilt("TankUpgradeSuccessView")},
        {WindowId::GET_NEW_TANK, notBuilt("GetNewTankView")},
        {WindowId::SELECT_ASSIST_TANK, notBuilt("SelectAssistTankView")},
        // The commander
        {WindowId::CHAR_LEVEL_UP, notBuilt("CharLevelUpView")},
        {WindowId::UPDATE_CHAR_EQUIP, notBuilt("UpdateCharEquipView")},
        {WindowId::METERIAL_CONVERT, notBuilt("MeterialConvertView")},
        {WindowId::CHAR_EQUIP_RULE, notBuilt("CharEquipRuleView")},
        {WindowId::TECH_CENTER, notBuilt("TechCenterView")},
        {WindowId::BATTLE_RESEARCH, notBuilt("ResearchView")},
        {WindowId::SET_PRODUCT_NUM, notBuilt("SetProductNumView")},
        {WindowId::TECH_RULE, notBuilt("TechRuleView")},
        {WindowId::CHAR_POWER_INFO, notBuilt("CharPowerInfoView")},
        // Shops and chests
        {WindowId::UI_SHOP, notBuilt("ShopView"), HIDES},
        {WindowId::UI_SHOP_ENTRANCE, notBuilt("ShopEntranceView")},
        {WindowId::UI_BUY_ITEM, notBuilt("BuyItemAskView")},
        {WindowId::UI_CHEST, notBuilt("ChestView")},
        {WindowId::UI_CHEST_RESULT, notBuilt("ChestResultView")},
        {WindowId::UI_DIAMOND_MALL, notBuilt("DiamondShopView")},
        {WindowId::USE_BUY_ITEM_ASK, notBuilt("UseBuyItemView")},
        {WindowId::QUICK_BUY_ITEM, notBuilt("QuickBuyItemView")},
        // Recharge and VIP
        {WindowId::UI_CHARGE_CARD, notBuilt("ChargeCardView")},
        {WindowId::UI_GOLDHAND, notBuilt("GoldHandView")},
        {WindowId::UI_VIP_VIEW, notBuilt("VipView")},
        {WindowId::UI_CHARGE_VIEW, notBuilt("ChargeView")},
        {WindowId::VIP_TIP, notBuilt("VipTipView")},
        {WindowId::UI_FIRST_CHARGE_GIFT, notBuilt("FchargeAward")},
        {WindowId::UI_IN_APP_PURCHASE, notBuilt("PayInGameView")},
        // The campaign and its activities
        {WindowId::UI_INSTANCE_DOWN, notBuilt("InstanceDownloadView")},
        {WindowId::UI_BUY_THEW, notBuilt("BuyThewView")},
        {WindowId::STATION_DETAIL_WINDOW, notBuilt("StationDetailWindow"), HIDES},
        {WindowId::PVE_SWEEP_RESULT, notBuilt("PveSweepResultWindow")},
        {WindowId::ACT_INSTANCE_DIFFICULT, notBuilt("ActInstanceDifficultView")},
        {WindowId::ACT_INSTANCE_SELECT_TANK, notBuilt("ActInstanceSelectTankView")},
        {WindowId::INSTANCE, notBuilt("InstanceWindow"), HIDES},
        {WindowId::ACT_INSTANCE_USE_MULTIPLE, notBuilt("ActInstanceUseMultipleView")},
        // Rooms of players
        {WindowId::UI_SELECT_MAP, notBuilt("RoomInstanceView"), HIDES},
        {WindowId::UI_PVP_SELECT_TANK, notBuilt("PvpReadyWindow"), HIDES},
        {WindowId::UI_PVP_PAIR, notBuilt("PvpPairView")},
        {WindowId::UI_PVP_CREATE_ROOM, notBuilt("CreatePvpRoomView")},
        {WindowId::UI_SET_ROOM_PASSWORD, notBuilt("SetRoomPasswordView")},
        {WindowId::UI_ENTER_ROOM_PASSWORD, notBuilt("EnterRoomPasswordView")},
        {WindowId::UI_PVP_SELECT_MAP, notBuilt("PvpSelectMapView")},
        {WindowId::UI_FIND_ROOM, notBuilt("FindRoomView")},
        // The arena and the expedition
        {WindowId::UI_CHALLENGE, notBuilt("ChallengeView"), HIDES},
        {WindowId::CHALLENGE_SELECT_TANK, notBuilt("ChallengeSelectTankView")},
        {WindowId::CHALLENGE_RANK, notBuilt("ChallengeRankView")},
        {WindowId::CHALLENGE_SET_DEFENCE, notBuilt("ChallengeSetDefenceView")},
        {WindowId::EXPEDITION_VIEW, notBuilt("ExpeditionView")},
        {WindowId::CHALLENGE_RULE, notBuilt("ChallengeRuleView")},
        {WindowId::CHALLENGE_RECORD, notBuilt("ChallengeRecordView")},
        {WindowId::EXPEDITION_RULE, notBuilt("ExpeditionRuleView")},
        {WindowId::CHALLENGE_BEST_RANK, notBuilt("ChallengeBestRankView")},
        {WindowId::EXPEDITION_ENEMY, notBuilt("ExpeditionEnemyView")},
        {WindowId::EXPEDITION_SELECT_TANK, notBuilt("ExpeditionSelectTankView")},
        // Quests, awards and the tutorial
        {WindowId::UI_GUIDE_TIP, notBuilt("QuestGuideView")},
        {WindowId::QUEST_VIEW, notBuilt("QuestView")},
        {WindowId::UI_SIGNIN_VIEW, notBuilt("SigninView")},
        {WindowId::SIGNIN_AWARD_TIP_VIEW, notBuilt("SigninAwardTipView")},
        {WindowId::SIGNIN_AWARD_INFO_VIEW, notBuilt("SigninAwardInfoView")},
        {WindowId::UI_ACT_AWARD, notBuilt("ActAwardView")},
        {WindowId::SIGNIN_RULE, notBuilt("SigninRuleView")},
        {WindowId::UI_OPENSERVER_ACTIVITY, notBuilt("OpenServerActView")},
        {WindowId::UI_INVEST_ACTIVITY, notBuilt("InvestActView")},
        {WindowId::UI_MONTHCARD, notBuilt("MonthcardView")},
        // Mails and leaderboards
        {WindowId::UI_MAIL, notBuilt("MailView")},
        {WindowId::UI_MAIL_CONTENT, notBuilt("MailContentView")},
        {WindowId::UI_PVP_RANK, notBuilt("PvpRankView")},
        {WindowId::UI_RANK_ENTRANCE, notBuilt("RankEntranceView")},
        {WindowId::UI_CHAR_RANK, notBuilt("CharRankView")},
        {WindowId::UI_TANKTOP_RANK, notBuilt("TankTopRankView")},
        {WindowId::UI_CHAR_POPULAR, notBuilt("CharPopularView")},
    };
}

}  // namespace kv
