/*
 * Keeps the people whom the server plays and mixes them with the real players for lists. The
 * constructor turns each row of CAST into a Townsperson once, and these stay in people, where
 * find() gives access to change them. everybody() instead builds a new list at every call,
 * converting each player who has a commander on the spot, so changes to its entries reach nobody.
 */
#include "practice/answers/Townspeople.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/Language.h"
#include "practice/PracticeServer.h"

namespace kv {

namespace {

struct Cast {
    const char* name;
    u32 level, vipLevel, avatar;
    u32 tank, star, grade;
    i32 power;
    u32 gives, left;
};

constexpr Cast CAST[] = {
    {"赤焰狂狮", 38, 5, 57001, 100007, 5, 9, 58640, 3, 90},
    {"北风呼呼", 36, 8, 57002, 100003, 5, 8, 55120, 2, 40},
    {"钢铁黎明", 35, 2, 57001, 100020, 4, 8, 51980, 5, 3},
    {"雪橇", 33, 0, 57002, 100005, 4, 7, 48800, 0, 0},
    {"麦田守望者", 31, 0, 57001, 100004, 4, 6, 44070, 1, 25},
    {"小螺丝", 30, 1, 57002, 100006, 3, 6, 41560, 2, 18},
    {"老炮兵", 29, 3, 57001, 100005, 3, 5, 39800, 4, 60},
    {"夜航船", 27, 0, 57002, 100020, 3, 5, 36110, 0, 0},
    {"铁皮鼓", 25, 0, 57001, 100010, 3, 4, 33020, 1, 9},
    {"晨星", 24, 4, 57002, 100001, 3, 4, 30770, 3, 33},
    {"灰鸽", 22, 0, 57002, 100001, 2, 3, 26500, 0, 0},
    {"九号公路", 21, 0, 57001, 100004, 2, 3, 24110, 1, 4},
    {"糖炒栗子", 20, 0, 57002, 100006, 2, 2, 21200, 0, 0},
    {"望海", 18, 0, 57001, 100010, 2, 1, 18060, 0, 0},
};

// The number is the row's place in CAST and makes the uuid, so moving a row gives the person
// another identity. The figures that fall with it are unsigned: helps is 2 for number 14 and would
// wrap around at 15, which limits how long CAST can grow with these formulas.
Townsperson play(const Cast& role, u32 number) {
    constexpr u32 FIRST_OID = 900, OTHER_TANKS[] = {100010, 100003, 100004, 100005};
    Townsperson person{
        .uuid = fmt::format("town-{}", number),
        .name = _(role.name),
        .oid = FIRST_OID + number,
        .level = role.level,
        .vipLevel = role.vipLevel,
        .avatar = role.avatar,
        .power = role.power,
        .points = 2400 - 95 * number,
        .wins = 310 - 17 * number,
        .helps = 128 - 9 * number,
        .worships = 96 - 6 * number,
        .gives = role.gives,
        .left = role.left,
    };
    const auto add = [&](u32 tank, u32 star, u32 grade, u32 power) {
        person.tanks.push_back(TankInstance{.m_tankUuid = fmt::format("{}-{}", person.uuid, tank),
                                            .m_tpltId = tank,
                                            .m_level = role.level,
                                            .m_grade = u8(grade),
                                            .m_star = u8(star),
                                            .m_power = power});
    };
    add(role.tank, role.star, role.grade, u32(role.power) / 3);
    // The level sets how many tanks there are: level 38 allows 38 / 7 = 5, level 18 only 2, the
    // main tank included. The main one is skipped here, since a second tank of its kind would get
    // the same uuid. The divisor grows with the list, so a power of 58640 gives 19546, 14660,
    // 11728 and so on, which keeps the best first.
    for (const u32 tank : OTHER_TANKS)
        if (tank != role.tank && person.tanks.size() < role.level / 7)
            add(tank, std::max(role.star - 1, 1U), role.grade / 2,
                u32(role.power) / u32(3 + person.tanks.size()));
    return person;
}

// Points are the same for every player, while wins and worships stay at 0.
Townsperson asTownsperson(const PracticePlayer& player, const Commander& commander) {
    Townsperson person{.uuid = commander.character.charUuid,
                       .name = commander.character.name,
                       .oid = player.accountId,
                       .level = commander.character.level,
                       .vipLevel = commander.vipLevel(),
                       .avatar = commander.character.avatarId,
                       .power = commander.character.milExp,
                       .tanks = commander.tanks,
                       .points = 1200,
                       .helps = commander.research.nWorshipTimes,
                       .gives = commander.research.nGiveNum,
                       .left = commander.research.nItemCount};
    // Sorts the person's own copy; the commander's tanks keep their order.
    std::ranges::sort(person.tanks, std::greater(), &TankInstance::m_power);
    return person;
}

}  // namespace

Townspeople::Townspeople(const PracticeServer& server) : m_server(server) {
    // The size is read before the new person is added, so the numbers run from 0 in the order of
    // CAST.
    for (const Cast& role : CAST)
        people.push_back(play(role, u32(people.size())));
}

// Looks only among those whom the server plays, so the uuid of a player gives nullptr. The pointer
// leads into people and is void once that vector grows.
Townsperson* Townspeople::find(const std::string& uuid) {
    const auto person = std::ranges::find(people, uuid, &Townsperson::uuid);
    return person == people.end() ? nullptr : &*person;
}

std::vector<Townsperson> Townspeople::everybody() const {
    std::vector<Townsperson> all = people;
    for (const auto& player : m_server.players())
        if (const Commander& commander = player->part<Commander>(); commander.exists())
            all.push_back(asTownsperson(*player, commander));
    // Being stable, the sort leaves people of equal power in the order they were added: the
    // server's own before the players.
    std::ranges::stable_sort(all, std::greater(), &Townsperson::power);
    return all;
}

}  // namespace kv
