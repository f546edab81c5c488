/*
 * Holds the classes for quests, activities, mail, friends, chat and worship against their headers.
 * The lists are resolved at compile time, so a struct that is removed from a header stops the
 * build here, while one that is added fails the comparison of names when the test runs.
 */
#include <gtest/gtest.h>

#include "protocol/ActivityMessages.h"
#include "protocol/ChatMessages.h"
#include "protocol/EveryClass.h"
#include "protocol/FriendMessages.h"
#include "protocol/MailMessages.h"
#include "protocol/QuestMessages.h"
#include "protocol/WorshipMessages.h"

namespace kv::test {

TEST(EveryClass, QuestMessages) {
    checkHeader<QuestInfo, NotifyQuestList, NotifyQuestInfo, NotifyDeleteQuest, RequestCompleteQuest,
                NotifyCompleteQuest, NotifyCompleteQuestFail, RequestOpenUI, NotifyGuideProgress,
                UpdateCharGuide>("QuestMessages.h");
}

TEST(EveryClass, ActivityMessages) {
    checkHeader<ActivityInfo, NotifyOpenServiceActivityList, ActivityNotifyStateChange,
                RequestOpenSvrActAward, NotifyActivityGiftDrawed>("ActivityMessages.h");
}

// The names come from the types themselves, in the header's own spelling. Whoever renames a struct
// has to rename it in this list and in expected_bytes.txt, where its bytes are looked up by name.
TEST(EveryClass, MailMessages) {
    checkHeader<MAIL_BRIEF_INFO, MAIL_INSIDE_INFO, RequestMailOperate, NotifyMailList, NotifyMailInsideInfo,
                UpdateMailBriefInfo, NotifyNoReadMailCount, ReuqestPickUpMailItem, NotifyMailOperateResult>(
        "MailMessages.h");
}

TEST(EveryClass, FriendMessages) {
    checkHeader<BUDDY_GUILD_BRIEF, BUDDY_BRIEF, NotifyBuddyBrief, UpdateBuddyBrief, RelationFriendInfo,
                RelationEnemyInfo, NotifyRelationInit, NotifyAddRelationInfo, NotifyDeleteRelation,
                UpdateEnemyKillCount>("FriendMessages.h");
}

TEST(EveryClass, ChatMessages) {
    checkHeader<ChatContents, ChatMessage, ChatErrorInfo, SystemBulletinNotify, NotifyHaveAnswer>(
        "ChatMessages.h");
}

TEST(EveryClass, WorshipMessages) {
    checkHeader<WorshipData, NotifyWorshipData, RequestWorshipProduce, NotifyWorshipProduce,
                RequestWorshipLimit, RequestWorshipUpSkill, RequestWorshipChar, NotifyWorshipChar>(
        "WorshipMessages.h");
}

}  // namespace kv::test
