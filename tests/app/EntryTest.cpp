/*
 * Walks the way from the login over the creation of a commander to the home screen, and breaks it
 * at each station: by refusals, closed links, silent servers and impatient players. After a
 * failure a test reads the box that tells of it, and then mostly tries again, since no failure may
 * leave the game stuck. Faults are set in the server's options and stay in force until they are
 * changed or reset. Screens and boxes are waited for, as the answers come over sockets.
 */
#include <gtest/gtest.h>

#include "app/GameRun.h"
#include "core/AccountLsoManager.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "player/CharModel.h"
#include "player/TankInstanceModel.h"
#include "practice/answers/Commander.h"
#include "protocol/ChatMessages.h"
#include "protocol/ProgressCodes.h"
#include "shell/LoginModel.h"
#include "shell/console/ConsoleModel.h"
#include "shell/login/LoginFrame.h"

namespace kv {
namespace {

/// The player's way into the game, with all that can stand in it. Client and servers talk over real sockets.
class Entry : public testing::Test {
protected:
    // Not part of the fixture's set-up, because some tests prepare the server first and one has no
    // server list to reach the login with.
    void start() {
        run.start();
        ASSERT_TRUE(run.untilLogin());
    }
    // The text is typed through the focused field and not just set, so the field's own rules for
    // input apply. The old text is cleared first, or the new one would be added to it.
    void write(const char* field, const std::string& text) {
        const auto input = run.find<InputField>(field);
        input->setText("");
        run.tap(*input);
        run.type(text);
    }
    // A name that the server doesn't know yet is let in with any password and becomes an account.
    // A known one needs its own password.
    void login(const std::string& name, const std::string& password) {
        write("txtAccount", name);
        write("txtPassword", password);
        run.tap("btnEnterGame");
    }
    // The registration page must be open already. There, btnRegister sends the form, while on the
    // login page the button of that name opens this one.
    void registerAccount(const std::string& name) {
        write("txtAccount", name);
        write("txtPassword", "123456");
        write("txtPassword0", "123456");
        run.tap("btnRegister");
    }
    void chooseServer(int row) {
        run.tap("btnSelectServer");
        run.tap(*run.find<List>("lstServerList")->row(row));
        ASSERT_FALSE(run.shows("lstServerList"));
    }
    // Fits just an account without a commander: one that has a commander goes to CHAR_LIST
    // instead, and the wait here would fail.
    void createCommander(const std::string& name) {
        ASSERT_TRUE(run.untilState(GameState::CREATE_CHAR));
        write("txtCharName", name);
        run.tap("btnCreateChar");
    }
    /// Waits for a box, reads it, and confirms it. There is nothing else to do then.
    std::string readBox() {
        // A box doesn't count while the waiting sign is up. If none comes, the returned words make
        // the caller's comparison fail with a readable reason. After the confirmation no second
        // box may be beneath.
        if (!run.until([&] { return run.shows("txtContent") && !run.shows("WaittingFrame"); }))
            return "no box";
        const std::string text = run.text("txtContent");
        run.tap("btnConfirm");
        EXPECT_FALSE(run.shows("txtContent")) << text;
        return text;
    }
    // The account that was added last. A test with several accounts has to keep in mind whose turn
    // that is.
    PracticePlayer& player() { return *run.server.players().back(); }
    void breakGateLink() {
        // The server's player doesn't own its link, so the link may be gone already. The test
        // stops here then, rather than closing nothing.
        const auto link = player().gate.lock();
        ASSERT_TRUE(link);
        link->close();
    }

