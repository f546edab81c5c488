/*
 * Runs the hall and its rooms, in which people and computers sit together. Requests change a room
 * and tell its members, while live, on a timer, removes players whose link is gone and lets the
 * computers act: through move where people sit, through pretend elsewhere. For a room with people
 * the state isn't stored but asked of Matches and BattleHall, which do the searching and fighting.
 * Members come through enter and go through remove, and the latter may end the room itself.
 */
#include "practice/answers/Rooms.h"

#include <algorithm>

#include "core/GameText.h"
#include "player/tables/MapTables.h"
#include "practice/answers/Commander.h"
#include "practice/answers/TrialBattles.h"

namespace kv {

namespace {

using namespace CAMP_TYPE;
using namespace ROOM_OP_TYPE;
using namespace ROOM_STATE_TYPE;
using namespace ROOM_TYPE;

// The clock counts in thousandths of a second, so live runs four times a second.
constexpr i64 PACE_OF_ROOMS = 250;
constexpr i32 PAGE = 4;

}  // namespace

// ---- a room

u32 Rooms::Room::seats(i32 camp) const {
    // A ROOM_PVP seats its own team only, all on side A, as opponents come from the search. Other
    // rooms follow the map, up to three a side: a map for 5 against 2 gives 3 and 2 seats. Without
    // a map there are three on each side.
    constexpr u32 TEAM = 3;
    if (type == ROOM_PVP) return camp == CAMP_A ? TEAM : 0;
    const auto* map = MapTempletData::getTemplet(mapId);
    return !map ? TEAM : std::min(TEAM, camp == CAMP_A ? map->nRedNum : map->nBlueNum);
}

u32 Rooms::Room::countOf(i32 camp) const {
    return u32(std::ranges::count(members, camp, &BattleMember::camp));
}

// The pointer leads into the members vector and is good only until somebody enters, leaves or
// changes sides.
BattleMember* Rooms::Room::find(u32 accountId) {
    const auto place = std::ranges::find(members, accountId, &BattleMember::accountId);
    return place == members.end() ? nullptr : &*place;
}

i32 Rooms::Room::freeCamp() const {
    // Reckoned with signs, so that a side with too many members gives a negative number and not a
    // huge one. With 2 of 3 seats taken on A and 1 of 3 on B, B is chosen; on a tie it is A.
    const i32 freeA = i32(seats(CAMP_A)) - i32(countOf(CAMP_A)),
              freeB = i32(seats(CAMP_B)) - i32(countOf(CAMP_B));
    if (freeA <= 0 && freeB <= 0) return CAMP_NONE;
    return freeA >= freeB ? CAMP_A : CAMP_B;
}

bool Rooms::Room::isAllReady() const {
    // The master needn't get ready, since starting is his own move.
    return std::ranges::all_of(members, [this](const BattleMember& member) {
        return member.accountId == master || ready.contains(member.accountId);
    });
}

// A set battleSeed makes the choices of the computers repeatable. The timer and matchAgain both
// capture this, so the object has to stay where it is.
Rooms::Rooms(PracticeServer& server)
    : m_server(server),
      m_random(server.options().battleSeed.value_or(std::random_device()())),
      m_life(clock().every(PACE_OF_ROOMS, [this] { live(); })) {
    server.part<BattleHall>().matchAgain = [this](PracticePlayer& player) {
        if (!roomOf(player.accountId)) searchMatch(player);  // others go back to their room
    };
}

// Nobody sits in two rooms, because open and join turn away whoever already has one. The first hit
// is therefore the only one.
Rooms::Room* Rooms::roomOf(u32 accountId) {
    const auto room =
        std::ranges::find_if(m_rooms, [=](Room& one) { return one.find(accountId) != nullptr; });
    return room == m_rooms.end() ? nullptr : &*room;
}

bool Rooms::shareRoom(u32 accountId, u32 otherId) {
    Room* room = roomOf(accountId);
    return room && room->find(otherId);
}

/// Or about to be.
bool Rooms::isInBattle(u32 accountId) {
    return m_server.part<Matches>().isChoosing(accountId) ||
           m_server.part<BattleHall>().isFighting(accountId);
}

// The first real member found searching or fighting decides for the whole room. Computers are
// passed over, and a room without people has the state that pretend plays in show.
i32 Rooms::stateOf(const Room& room) {
    const auto& matches = m_server.part<Matches>();
    for (const BattleMember& member : room.members) {
        if (!isReal(member.accountId)) continue;
        if (matches.isSearching(member.accountId)) return RST_PAIR;
        if (isInBattle(member.accountId)) return RST_BATTLE;
    }
    return hasPeople(room) ? RST_WAIT : room.show;
}

void Rooms::tell(const Room& room, i32 operation, u32 by, u32 target) {
    tellAll(m_server, room.members,
            NotifyRoomOp{.m_roomOp = u8(operation), .m_nStartOid = by, .m_nTarget = target});
}

// ---- the hall

RoomInfo Rooms::infoOf(const Room& room) {
    i64 elo = 0;
    for (const BattleMember& member : room.members)
        elo += member.tanks.empty() ? 0 : member.tanks.front().m_elo;
    // The rating is the average of the members' first tanks: 1500 and 1700 show as 1600. Checking
    // for members also keeps the division below from dividing by zero.
    const bool isRated = room.type == ROOM_PVP && !room.members.empty();
    return {.m_nRoomId = room.id,
            .m_nNum = u32(room.members.size()),
            .m_nMax = room.maxNum(),
            .m_mapId = room.mapId,
            .m_state = u8(stateOf(room)),
            .m_isValidate = u8(room.password != 0),
            .m_type = u8(room.type),
            .m_szName = room.name,
            .m_iElo = isRated ? i32(elo / i64(room.members.size())) : 0};
}

void Rooms::showPage(const PracticePlayer& player, i32 site) {
    // Looking at the hall is what fills it up again with rooms of computers.
    openOwnRooms();
    std::vector<RoomInfo> rooms;
    for (const Room& room : m_rooms)
        rooms.push_back(infoOf(room));
    // Rooms that can be joined come first, and within both groups the order stays.
    std::ranges::stable_partition(
        rooms, [](const RoomInfo& room) { return room.m_state == RST_WAIT && room.m_nNum < room.m_nMax; });
    const std::vector<SceneInfo> scenes = m_server.part<BattleHall>().scenes();

    // The start of the last page: 9 entries give 8, 8 entries give 4, and none give 0.
    const i32 count = i32(rooms.size() + scenes.size()), last = std::max(0, (count - 1) / PAGE * PAGE);
    NotifyHallDisplayList page{.m_iSite = std::clamp(site, 0, last), .m_bType = ROOM_PVP};
    // Rooms and battles are numbered in one row, rooms first. With 3 rooms and 2 battles, the
    // first page shows all the rooms and the battle at 3 - 3 = 0. The site is only clamped, not
    // rounded to a whole page.
    for (i32 place = page.m_iSite; place < std::min(count, page.m_iSite + PAGE); ++place)
        if (const auto at = std::size_t(place); at < rooms.size())
            page.m_roomList.push_back(rooms[at]);
        else
            page.m_sceneList.push_back(scenes[at - rooms.size()]);
    player.tell(page);
}

void Rooms::open(PracticePlayer& player, const RequestCreateRoom& request) {
    if (roomOf(player.accountId)) return;  // pressed twice
    Room& room = m_rooms.emplace_back(Room{.id = m_nextRoom++,
                                           .type = request.m_bType == ROOM_FREELY ? ROOM_FREELY : ROOM_PVP,
                                           .name = request.m_szName,
                                           .password = request.m_passWord,
                                           .master = player.accountId});
    // The room is still empty here; its founder comes in by the same way as every guest and gets
    // the full list from there.
    enter(room, memberOf(player, TANK_EXT_FLAG_BIT::TEF_PVP, CAMP_A));
}

void Rooms::join(PracticePlayer& player, const RequestJoinRoom& request) {
    if (roomOf(player.accountId)) return;
    const auto room = std::ranges::find(m_rooms, request.m_nRoomId, &Room::id);
    if (room == m_rooms.end()) return refuse(player, Refusal::ROOM_GONE);
    const i32 state = stateOf(*room);
    if (state == RST_BATTLE) return refuse(player, Refusal::ROOM_FIGHTS);
    if (state == RST_PAIR) return refuse(player, Refusal::ROOM_SEARCHES);
    // A password of 0 means an open room, where whatever the guest sent is ignored.
    if (room->password != request.m_nPassword && room->password != 0)
        return refuse(player, Refusal::WRONG_PASSWORD);
    if (room->freeCamp() == CAMP_NONE) return refuse(player, Refusal::ROOM_FULL);
    enter(*room, memberOf(player, TANK_EXT_FLAG_BIT::TEF_PVP, room->freeCamp()));
}

void Rooms::enter(Room& room, BattleMember member) {
    constexpr i64 LOOK_AROUND = 2000;
    // Every arrival puts off the computers' next move by two seconds.
    room.nextMove = clock().now() + LOOK_AROUND;
    // The others are told before the newcomer is added, so the newcomer doesn't get this message
    // but the complete list below.
    tellAll(m_server, room.members, NotifyRoomAdd{.m_charData = briefOf(m_server, member)});
    const PracticePlayer* player = m_server.findPlayer(member.accountId);
    room.members.push_back(std::move(member));
    // Behind a computer there is no player who would need the list.
    if (!player) return;
    // A search begun alone ends here; otherwise the player could be matched alone while sitting in
    // the room.
    if (auto& matches = m_server.part<Matches>(); matches.isSearching(player->accountId))
        matches.cancel(*player);
    EnterRoomOk all{.m_nRoomId = room.id,
                    .m_nCreateId = room.master,
                    .m_nMapId = room.mapId,
                    .m_nMax = room.maxNum(),
                    .m_nMin = room.minNum(),
                    .m_nPassword = room.password,
                    .m_szName = room.name,
                    .m_state = RST_WAIT,
                    .m_bType = u8(room.type),
                    .m_readyVec = {room.ready.begin(), room.ready.end()}};
    for (const BattleMember& one : room.members)
        all.m_charVec.push_back(briefOf(m_server, one));
    player->tell(all);
}

// ---- in a room

void Rooms::operate(PracticePlayer& player, const RequestRoomOp& request) {
    Room* room = roomOf(player.accountId);
    if (!room) return;
    const bool isMaster = room->master == player.accountId;
    // What every member may do comes first and returns. Anything that gets past this switch is for
    // the master alone.
    switch (request.m_roomOp) {
        case ROPT_LEAVE: return leave(player.accountId);
        case ROPT_MEMBER_READY:
        case ROPT_MEMBER_CANCEL:
            return setReady(*room, player.accountId, request.m_roomOp == ROPT_MEMBER_READY);
        case ROPT_CHANGE_CAMP: return changeCamp(*room, *room->find(player.accountId));
        default: break;
    }
    if (!isMaster) return refuse(player, Refusal::NOT_MASTER);
    switch (request.m_roomOp) {
        case ROPT_KICKOUT: return kick(*room, player, request.m_nTarget);
        case ROPT_PASSWORD:
            room->password = request.m_nTarget;
            return tell(*room, ROPT_SVR_PASSWORD, player.accountId, room->password);
        case ROPT_ENTER_SCENE: return start(*room, &player);
        default: break;
    }
}

void Rooms::setReady(Room& room, u32 accountId, bool isReady) {
    if (stateOf(room) == RST_PAIR) return;  // who has left a battle early may change their mind
    isReady ? void(room.ready.insert(accountId)) : void(room.ready.erase(accountId));
    tell(room, isReady ? ROPT_MEMBER_READY : ROPT_MEMBER_CANCEL, accountId, accountId);
    // Getting ready stops a countdown that hurry has begun. erase tells whether there was one, so
    // no needless message goes out.
    if (isReady && room.leaveBy.erase(accountId) > 0)
        tellAll(m_server, room.members, ClearKickoutCountdown{.m_charId = accountId});
}

void Rooms::changeCamp(Room& room, BattleMember& member) {
    const i32 other = member.camp == CAMP_A ? CAMP_B : CAMP_A;
    // In a ROOM_PVP side B has no seats, so a change from A always ends here.
    if (room.countOf(other) >= room.seats(other) || stateOf(room) == RST_PAIR) return;
    // Copied because member is a place in the vector: after the rotation somebody else sits there.
    // When a of a, b, c changes sides, the order becomes b, c, a.
    const u32 accountId = member.accountId;
    member.camp = other;
    // Who changes sides sits down behind the others.
    std::rotate(room.members.begin() + (&member - room.members.data()),
                room.members.begin() + (&member - room.members.data()) + 1, room.members.end());
    tell(room, ROPT_CHANGE_CAMP, accountId, accountId);
}

void Rooms::chooseMap(PracticePlayer& player, u32 mapId) {
    Room* room = roomOf(player.accountId);
    const auto* map = MapTempletData::getTemplet(mapId);
    // A mapId of 0 is allowed and takes the choice back; start then draws a map.
    if (!room || (mapId != 0 && !map)) return;
    if (room->master != player.accountId) return refuse(player, Refusal::NOT_MASTER);
    // Everybody already seated has to fit, since nobody is moved or sent out for a smaller map.
    if (map && (room->countOf(CAMP_A) > map->nRedNum || room->countOf(CAMP_B) > map->nBlueNum))
        return refuse(player, Refusal::MAP_TOO_SMALL);
    // Read before the map changes, as maxNum depends on it. Going from 2 seats to 6 sends the
    // operation twice.
    const u32 before = room->maxNum();
    room->mapId = mapId;
    tellAll(m_server, room->members, NotifyRoomMap{.m_nMapId = mapId});
    // Smaller maps close seats by themselves, larger ones open none. Each operation stands for two.
    for (u32 seats = before; map && seats < room->maxNum(); seats += 2)
        tell(*room, ROPT_OPEN, player.accountId, 0);
}

void Rooms::searchMatch(PracticePlayer& player) {
    auto& matches = m_server.part<Matches>();
    Room* room = roomOf(player.accountId);
    if (!room) return matches.search({memberOf(player, TANK_EXT_FLAG_BIT::TEF_PVP, CAMP_A)});
    if (room->master != player.accountId) return refuse(player, Refusal::NOT_MASTER);
    // The same way as ROPT_ENTER_SCENE, so both requests obey the same checks.
    start(*room, &player);
}

// master is null when a computer begins; then nobody is there to hear a refusal.
void Rooms::start(Room& room, const PracticePlayer* master) {
    const i32 state = stateOf(room);
    // Who is in that battle himself has only tapped twice.
    if (state == RST_BATTLE && master && !isInBattle(master->accountId))
        refuse(*master, Refusal::MATE_FIGHTS);
    if (state != RST_WAIT || !room.isAllReady()) return;
    // Has to come before the members are handed on, because the search and the battle get them
    // from this list.
    takeChosenTanks(m_server, room.members);
    if (room.type == ROOM_PVP) return m_server.part<Matches>().search(room.members);
    const u32 red = room.countOf(CAMP_A), blue = room.countOf(CAMP_B);
    if (red == 0 || blue == 0) {
        if (master) refuse(*master, Refusal::NO_OPPONENT);
        return;
    }
    // The drawn map isn't stored in the room, so the next battle there draws again.
    const u32 mapId = room.mapId ? room.mapId : anyMap(m_random, red, blue);
    const bool hasBegun = m_server.part<BattleHall>().start(
        {.setup = {.mapId = mapId, .roomType = ROOM_FREELY, .members = room.members},
         .reward = rewardOfFreeBattle});
    if (!hasBegun && master) refuse(*master, Refusal::TROUBLE);
}

void Rooms::kick(Room& room, const PracticePlayer& master, u32 accountId) {
    const i32 state = stateOf(room);
    if (state == RST_BATTLE) return refuse(master, Refusal::ROOM_FIGHTS);
    // Since the master can't send himself away, the room outlives the removal below.
    if (accountId == master.accountId || !room.find(accountId) || state != RST_WAIT) return;
    const PracticePlayer* player = m_server.findPlayer(accountId);
    remove(room, accountId, ROPT_KICKOUT, master.accountId);
    if (player) refuse(*player, Refusal::SENT_AWAY);
}

// Does no harm to somebody who neither searches nor has a room, so logging in and losing the link
// can both call it. The room may be gone afterwards.
void Rooms::leave(u32 accountId) {
    if (const PracticePlayer* player = m_server.findPlayer(accountId))
        if (auto& matches = m_server.part<Matches>(); matches.isSearching(accountId)) matches.cancel(*player);
    if (Room* room = roomOf(accountId)) remove(*room, accountId, ROPT_LEAVE, accountId);
}

void Rooms::remove(Room& room, u32 accountId, i32 operation, u32 by) {
    // Told before the member is erased, so whoever goes hears it too.
    tell(room, operation, by, accountId);
    std::erase_if(room.members, [=](const BattleMember& member) { return member.accountId == accountId; });
    room.ready.erase(accountId);
    room.leaveBy.erase(accountId);
    // The room ends when its real master goes and leaves no other person behind. After that the
    // reference is dead, so callers must not touch the room once its master may have left.
    if (!hasPeople(room) && room.master == accountId && isReal(accountId)) {  // the computers go too
        m_rooms.remove_if([&](const Room& one) { return &one == &room; });
        return;
    }
    if (room.master != accountId || room.members.empty()) return;
    const auto person = std::ranges::find_if(
        room.members, [this](const BattleMember& member) { return isReal(member.accountId); });
    // A person is preferred as the new master; a computer takes over only when there is none.
    room.master = (person == room.members.end() ? room.members.front() : *person).accountId;
    tell(room, ROPT_SVR_REPLEADER, accountId, room.master);
}

// ---- computers

bool Rooms::hasPeople(const Room& room) const {
    return std::ranges::any_of(room.members,
                               [this](const BattleMember& member) { return isReal(member.accountId); });
}

// Modelled on the first tank of the first player who has any. If there is no such player, the
// member comes back without tanks, and the numbers start again after 90, so the same computer can
// turn up twice.
BattleMember Rooms::newComputer() {
    constexpr u32 RATING_RANGE = 160;
    const auto known = std::ranges::find_if(m_server.players(), [](const auto& player) {
        return !player->template part<Commander>().tanks.empty();
    });
    if (known == m_server.players().end()) return {};
    BattleMember computer =
        computerMember(m_nextComputer++ % 90, CAMP_A, (*known)->part<Commander>().tanks.front());
    computer.tanks.front().m_elo += m_random() % RATING_RANGE;
    return computer;
}

/// One of each kind that a cell can show.
void Rooms::openOwnRooms() {
    constexpr u32 PASSWORD = 1234;
    struct Opening {
        i32 type;
        u32 players, password;
        i32 show;
    };
    // The number of players must fit the seats of the type, 3 for ROOM_PVP and 6 for ROOM_FREELY
    // without a map, as the filling below finds a side for each guest through freeCamp.
    constexpr Opening OPENINGS[] = {{ROOM_PVP, 2, 0, RST_WAIT},    {ROOM_FREELY, 3, PASSWORD, RST_WAIT},
                                    {ROOM_PVP, 3, 0, RST_PAIR},    {ROOM_FREELY, 6, 0, RST_BATTLE},
                                    {ROOM_FREELY, 2, 0, RST_WAIT}, {ROOM_PVP, 3, 0, RST_WAIT}};
    if (!hasComputers) return;
    const auto isOwn = [this](const Room& room) { return !hasPeople(room); };
    // Tops up the rooms without people to six. A room that a person joins no longer counts, so
    // another opens in its place.
    for (std::size_t count = std::size_t(std::ranges::count_if(m_rooms, isOwn)); count < std::size(OPENINGS);
         ++count) {
        // The running number picks the kind, so six openings in a row, such as the rooms 6 to 11,
        // bring each kind once.
        const Opening& opening = OPENINGS[m_nextRoom % std::size(OPENINGS)];
        BattleMember master = newComputer();
        if (master.tanks.empty()) return;
        Room& room = m_rooms.emplace_back(
            Room{.id = m_nextRoom++,
                 .type = opening.type,
                 .name = fill(GameText::CONTROL_TEXT33, {{GameText::WILDCARD_NAME, master.name}}),
                 .password = opening.password,
                 .master = master.accountId,
                 .show = opening.show});
        enter(room, master);
        while (room.members.size() < opening.players) {
            BattleMember guest = newComputer();
            guest.camp = room.freeCamp();
            room.ready.insert(guest.accountId);
            enter(room, guest);
        }
    }
}

void Rooms::live() {
    // Collected first, because leave changes the members and may delete a room, which would break
    // the loops over them.
    std::vector<u32> lost;
    for (Room& room : m_rooms)
        for (const BattleMember& member : room.members)
            if (const auto* player = m_server.findPlayer(member.accountId); player && player->gate.expired())
                lost.push_back(member.accountId);
    for (const u32 accountId : lost)
        leave(accountId);
    for (auto place = m_rooms.begin(); place != m_rooms.end();) {
        // The step forward is taken before the work: pretend may erase this room, and in a list
        // only the iterator to the erased entry becomes invalid.
        Room& room = *place++;  // it may end
        const bool isBusy = stateOf(room) != RST_WAIT;
        // Stores the new state and gives back the old one, so this happens once, on the tick when
        // a search or battle has ended. Everybody then has to get ready anew.
        if (std::exchange(room.wasBusy, isBusy) && !isBusy) {
            room.ready.clear();
            tell(room, ROPT_SVR_ALL_CANCEL, room.master, 0);
        }
        if (!isBusy) takeChosenTanks(m_server, room.members);
        // Everything above happens on each tick, what follows only when the room's pause is over.
        if (clock().now() < room.nextMove) continue;
        // The next move comes after 1.2 to just under 3 seconds.
        room.nextMove = clock().now() + 1200 + i64(m_random() % 1800);
        if (!hasPeople(room))
            pretend(room);
        else if (!isBusy)
            move(room);
    }
}

/// Somebody comes, gets ready, takes another tank or leaves; when all is settled, a master begins.
void Rooms::move(Room& room) {
    const auto isComputer = [&](const BattleMember& member) {
        return !isReal(member.accountId) && member.accountId != room.master;
    };
    for (BattleMember& member : room.members) {
        if (!isComputer(member)) continue;
        // One visible action a turn is enough, so each ends the call. After remove this is also a
        // must, as the loop runs over the vector that was just changed.
        if (!room.ready.contains(member.accountId)) return setReady(room, member.accountId, true);
        // One time in sixteen the computer leaves and one time in sixteen it takes another tank;
        // otherwise the next computer has its turn.
        const u32 mood = m_random() % 16;
        if (mood == 0) return remove(room, member.accountId, ROPT_LEAVE, member.accountId);
        if (mood == 1) {
            member.tanks = computerMember(u32(m_random()), member.camp, member.tanks.front()).tanks;
            return tellTank(m_server, room.members, member);
        }
    }
    // While a seat is free in an open room, the turn ends here, so a computer as master begins
    // only with a full room. Behind a password no guests come, and it begins with those present.
    if (hasComputers && room.password == 0 && room.freeCamp() != CAMP_NONE) {
        BattleMember guest = newComputer();
        guest.camp = room.freeCamp();
        if (!guest.tanks.empty() && !room.find(guest.accountId)) enter(room, guest);
        return;
    }
    if (isReal(room.master)) return;
    if (room.isAllReady())
        start(room, nullptr);
    else
        hurry(room);
}

/// A computer doesn't wait for ever.
void Rooms::hurry(Room& room) {
    constexpr u32 SECONDS = 20;
    for (const BattleMember& member : room.members) {
        // A copy, since member is gone once remove has run.
        const u32 accountId = member.accountId;
        if (room.ready.contains(accountId) || !isReal(accountId)) continue;
        // emplace leaves an existing deadline alone, so the 20 seconds run from the first call.
        // setReady and remove delete the entry, and a later countdown starts afresh.
        const auto [deadline, isNew] = room.leaveBy.emplace(accountId, clock().now() + SECONDS * 1000);
        if (isNew)
            tellAll(m_server, room.members,
                    NotifyKickoutCountdown{.m_charId = accountId, .m_nCount = SECONDS});
        if (clock().now() < deadline->second) continue;
        const PracticePlayer* player = m_server.findPlayer(accountId);
        remove(room, accountId, ROPT_KICKOUT, room.master);
        return refuse(*player, Refusal::SENT_AWAY);
    }
}

/// What the hall shows of rooms in which nobody real sits.
void Rooms::pretend(Room& room) {
    if (const i32 camp = room.freeCamp(); room.show == RST_WAIT && camp != CAMP_NONE) {
        constexpr u32 PATIENCE = 6;  // so that there is always one to join
        // Five times in six nobody comes, and the room keeps waiting until its next turn.
        if (m_random() % PATIENCE != 0) return;
        BattleMember guest = newComputer();
        guest.camp = camp;
        room.ready.insert(guest.accountId);
        return enter(room, guest);
    }
    constexpr i64 FIGHT = 40'000, SEARCH = 5000;
    // A full room plays its life through: a ROOM_PVP searches for 5 seconds and then fights for
    // 40, others fight at once. Then it is erased, and openOwnRooms replaces it when somebody next
    // looks at the hall.
    if (room.show == RST_WAIT) {
        room.show = room.type == ROOM_PVP ? RST_PAIR : RST_BATTLE;
    } else if (room.show == RST_PAIR) {
        room.show = RST_BATTLE;
    } else {
        m_rooms.remove_if([&](const Room& one) { return &one == &room; });
        return;
    }
    // Replaces the short pause that live has just set.
    room.nextMove = clock().now() + (room.show == RST_PAIR ? SEARCH : FIGHT);
}

}  // namespace kv
