#include <fmt/format.h>

#include "player/tables/TankTables.h"
#include "practice/answers/Commander.h"
#include "practice/battle/BattleHall.h"
#include "protocol/TankCodes.h"

namespace kv {

namespace {

struct Driver {
    u32 tankId, avatarId;
};
constexpr Driver DRIVERS[] = {{100010, 57001}, {100001, 57002}, {100003, 57001},
                              {100004, 57001}, {100005, 57002}, {100006, 57001}};
constexpr u32 FIRST_COMPUTER_ID = 9001;

struct Word {
    const char *chinese, *vietnamese;
};
constexpr Word KINDS[] = {{"老", "Già"}, {"小", "Nhỏ"}, {"飞", "Bay"},  {"铁", "Sắt"},   {"黑", "Đen"},
                          {"大", "Lớn"}, {"红", "Đỏ"},  {"金", "Vàng"}, {"白", "Trắng"}, {"冷", "Lạnh"}};
constexpr Word THINGS[] = {{"松果", "Thông"},  {"扳手", "CờLê"}, {"铁匠", "ThợRèn"},
                           {"沙丘", "CồnCát"}, {"炮仗", "Pháo"}, {"地瓜", "Khoai"},
                           {"狐狸", "Cáo"},    {"刺猬", "Nhím"}, {"锤子", "Búa"}};

/// A name of two words. Since the two lists differ in length, it takes 90 numbers until one comes again.
std::string nameOf(const PracticeServer& server, u32 number) {
    const Word &kind = KINDS[number % std::size(KINDS)], &thing = THINGS[number % std::size(THINGS)];
    return server.say(std::string(kind.chinese) + thing.chinese,
                      std::string(thing.vietnamese) + kind.vietnamese);
}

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

BattleMember computerMember(const PracticeServer& server, u32 number, i32 camp, const TankInstance& equal) {
    TankInstance tank = equal;
    tank.m_tankUuid = fmt::format("computer-{}", number);
    tank.m_tpltId = DRIVERS[number % std::size(DRIVERS)].tankId;
    tank.m_externalId = 0;
    return {.accountId = FIRST_COMPUTER_ID + number,
            .name = nameOf(server, number),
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
            DRIVERS[(member.accountId - FIRST_COMPUTER_ID) % std::size(DRIVERS)].avatarId;
    if (PracticePlayer* player = server.findPlayer(member.accountId)) {
        const CHAR_BASIC& character = player->part<Commander>().character;
        brief.charData.szCharUuid = character.charUuid;
        brief.charData.bLevel = static_cast<u8>(std::min(character.level, 255U));
        brief.charData.bSex = static_cast<u8>(character.sexes);
        brief.charData.nAvatar = character.avatarId;
    }
    return brief;
}

}  // namespace kv