    GameRun run;
};

TEST_F(Entry, EveryRefusalSaysWhyAndTheNextTryWorks) {
    start();
    // Both fields are still empty.
    run.tap("btnEnterGame");
    EXPECT_EQ(readBox(), GameText::TIP_89);

    run.server.addPlayer("mei", "right");
    login("mei", "wrong");
    EXPECT_EQ(readBox(), GameText::LF_TXT01);
    write("txtPassword", "right");
    for (const auto& [row, text] :
         {std::pair(2, GameText::LF_TXT02), {3, GameText::LF_TXT11}, {4, GameText::LF_TXT07}}) {
        chooseServer(row);
        run.tap("btnEnterGame");
        // Only the beginning is compared, as the box may add something to the text.
        EXPECT_EQ(readBox().substr(0, text.size()), text);
    }
    chooseServer(1);
    run.server.options().refusesVersion = true;
    run.tap("btnEnterGame");
    EXPECT_EQ(readBox(), GameText::LOGIN_TEXT2);

    run.server.options().refusesVersion = false;
    // Enter in the password field has to do the same as the button.
    run.tap("txtPassword");
    run.press(Key::ENTER);
    EXPECT_TRUE(run.untilState(GameState::CREATE_CHAR));
    // The region belongs to row 1, which was chosen last. The refused rows before it leave nothing
    // behind.
    EXPECT_EQ(LoginModel::getInstance().regionId, 2);
}

TEST_F(Entry, ALostConnectionLeadsBackToTheLoginFromEveryScreen) {
    start();
    login("mei", "secret");
    ASSERT_TRUE(run.untilState(GameState::CREATE_CHAR));
    breakGateLink();
    EXPECT_EQ(readBox(), GameText::SYS_1);
    ASSERT_TRUE(run.untilLogin());
    // The name is still there, so the player needn't write it again.
    EXPECT_EQ(run.find<InputField>("txtAccount")->text(), "mei");

    login("mei", "secret");
    createCommander("美美");
    ASSERT_TRUE(run.untilState(GameState::GAME_RES_PRELOAD));
    breakGateLink();
    EXPECT_EQ(readBox(), GameText::SYS_1);
    ASSERT_TRUE(run.untilLogin());

    // The commander was created before the link broke, so from now on the list comes instead of
    // the creation.
    login("mei", "secret");
    ASSERT_TRUE(run.untilState(GameState::CHAR_LIST));
    run.shoot("entry-characters");
    breakGateLink();
    EXPECT_EQ(readBox(), GameText::SYS_1);
    ASSERT_TRUE(run.untilLogin());

    login("mei", "secret");
    ASSERT_TRUE(run.untilState(GameState::CHAR_LIST));
    run.tap("btnLogin");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    breakGateLink();
    EXPECT_EQ(readBox(), GameText::SYS_1);
    EXPECT_TRUE(run.untilLogin());
}

TEST_F(Entry, AServerThatHangsUpAtAnyStepIsNoDeadEnd) {
    start();
    const auto hangUpAt = [this](u16 step) { run.server.options().hangsUpAt = step; };
    const auto expectLogin = [this](u16 step) {
        EXPECT_EQ(readBox(), GameText::SYS_1) << step;
        ASSERT_TRUE(run.untilLogin());
    };
    // These are steps of one login in their order. Each round has to end at the login page, where
    // the next one begins.
    for (const u16 step : {RequestProtocolVersion::THIS_MSG_TYPE, RequestAuthLogin::THIS_MSG_TYPE,
                           RequestPing::THIS_MSG_TYPE, RequestServerLogin::THIS_MSG_TYPE}) {
        hangUpAt(step);
        login("mei", "secret");
        expectLogin(step);
    }
    hangUpAt(RequestCreateAcct::THIS_MSG_TYPE);
    run.tap("btnRegister");
    registerAccount("jun");
    EXPECT_EQ(readBox(), GameText::SYS_1);
    // A failed registration stays on its own page, so the way back is a tap.
    run.tap("btnBack");
    ASSERT_TRUE(run.untilLogin());

    hangUpAt(RequestCharCreate::THIS_MSG_TYPE);
    login("mei", "secret");
    // The server hangs up instead of creating the commander, so the next login leads to the
    // creation once more. The hang-up at the entry into the world comes after it, and then the
    // list appears.
    createCommander("美美");
    expectLogin(RequestCharCreate::THIS_MSG_TYPE);

    hangUpAt(WorldEnterMessage::THIS_MSG_TYPE);
    login("mei", "secret");
    createCommander("美美");
    expectLogin(WorldEnterMessage::THIS_MSG_TYPE);

    run.server.options().hangsUpAt.reset();
    login("mei", "secret");
    ASSERT_TRUE(run.untilState(GameState::CHAR_LIST));
    run.press(Key::ENTER);
    EXPECT_TRUE(run.untilState(GameState::MAIN));
}

TEST_F(Entry, AServerThatKeepsSilentIsGivenUp) {
    start();
    for (const auto& [step, text] : {std::pair(RequestProtocolVersion::THIS_MSG_TYPE, GameText::LOGIN_TEXT4),
                                     std::pair(RequestServerLogin::THIS_MSG_TYPE, GameText::LOGIN_TEXT20)}) {
        // The first silence is met at the version, the second only after the account has been
        // accepted, and each has a text of its own.
        run.server.options().ignores = step;
        login("mei", "secret");
        EXPECT_EQ(readBox(), text);
    }
    run.server.options().ignores = RequestCreateAcct::THIS_MSG_TYPE;
    run.tap("btnRegister");
    registerAccount("jun");
    EXPECT_EQ(readBox(), GameText::LOGIN_TEXT4);
    run.tap("btnBack");
    ASSERT_TRUE(run.untilLogin());
    // The login itself is repeated a few times before the player is bothered.
    run.server.options().ignores = RequestAuthLogin::THIS_MSG_TYPE;
    login("mei", "secret");
    EXPECT_EQ(readBox(), GameText::LOGIN_TEXT4);
    login("mei", "secret");
    ASSERT_TRUE(run.until([this] { return run.shows("WaittingFrame"); }));
    // The server is silent for a while and then answers again. A repeated request has to get
    // through without another tap.
    run.step(9000);
    run.server.options().ignores.reset();
    EXPECT_TRUE(run.untilState(GameState::CREATE_CHAR));
}

TEST_F(Entry, WhoLeavesALoginAndTriesAnotherGetsTheOther) {
    start();
    run.server.addPlayer("mei", "right");
    run.server.options().ignores = RequestServerLogin::THIS_MSG_TYPE;
    // 0 until the login server has accepted the account. The message sets it to 1, and each later
    // question adds 1, so the hundredth one finds 101 and ends the wait. It is declared before
    // known, whose callback refers to it.
    int turnsSince = 0;
    const auto known = Send::getMessage(MsgType::LOGIN_SUCCESS, [&] { turnsSince = 1; });
    login("mei", "right");
    ASSERT_TRUE(run.until([&] { return turnsSince > 0 && ++turnsSince > 100; })) << "asks the next server";
    run.pressBack();
    EXPECT_FALSE(run.shows("WaittingFrame"));
    run.tap("btnCancel");  // of the question whether to leave the game, too
    // The first login had been accepted already. If anything of it were kept, this wrong password
    // would get in.
    login("mei", "wrong");
    EXPECT_EQ(readBox(), GameText::LF_TXT01);
    run.server.options().ignores.reset();
    login("mei", "right");
    EXPECT_TRUE(run.untilState(GameState::CREATE_CHAR));
}

TEST_F(Entry, AnotherNameDuringASlowLoginEntersAsThatOne) {
    start();
    run.server.options().delay = 500;
    login("mei", "secret");
    // The answers take 500, so the first login is left while one is still on its way.
    run.step(200);
    run.pressBack();
    run.tap("btnCancel");
    login("hong", "secret");
    ASSERT_TRUE(run.untilState(GameState::CREATE_CHAR));
    // The creation screen alone doesn't tell who has entered. The link on the server does.
    const PracticePlayer* second = run.server.findPlayer("hong");
    EXPECT_TRUE(second && !second->gate.expired());
}

TEST_F(Entry, ASilentServerLeavesAWayOnToTheNewCommander) {
    start();
    login("mei", "secret");
    // Set after the login is sent, and it concerns just the creation.
    run.server.options().ignores = RequestCharCreate::THIS_MSG_TYPE;
    createCommander("美美");
    EXPECT_EQ(readBox(), GameText::SYS_5);

    run.server.options().ignores = WorldEnterMessage::THIS_MSG_TYPE;
    // The creation screen is still open with the name in it, so one tap is enough to try again.
    run.tap("btnCreateChar");
    EXPECT_EQ(readBox(), GameText::SYS_5);
    ASSERT_TRUE(run.untilLogin());
    run.server.options().ignores.reset();
    login("mei", "secret");
    // The list shows that the commander was created, though the entry into the world was never
    // answered.
    ASSERT_TRUE(run.untilState(GameState::CHAR_LIST));
    run.tap("btnLogin");
    EXPECT_TRUE(run.untilState(GameState::MAIN));
    EXPECT_FALSE(run.shows("WaittingFrame"));
}

TEST_F(Entry, TheChatLinkComesBackByItselfUntilTheGameIsLeft) {
    start();
    login("mei", "secret");
    createCommander("美美");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    const auto hasChat = [this] { return !player().chat.expired(); };
    ASSERT_TRUE(run.until(hasChat));
    player().chat.lock()->close();
    // One turn lets the closing take effect. Without the check after it, the old link could pass
    // for the new one.
    run.turn();
    ASSERT_FALSE(hasChat());
    run.step(9000);
    ASSERT_TRUE(run.until(hasChat));

    // This is the new link, so the messages also show that it is listened to. The bulletin comes
    // as a box, while the chat line goes into the console with its channel and sender.
    player().chat.lock()->send(
        ChatMessage{.m_contents = {.channel = CHAT_CHANNEL::CHANNEL_GM, .sender = "GM", .content = "hello"}});
    player().chat.lock()->send(
        SystemBulletinNotify{.m_nPos = BULLETIN_POSITION::BPT_CENTER, .m_szContent = "维护"});
    EXPECT_EQ(readBox(), "维护");
    EXPECT_EQ(ConsoleModel::getInstance().consoleText(), "【GM】GM：hello\n");

    breakGateLink();
    EXPECT_EQ(readBox(), GameText::SYS_1);
    // Longer than the 9000 in which the chat link came back above. Without the gate link it has to
    // stay away.
    run.step(11'000);
    EXPECT_FALSE(hasChat());
}

TEST_F(Entry, TheServersConsoleSendsNoticesByHand) {
    start();
    login("rich", "secret");
    createCommander("富豪");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    // The same key opens the console and closes it again, so each command leaves the screen as it
    // was.
    const auto command = [this](const char* text) {
        run.press(Key::KEYPAD_MINUS);
        write("txtGm", text);
        run.tap("btnGm");
        run.press(Key::KEYPAD_MINUS);
    };
    const CharModel& character = CharModel::getInstance();
    constexpr i64 UNTIL_THE_FILM_ENDS = 7000;
    command("levelup");
    // The account starts at level 32, so one step makes 33.
    EXPECT_TRUE(run.until([&] { return character.level == 33U; }));
    // The news of the new level lies over the screen and has to be closed before the next command.
    ASSERT_TRUE(run.untilShown("lblNewThew"));
    run.tap("btnClose");
    // Read after the rise, so that the comparison holds the effect of the second command alone.
    const i32 power = character.milExp;
    command("power 500");
    EXPECT_TRUE(run.until([&] { return character.milExp == power + 500; }));
    run.step(UNTIL_THE_FILM_ENDS);
    command("tip 4");
    EXPECT_EQ(readBox(), "rich已经不在房间里了");
    command("lost");
    EXPECT_EQ(readBox(), GameText::SYS_1);
    ASSERT_TRUE(run.untilLogin());

    EXPECT_FALSE(run.shows("btnLog"));  // it is for game masters
    login("rich", "secret");
    ASSERT_TRUE(run.untilState(GameState::CHAR_LIST));
    run.tap("btnLogin");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    EXPECT_TRUE(run.shows("btnLog"));
}

TEST_F(Entry, AnotherAccountFindsNothingOfTheFirstOne) {
    start();
    run.tap("btnGuestLogin");
    run.tap("btnConfirm");
    createCommander("新兵");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    EXPECT_EQ(CharModel::getInstance().level, 1U);
    // Kept now, because player() means the other account as soon as that one is added.
    const std::string guest = player().name;
    // The guest's name is the uuid stored on the device. That is how the second guest login below
    // finds the same account again.
    EXPECT_EQ(guest, AccountLsoManager(AccountLsoManager::LOGIN_SERVER).uuid());
    breakGateLink();
    readBox();
    ASSERT_TRUE(run.untilLogin());
    // A guest's made-up name isn't offered in the field for accounts.
    EXPECT_EQ(run.find<InputField>("txtAccount")->text(), "");

    login("rich", "secret");
    createCommander("富豪");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    EXPECT_EQ(CharModel::getInstance().charName, "富豪");
    EXPECT_EQ(CharModel::getInstance().level, 32U);
    EXPECT_EQ(TankInstanceModel::getInstance().getTankList().size(), 5U);
    breakGateLink();
    readBox();
    ASSERT_TRUE(run.untilLogin());

    run.tap("btnGuestLogin");
    run.tap("btnConfirm");
    // The list comes at once, as this guest has a commander. Name and tanks have to be the guest's
    // again, one tank instead of five.
    ASSERT_TRUE(run.untilState(GameState::CHAR_LIST));
    run.tap("btnLogin");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    EXPECT_EQ(CharModel::getInstance().charName, "新兵");
    EXPECT_EQ(TankInstanceModel::getInstance().getTankList().size(), 1U);
}

TEST_F(Entry, AnAccountThatPlaysElsewhereIsToldSo) {
    start();
    login("mei", "secret");
    ASSERT_TRUE(run.untilState(GameState::CREATE_CHAR));
    const auto session = player().gate.lock();
    // The reason goes out before the link is closed, so the player reads SYS_6 and not the SYS_1
    // of a link that just broke.
    session->send(CloseSessionConfirm{.m_reason = AUTH_SESSION_RESULT::SR_ANOTHER_LOGIN});
    session->close();
    EXPECT_EQ(readBox(), GameText::SYS_6);
    EXPECT_TRUE(run.untilLogin());
    EXPECT_FALSE(run.shows("txtContent")) << "no other box beneath";
}

TEST_F(Entry, AWorldThatRefusesTheCommanderLeadsBackToTheLogin) {
    start();
    login("mei", "secret");
    createCommander("美美");
    ASSERT_TRUE(run.untilState(GameState::GAME_RES_PRELOAD));
    // The uuid is changed while the client loads: after it has learned the old one, and before it
    // enters the world with it.
    player().part<Commander>().character.charUuid = "somebody else";
    EXPECT_EQ(readBox(), GameText::LOGIN_TEXT3);
    EXPECT_TRUE(run.untilLogin());
}

TEST_F(Entry, ASilentLoginServerEndsInATip) {
    start();
    LoginModel::getInstance().serverPort = 1;  // nobody is there
    login("mei", "secret");
    // Long enough for the client to give up all its attempts to connect.
    run.step(40'500);
    EXPECT_EQ(readBox(), GameText::LOGIN_TEXT4);
    // Choosing a server sets the address anew and so replaces the port from above.
    chooseServer(0);
    run.tap("btnEnterGame");
    EXPECT_TRUE(run.untilState(GameState::CREATE_CHAR));
}

TEST_F(Entry, WithoutTheServerListThePlayerTriesAgain) {
    // The handler refers to this variable and returns what it holds at each request, so a new
    // value counts from the next attempt on. Without a value there is no file.
    std::optional<std::string> file;
    run.start();
    run.server.http().serve("/serverList.cub", [&](auto&) { return file; });
    EXPECT_EQ(readBox(), GameText::LOGIN_TEXT17);
    // These tags are never closed, so it can't be read and counts like a missing file. The next
    // one is well-formed but names no server, which has a text of its own.
    file = "<a><b>";
    EXPECT_EQ(readBox(), GameText::LOGIN_TEXT17);
    file = "<a><b><c><d/></c></b></a>";
    EXPECT_EQ(readBox(), GameText::LOGIN_TEXT18);
    // The servers are the elements within the fourth level, whatever their tags are called, and
    // the text between them is passed over.
    file =
        "<a><b><c><d><x ip='127.0.0.1' name='一' sid='7' isNew='true'/>text<y name='二' sid='8' "
        "isNew='1'/></d></c></b></a>";
    ASSERT_TRUE(run.until([&] { return run.text("lblSelectedSvr") == "一"; }));
    run.tap("lblSelectedSvr");
    const auto list = run.find<List>("lstServerList");
    ASSERT_EQ(list->itemCount(), 2);
    const auto isNew = [&](int row) {
        return std::static_pointer_cast<ServerItemRenderer>(list->row(row))->lblNew->isVisible();
    };
    // Only "1" marks a server as new; the word "true" doesn't.
    EXPECT_FALSE(isNew(0));
    EXPECT_TRUE(isNew(1));
    run.tap(*list->row(1));

    // The choice is remembered.
    run.tap("btnRegister");
    run.tap("btnBack");
    ASSERT_TRUE(run.untilLogin());
    EXPECT_EQ(run.text("lblSelectedSvr"), "二");
    // This is the sid of the second server, not its row.
    EXPECT_EQ(LoginModel::getInstance().regionId, 8);
}

TEST_F(Entry, RegistrationTestsWhatIsWrittenAndGoesOnIntoTheGame) {
    start();
    run.server.addPlayer("taken", "secret");
    run.tap("btnRegister");
    struct Case {
        std::string name, password, again, tip;
    };
    // The order of the tests shows here: "12345" and "12346" are both too short, but the
    // difference is reported first. Five equal characters get TIP_415, six pass, and then the
    // server finds that the name is taken.
    for (const Case& each :
         {Case{"mei", "", "", GameText::TIP_388}, Case{"mei", "12345", "12346", GameText::TIP_394},
          Case{"mei", "123456", "", GameText::TIP_394}, Case{"mei", "12345", "12345", GameText::TIP_415},
          Case{"taken", "123456", "123456", "该账号已被注册"}}) {
        write("txtAccount", each.name);
        write("txtPassword", each.password);
        write("txtPassword0", each.again);
        run.tap("btnRegister");
        EXPECT_EQ(readBox(), each.tip);
    }
    // The passwords of the last case are still in their fields, so a free name is all that is
    // missing.
    write("txtAccount", "mei");
    run.tap("btnRegister");
    EXPECT_TRUE(run.untilState(GameState::CREATE_CHAR));
    EXPECT_EQ(player().password, "123456");
}

TEST_F(Entry, WhatCanBeRegisteredCanLogIn) {
    // Both are long and have spaces. Whatever the fields make of them, registration and login must
    // make the same of it.
    const std::string name = "a name that never ends", password = "nor does the password";
    start();
    run.tap("btnRegister");
    write("txtAccount", name);
    write("txtPassword", password);
    write("txtPassword0", password);
    run.tap("btnRegister");
    ASSERT_TRUE(run.untilState(GameState::CREATE_CHAR));
    player().gate.lock()->close();
    EXPECT_NE(readBox(), "no box");
    ASSERT_TRUE(run.untilLogin());
    login(name, password);
    EXPECT_TRUE(run.untilState(GameState::CREATE_CHAR));
}

TEST_F(Entry, NobodyLogsInTwiceByTypingOn) {
    start();
    write("txtAccount", "mei");
    write("txtPassword", "secret");
    run.press(Key::ENTER);
    ASSERT_TRUE(run.shows("WaittingFrame"));
    // Typing goes on while the login is under way. Neither the letters nor the second Enter may
    // start another one.
    run.type("Mei");
    run.press(Key::ENTER);
    createCommander("美美");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    EXPECT_FALSE(run.shows("txtContent"));
    breakGateLink();
    readBox();

    // Whoever hears of a mistake can write on.
    ASSERT_TRUE(run.untilLogin());
    // One letter too many for the account's password, so the server refuses it.
    write("txtPassword", "secrets");
    run.press(Key::ENTER);
    readBox();
    run.step(100);
    // Once the box is gone, the field that was written in has the focus again.
    EXPECT_EQ(run.stage()->focus(), run.find<InputField>("txtPassword"));
}

TEST_F(Entry, TheServerJudgesTheNameOfACommander) {
    // Added before the start, so that the name of this commander is taken when the new player asks
    // for it.
    run.server.addPlayer("first", "x").part<Commander>().character.name = "老兵";
    start();
    login("mei", "secret");
    ASSERT_TRUE(run.untilState(GameState::CREATE_CHAR));
    // Tries to create the commander and reads the line about it. If the client refuses by itself,
    // there is no waiting and the text is there at once.
    const auto information = [&] {
        run.tap("btnCreateChar");
        EXPECT_TRUE(run.until([&] { return !run.shows("WaittingFrame"); }));
        return run.text("txtInfomation");
    };
    EXPECT_EQ(information(), GameText::CHAR_CREATE_TEXT1);
    write("txtCharName", "老兵");
    EXPECT_EQ(information(), GameText::LOGIN_TEXT7);
    run.shoot("entry-name-taken");
    write("txtCharName", "老 兵");
    EXPECT_EQ(information(), GameText::LOGIN_TEXT6 + GameText::CHAR_CREATE_BLANK);
    // A code without a text of its own, sent by hand: the general text comes with the number
    // behind it.
    Send::sendMessage(MsgType::CREATE_CHAR_FAIL, 8);
    EXPECT_EQ(run.text("txtInfomation"), GameText::LOGIN_TEXT5 + "8");

    // The last tap meets a figure that is chosen already.
    run.tap("imgGirl");
    run.tap("imgBtnBoyUnSelect");
    run.step(400);
    run.tap("imgBoySelect");
    run.tap("imgGirl");
    run.tap("imgBtnBoyUnSelect");
    // Choosing a figure gives the focus to the name, so the player can write on.
    EXPECT_EQ(run.stage()->focus(), run.find("txtCharName"));
    write("txtCharName", "美美");
    run.tap("btnCreateChar");
    ASSERT_TRUE(run.untilState(GameState::MAIN));
    // The boy was chosen last, for which the server keeps a 1.
    EXPECT_EQ(player().part<Commander>().character.sexes, 1U);
}

}  // namespace
}  // namespace kv
