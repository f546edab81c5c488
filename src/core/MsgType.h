/*
 * Lists the messages of the bus as constants, each pairing a text key with the type of what comes
 * along. Sender and listener name the same constant, so the type of the content is fixed in one
 * place. A Message<> carries nothing: whoever hears it has to fetch the details elsewhere. The
 * structs that are declared by name alone keep their headers out of this one, and code that builds
 * or reads such content has to include the defining header itself.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Dispatcher.h"
#include "core/GameState.h"

namespace kv {

// What the messages carry; each is declared by the room that sends it.
struct AppVersionCheckStruct;
struct BulletBlowStruct;
struct BulletFireStruct;
struct CPoint;
struct CallBackMessageStruct;
struct CharWatchInfoStruct;
struct ClearKickoutCountdown;
struct FireUseStruct;
struct GoodsStruct;
struct LoadProgressStruct;
struct MapMouseDownStruct;
struct MapUseSkillStruct;
struct MilExpChangeStruct;
struct NotifyBattleEnd;
struct NotifyGiveTank;
struct NotifyKickoutCountdown;
struct NotifyLuckyNextime;
struct NotifyLuckyResult;
struct NotifySettleAward;
struct NotifyTankRelive;
struct QuestGuideTemplet;
struct RechargeStruct;
struct ResourceItemDownloadManager;
struct SettleItemInfo;
struct ShowAINpcDeath;
struct ShowTankDeathStruct;
struct SigninTemplate;
struct SkillClickStruct;
struct SkillUseSoundStruct;
// A struct in this code, not a built-in number, so whoever reads or compares such an id needs its
// definition.
struct UINT64;

/// Opens the VIP window on the privileges of a level.
struct VipOpenData {
    // The defaults already make a complete request: an untouched VipOpenData asks for the
    // privileges of the player's own level, while {"privilege", 3} asks for those of level 3.
    std::string state = "privilege";
    u32 showlv = 0;  // 0: the player's own
};

/// All that is told on the bus, with what comes along.
struct MsgType {
    static constexpr Message<GameState> CHANGE_GAME_STATE{"1"};
    // Brings a bare text, so no callback can come along; a sender that needs one has the two
    // messages below.
    static constexpr Message<std::string> MESSAGE_BOX{"2"};
    // CallBackMessageBox runs confirmCallBack for both of its buttons and doesn't look at
    // cancelCallBack, so what must follow from such a notice belongs in confirmCallBack.
    static constexpr Message<CallBackMessageStruct> CALL_BACK_MESSAGE_BOX{"3"};
    // AskBoxView runs the callback of the chosen answer and skips it if it is empty. Its back()
    // closes without running either, so a sender can't count on one of them being called.
    static constexpr Message<CallBackMessageStruct> SHOW_ASK_BOX{"4"};
    static constexpr Message<std::string> SHOW_SYSTEM_TIP_ON_UI{"5"};    // the tip's text
    static constexpr Message<std::string> SHOW_SYSTEM_TIP_ON_CHAT{"6"};  // the tip's text
    static constexpr Message<std::string> DISCONNECT_GATE{"7"};  // the text of the box before the login
    static constexpr Message<> COMMON_ENTER_BATTLE{"8"};
    static constexpr Message<> ENTER_WORLD_TRACK{"9"};
    static constexpr Message<> COMMON_ADDED_TO_STAGE{"10"};
    // An optional without a value means that no reason is given, which a listener can tell apart
    // from a reason that is an empty text.
    static constexpr Message<std::optional<std::string>> COMMON_BEGIN_WAITTING{"11"};  // what for
    // Doesn't say which wait is over: if two have begun, the message alone can't tell them apart.
    static constexpr Message<> COMMON_END_WAITTING{"12"};
    static constexpr Message<std::string> GAME_EXIT_COMFIRM{"13"};  // the text of the exit question
    static constexpr Message<i32> LIST_PAGE_CHANGE{"14"};           // the selected page
    static constexpr Message<> COMMOM_KEYDOWN_BACK{"15"};
    static constexpr Message<> SWITCH_LOG_VIEW{"16"};
    static constexpr Message<AppVersionCheckStruct> APP_VERSION_CHECK_COMPLETE{"17"};
    // Brings counts, not a percentage: 3 of 12 is a quarter. Both counts start at 0, so a listener
    // that divides has to handle a total of 0 first.
    static constexpr Message<LoadProgressStruct> UPDATE_UNPACK_PROGRESS{"18"};
    static constexpr Message<> LOAD_PACK_FAIL{"19"};
    static constexpr Message<> LOAD_SERVERCUB_FAIL{"20"};
    static constexpr Message<std::string> SHOW_SCROLL_BULLETIN{"21"};  // the bulletin's text
    static constexpr Message<> LOGIN_REQUEST{"22"};
    static constexpr Message<> LOGIN_SUCCESS{"23"};
    static constexpr Message<> REQ_CREATE_WORLD{"24"};
    static constexpr Message<> SHOW_LOGIN_RESULT{"25"};
    static constexpr Message<> LOGIN_CONNECT_OVER_TIME{"26"};
    static constexpr Message<u32> CREATE_CHAR_FAIL{"27"};  // the failure reason code
    static constexpr Message<> DISCONNECT_ALL_SERVER{"28"};
    static constexpr Message<> REGISTE_REQUEST{"29"};
    static constexpr Message<NotifySettleAward> SHOW_SETTLE_ITEM_TIP{"30"};
    // One message for both outcomes, so a listener must look at the flag before it shows a
    // success. The upgrade below has a message for success alone.
    static constexpr Message<bool> NOTIFY_EQUIP_ENHANCE_RESULT{"31"};  // success
    static constexpr Message<> NOTIFY_EQUIP_UPGRADE_SUCCESS{"32"};
    static constexpr Message<> CLOSE_WAITING_MATCH{"33"};
    // Brings the id without the new position, which the listener has to look up.
    static constexpr Message<UINT64> TANK_POS_CHANGE{"34"};  // the tank's id
    static constexpr Message<BulletFireStruct> BULLET_FIRE{"35"};
    static constexpr Message<UINT64> NOTIFY_BULLET_REMOVE{"36"};  // the bullet's object id
    static constexpr Message<UINT64> NOTIFY_BULLET_BLOW{"37"};    // the bullet's object id
    // Brings a struct where NOTIFY_BULLET_BLOW brings an id, so a handler written for one doesn't
    // fit the other.
    static constexpr Message<BulletBlowStruct> SHOW_BULLET_BLOW_EFFECT{"38"};
    static constexpr Message<ShowTankDeathStruct> SHOW_TANK_DEATH_MOVIE{"39"};
    static constexpr Message<ShowAINpcDeath> SHOW_AI_NPC_DEATH_MOVIE{"40"};
    // Decorative NPCs go by a u32 number, here and in the two glow messages, whereas
    // AI_NPC_POS_CHANGE names its NPC by a UINT64 object id. The two can't stand in for each
    // other.
    static constexpr Message<u32> REMOVE_DECORATE_NPC{"41"};  // the decorative NPC's number
    static constexpr Message<NotifyBattleEnd> NOTIFY_BATTLE_END{"42"};
    static constexpr Message<> SHOW_BATTLE_RESULT{"43"};
    static constexpr Message<> SELF_POS_UPDATE{"44"};
    static constexpr Message<u32> SHOW_DIALOG{"45"};    // a dialog template id
    // Names the dialog by its template, as SHOW_DIALOG does, so two open dialogs of one template
    // couldn't be told apart by this.
    static constexpr Message<u32> REMOVE_DIALOG{"46"};  // a dialog template id
    static constexpr Message<NotifyTankRelive> NOTIFY_TANK_RELIVE{"47"};
    static constexpr Message<CPoint> SHOW_BULLET_DISAPPEAR_EFFECT{"48"};
    static constexpr Message<> SEND_TOUCH_POINT{"49"};
    static constexpr Message<std::string> SHOW_BATTLE_TIP{"50"};  // the tip's text
    static constexpr Message<SkillUseSoundStruct> PLAY_SKILL_USE_SOUND{"51"};
    static constexpr Message<FireUseStruct> SHOW_FIRE_USE_EFFECT{"52"};
    static constexpr Message<> JOYSTICK_SHOOT_BEGIN{"53"};
    static constexpr Message<> JOYSTICK_SHOOT_END{"54"};
    static constexpr Message<std::string> SHOW_BATTLE_RESULT_MOVIE{"55"};  // the animation's path
    static constexpr Message<> HIDE_BATTLE_RESULT_MOVIE{"56"};
    static constexpr Message<> ENTER_BATTLE_MAP{"57"};
    static constexpr Message<std::string> PLAY_KILL_SOUND_EFFECT{"58"};  // the kill sound's name
    static constexpr Message<> LOAD_MAP_COMPLETE{"59"};
    static constexpr Message<QuestGuideTemplet> OPEN_GUIDE_TIP{"60"};
    static constexpr Message<> BEGIN_FIRE{"61"};
    static constexpr Message<> STOP_FIRE{"62"};
    static constexpr Message<SkillClickStruct> SKILL_CLICK{"63"};
    static constexpr Message<u32> SHAKE_BATTLE_FIELD{"64"};  // the shake type
    static constexpr Message<u32> NPC_ADD_GLOW{"65"};        // the decorative NPC's number
    static constexpr Message<u32> NPC_REMOVE_GLOW{"66"};     // the decorative NPC's number
    static constexpr Message<MapUseSkillStruct> MAP_USE_SKILL{"67"};
    static constexpr Message<CPoint> UPDATE_MOVE_OFFSET{"68"};
    static constexpr Message<UINT64> AI_NPC_POS_CHANGE{"69"};  // the AI NPC's object id
    static constexpr Message<CPoint> SHOW_JOYSTICK{"70"};
    static constexpr Message<> HIDE_JOYSTICK{"71"};
    static constexpr Message<NotifyKickoutCountdown> NOTIFY_KICK_COUNTDOWN{"72"};
    // Has a struct of its own, although it belongs with the countdown above; a listener to both
    // needs both definitions.
    static constexpr Message<ClearKickoutCountdown> CLEAR_KICI_COUNTDOWN{"73"};
    static constexpr Message<> OPEN_MONEY_NOT_ENOUGH_VIEW{"74"};
    static constexpr Message<> OPEN_GOLDEN_NOT_ENOUGH_VIEW{"75"};
    static constexpr Message<> OPEN_PAY_AWARD_VIEW{"76"};
    static constexpr Message<RechargeStruct> OPEN_RECHARGE_WINDOW{"77"};
    static constexpr Message<> OPEN_PVE_RESULT_WINDOW{"78"};
    static constexpr Message<> CLOSE_PVE_RESULT_WINDOW{"79"};
    static constexpr Message<GoodsStruct> OPEN_QUICK_BUY_WITH_NUMBER{"80"};
    static constexpr Message<> OPEN_TANK_BUY_VIEW{"81"};
    // The same content as OPEN_QUICK_BUY_WITH_NUMBER, so the compiler won't notice if the two are
    // mixed up.
    static constexpr Message<GoodsStruct> OPEN_ITEM_BUY_VIEW{"82"};
    static constexpr Message<> CLOSE_QUEST_GUIDE_VIEW{"83"};
    static constexpr Message<> OPEN_EXPEDITION_VIEW{"84"};
    static constexpr Message<> OPEN_CHALLENGE_VIEW{"85"};
    static constexpr Message<> OPEN_CHARGE_VIEW{"86"};
    static constexpr Message<VipOpenData> OPEN_VIP_VIEW{"87"};
    static constexpr Message<> CLOSE_QUEST_VIEW{"88"};
    static constexpr Message<u32> OPEN_DIRECT_TIP{"89"};              // a direct-guide id
    // Goes both ways: who hides the state with false has to send true to bring it back.
    static constexpr Message<bool> SET_CUR_GAME_STATE_VISIBLE{"90"};  // visible
    static constexpr Message<MilExpChangeStruct> SHOW_MILEXP_CHANGE_MOVIE{"91"};
    static constexpr Message<> SELECT_HELPER{"92"};
    static constexpr Message<> SELECT_ITEM{"93"};
    // A template id names a kind of tank, not a single one as the UINT64 in TANK_POS_CHANGE does.
    static constexpr Message<u32> GET_NEW_TANK_CLOSED{"94"};  // the tank's template id
    static constexpr Message<MapMouseDownStruct> MAP_MOUSE_DOWN{"95"};
    static constexpr Message<> BUY_PRESENT_SUCCESS{"96"};
    static constexpr Message<> BUY_MULITI_SUCCESS{"97"};
    static constexpr Message<> REFRESH_PAGE_GOODS{"98"};
    static constexpr Message<> STORE_REFRESH{"99"};
    static constexpr Message<> OPEN_CHEST_VIEW{"100"};
    // The whole result comes in one message, so a listener has to cope with several items and with
    // an empty list. Naming the vector works with SettleItemInfo merely declared; making or
    // reading one needs its definition.
    static constexpr Message<std::vector<SettleItemInfo>> CHEST_OPEN_RESULT{"101"};
    static constexpr Message<> CHEST_REFRESH{"102"};
    static constexpr Message<u32> CHEST_OPEN_ONE{"103"};    // the chest type
    static constexpr Message<u32> CHEST_OPEN_BATCH{"104"};  // the chest type
    // Unlike the two messages above, it doesn't name a chest type.
    static constexpr Message<> CHEST_OPEN_SOLE{"105"};
    static constexpr Message<NotifyGiveTank> CHEST_OPENED_TANK{"106"};
    static constexpr Message<> OPEN_GOLDHAND_VIEW{"107"};
    static constexpr Message<NotifyLuckyNextime> GOLDHAND_REC_DATA{"108"};
    static constexpr Message<NotifyLuckyResult> GOLDHAND_REC_RESULT{"109"};
    static constexpr Message<> BUDDY_BRIEF_ADD{"110"};
    static constexpr Message<std::string> OPEN_MAIL_CONTENT_VIEW{"111"};  // the mail's id text
    // A bare signal: the listener has to get the figures elsewhere.
    static constexpr Message<> RESOURCE_DOWNLOAD_PROGRESS{"112"};
    static constexpr Message<ResourceItemDownloadManager> RESOURCE_DOWNLOAD_SIZE{"113"};
    static constexpr Message<> VERSION_COMPLETE{"114"};
    static constexpr Message<> RESOURCE_MODE_COMPLETE{"115"};
    static constexpr Message<SigninTemplate> OPEN_SIGNIN_AWARD_INFO{"116"};
    static constexpr Message<SigninTemplate> OPEN_SIGNIN_AWARD_TIP{"117"};
    static constexpr Message<> CLOSE_SIGNIN_AWARD_INFO{"118"};
    static constexpr Message<> REQUEST_ACT_AWARD_SUCCESS{"119"};
    // Gives no reason for the failure, unlike CREATE_CHAR_FAIL, which brings a code.
    static constexpr Message<> REQUEST_ACT_AWARD_FAIL{"120"};
    static constexpr Message<std::string> REQUEST_BUY_PRODUCT{"121"};  // the store product id
    static constexpr Message<> REQUEST_FINISH_OLD_TRANSACTION{"122"};
    static constexpr Message<> OPEN_RANK_VIEW{"123"};
    static constexpr Message<> OPEN_CHAR_RANK_VIEW{"124"};
    static constexpr Message<> OPEN_TANK_RANK_VIEW{"125"};
    static constexpr Message<> OPEN_CHAR_POPULAR_VIEW{"126"};
    static constexpr Message<> REFRESH_CHAR_RANK{"127"};
    static constexpr Message<> CHAR_WORSHIP_SUCCESS{"128"};
    static constexpr Message<CharWatchInfoStruct> OPEN_WATCH_PLAYER_VIEW{"129"};
    // Brings a finished text, not counts as UPDATE_UNPACK_PROGRESS does, so a progress bar can't
    // be driven by it without taking the text apart.
    static constexpr Message<std::string> UPDATE_DOWN_LOAD_PROGRESS_TIP{"130"};  // the progress text
    static constexpr Message<std::string> UPDATE_EXPEND_PROGRESS_TIP{"131"};     // the progress text
    static constexpr Message<std::string> PAYMENT_ERROR_INFO{"132"};             // the error text
    static constexpr Message<> PAYMENT_VALIDATE_SUCCESS{"133"};
    // The keys run from "1" to "134" without a gap or a repeat, so the next message can take
    // "135". A key used twice would leave two messages that can't be told apart by it.
    static constexpr Message<> TEST{"134"};
};

}  // namespace kv
