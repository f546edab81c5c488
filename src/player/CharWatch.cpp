/*
 * Fetches another player's garage from a web script and passes it on for display.
 * `requestWatchPlayer` starts the query, `onWatchAnswer` receives the text, `fillData` turns it
 * into structures, and OPEN_WATCH_PLAYER_VIEW carries them on. A failed request, an empty answer
 * or an unreadable one is only logged, and no message goes out.
 */
#include "player/CharWatch.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "core/Send.h"
#include "player/CharTool.h"
#include "player/QueryAnswer.h"
#include "player/QueryRows.h"
#include "player/QueryScript.h"

namespace kv {
namespace {

constexpr const char* CHAR_TOOL = "CharTool";

// No value and an empty text are logged apart. Text that can't be read is logged by `fillData`
// itself, so that case needs no branch here.
void onWatchAnswer(const std::optional<std::string>& answer) {
    if (!answer)
        CLog::log("观察玩家Http请求失败： " + GameDefine::queryUrl, CHAR_TOOL);
    else if (answer->empty())
        CLog::log(fmt::format("观察玩家地址{}\n数据为空", GameDefine::queryUrl), CHAR_TOOL);
    else if (const auto info = CharWatchInfoStruct::fillData(*answer))
        Send::sendMessage(MsgType::OPEN_WATCH_PLAYER_VIEW, *info);
}

}  // namespace

CharWatchTankStruct CharWatchTankStruct::fillData(const nlohmann::json& tank) {
    return {.tankUuid = textField(tank, "tank_uuid"),
            .tankId = wholeNumber(tank, "tank_id"),
            .tankLevel = wholeNumber(tank, "level"),
            .tankStar = wholeNumber(tank, "star"),
            .tankGrade = wholeNumber(tank, "grade"),
            .tankPower = wholeNumber(tank, "power")};
}

std::optional<CharWatchInfoStruct> CharWatchInfoStruct::fillData(const std::string& answer) {
    // The `false` turns exceptions off: broken text gives a discarded value, which is no object
    // and so fails the next check, as does valid JSON such as an array.
    const auto json = nlohmann::json::parse(answer, nullptr, false);
    if (!json.is_object()) {
        CLog::log("观察玩家数据错误", CHAR_TOOL);
        return {};
    }
    return CharWatchInfoStruct{.charName = textField(json, "char_name"),
                               .charUuid = textField(json, "char_uuid"),
                               .charTank = rowsOf<CharWatchTankStruct>(json, "char_tank")};
}

void CharTool::requestWatchPlayer(const std::string& charUuid) {
    static Subscriptions queries;  // each goes on until it is answered
    queries += queryScript("/observechar.php", {{"charoid", charUuid}}, onWatchAnswer);
}

}  // namespace kv
