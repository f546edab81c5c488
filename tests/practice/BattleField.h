/*
 * Sets up a battle in memory and lets a test run it tick by tick. begin() builds it from the
 * current `row` and `map`, so openMap() or changes to `map` have to come before it. Each packet
 * the battle sends lands in `mail`, which heard() searches and empties. play() ticks until the
 * time is up or there is a winner.
 */
#pragma once

#include <gtest/gtest.h>

#include "app/tables/GameTables.h"
#include "platform/io/Files.h"
#include "practice/battle/Battle.h"

namespace kv {

/// Battles without a server: on the game's own maps, or on an empty field of 1200 x 720.
struct BattleField : testing::Test {
    static void SetUpTestSuite() { ASSERT_TRUE(readGameTables(PACKAGE).empty()); }

    // The tables and maps come from the built package, so the application has to be built before
    // these tests can pass.
    static constexpr const char* PACKAGE = KV_SOURCE_DIR "/build/app";
    static constexpr u32 MEI = 10001, JUN = 10002;

    MapTemplet row{.nMapId = 1};
    MapContent map{
        {.mapWidth = 1200, .mapHeight = 720, .gameSecond = 120, .gameMode = MatchMode::VS, .killNum = 5}};
    std::vector<Packet> mail;  ///< everything that anybody heard

    static TankInstance tank(u32 templateId = 100010, u32 level = 10, u8 grade = 0) {
        return {.m_tpltId = templateId,
                .m_level = level,
                .m_grade = grade,
                .m_star = 1,
                .m_equipVec = std::vector<u32>(6),
                .m_skill_Lv1 = 1,
                .m_skill_Lv2 = 1,
                .m_skill_Lv3 = 1,
                .m_skill_Lv4 = 1};
    }
    static BattleMember member(u32 accountId, i32 camp, bool isComputer = false,
                               std::vector<TankInstance> tanks = {}) {
        if (tanks.empty()) tanks = {tank()};
        return {
            .accountId = accountId, .name = "player", .camp = camp, .tanks = tanks, .isComputer = isComputer};
    }

    void openMap(u32 mapId) {
        row = *MapTempletData::getTemplet(mapId);
        const auto bytes = readFile(PACKAGE + std::string("/res/zh_CN/map/") + row.szFileName);
        // A failed ASSERT leaves only this method; the test that called it goes on.
        ASSERT_TRUE(bytes && readMap(*bytes, map)) << row.szFileName;
    }
    std::unique_ptr<field::Battle> begin(std::vector<BattleMember> members,
                                         i32 roomType = ROOM_TYPE::ROOM_PVP, u32 seed = 1) {
        // The recipient is ignored, so `mail` mixes the packets for all players in the order of
        // sending.
        return std::make_unique<field::Battle>(
            BattleSetup{
                .mapId = row.nMapId, .roomType = roomType, .members = std::move(members), .seed = seed},
            row, map, [this](u32, const Packet& packet) { mail.push_back(packet); });
    }
    /// What was heard of one class of messages, and forgets all mail.
    template <IsNetMessage M>
    std::vector<M> heard() {
        std::vector<M> messages;
        // The whole mail is taken out, other classes included: to check two classes from the same
        // stretch of a battle, a test can't call this twice.
        for (const Packet& packet : std::exchange(mail, {})) {
            if (packetType(packet) != M::THIS_MSG_TYPE) continue;
            WireReader body(packetBody(packet));
            EXPECT_TRUE(readFromStream(body, messages.emplace_back()));
        }
        return messages;
    }

    static void play(field::Battle& battle, f64 seconds) {
        // Parts of a tick are rounded up: 0.1 s is 2.4 ticks and makes three.
        for (int tick = 0; tick < seconds * 24 && !battle.winner(); ++tick)
            battle.tick();
    }
};

}  // namespace kv
