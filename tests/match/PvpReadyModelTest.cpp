/*
 * Feeds PvpReadyModel a match of four players and checks whom it keeps as the player's own team,
 * then how it takes a change to one of them. The model is a single shared instance, so the calls
 * build on each other and their order matters.
 */
#include <gtest/gtest.h>

#include "match/PvpReadyModel.h"
#include "player/CharModel.h"
#include "player/Heard.h"
#include "protocol/BattleCodes.h"
#include "protocol/MatchMessages.h"
#include "protocol/RoomMessages.h"
#include "support/Players.h"

namespace kv {
namespace {

using namespace CAMP_TYPE;

TEST(PvpReadyModel, KeepsThePlayersOwnTeam) {
    CharModel& self = CharModel::getInstance();
    PvpReadyModel& model = PvpReadyModel::getInstance();
    // Sets the player's own id in both forms before the match is handed over, then reads the team
    // back by index.
    const auto teamOf = [&](u32 id, i32 roomType) {
        self.setCharUuid(fmt::format("{}", id));
        self.charOid = id;
        model.initTeamInfo(
            {.m_type = static_cast<u8>(roomType),
             .m_charData = {player(1, CAMP_A), player(2, CAMP_B), player(3, CAMP_A), player(4, CAMP_B)},
             .m_nTime = 15});
        std::vector<CHAR_BRIEF> team;
        for (u32 i = 0; i < model.teamMateCount(); ++i)
            team.push_back(*model.getCharInfoByIndex(i));
        return idsOf(team);
    };
    EXPECT_EQ(teamOf(4, ROOM_TYPE::ROOM_PVP), "2 4");
    EXPECT_EQ(teamOf(9, ROOM_TYPE::ROOM_PVP), "1 3") << "in neither camp";
    EXPECT_EQ(teamOf(3, ROOM_TYPE::ROOM_HAPPY), "3") << "everybody fights alone";
    // Player 9 isn't in the match, so the team "3" from the call before remains. Moving this line
    // would change the result.
    EXPECT_EQ(teamOf(9, ROOM_TYPE::ROOM_HAPPY), "3") << "the last match stays";
    EXPECT_EQ(model.battleType(), ROOM_TYPE::ROOM_HAPPY);
    EXPECT_EQ(model.m_starSecond, 15u);
    EXPECT_EQ(model.getCharInfoByIndex(1), nullptr);

    Heard heard;
    // Listening starts only now, so the matches set up above leave nothing in the record.
    heard.listenTo(model, PvpReadyEvent::CHARINFO_UPDATE);
    NotifyRoomCharChange change{.m_charData = player(3, 0).charData};
    change.m_otherData.tankId = 77;
    model.updateCharInfo(change);
    EXPECT_EQ(heard.take(), "charinfoUpdate 0");
    EXPECT_EQ(model.getCharInfoByIndex(0)->otherData.tankId, 77u);
    // The notice carries no camp of its own, and the update must leave the known one alone.
    EXPECT_EQ(model.getCharInfoByIndex(0)->bCamp, CAMP_A);
    // Player 1 isn't in the team, so nothing is reported.
    model.updateCharInfo({.m_charData = player(1, 0).charData});
    EXPECT_EQ(heard.take(), "");
}

}  // namespace
}  // namespace kv
