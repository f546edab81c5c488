/*
 * Drives the chat, mail and relation models from outside and checks what they keep, count and
 * announce. Chat lines are appended directly, while mails and relations arrive as messages told
 * through a FakeLink with a manager alive beside it. The models are reached through getInstance(),
 * so the steps within a test build on each other and their order matters.
 */
#include <gmock/gmock.h>

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "protocol/ChatMessages.h"
#include "protocol/ProgressCodes.h"
#include "social/chat/ChatTool.h"
#include "social/friend/BuddyModel.h"
#include "social/friend/RelationManager.h"
#include "social/friend/RelationModel.h"
#include "social/mail/MailManager.h"
#include "social/mail/MailModel.h"
#include "support/FakeLink.h"

namespace kv {
namespace {

using testing::ElementsAre;

// ---- the chat

struct ChatTest : testing::Test {
    // Makes 7 the player's own id, so a line with speaker 7 is the player's and one with the
    // default speaker 1 is somebody else's.
    ChatTest() {
        CharModel::getInstance().charOid = 7;
        for (const auto& [event, name] : {std::pair(ChatEvent::CHAT_REFRESH, "refresh "),
                                          std::pair(ChatEvent::PRIVATE_CHAT_NUM_CHANGE, "private ")})
            heard += chat.getMessage(event, [this, name = name] { events += name; });
        // Notes how long the channel is at the very moment of the event, which shows whether old
        // lines have been dropped yet.
        heard += chat.getMessage(ChatEvent::CHAT_ADD, [this](const ChatStruct& line) {
            events += "add" + std::to_string(chat.getChanelChat(line.channel).size()) + " ";
        });
    }
    void say(i32 channel, const std::string& text, u32 speaker = 1) {
        chat.appendChat({.channel = channel, .charOid = speaker, .roleName = "Tom", .content = text});
    }

