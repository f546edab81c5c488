/*
 * Checks two rules of the state kept for a player without a connection: daily counts start afresh
 * when the date moves on, and letters keep distinct ids after one is erased.
 */
#include <gtest/gtest.h>

#include "core/CTime.h"
#include "practice/answers/ArenaLadder.h"
#include "practice/answers/Post.h"
#include "practice/answers/Quartermaster.h"
#include "protocol/EconomyCodes.h"

namespace kv {
namespace {

/// What features keep of a player, whether there is a link or not.
struct PlayerParts : testing::Test {
    PracticePlayer player;
};

TEST_F(PlayerParts, ADayEndsAndAllMayBeDoneAgain) {
    Quartermaster stores(player);
    stores.countToday(LIMIT_ID_TYPE::CHAR_BUY_THEW);
    --player.part<ArenaRecord>().today->challenges;
    EXPECT_EQ(stores.doneToday(LIMIT_ID_TYPE::CHAR_BUY_THEW), 1);
    EXPECT_EQ(player.part<ArenaRecord>().today->challenges, 4U);
    // The clock counts milliseconds. Nothing is told to reset here: reading each count after the
    // new date must be enough.
    clock().setDate(clock().date() + i64{CTime::DAY_SECOND} * 1000);
    EXPECT_EQ(stores.doneToday(LIMIT_ID_TYPE::CHAR_BUY_THEW), 0);
    EXPECT_EQ(player.part<ArenaRecord>().today->challenges, 5U);
}

TEST_F(PlayerParts, ALetterNeverTakesTheNumberOfAnother) {
    for (int i = 0; i < 2; ++i)
        post(player, {.title = "letter"});
    auto& mails = player.part<Mailbox>().mails;
    // With one of two letters gone, an id made from the number of letters left could repeat the
    // survivor's.
    mails.erase(mails.begin());
    post(player, {.title = "the latest"});
    EXPECT_NE(mails[0].brief.m_strUuid, mails[1].brief.m_strUuid);
}

}  // namespace
}  // namespace kv
