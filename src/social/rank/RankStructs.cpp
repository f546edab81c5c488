/*
 * Each row of a query answer is turned into a plain struct, field by field, through the shared
 * readers. Signed fields go through wholeNumber and unsigned ones through wholeCount. The keys are
 * spelled as the scripts send them and must stay so.
 */
#include "social/rank/RankStructs.h"

#include <nlohmann/json.hpp>

#include "core/GameDefine.h"
#include "player/QueryAnswer.h"

namespace kv {

CharRankStruct CharRankStruct::fillData(const nlohmann::json& row) {
    return {
        .rank = wholeNumber(row, "char_rank"),
        .charName = textField(row, "char_name"),
        .value = std::to_string(wholeNumber(row, "char_point") * GameDefine::CHAR_POWER_SCALE),
        .charUuid = textField(row, "char_uuid"),
        .totalWorship = wholeCount(row, "char_totalwarship"),
        .giveNum = wholeCount(row, "char_warshipGive"),
        .leftNum = wholeCount(row, "char_warshipLeft"),
    };
}

// The points may come as a number or as text. A number is dumped as it stands, so 12.5 becomes
// "12.5" and keeps its fraction.
PvpRankStruct PvpRankStruct::fillData(const nlohmann::json& row) {
    const auto points = row.find("char_point");
    PvpRankStruct player{
        .rank = wholeNumber(row, "char_rank"),
        .charName = textField(row, "char_name"),
        .value = points != row.end() && points->is_number() ? points->dump() : textField(row, "char_point"),
        .charLevel = wholeCount(row, "char_level"),
        .winmatch = wholeCount(row, "char_winmatchs"),
        .avatarId = wholeNumber(row, "char_avatar"),
    };
    const auto tanks = row.find("char_toptank");
    if (tanks == row.end() || !tanks->is_array()) return player;
    // At most five tanks are taken, and each keeps its position. With three entries, of which the
    // second is null, slots 0 and 2 are filled while 1, 3 and 4 keep the id 0. The values are
    // given by position, so they must follow the order of the fields in Tank.
    for (std::size_t i = 0; i < std::min(tanks->size(), player.tanks.size()); ++i)
        if (const auto& tank = (*tanks)[i]; tank.is_object())
            player.tanks[i] = {wholeCount(tank, "tank_tpid"), wholeCount(tank, "tank_level"),
                               wholeCount(tank, "tank_star"), wholeCount(tank, "tank_grade"),
                               wholeCount(tank, "tank_power")};
    return player;
}

// The tank's power is taken over unchanged; CHAR_POWER_SCALE is applied only to the power of a
// commander.
FirstTankRankStruct FirstTankRankStruct::fillData(const nlohmann::json& row) {
    return {
        .charUuid = textField(row, "char_uuid"),
        .name = textField(row, "char_name"),
        .charWorship = wholeCount(row, "char_worship"),
        .tankId = wholeCount(row, "tank_id"),
        .tankLevel = wholeCount(row, "tank_level"),
        .tankStar = wholeCount(row, "tank_star"),
        .tankGrade = wholeCount(row, "tank_grade"),
        .tankPower = wholeCount(row, "tank_power"),
    };
}

// The power is scaled as in CharRankStruct, but stays an unsigned number here instead of becoming
// text.
CharPopularStruct CharPopularStruct::fillData(const nlohmann::json& row) {
    return {
        .rank = wholeNumber(row, "char_rank"),
        .charName = textField(row, "char_name"),
        .charWorship = wholeCount(row, "char_worship"),
        .charAvatar = wholeCount(row, "char_avatar"),
        .charPower = wholeCount(row, "char_power") * u32(GameDefine::CHAR_POWER_SCALE),
    };
}

}  // namespace kv