    ChatModel& chat = ChatModel::getInstance();
    std::string events;
    // Declared last and so destroyed first, before the string that its handlers write to.
    Subscriptions heard;
};

TEST_F(ChatTest, EachChannelKeepsItsNewestLines) {
    using namespace CHAT_CHANNEL;
    // Thirty lines are as many as the channel keeps, so the next one pushes out the oldest.
    for (int i = 1; i <= 30; ++i)
        say(CHANNEL_NORMAL, std::to_string(i));
    say(CHANNEL_ROOM, "room");
    events.clear();
    // Listeners of CHAT_ADD still find 31 lines; only afterwards does "1" go, which leaves "2" in
    // front.
    say(CHANNEL_NORMAL, "31");
    EXPECT_EQ(events, "add31 refresh ") << "told before anything goes";
    EXPECT_EQ(chat.getChanelChat(CHANNEL_NORMAL).front().content, "2");
    EXPECT_EQ(chat.getChanelChat(CHANNEL_ROOM).size(), 1U);
    EXPECT_EQ(chat.getAllChat().size(), 30U);
    // Ids run on across channels: 30 lines, then "room", then "31" make 32.
    EXPECT_EQ(chat.getAllChat().back().nId, 32U);
    // Clearing the world channel empties the normal one too, but the list of all chat keeps its
    // lines.
    chat.clearChannel(CHANNEL_WORLD);
    EXPECT_TRUE(chat.getChanelChat(CHANNEL_NORMAL).empty());
    EXPECT_EQ(chat.getAllChat().size(), 30U);
}

TEST_F(ChatTest, OnlyOthersCountAsPrivatePartners) {
    say(CHAT_CHANNEL::CHANNEL_PRIVATE, "mine", 7);
    EXPECT_EQ(chat.privateChatNum(), 0);
    // The only private line so far is the player's own, so there is nobody to answer.
    EXPECT_FALSE(ChatTool::handleBattleChatTextContent("/r hello", CHAT_CHANNEL::CHANNEL_NORMAL));
    say(CHAT_CHANNEL::CHANNEL_PRIVATE, "yours");
    EXPECT_EQ(chat.privateChatNum(), 1);
    // The command works in either case and overrides the channel passed in. What follows it keeps
    // its leading space and has its "<" escaped.
    const auto answer = ChatTool::handleBattleChatTextContent("/R a<b", CHAT_CHANNEL::CHANNEL_NORMAL);
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->chatReceiver, "Tom");
    EXPECT_EQ(answer->chatContent, " a&lt;b");
    EXPECT_EQ(answer->sendChannel, CHAT_CHANNEL::CHANNEL_PRIVATE);
}

// ---- mails

TEST(MailTest, TheBoxIsSortedCountedAndReadOnce) {
    FakeLink link;
    MailManager manager;
    MailModel& mails = MailModel::getInstance();
    const auto mail = [](const char* uuid, u32 time, i32 state) {
        return MAIL_BRIEF_INFO{.m_strUuid = uuid, .m_nMailState = u32(state), .m_nCreateTime = time};
    };
    // Joins the uuids in list order, so a whole list can be compared as one short string.
    const auto order = [&](i32 kind) {
        std::string all;
        for (const MAIL_BRIEF_INFO& brief : mails.getMailListByType(kind))
            all += brief.m_strUuid;
        return all;
    };
    using namespace MAIL_STATE;
    link.tell(NotifyNoReadMailCount{.m_count = 5});
    EXPECT_EQ(mails.unreadMailNum(), 5) << "before the list has come";
    // The second "a" is dropped. Unread mails come first, newer before older: c (2000), a (1000),
    // then b, though b is the newest of all.
    link.tell(NotifyMailList{
        .m_briefList = {mail("a", 1000, MAIL_STATE_NOREAD), mail("b", 3000, MAIL_STATE_READ),
                        mail("c", 2000, MAIL_STATE_NOREAD), mail("a", 1000, MAIL_STATE_NOREAD)}});
    EXPECT_EQ(order(MailModel::MAIL_ALL), "cab");
    EXPECT_EQ(order(MailModel::MAIL_UNREAD), "ca");
    EXPECT_EQ(order(9), "");
    EXPECT_EQ(mails.unreadMailNum(), 2);
    // Once read, c falls behind a, the last unread one, and behind b, which is newer.
    link.tell(UpdateMailBriefInfo{.m_briefInfo = mail("c", 2000, MAIL_STATE_READ)});
    EXPECT_EQ(order(MailModel::MAIL_ALL), "abc");
    // A result of 0 is not a success here, so the mail stays and still counts as unread.
    link.tell(NotifyMailOperateResult{
        .m_result = 0, .m_opType = MAIL_OPERATE::MAIL_OP_DELETE, .m_strMailUuid = "a"});
    EXPECT_EQ(mails.unreadMailNum(), 1);
    link.tell(NotifyMailOperateResult{.m_result = RESULT_TYPE::RESULT_TYPE_SUCCEED,
                                      .m_opType = MAIL_OPERATE::MAIL_OP_DELETE,
                                      .m_strMailUuid = "a"});
    EXPECT_EQ(mails.unreadMailNum(), 0);

    // Coins may be remembered with their text; items change, so that text is asked for each time.
    for (const auto& [uuid, items, questions] : {std::tuple("b", std::vector<GiveItemStruct>{}, 1),
                                                 std::tuple("c", std::vector{GiveItemStruct{1, 1}}, 2)})
        for (int time = 1; time <= 2; ++time) {
            mails.setReadMailId(uuid);
            // sent() takes the request out of the link, so the second round sees only a request of
            // its own. For b that round expects none, as 2 <= 1 is false.
            EXPECT_EQ(link.sent<RequestMailOperate>().has_value(), time <= questions) << uuid << time;
            link.tell(NotifyMailInsideInfo{.m_info = {uuid, "text", items, {0, 5}}});
        }
}

// ---- relations

TEST(RelationTest, ListsAreKeptApartAndTheChatTells) {
    FakeLink link;
    RelationManager manager;
    std::vector<std::string> tips;
    const auto heard = Send::getMessage(MsgType::SHOW_SYSTEM_TIP_ON_CHAT,
                                        [&](const std::string& text) { tips.push_back(text); });
    const RelationModel& relations = RelationModel::getInstance();
    const auto about = [](const std::string& text, const std::string& name) {
        return fill(text, {{GameText::WILDCARD_NAME, name}});
    };
    using namespace RELATION_TYPE;
    BUDDY_BRIEF tom{.m_accountId = 9, .m_charUuid = "t", .m_name = "T<m"};
    // Here t starts on the black list, and f is known by uuid alone.
    link.tell(NotifyRelationInit{.m_friendVec = {{"f"}}, .m_blackVec = {"t"}, .m_enemyVec = {{"e", 3}}});
    // The type is a set of bits. With both given, t ends up as a friend and leaves the black list.
    link.tell(NotifyAddRelationInfo{.m_type = RELATION_TYPE_FRIEND | RELATION_TYPE_BLACK, .m_info = tom});
    EXPECT_TRUE(relations.isFriend("t") && relations.isFriend("f") && !relations.isBlack("t"));
    tom.m_online = 1;
    link.tell(UpdateBuddyBrief{.m_data = tom});
    // Somebody without any relation comes online and causes no tip: the three expected below are
    // all about t.
    link.tell(UpdateBuddyBrief{.m_data = {.m_charUuid = "stranger", .m_online = 1}});
    EXPECT_THAT(tips, ElementsAre(about(GameText::TIP_50, "T&lt;m"), about(GameText::TIP_42, "T&lt;m"),
                                  about(GameText::TIP_46, "<font color=\"#FF0000\">T&lt;m</font>")));

    // The kill count of 7 outlives the deletion, although t is no longer an enemy.
    link.tell(NotifyAddRelationInfo{.m_type = RELATION_TYPE_ENEMY, .m_info = tom, .m_killCount = 7});
    link.tell(NotifyDeleteRelation{.m_charUuid = "t", .m_type = RELATION_TYPE_ENEMY});
    EXPECT_EQ(relations.getEnemyKillCount("t"), 7U) << "stays";
    EXPECT_FALSE(relations.isEnemyByCharOid(9));
    // f still counts as a friend, but no brief ever came for it, so the list leaves it out and the
    // log names it.
    EXPECT_EQ(relations.getFriendList().size(), 1U) << "nobody knows who f is";
    EXPECT_EQ(CLog::infoList().front(), "获取好友数据失败, uuid:f @RelationModel");
}

}  // namespace
}  // namespace kv
