/*
 * Gathers the actions that cross features: entering the campaign or the player battles, opening
 * the payment pages, dropping the connection, and a few text helpers. The ways in check their
 * conditions first, then send a message or open a window through CWindowManager.
 * GameModel::lastLocateMapId links the campaign calls: openIntanceByMapId sets it, and openPve
 * returns to it.
 */
#include "shell/GameTool.h"

#include <cstdlib>
#include <strings.h>

#include "core/CTime.h"
#include "core/CWindowManager.h"
#include "core/GameDefine.h"
#include "core/GameModel.h"
#include "core/GameText.h"
#include "core/GlobalData.h"
#include "core/Language.h"
#include "core/ResPath.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "net/NetMsg.h"
#include "platform/io/Device.h"
#include "player/CharModel.h"
#include "player/QueryScript.h"
#include "player/tables/MapTables.h"
#include "player/tables/StageTables.h"
#include "protocol/StoreMessages.h"
#include "resources/files/FileTool.h"
#include "resources/update/ResLocalConfigTool.h"
#include "shell/LoginModel.h"
#include "shell/ShellNeeds.h"
#include "shell/SoundTool.h"

namespace kv {

namespace {

// A null window, or one that isn't an IStageWindow, makes the cast give null and is passed over.
void locate(const std::shared_ptr<CModalWindow>& window, u32 mapId) {
    if (auto* stages = dynamic_cast<IStageWindow*>(window.get())) stages->locateMap(mapId);
}

bool isVietnamese() {
    return GameDefine::LOCALE == LOCALE_DEF::VI_VN;
}

}  // namespace

// ---- ways in

void GameTool::pickCharAndLogin(const std::string& charUuid) {
    // The id is stored before the message goes out, so whoever handles it finds the chosen
    // character in CharModel.
    CharModel::getInstance().setCharUuid(charUuid);
    Send::sendMessage(MsgType::REQ_CREATE_WORLD);
}

void GameTool::openPve(u32 cityType) {
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::MAIN);
    auto& windows = CWindowManager::getInstance();
    // A stage window that is already open is used again; only its position changes.
    auto window = windows.getWindow(WindowId::INSTANCE);
    if (!window) window = windows.openWindow(WindowId::INSTANCE);
    const u32 last = GameModel::getInstance().lastLocateMapId;
    // A remembered stage wins over cityType, which counts only while lastLocateMapId is 0. If the
    // lookup gives 0 too, the window stays where it is.
    if (const u32 mapId = last ? last : shellNeeds().getLastOpenedMapId(cityType)) locate(window, mapId);
}

// A map without a stage entry falls back to the trunk campaign.
void GameTool::battleBackToPveHandler(u32 mapId) {
    const CityTemplete* stage = CityTempleteData::getTemplete(mapId);
    openPve(stage ? stage->nCityType : u32(CITY_TYPE::CITY_TRUNK));
}

void GameTool::openIntanceByMapId(u32 mapId) {
    // Refused before the id is remembered, so a locked stage doesn't become the one to which
    // openPve returns.
    if (!shellNeeds().isMapOpend(mapId)) return tellPlayer(GameText::INSTANCE_TEXT_6);
    GameModel::getInstance().lastLocateMapId = mapId;
    locate(CWindowManager::getInstance().openWindow(WindowId::INSTANCE), mapId);
}

void GameTool::openPvp() {
    if (!checkLevel(BuildOpenDefine::CHAR_LEVEL_PVP)) return;
    // One map of the random mode that isn't downloaded is enough to open the download window
    // instead, and the game state then stays as it was.
    for (const MapTemplet* map : MapTempletData::getPVPTempletList(BATTLE_MODE::MODE_RANDOM)) {
        if (ResLocalConfigTool::checkIsDownLoad(map->nMapId)) continue;
        CWindowManager::getInstance().openWindow(WindowId::UI_DOWN_MAPS);
        return;
    }
    Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::PVP_ROOM_LIST);
    SoundTool::playUISoundEffect(ResPath::MP3_OPEN_BUILDING);
}

