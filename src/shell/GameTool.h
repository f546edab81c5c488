#pragma once

#include <string>
#include <vector>

#include "core/GUITools.h"
#include "protocol/BattleCodes.h"

namespace kv {

/// What all features ask of the game as a whole: the ways into its modes, the shop pages.
struct GameTool : GUITools {
    // Ways in.
    static void pickCharAndLogin(const std::string& charUuid);
    /// Home, with the campaign's stages open: on the stage of GameModel::lastLocateMapId, else on the last
    /// one that is open.
    static void openPve(u32 cityType = CITY_TYPE::CITY_TRUNK);
    /// After a battle on this map: home, with the stages of its kind open.
    static void battleBackToPveHandler(u32 mapId);
    static void openIntanceByMapId(u32 mapId);
    static void openPvp();
    /// A feature opens with this level of the commander. False, and the player is told, below it.
    static bool checkLevel(u32 level);

    /// The connection to the character's server is lost: the character is forgotten, all links end.
    static void clearModelAndDisconnect();

    // Money and updates. Addresses come from the server's configuration and open in the browser.
    static void openChargePage();
    static bool iosAppInPurchase();
    /// "" when there is none.
    static std::string getAppUpdateUrl();
    static void downloadApk(const std::string& url);
    static void presentGoodsTo(u32 goodsId, i32 price, i32 count, const std::string& receiverName);

    // Texts.
    /// Is it a moving picture, not a still one?
    static bool isFileNameAnim(const std::string& name);
    static std::string formateRankDecForEN(u32 rank);  // "1st", "11th", "21th"
    static std::vector<i32> getNumberArray(i32 number);
    /// The device's time as 14 digits.
    static std::string getLoginFormatTimestamp();
};

}  // namespace kv
