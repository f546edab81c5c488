#pragma once

#include <list>

#include "practice/answers/Matches.h"

namespace kv {

/// The hall and its rooms. Computers open rooms too: these fill, fight and end, and real players may join
/// them. Into rooms of real players computers come as long as there is no password.
class Rooms {
public:
    explicit Rooms(PracticeServer& server);

    // What players ask for
    void showPage(const PracticePlayer& player, i32 site);
    void open(PracticePlayer& player, const RequestCreateRoom& request);
    void join(PracticePlayer& player, const RequestJoinRoom& request);
    void operate(PracticePlayer& player, const RequestRoomOp& request);
    void chooseMap(PracticePlayer& player, u32 mapId);
    /// Alone, or with the whole room when it is the player's.
    void searchMatch(PracticePlayer& player);
    void leave(u32 accountId);
    /// Both sit in one room: they hear each other there.
    bool shareRoom(u32 accountId, u32 otherId);

    bool hasComputers = true;

private:
    struct Room {
        u32 id = 0;
        i32 type = ROOM_TYPE::ROOM_PVP;
        std::string name;
        u32 mapId = 0, password = 0;  // 0: any map, no password
        Team members;                 // in the order in which they came
        std::set<u32> ready;
        u32 master = 0;
        i32 show = ROOM_STATE_TYPE::RST_WAIT;  ///< what a room without real players seems to do
        bool wasBusy = false;
        i64 nextMove = 0;
        std::map<u32, i64> leaveBy;  ///< real players who keep a computer waiting

        u32 seats(i32 camp) const;
        u32 countOf(i32 camp) const;
        u32 maxNum() const { return seats(CAMP_TYPE::CAMP_A) + seats(CAMP_TYPE::CAMP_B); }
        u32 minNum() const { return type == ROOM_TYPE::ROOM_FREELY ? 2 : 1; }
        BattleMember* find(u32 accountId);
        /// The side with more free seats; CAMP_NONE when there are none.
        i32 freeCamp() const;
        bool isAllReady() const;
    };

    Room* roomOf(u32 accountId);
    bool isInBattle(u32 accountId);
    i32 stateOf(const Room& room);
    RoomInfo infoOf(const Room& room);
    void enter(Room& room, BattleMember member);
    void remove(Room& room, u32 accountId, i32 operation, u32 by);
    void tell(const Room& room, i32 operation, u32 by, u32 target);
    void setReady(Room& room, u32 accountId, bool isReady);
    void changeCamp(Room& room, BattleMember& member);
    void kick(Room& room, const PracticePlayer& master, u32 accountId);
    void start(Room& room, const PracticePlayer* master);

    // Computers
    void live();
    bool isReal(u32 accountId) const { return m_server.findPlayer(accountId) != nullptr; }
    bool hasPeople(const Room& room) const;
    BattleMember newComputer();
    void openOwnRooms();
    void move(Room& room);
    void pretend(Room& room);
    void hurry(Room& room);

    PracticeServer& m_server;
    std::minstd_rand m_random;
    std::list<Room> m_rooms;
    u32 m_nextRoom = 1024, m_nextComputer = 0;
    Subscription m_life;
};

}  // namespace kv