// The level itself is enough: at 10 a feature for 10 opens, at 9 it doesn't. The tip is given
// here, so callers just return.
bool GameTool::checkLevel(u32 level) {
    const bool isOpen = CharModel::getInstance().level >= level;
    if (!isOpen) tellPlayer(fill(GameText::CONTROL_TEXT397, {{GameText::WILDCARD_NUM_1, level}}));
    return isOpen;
}

void GameTool::clearModelAndDisconnect() {
    // All resets run before the links are told to end, so the handlers of that message meet models
    // that are already reset.
    for (const auto& reset : shellNeeds().resets)
        reset();
    Send::sendMessage(MsgType::DISCONNECT_ALL_SERVER);
}

// ---- money and updates

void GameTool::openChargePage() {
    auto& windows = CWindowManager::getInstance();
    // The platform is asked again because iosAppInPurchase can also be true on a development
    // device that isn't iOS. The order of the ways to pay matters: store, then card window, then
    // browser page.
    const bool hasStore = (iosAppInPurchase() && CCapabilities::isIos()) ||
                          (GlobalData::androidIAB && CCapabilities::isAndroid());
    if (hasStore) return void(windows.openWindow(WindowId::UI_IN_APP_PURCHASE));
    if (isVietnamese()) return void(windows.openWindow(WindowId::UI_CHARGE_CARD));
    if (GameDefine::chargeUrl.empty()) return;
    const LoginModel& login = LoginModel::getInstance();
    const std::string page =
        fill(GameDefine::chargeUrl, {{"{token}", login.platToken}, {"{cp}", login.cpNum}});
    // The parameter is joined with "&", so the configured address has to bring a query of its own.
    if (!device().openBrowser(page + "&" + noCache())) tellPlayer(GameText::TIP_NO_BROWSER);
}

bool GameTool::iosAppInPurchase() {
    return (device().facts.isDevelopment || CCapabilities::isIos()) && GlobalData::iosAppInPurchase;
}

std::string GameTool::getAppUpdateUrl() {
    if (GameDefine::appUpdateUrl.empty()) return "";
    return fill(GameDefine::appUpdateUrl, {{"{cp}", LoginModel::getInstance().cpNum}}) + "&" + noCache();
}

void GameTool::downloadApk(const std::string& url) {
    if (!url.empty()) device().openBrowser(url + "?" + noCache());
}

void GameTool::presentGoodsTo(u32 goodsId, i32 price, i32 count, const std::string& receiverName) {
    // A present to oneself is refused before anything is sent; the names must match exactly,
    // including case.
    if (receiverName == CharModel::getInstance().charName) return tellPlayer(GameText::TIP_93);
    NetMsg::send(PresentGoodsMessage{
        .m_goodsId = goodsId, .m_price = price, .m_count = count, .m_receiverName = receiverName});
}

// ---- texts

bool GameTool::isFileNameAnim(const std::string& name) {
    return strcasecmp(FileTool::extensionOf(name).c_str(), "anim") == 0;
}

std::string GameTool::formateRankDecForEN(u32 rank) {
    constexpr const char* ENDINGS[] = {"th", "st", "nd", "rd"};
    // Ranks 1 to 3 pick their own ending; 0 and larger ranks use entry 0, which keeps the index
    // inside the table.
    return fmt::format("{}{}", rank, ENDINGS[rank <= 3 ? rank : 0]);
}

// The sign is dropped: -305 gives 3, 0, 5, and 0 gives a single 0. Widening to i64 comes first
// because the smallest i32 has no positive counterpart in 32 bits.
std::vector<i32> GameTool::getNumberArray(i32 number) {
    std::vector<i32> digits;
    for (const char digit : fmt::to_string(std::abs(i64(number))))
        digits.push_back(digit - '0');
    return digits;
}

std::string GameTool::getLoginFormatTimestamp() {
    return CTime::utc2Date(CTime::getLocalTimestamp(), "YYYYMMDDJJNNSS");
}

}  // namespace kv
