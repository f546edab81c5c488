#include <fmt/format.h>

#include "player/tables/TankTables.h"
#include "practice/answers/Commander.h"
#include "practice/battle/BattleHall.h"
#include "protocol/TankCodes.h"

namespace kv {
namespace {

struct ComputerPlayer {
    const char* name;
    u32 tankId, avatarId;
};
constexpr ComputerPlayer COMPUTER_PLAYERS[] = {{"老橡树", 100010, 57001},   {"小螺丝", 100001, 57002},
                                               {"铁匠阿福", 100003, 57001}, {"沙丘", 100004, 57001},
                                               {"炮仗", 100005, 57002},     {"地瓜", 100006, 57001}};
constexpr u32 FIRST_COMPUTER_ID = 9001;

}  // namespace

BattleMember memberOf(PracticePlayer& player, u32 role, i32 camp, bool withAssistants) {
    const Commander& commander = player.part<Commander>();
    BattleMember member{.accountId = player.accountId, .name = commander.character.name, .camp = camp};
    const auto take = [&](u32 flag) {
        for (const TankInstance& tank : commander.tanks)
            if (tank.m_extFlag & flag) member.tanks.push_back(tank);
    };
    take(role);
    if (member.tanks.empty() && !commander.tanks.empty()) member.tanks.push_back(commander.tanks.front());
    if (member.tanks.size() > 1) member.tanks.resize(1);
    if (withAssistants) take(TANK_EXT_FLAG_BIT::TEF_ASSISTANT);
    return member;
}

BattleMember computerMember(u32 number, i32 camp, const TankInstance& equal) {
    const ComputerPlayer& computer = COMPUTER_PLAYERS[number % std::size(COMPUTER_PLAYERS)];
    TankInstance tank = equal;
    tank.m_tankUuid = fmt::format("computer-{}", number);
    tank.m_tpltId = computer.tankId;
    tank.m_externalId = 0;
    return {.accountId = FIRST_COMPUTER_ID + number,
            .name = computer.name,
            .camp = camp,
            .tanks = {tank},
            .isComputer = true};
}

CHAR_BRIEF briefOf(const PracticeServer& server, const BattleMember& member) {
    CHAR_BRIEF brief{.charData = {.nAcctId = member.accountId, .szName = member.name},
                     .bCamp = static_cast<u8>(member.camp)};
    if (!member.tanks.empty()) {
        const TankInstance& tank = member.tanks.front();
        const auto* star = TankStarData::getTemplet(tank.m_tpltId, u32{tank.m_star});
        brief.charData.bLevel = static_cast<u8>(std::min(tank.m_level, 255U));
        brief.otherData = {.tankId = tank.m_tpltId,
                           .tankLevel = tank.m_level,
                           .tankStar = tank.m_star,
                           .tankGrade = tank.m_grade,
                           .tankExternal = tank.m_externalId ? tank.m_externalId
                                           : star            ? star->nExternal
                                                             : 0,
                           .nElo = tank.m_elo,
                           .nPower = tank.m_power};
    }
    if (member.isComputer)
        brief.charData.nAvatar =
            COMPUTER_PLAYERS[(member.accountId - FIRST_COMPUTER_ID) % std::size(COMPUTER_PLAYERS)].avatarId;
    for (const auto& player : server.players()) {
        if (player->accountId != member.accountId) continue;
        const CHAR_BASIC& character = player->part<Commander>().character;
        brief.charData.szCharUuid = character.charUuid;
        brief.charData.bLevel = static_cast<u8>(std::min(character.level, 255U));
        brief.charData.bSex = static_cast<u8>(character.sexes);
        brief.charData.nAvatar = character.avatarId;
    }
    return brief;
}

}  // namespace kv
