#pragma once

#include <fmt/format.h>

#include "protocol/CharRecords.h"

namespace kv {

/// A player of a room or battle, named "player 7" and with the uuid "7".
inline CHAR_BRIEF player(u32 accountId, i32 camp) {
    CHAR_BRIEF brief;
    brief.charData = {.nAcctId = accountId,
                      .szCharUuid = fmt::format("{}", accountId),
                      .szName = fmt::format("player {}", accountId)};
    brief.bCamp = static_cast<u8>(camp);
    return brief;
}

/// "7 9" for the players with these ids.
inline std::string idsOf(const std::vector<CHAR_BRIEF>& players) {
    std::string ids;
    for (const CHAR_BRIEF& one : players)
        ids += fmt::format("{}{}", ids.empty() ? "" : " ", one.charData.nAcctId);
    return ids;
}

}  // namespace kv
