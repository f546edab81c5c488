#pragma once

#include <string>

#include "platform/base/Types.h"

namespace kv {

/// Constants of the whole game, and the settings that come from the server's configuration.
struct GameDefine {
    /// The size for which every layout is drawn.
    static constexpr i32 GAME_WIDTH = 1920, GAME_HEIGHT = 1080;
    /// What lies over the battle is drawn so much smaller than on the other screens.
    static constexpr f64 BATTLE_UI_SCALE = 1.92;
    /// The battle's picture sequences were made for this many frames in a second.
    static constexpr i32 TOTAL_FRAME = 24;

    // Qualities of the downloaded resources.
    static constexpr const char* RES_MODE_HD = "HD";
    static constexpr const char* RES_MODE_NOR = "LOW";

    /// The language that the game is shown in: see LOCALE_DEF.
    static inline std::string LOCALE = "zh_CN";
    static constexpr const char* EN_US = "en_US";
    /// Under this id the application is the one from the app store.
    static constexpr const char* APP_ID_IOS_APPSTORE = "com.korvenhale.tank.appstore";

    // Addresses of pages and scripts. The first is told by the gate server, the others by the configuration.
    static inline std::string queryUrl;
    static inline std::string regionUrl;
    static inline std::string chargeUrl;
    static inline std::string appUpdateUrl;

    // Switches.
    static inline bool isShowLogBtn = true;
    static inline bool isShowGuestBtn = false;
    /// Off after the gate connection was lost: a closed chat connection then stays closed, until a new one is
    /// made.
    static inline bool isChatNeedReconnect = true;
    /// What the player's setting "ask before a life is bought" means when nobody has touched it.
    static constexpr bool isShowBuyLifeAskInDefault = false;
    static constexpr bool isFacebookApp = false;

    // Limits that the servers know too. Lengths count 16-bit units.
    static constexpr i32 CHAR_NAME_LENGTH_LIMIT = 9;
    static constexpr i32 CHAT_MAX_CHARS = 30;
    static constexpr u32 MAX_TANK_STAR = 5;
    /// The tank that every commander begins with.
    static constexpr u32 FIRST_TANK_ID = 100010;
    /// Power and military points are shown and compared multiplied with this.
    static constexpr i32 CHAR_POWER_SCALE = 1;

    // A connection is good up to the first number of milliseconds, normal up to the second, bad beyond.
    static constexpr i32 GOOD_PING = 200, NORMAL_PING = 400;
    static constexpr u32 COLOR_GOOD_PING = 0x00ff00, COLOR_NORMAL_PING = 0xffff00, COLOR_BAD_PING = 0xff0000;
};

/// Levels from which on a feature is open, and the weekly hour of the two diamond shops. Days count from
/// Sunday, which is 0.
struct BuildOpenDefine {
    static constexpr u32 CHAR_LEVEL_CHALLENGE = 10;
    static constexpr u32 CHAR_LEVEL_LOST_TREASURE = 15;
    static constexpr u32 CHAR_LEVEL_PVP = 15;
    static constexpr u32 CHAR_LEVEL_RANK = 20;
    static constexpr u32 CHAR_LEVEL_HERO = 25;
    static constexpr u32 CHAR_LEVEL_EXPEDITION = 30;

    static constexpr u32 VIP_LEVEL_INVESTMENT = 6;
    static constexpr u32 VIP_LEVEL_SOLE_CHEST = 10;

    static constexpr u32 VIP_LEVEL_DIAMONDSHOP_ALLDAY_SEE = 0;
    static constexpr u32 VIP_LEVEL_DIAMONDSHOP_FOREVER_OPEN = 8;
    static constexpr u32 DIAMOND_SHOP_OPEN_WEEKDAY = 6;
    static constexpr u32 DIAMOND_SHOP_OPEN_DAYHOUR = 18;

    static constexpr u32 VIP_LEVEL_VIPDIAMONDSHOP_ALLDAY_SEE = 8;
    static constexpr u32 VIP_LEVEL_VIPDIAMONDSHOP_SHOW = 8;
    static constexpr u32 VIP_LEVEL_VIPDIAMONDSHOP_FOREVER_OPEN = 10;
    static constexpr u32 VIPDIAMOND_SHOP_OPEN_WEEKDAY = 6;
    static constexpr u32 VIPDIAMOND_SHOP_OPEN_DAYHOUR = 18;
};

/// Which kind of device the game runs on. A desktop is neither of the two, and calls itself "android" to the
/// servers.
struct CCapabilities {
    static bool isIos();
    static bool isAndroid();
    static const char* getOsString();
};

}  // namespace kv
