#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// A tank in another player's garage.
struct CharWatchTankStruct {
    std::string tankUuid;
    i32 tankId = 0, tankLevel = 0, tankStar = 0, tankGrade = 0, tankPower = 0;

    static CharWatchTankStruct fillData(const nlohmann::json& tank);
};
/// Another player's garage, as everybody may see it.
struct CharWatchInfoStruct {
    std::string charName, charUuid;
    std::vector<CharWatchTankStruct> charTank;

    /// Reads the server's answer, a JSON text. Nothing when it is none.
    static std::optional<CharWatchInfoStruct> fillData(const std::string& answer);
};

}  // namespace kv
