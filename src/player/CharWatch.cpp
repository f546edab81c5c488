#include "player/CharWatch.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "core/Send.h"
#include "core/tables/Columns.h"
#include "platform/base/Whole.h"
#include "player/CharTool.h"
#include "player/QueryScript.h"

namespace kv {
namespace {

constexpr const char* CLASS_NAME = "CharTool";

/// A whole number, however the server writes it: 5, 5.0 or "5".
i32 wholeNumber(const nlohmann::json& object, const char* key) {
    const auto found = object.find(key);
    if (found == object.end()) return 0;
    if (found->is_number()) return whole<i32>(found->get<f64>());
    i32 number = 0;
    if (const auto* text = found->get_ptr<const std::string*>()) readColumn(text->c_str(), number);
    return number;
}

std::string text(const nlohmann::json& object, const char* key) {
    const auto found = object.find(key);
    return found != object.end() && found->is_string() ? found->get<std::string>() : "";
}

void onWatchAnswer(const std::optional<std::string>& answer) {
    if (!answer)
        CLog::log("观察玩家Http请求失败： " + GameDefine::queryUrl, CLASS_NAME);
    else if (answer->empty())
        CLog::log(fmt::format("观察玩家地址{}\n数据为空", GameDefine::queryUrl), CLASS_NAME);
    else if (const auto info = CharWatchInfoStruct::fillData(*answer))
        Send::sendMessage(MsgType::OPEN_WATCH_PLAYER_VIEW, *info);
}

}  // namespace

std::optional<CharWatchInfoStruct> CharWatchInfoStruct::fillData(const std::string& answer) {
    const auto json = nlohmann::json::parse(answer, nullptr, false);
    if (!json.is_object()) {
        CLog::log("观察玩家数据错误", CLASS_NAME);
        return {};
    }
    CharWatchInfoStruct info{text(json, "char_name"), text(json, "char_uuid"), {}};
    if (const auto tanks = json.find("char_tank"); tanks != json.end() && tanks->is_array())
        for (const auto& tank : *tanks)
            if (tank.is_object())
                info.charTank.push_back({text(tank, "tank_uuid"), wholeNumber(tank, "tank_id"),
                                         wholeNumber(tank, "level"), wholeNumber(tank, "star"),
                                         wholeNumber(tank, "grade"), wholeNumber(tank, "power")});
    return info;
}

void CharTool::requestWatchPlayer(const std::string& charUuid) {
    static Subscriptions queries;  // each goes on until it is answered
    queries += queryScript("/observechar.php", {{"charoid", charUuid}}, onWatchAnswer);
}

}  // namespace kv
