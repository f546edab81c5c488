#include "player/CharWatch.h"

#include <algorithm>
#include <cctype>
#include <fmt/format.h>
#include <memory>
#include <nlohmann/json.hpp>
#include <random>

#include "core/CLog.h"
#include "core/GameDefine.h"
#include "core/Send.h"
#include "core/tables/Columns.h"
#include "platform/base/Turn.h"
#include "platform/base/Whole.h"
#include "player/CharTool.h"
#include "resources/load/CUrlLoader.h"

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

/// Everything but letters, digits and "-._~" as %XX, so that it can't be anything but a value.
std::string encoded(const std::string& value) {
    std::string all;
    for (const char c : value) {
        const bool isPlain =
            std::isalnum(static_cast<unsigned char>(c)) || c == '-' || c == '.' || c == '_' || c == '~';
        all += isPlain ? std::string(1, c) : fmt::format("%{:02X}", static_cast<u8>(c));
    }
    return all;
}

/// Lives until the answer has come.
struct WatchQuery {
    CUrlLoader loader;
    Subscriptions listening;
};
std::vector<std::shared_ptr<WatchQuery>> watchQueries;

void endWatch(WatchQuery* query) {
    const auto place = std::ranges::find(watchQueries, query, &std::shared_ptr<WatchQuery>::get);
    keepForThisTurn(*place);  // it is telling us so
    watchQueries.erase(place);
}

void onWatchAnswer(const std::string& answer) {
    if (answer.empty())
        CLog::log(fmt::format("观察玩家地址{}\n数据为空", GameDefine::queryUrl), CLASS_NAME);
    else if (const auto info = CharWatchInfoStruct::fillData(answer))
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
    static std::mt19937 random(std::random_device{}());
    const f64 noCache = std::uniform_real_distribution<f64>(0, 1)(random);
    const auto address = webAddress(fmt::format("{}/observechar.php?charoid={}&noCache={}",
                                                GameDefine::queryUrl, encoded(charUuid), noCache));
    if (!address)
        return CLog::log(fmt::format("观察玩家Http请求失败： {}", GameDefine::queryUrl), CLASS_NAME);

    WatchQuery* query = watchQueries.emplace_back(std::make_shared<WatchQuery>()).get();
    query->listening += query->loader.complete.listen([query] {
        endWatch(query);
        onWatchAnswer(query->loader.data());
    });
    query->listening += query->loader.LOAD_ERROR.listen([query] { endWatch(query); });
    query->loader.load({.address = *address});
}

}  // namespace kv
