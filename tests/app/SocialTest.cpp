/*
 * Plays the chat, the mail and the rankings against a practice server, and checks what the client
 * shows as well as what reaches other players. enter() starts a GameRun, logs in and creates the
 * commander; after that the tests tap and type through run, and self() gives the server's side of
 * the same player. Chat lines reach the client in two ways: an OtherPlayer speaks over a link of
 * his own, while self().chat sends straight down the client's link. Answers take time, so the
 * tests mostly wait with run->until() before they compare.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "core/CWindowManager.h"
#include "core/GameText.h"
#include "match/RoomModel.h"
#include "net/NetMsg.h"
#include "player/CharModel.h"
#include "practice/answers/Post.h"
#include "practice/answers/Rooms.h"
#include "protocol/ChatMessages.h"
#include "protocol/ProgressCodes.h"
#include "protocol/RoomMessages.h"
#include "social/chat/ChatFrame.h"
#include "social/chat/ChatTool.h"
#include "social/rank/RankStructs.h"

namespace kv {
namespace {

/// A player of another client, as far as the chat server knows: a link of his own, and what comes through it.
class OtherPlayer {
public:
    // The session and the commander are set on the server's side before the link opens, because
    // the login that follows names just the session and the account. Several players may share the
    // session number, as their account ids differ.
    OtherPlayer(PracticeServer& server, const std::string& name)
        : player(server.addPlayer(name, "secret")), m_name(name) {
        constexpr u32 SESSION = 77;
        player.session = SESSION;
        player.part<Commander>().create(player, 1, name);
        // Subscribed before connecting, so no line can come in unheard. The handler holds this
        // object's address, so the object has to stay where it was built.
        m_kept +=
            m_link.on<ChatMessage>([this](const ChatMessage& line) { heard.push_back(line.m_contents); });
        // The login goes out from the callback, once the link stands. The constructor doesn't wait
        // for the server to take it: a test has to wait until player.chat is no longer expired
        // before it counts on this player.
        m_link.connect("127.0.0.1", server.port(PracticeLink::Role::CHAT), [this] {
            m_link.send(RequestServerLogin{.m_session = SESSION, .m_nAcctId = player.accountId});
        });
    }
    // The sender is left out on purpose of the call; the tests look at what arrives on the other
    // side. A receiver is given for private lines and stays empty for the other channels.
    void say(i32 channel, const std::string& text, const std::string& receiver = "") {
        m_link.send(ChatMessage{.m_contents = {.channel = channel, .receiver = receiver, .content = text}});
    }
    // Compares the whole text and not a part of it, so an escaped character makes a difference. It
    // looks at what has come so far and doesn't wait.
    bool hasHeard(const std::string& sender, const std::string& text) const {
        return std::ranges::any_of(
            heard, [&](const ChatContents& line) { return line.sender == sender && line.content == text; });
    }

    // Belongs to the server, so an OtherPlayer must not outlive the run he was made from.
    PracticePlayer& player;
    std::vector<ChatContents> heard;

private:
    std::string m_name;
    // Members go in reverse order: first the subscriptions below, then the link, and only then the
    // list of heard lines that the handler writes to. Keep this order.
    CNetConnection m_link{CNetConnection::CHAT_SERVER};
    Subscriptions m_kept;
};

class Social : public testing::Test {
protected:
    // Options are handed on to GameRun, so a test picks language and size here. The account is
    // "rich" and the commander "先锋": the server is asked by the first name, the chat shows the
    // second.
    void enter(const GameRun::Options& options = {}) {
        run.emplace(options);
        // Set before start(), so that it holds for the whole run. Tests below count lines exactly.
        run->server.options().isTalkative = false;
        run->start();
        ASSERT_TRUE(run->untilLogin());
        run->tap("txtAccount");
        run->type("rich");
        run->tap("txtPassword");
        run->type("secret");
        run->tap("btnEnterGame");
        ASSERT_TRUE(run->untilState(GameState::CREATE_CHAR));
        run->tap("txtCharName");
        run->type("先锋");
        run->tap("btnCreateChar");
        ASSERT_TRUE(run->untilState(GameState::MAIN));
        // The chat has its own link, which may come up later than the main screen. Tests lock
        // self().chat right after enter(), and that pointer would be null without this wait.
        ASSERT_TRUE(run->until([this] { return !self().chat.expired(); }));
    }
    // The player is looked up anew at each call and dereferenced unchecked, so the account has to
    // exist already.
    PracticePlayer& self() { return *run->server.findPlayer("rich"); }
    // Goes the way of a player: tap the field, type, press Enter. Nothing here empties the field,
    // so after a refused line, which stays in it, a test clears the field itself before it writes
    // again.
    void write(const std::string& text) {
        untilNoTip();
        run->tap("txtInput");
        run->type(text);
        run->press(Key::ENTER);
    }
    /// A tip takes all touches, and those right after it, too.
    void untilNoTip() {
        EXPECT_TRUE(run->until([this] { return !run->shows("txtContent"); }));
        run->step(400);
    }
    std::string written() { return run->find<InputField>("txtInput")->text(); }
    // Searches the text of the whole list, so an older line with the same words satisfies it at
    // once. Use words that haven't been said before in the test. On a timeout it returns false.
    bool untilLine(const std::string& text) {
        return run->until([&] { return run->text("lstChatContent").find(text) != std::string::npos; });
    }

    // Takes one picture after the other in a single run, each named after its window and the
    // language. The steps build on each other: a chat left open or a window not closed would be in
    // the later pictures too.
    void shootAll(const GameRun::Options& options) {
        enter(options);
        const bool isVietnamese = options.language == "vi_VN";
        const auto shoot = [&](const std::string& name) {
            run->shoot("social-" + name + "-" + options.language);
        };
        // Lines go straight down the client's link, so sender, VIP level and channel can be chosen
        // freely without a real player behind them.
        const auto chat = self().chat.lock();
        const auto say = [&](i32 channel, u8 vip, const char* name, const char* text) {
            chat->send(ChatMessage{
                .m_contents = {.channel = channel, .senderVipLvl = vip, .sender = name, .content = text}});
        };
        say(CHAT_CHANNEL::CHANNEL_PRIVATE, 0, "小螺丝", isVietnamese ? "Đi cùng không?" : "一起去吗？");
        say(CHAT_CHANNEL::CHANNEL_BUGLE, 8, "北风",
            isVietnamese
                ? "Đội mình tuyển người, tối nào cũng đánh chiến dịch anh hùng, ai cũng được chào đón"
                : "战队招人，每晚一起打英雄战役，新老玩家都欢迎，来了就是一家人，不用带坦克");
        chat->send(SystemBulletinNotify{
            .m_nPos = 5, .m_szContent = isVietnamese ? "GióBắc lên cấp 31!" : "恭喜北风升到31级！"});
        say(CHAT_CHANNEL::CHANNEL_NORMAL, 5, "赤焰狂狮", isVietnamese ? "Ai có bản vẽ?" : "谁有沙狐设计图？");
        run->step(500);
        // Taken before btnToggle is tapped, so it shows how the new lines look while the chat is
        // closed. The second tap on that button, further down, closes the chat again before the
        // mails are opened.
        shoot("chat-closed");
        run->tap("btnToggle");
        run->tap("btnChangeChannel");
        shoot("chat");
        run->tap("btnToggle");

        run->tap("btnEmail");
        run->step(500);
        shoot("mails");
        run->tap(*run->find<List>("lstMail")->row(0));
        run->step(500);
        shoot("mail");

        // Closes the former window first. That matters for the taps that follow, as lstRank is
        // found in the PvP ranking and in the commanders' ranking alike. A wait that fails is
        // noted, but the remaining pictures are still taken.
        const auto open = [&](const auto& id, const char* name) {
            CWindowManager::getInstance().closeAllOpenedWindow();
            CWindowManager::getInstance().openWindow(id);
            EXPECT_TRUE(run->until([&] { return !run->shows("WaittingFrame"); }));
            run->step(500);
            shoot(name);
        };
        open(WindowId::UI_RANK_ENTRANCE, "rank-entrance");
        open(WindowId::UI_CHAR_POPULAR, "rank-popular");
        open(WindowId::UI_PVP_RANK, "rank-pvp");
        run->tap(*run->find<List>("lstRank")->row(1));
        shoot("rank-pvp-detail");
        open(WindowId::UI_TANKTOP_RANK, "rank-tank");
        run->tap(*run->find<List>("lstTank")->row(2));
        shoot("rank-tank-chosen");
        open(WindowId::UI_CHAR_RANK, "rank-char");
        // The button is looked up within the first row, since a search by name over the whole
        // screen could find that of another row. The garage comes with an answer, hence the wait
        // for lstTank.
        run->tap(*run->find<List>("lstRank")->row(0)->find("btnWatch"));
        EXPECT_TRUE(run->until([&] { return run->shows("lstTank"); }));
        shoot("rank-garage");
    }

    /// News and letters may be of any length.
    void readLongWords(int width, int height) {
        std::string words =
            "Máy chủ sẽ bảo trì từ 5 giờ đến 6 giờ sáng mai, mong các chỉ huy sắp xếp thời gian. ";
        // The right side is put together first, so this makes three copies of the sentence: one
        // that was there and two that are added.
        words += words + words;
        enter({.language = "vi_VN", .width = width, .height = height});
        // The same long words stand in for sender, title and text, so each place that shows a part
        // of a letter is put to the test.
        post(self(), {.sender = words, .title = words, .text = words});
        self().chat.lock()->send(
            SystemBulletinNotify{.m_nPos = BULLETIN_POSITION::BPT_ROLL, .m_szContent = words});
        // The width is part of the name because the tests that call this differ in the size of
        // their screen and would otherwise write the same pictures.
        const auto look = [&](const std::string& name) {
            run->step(500);
            run->shoot(fmt::format("social-long-{}-{}", name, width));
        };
        ASSERT_TRUE(run->untilShown("txtContent"));
        look("news");
        // With the half second from look(), the news has had six and a half seconds to roll by. It
        // must be gone by then, and the letter is opened only after that.
        run->step(6000);
        EXPECT_FALSE(run->shows("txtContent"));
        run->tap("btnEmail");
        look("mails");
        // The count is in bytes, not in letters. Sixty bytes end exactly after "sáng"; if the
        // sentence is changed, see that the cut doesn't fall inside a letter of several bytes.
        run->tapText(words.substr(0, 60));  // the title is cut
        look("mail");
    }

    // Empty until enter() fills it, which lets each test choose its own options. Nothing that uses
    // run may be called earlier.
    std::optional<GameRun> run;
};

TEST_F(Social, LongNewsAndLettersCanBeReadOnASmallScreen) {
    readLongWords(960, 540);
}
TEST_F(Social, LongNewsAndLettersCanBeReadOnATablet) {
    readLongWords(1024, 768);
}
TEST_F(Social, LongNewsAndLettersCanBeReadOnALongPhone) {
    readLongWords(1680, 720);
}

// Follows one conversation through the world's channel, a whisper and a room. The order matters:
// the private line comes before "/rush B" to show that it doesn't change where the next line goes,
// and it is looked for again when the tabs are switched.
TEST_F(Social, TwoPlayersTalkInTheWorldInTheirRoomAndInPrivate) {
    enter();
    OtherPlayer jun(run->server, "Quân");
    ASSERT_TRUE(run->until([&] { return !jun.player.chat.expired(); }));
    run->tap("btnToggle");
    write("晚上一起打 <战役>?");
    EXPECT_TRUE(untilLine("[世界]：晚上一起打 <战役>?"));
    // The sender sees his line as he typed it, but on the wire the opening angle bracket travels
    // escaped. The closing one stays as it is.
    EXPECT_TRUE(run->until([&] { return jun.hasHeard("先锋", "晚上一起打 &lt;战役>?"); }));
    EXPECT_EQ(written(), "");
    // Sent right after the first line, so it is refused with a tip that names 10 as the wait. The
    // words have to stay in the field, ready for another try.
    write("too soon");
    EXPECT_EQ(run->text("txtContent"), fill(GameText::CHAT_9, {{GameText::WILDCARD_NUM_1, 10}}));
    EXPECT_EQ(written(), "too soon");

    // This message doesn't pass through the client's input, so its markup arrives raw. The list
    // has to show the tags as plain text instead of colouring the word.
    jun.say(CHAT_CHANNEL::CHANNEL_NORMAL, "Tối nay <font color='#ff0000'>đánh</font> nhé!");
    EXPECT_TRUE(untilLine("Tối nay <font color='#ff0000'>đánh</font> nhé!")) << "no markup";

    // What is said to the world stays there, whoever has whispered before.
    run->find<InputField>("txtInput")->setText("");
    jun.say(CHAT_CHANNEL::CHANNEL_PRIVATE, "Một mình?", "先锋");
    EXPECT_TRUE(untilLine("[私聊]：Một mình?"));
    // Twelve seconds are more than the 10 the tip named, so the next line is let through.
    run->step(12'000);
    write("/rush B");
    EXPECT_TRUE(untilLine("[世界]：/rush B"));
    EXPECT_TRUE(run->until([&] { return jun.hasHeard("先锋", "/rush B"); }));
    // The world's tab leaves out the whisper, and the tab for everything brings it back: choosing
    // a tab filters the lines but doesn't throw them away.
    run->tap("btnWorld");
    run->step(100);
    EXPECT_EQ(run->text("lstChatContent").find("Một mình?"), std::string::npos);
    run->tap("btnTotal");
    EXPECT_TRUE(untilLine("[私聊]：Một mình?")) << "between the lines to the world";

    // In a room, the chat begins with the room's channel.
    Rooms& rooms = run->server.part<Rooms>();
    rooms.hasComputers = false;
    NetMsg::send(RequestCreateRoom{.m_bType = ROOM_TYPE::ROOM_FREELY, .m_szName = "我们"});
    ASSERT_TRUE(run->untilState(GameState::FREE_ROOM));
    jun.player.gate = jun.player.chat;  // whoever isn't there leaves the room
    rooms.join(jun.player, {.m_nRoomId = RoomModel::getInstance().roomId});
    // Has a working chat link but never joins the room. Without waiting for that link, his silence
    // further down would prove nothing.
    OtherPlayer stranger(run->server, "stranger");
    ASSERT_TRUE(run->until([&] { return !stranger.player.chat.expired(); }));
    run->step(500);
    run->tap("btnToggle");
    write("就我们俩");
    EXPECT_TRUE(run->until([&] { return jun.hasHeard("先锋", "就我们俩"); }));
    run->tap("btnRoom");
    const auto lines = run->find<ChatLines>("lstChatContent");
    // One line after everything said before shows that the room's tab holds back the world's lines
    // and the whisper.
    EXPECT_TRUE(run->until([&] { return lines->lineCount() == 1; }));
    EXPECT_TRUE(untilLine("[房间]：就我们俩"));
    // Asked only after Quân has heard the line, so the server has certainly dealt with it by then.
    EXPECT_FALSE(stranger.hasHeard("先锋", "就我们俩"));
    run->shoot("chat-room");
}

TEST_F(Social, NothingThatIsTypedGetsLost) {
    enter();
    run->tap("btnToggle");
    // Blanks alone are not sent. They stay in the field, which would be empty had the line gone
    // out.
    write("   ");
    EXPECT_EQ(written(), "   ");
    run->find<InputField>("txtInput")->setText("");

    self().chat.lock()->close();
    // The server closes its end, but the client learns of it some turns later. sendChat() with an
    // empty text serves as a probe here: it returns false once the client knows that the link is
    // gone.
    EXPECT_TRUE(run->until([] { return !ChatTool::sendChat("", CHAT_CHANNEL::CHANNEL_ROOM); }))
        << "it hears of that";
    run->find<InputField>("txtInput")->setText("");
    write("还在吗");
    EXPECT_EQ(run->text("txtContent"), GameText::CHAT_OFFLINE);
    EXPECT_EQ(written(), "还在吗");
    // The line wasn't sent, so it may go out at once when the link is back.
    run->step(9'500);
    // Nothing in the test logs in again, so it is the client itself that has to restore the link.
    // The words typed while it was down are still in the field, and this time they go out by the
    // button instead of Enter.
    ASSERT_TRUE(run->until([this] { return !self().chat.expired(); }));
    run->tap("btnSendMsg");
    EXPECT_TRUE(untilLine("[世界]：还在吗"));
    EXPECT_EQ(written(), "");
}

// Sends 500 lines at once, with a sender's name of 30,000 tabs before "loud". Odd numbers carry
// 200 letters without a gap, even ones just their number, so the last line is the short "500". The
// list counts from the newest: line(0) is 500, line(1) is the long 499, and the thirty that stay
// are 471 to 500.
TEST_F(Social, AFloodOfLinesLeavesTheNewestThirty) {
    enter();
    run->tap("btnToggle");
    OtherPlayer loud(run->server, "loud");
    ASSERT_TRUE(run->until([&] { return !loud.player.chat.expired(); }));
    const auto chat = self().chat.lock();
    for (int i = 1; i <= 500; ++i)
        chat->send(ChatMessage{.m_contents = {.channel = CHAT_CHANNEL::CHANNEL_NORMAL,
                                              .sender = std::string(30'000, '\t') + "loud",
                                              .content = i % 2 ? std::string(200, 'w') : std::to_string(i)}});
    EXPECT_TRUE(untilLine("[世界]：500"));
    const auto lines = run->find<ChatLines>("lstChatContent");
    EXPECT_EQ(lines->lineCount(), 30);
    // Compares neighbours: 499 has to break into several rows and so be taller than 500, although
    // it holds no blank at which to break.
    EXPECT_GT(lines->line(1)->height(), lines->line(0)->height()) << "endless words go on in the next line";
    EXPECT_LE(lines->line(1)->lblMsgContent->width(), 610);
    run->shoot("chat-flood");
}

// New lines come in at the top and push the older ones down. A reader who has scrolled away must
// see his line stay where it is, whether lines arrive while the list rests or while a finger drags
// it. Only his own line takes him back to the newest.
TEST_F(Social, WhoReadsOldLinesKeepsThePlace) {
    enter();
    run->tap("btnToggle");
    const auto lines = run->find<ChatLines>("lstChatContent");
    const auto chat = self().chat.lock();
    int said = 0;
    // Adds lines numbered on from the last call and waits until the newest is shown. The end is
    // fixed before the loop, as said grows within it: after say(30), say(3) sends 31, 32 and 33.
    const auto say = [&](int more, i32 channel = CHAT_CHANNEL::CHANNEL_NORMAL) {
        for (const int last = said + more; said < last;)
            chat->send(
                ChatMessage{.m_contents = {.channel = channel,
                                           .sender = "北风",
                                           .content = fmt::format("{} {}", ++said, std::string(90, 'w'))}});
        // The colon before and the blank after the number keep it from matching inside another
        // one: "：3 " is found neither in 13 nor in 30.
        const std::string newest = fmt::format("：{} ", said);
        ASSERT_TRUE(
            run->until([&] { return run->text("lstChatContent").find(newest) != std::string::npos; }));
    };
    say(30);
    const Point middle = Drive::middleOf(*lines);
    run->drag(middle, {middle.x, middle.y - 250});
    // Held as the line itself, not by its index, which changes: with 30 lines this is number 27,
    // and three more lines make it line(6). As the list is at its thirty by now, each new line
    // also drops an old one, but not this one.
    const auto read = lines->line(3);
    const auto placeOf = [](const std::shared_ptr<ChatRender>& line) { return line->toStage({}).y; };
    const f64 place = placeOf(read);
    say(3);
    EXPECT_NEAR(placeOf(read), place, 0.1);
    say(1, CHAT_CHANNEL::CHANNEL_PRIVATE);
    EXPECT_NEAR(placeOf(read), place, 0.1);

    // The finger goes down, moves by 50, two lines arrive, and it moves 10 more. The line has to
    // follow by exactly 60: the arrival must neither shift it nor make the drag start again from
    // another place.
    run->press(middle);
    run->move({middle.x, middle.y - 50});
    say(2);
    run->move({middle.x, middle.y - 60});
    run->step(200);
    run->release({middle.x, middle.y - 60});
    EXPECT_NEAR(placeOf(read), place - 60, 1) << "under the finger";

    write("到！");
    EXPECT_TRUE(untilLine("到！"));
    // The start of the list, where the newest line stands, is scroll position zero.
    EXPECT_EQ(lines->scrollPosition(), Point()) << "sees what is answered";
}

// Takes an attachment through the window, asks for it a second time, and then looks at a letter
// without one and at a letter that comes in while the list is open.
TEST_F(Social, AMailBringsItsAttachmentOnce) {
    enter();
    EXPECT_TRUE(run->shows("imgTipEmail"));
    run->tap("btnEmail");
    const auto list = run->find<List>("lstMail");
    ASSERT_TRUE(run->until([&] { return list->itemCount() == 3; }));
    const i64 gold = CharModel::getInstance().gold, cash = CharModel::getInstance().cash;
    run->tap(*list->row(0));
    ASSERT_TRUE(run->until([&] { return run->shows("btnGetAward"); }));
    // Cash 20 and gold 3000, as the sums below confirm.
    EXPECT_EQ(run->text("grpAwardCoin"), "20\n3000\n60");
    // The server appends letters at the end while the client shows the newest first, so back() is
    // the letter in row 0.
    const std::string uuid = self().part<Mailbox>().mails.back().brief.m_strUuid;
    run->tap("btnGetAward");
    ASSERT_TRUE(run->until([&] { return CharModel::getInstance().gold == gold + 3000; }));
    EXPECT_EQ(CharModel::getInstance().cash, cash + 20);
    EXPECT_FALSE(run->shows("btnGetAward"));

    // The button is gone by now, so the second request is sent directly. The refusal has to come
    // from the server, and the gold must not rise again.
    NetMsg::send(ReuqestPickUpMailItem{.m_strMailUuid = uuid});
    ASSERT_TRUE(run->untilShown("txtContent"));
    EXPECT_EQ(run->text("txtContent"), GameText::TIP_125);
    EXPECT_EQ(CharModel::getInstance().gold, gold + 3000);
    // The tip and the text of a letter are both called txtContent. Were the tip still there, it
    // would take the tap, and the wait below would be satisfied by it.
    untilNoTip();

    // The next one has nothing to take. One that comes now stands on top.
    run->tap(*list->row(0));
    ASSERT_TRUE(run->untilShown("txtContent"));
    EXPECT_FALSE(run->shows("btnGetAward"));
    run->tap(*run->find("cvsCloseButton"));
    post(self(), {.sender = "Quân", .title = "新的"});
    // Four, from the three at the start and the new one: the letter whose award was taken is still
    // in the list.
    ASSERT_TRUE(run->until([&] { return list->itemCount() == 4; }));
    // Six bytes are the two characters of the title, three bytes each.
    EXPECT_EQ(run->text("lstMail").substr(0, 6), "新的");
}

// Walks through the refusals first, each with a tip of its own, then through a favour that is
// granted, for commanders and afterwards for tanks.
TEST_F(Social, FavoursAreGivenOnceADay) {
    enter();
    Send::sendMessage(MsgType::OPEN_CHAR_RANK_VIEW);
    const auto commanders = run->find<List>("lstRank");
    ASSERT_TRUE(run->until([&] { return commanders->itemCount() > 10; }));
    // Waits for the former tip to go before it taps, or else it would return the old text. It is
    // for buttons that answer with txtContent; the favour that succeeds shows a label instead and
    // is tapped directly.
    const auto tipOf = [this](const char* button) {
        untilNoTip();
        run->tap(button);
        EXPECT_TRUE(run->until([this] { return run->shows("txtContent"); })) << button;
        return run->text("txtContent");
    };
    EXPECT_EQ(tipOf("btnHelpTech"), GameText::TIP_383);
    // Selects by name, as the place in the ranking isn't fixed here. If the name isn't listed, the
    // former choice stays, and the next tip is then the wrong one. The cast throws if the list
    // holds another type.
    const auto choose = [&](const std::string& name) {
        untilNoTip();
        for (int i = 0; i < commanders->itemCount(); ++i)
            if (std::any_cast<const CharRankStruct&>(commanders->item(i)).charName == name)
                commanders->select(i);
    };
    choose("先锋");
    EXPECT_EQ(tipOf("btnHelpTech"), GameText::TIP_365) << "the player";
    choose("雪橇");
    EXPECT_EQ(tipOf("btnHelpTech"), GameText::TIP_331);
    choose("钢铁黎明");
    EXPECT_EQ(tipOf("btnHelpTech"), GameText::TIP_332);
    choose("望海");
    EXPECT_EQ(tipOf("btnHelpTech"), GameText::TIP_134);
    choose("北风呼呼");
    untilNoTip();
    run->tap("btnHelpTech");
    EXPECT_TRUE(run->until([this] { return run->shows("lblAlreadyHelp"); }));
    CWindowManager::getInstance().closeAllOpenedWindow();

    Send::sendMessage(MsgType::OPEN_TANK_RANK_VIEW);
    const auto tanks = run->find<List>("lstTank");
    ASSERT_TRUE(run->until([&] { return tanks->itemCount() > 10; }));
    EXPECT_EQ(tipOf("btnGoldWorship"), GameText::TIP_425);
    tanks->select(1);
    const i64 gold = CharModel::getInstance().gold;
    // This is a question rather than a refusal: the gold is only taken after btnConfirm. The sum
    // is read beforehand to compare the price of 10,000.
    EXPECT_EQ(tipOf("btnGoldWorship"), GameText::TIP_428);
    run->tap("btnConfirm");
    EXPECT_TRUE(run->until([this] { return run->shows("lblAlreadyWorship"); }));
    EXPECT_EQ(CharModel::getInstance().gold, gold - 10'000);
}

// The window opens by itself after the login. Once closed, it has to stay closed, even when the
// server sends NotifyLimitInfo again in the same session.
TEST_F(Social, TheMostPopularPlayersShowThemselvesOnce) {
    enter({.remindsOfFavours = true});
    auto& windows = CWindowManager::getInstance();
    ASSERT_TRUE(run->until([&] { return windows.isWindowOpened(WindowId::UI_CHAR_POPULAR); }));
    ASSERT_TRUE(run->until([&] { return !run->shows("WaittingFrame"); }));
    run->tap("btnClose");
    run->step(500);
    self().tell(NotifyLimitInfo{});
    run->step(500);
    EXPECT_FALSE(windows.isWindowOpened(WindowId::UI_CHAR_POPULAR));
}

TEST_F(Social, NoAnswerOfARankingLeavesAnOverlay) {
    enter();
    // The handlers refer to this variable, so the loop below changes the server's answer just by
    // assigning to it. It has to outlive the requests.
    std::optional<std::string> answer;
    for (const char* script : {"/cRankQuery.php", "/cTopPowerTankList.php", "/cPopularChar.php"})
        run->server.http().serve(script, [&](const auto&) { return answer; });
    const auto& windows = {WindowId::UI_CHAR_RANK, WindowId::UI_TANKTOP_RANK, WindowId::UI_CHAR_POPULAR,
                           WindowId::UI_PVP_RANK};
    // Eight answers for four windows make 32 openings: none at all, an empty one, broken JSON,
    // valid JSON of the wrong shape, and numbers that are negative, huge or words. Whichever
    // comes, the waiting overlay has to appear at once and go away again.
    for (const auto& damaged : {std::optional<std::string>(),
                                {""},
                                {"[{"},
                                {"[]"},
                                {"5"},
                                {"{\"rank\":[1,{}]}"},
                                {R"([{"char_rank":-3,"tank_id":"x","char_power":1e99}])"},
                                {R"({"amount":"many","rank":[{"char_rank":-3,"char_toptank":[7]}]})"}})
        for (const auto& window : windows) {
            answer = damaged;
            CWindowManager::getInstance().openWindow(window);
            EXPECT_TRUE(run->shows("WaittingFrame"));
            EXPECT_TRUE(run->until([this] { return !run->shows("WaittingFrame"); }));
            // Closed again in each round, so the next opening asks the server anew.
            CWindowManager::getInstance().closeWindow(window);
        }
    // One that comes when the window is gone.
    CWindowManager::getInstance().openWindow(WindowId::UI_CHAR_RANK);
    CWindowManager::getInstance().closeWindow(WindowId::UI_CHAR_RANK);
    // One turn is enough, as closing the window must take the overlay along without waiting for
    // the answer. The time after the check lets the late answer arrive with no window left to show
    // it.
    run->turn();
    EXPECT_FALSE(run->shows("WaittingFrame"));
    run->step(300);
}

TEST_F(Social, EveryWindowInChinese) {
    shootAll({});
}
TEST_F(Social, EveryWindowInVietnameseOnASmallScreen) {
    shootAll({.language = "vi_VN", .width = 960, .height = 540});
}

}  // namespace
}  // namespace kv
