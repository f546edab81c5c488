/*
 * Runs the client's login against a PracticeServer in the same process, from the account through
 * the gate server to a character in the world. LoginManager handles the account and reports
 * LOGIN_SUCCESS; a GateManager that is already listening takes over from there and runs the
 * session managers it was given as factories. The fixture records message boxes, states and
 * timeouts, and turnUntil() keeps things going until the expected one arrives. The ping test and
 * the two about unreachable servers move the clock by hand instead.
 */
#include <gmock/gmock.h>

#include "core/GameText.h"
#include "core/Send.h"
#include "core/ServerTimeManager.h"
#include "net/NetMsg.h"
#include "player/CharManager.h"
#include "player/CharModel.h"
#include "player/ItemManager.h"
#include "player/TankInstanceModel.h"
#include "practice/PracticeServer.h"
#include "protocol/EconomyCodes.h"
#include "protocol/RewardMessages.h"
#include "shell/LoginModel.h"
#include "shell/session/GateManager.h"
#include "shell/session/LoginManager.h"
#include "shell/session/PingManager.h"
#include "support/FakeLink.h"
#include "support/TurnUntil.h"

namespace kv {
namespace {

using testing::ElementsAre;

/// A client that logs in with the practice server, over real links.
class Session : public testing::Test {
protected:
    // The server is a member and therefore already running here, so its port can be asked for. A
    // test that wants another address overwrites the model before it logs in.
    Session() {
        LoginModel& model = LoginModel::getInstance();
        model.serverIP = "127.0.0.1";
        model.serverPort = server.port(PracticeLink::Role::LOGIN);
        model.userName = "tester";
        model.passWord = "secret";
        heard += Send::getMessage(MsgType::MESSAGE_BOX,
                                  [this](const std::string& text) { boxes.push_back(text); });
        heard += Send::getMessage(MsgType::LOGIN_SUCCESS, [this] { ++successes; });
        heard += Send::getMessage(MsgType::CHANGE_GAME_STATE, [this](GameState next) { state = next; });
        heard += Send::getMessage(MsgType::LOGIN_CONNECT_OVER_TIME, [this] { ++timeouts; });
    }

    PracticeServer server;
    std::vector<std::string> boxes;
    int successes = 0, timeouts = 0;
    // Starts as GameState{}, so "state != GameState{}" in the tests means that some change of
    // state has arrived.
    GameState state{};
    // Declared last and so destroyed first, before the fields its handlers write to.
    Subscriptions heard;
};

TEST_F(Session, LeadsFromTheAccountToTheGateServer) {
    // Has to exist before the login, since LOGIN_SUCCESS is what sets it going.
    GateManager gate({[] { return std::make_shared<PingManager>(); }});
    LoginManager login;
    login.login(LoginManager::SERVER_LOGIN);
    // The second call comes while the first is still under way and must not start another:
    // successes stays at 1.
    login.login(LoginManager::SERVER_LOGIN);  // one attempt is enough
    ASSERT_TRUE(turnUntil([&] { return state != GameState{}; }));
    EXPECT_EQ(state, GameState::CREATE_CHAR);
    EXPECT_EQ(successes, 1);
    EXPECT_EQ(LoginModel::getInstance().accId, server.findPlayer("tester")->accountId);
    EXPECT_NE(ServerTimeManager::getInstance().serverUtcSecond(), 0U);
    EXPECT_THAT(boxes, ElementsAre());
}

TEST_F(Session, EntersTheWorldWithANewCharacterAndFindsItAgain) {
    Subscriptions entered;
    u32 refusal = 99;
    int worlds = 0;
    entered += Send::getMessage(MsgType::CREATE_CHAR_FAIL, [&](u32 reason) { refusal = reason; });
    entered += Send::getMessage(MsgType::REQ_CREATE_WORLD, [&] { ++worlds; });
    // Factories instead of finished managers, so the same list can serve both GateManagers below,
    // with new managers for each.
    const auto managers = SessionManagers{[] { return std::make_shared<ItemManager>(); },
                                          [] { return std::make_shared<CharManager>(); }};
    {
        GateManager gate(managers);
        LoginManager login;
        login.login(LoginManager::SERVER_LOGIN);
        ASSERT_TRUE(turnUntil([&] { return state == GameState::CREATE_CHAR; }));
        // A name with a space in it is refused, and the session survives that: the next request
        // goes over the same link.
        NetMsg::send(RequestCharCreate{.m_sexes = SEX_TYPE::SEX_WOMAN, .m_name = "a b"});
        ASSERT_TRUE(turnUntil([&] { return refusal == CharCreateFail::ERR_CHARNAME_INVALID; }));
        NetMsg::send(RequestCharCreate{.m_sexes = SEX_TYPE::SEX_WOMAN, .m_name = "先锋"});
        ASSERT_TRUE(turnUntil([&] { return worlds == 1; }));
        // The character exists by now, so this request must change nothing. The name checked after
        // entering is still the first one.
        NetMsg::send(RequestCharCreate{.m_sexes = SEX_TYPE::SEX_MAN, .m_name = "另一个"});  // too late
        NetMsg::send(WorldEnterMessage{.m_char_uuid = CharModel::getInstance().charUuid()});
        ASSERT_TRUE(turnUntil([&] { return state == GameState::MAIN; }));
        EXPECT_EQ(CharModel::getInstance().charName, "先锋");
        EXPECT_EQ(CharModel::getInstance().gold, 5000);
        EXPECT_EQ(TankInstanceModel::getInstance().getTankList().size(), 1U);
        // Ends the first session. The scope then takes both managers away, so the second login
        // starts with new ones and only the server remembers the player.
        gate.release();
    }
    GateManager gate(managers);
    LoginManager login;
    login.login(LoginManager::SERVER_LOGIN);
    // The state is still MAIN from the first session, so the wait can't end too early. CHAR_LIST
    // instead of CREATE_CHAR shows that the server knows the character.
    ASSERT_TRUE(turnUntil([&] { return state == GameState::CHAR_LIST; }));
    EXPECT_EQ(LoginModel::getInstance().arrCanLoginChar.at(0).m_basic.name, "先锋");
    gate.release();
}

TEST_F(Session, RefusalsSayWhyAndLeaveTheWayOpen) {
    struct Case {
        LoginFail answer;
        std::string text;
    };
    // One LoginManager for all attempts, since a refusal must leave it ready for the next login().
    // There is no GateManager, so a success ends with its message.
    LoginManager login;
    // A known reason has its own text. Maintenance adds the opening time: 1'709'629'623 is
    // 09:07:03 UTC on 5 March 2024, shown without the seconds. An unknown reason shows the
    // server's own words if there are any, else a general text. A reason without a text of its own
    // is named by its number, here 11.
    for (const Case& each :
         {Case{{.m_reason = AUTH_RESULT::AUTH_RESULT_NAME_PASSWORD_ERROR}, GameText::LF_TXT01},
          Case{{.m_reason = AUTH_RESULT::AUTH_RESULT_SVRFULL}, GameText::LF_TXT02},
          Case{{.m_reason = AUTH_RESULT::AUTH_RESULT_MAINTENANCE, .m_uOpenTime = 1'709'629'623},
               GameText::LF_TXT11 + "\n2024年03月05日 09时07分"},
          Case{{.m_reason = AUTH_RESULT::AUTH_RESULT_UNKNOWN, .m_errMsg = "closed for a party"},
               "closed for a party"},
          Case{{.m_reason = AUTH_RESULT::AUTH_RESULT_UNKNOWN}, GameText::LF_TXT05},
          Case{{.m_reason = AUTH_RESULT::AUTH_RESULT_BAN_IP}, "未处理的登录失败类型: 11"}}) {
        server.options().refusesLogin = each.answer;
        // Emptied before the login, so that the wait ends with the box of this attempt and not
        // with that of the one before.
        boxes.clear();
        login.login(LoginManager::SERVER_LOGIN);
        ASSERT_TRUE(turnUntil([&] { return !boxes.empty(); }));
        EXPECT_THAT(boxes, ElementsAre(each.text));
    }
    // The login refusal is taken back first, so that the box that follows can only come from the
    // version.
    server.options().refusesLogin.reset();
    server.options().refusesVersion = true;
    boxes.clear();
    login.login(LoginManager::SERVER_LOGIN);
    ASSERT_TRUE(turnUntil([&] { return !boxes.empty(); }));
    EXPECT_THAT(boxes, ElementsAre(GameText::LOGIN_TEXT2));

    server.options().refusesVersion = false;
    login.login(LoginManager::SERVER_LOGIN);
    // Exactly 1: none of the refused attempts has counted as a success.
    EXPECT_TRUE(turnUntil([&] { return successes == 1; }));
}

TEST_F(Session, AnAwardCodeIsAcceptedOrRefused) {
    std::string answers;
    heard += Send::getMessage(MsgType::REQUEST_ACT_AWARD_SUCCESS, [&] { answers += "yes "; });
    heard += Send::getMessage(MsgType::REQUEST_ACT_AWARD_FAIL, [&] { answers += "no "; });
    GateManager gate({});
    LoginManager login;
    login.login(LoginManager::SERVER_LOGIN);
    ASSERT_TRUE(turnUntil([&] { return state != GameState{}; }));
    // The server has a player to speak to only after the login, hence the wait above.
    const PracticePlayer& player = *server.players().front();
    player.tell(DrawAwardResult{.m_isOk = 0});
    player.tell(DrawAwardResult{.m_isOk = 0, .m_sysTip = 6});
    player.tell(DrawAwardResult{.m_isOk = 1});
    // Three results but only two messages: one of the two refusals is passed over in silence.
    EXPECT_TRUE(turnUntil([&] { return answers == "no yes "; })) << answers;
}

TEST(Ping, GoesOutEveryTenSecondsAndMeasuresTheLatest) {
    FakeLink link;
    PingManager ping;
    // The first ping goes out with the construction. This check also uses it up, otherwise the
    // next one would still find it.
    EXPECT_TRUE(link.sent<RequestPing>());
    clock().play(9900);
    EXPECT_FALSE(link.sent<RequestPing>());
    // Now at 10'100, just past the ten seconds.
    clock().play(200);
    EXPECT_TRUE(link.sent<RequestPing>());
    clock().play(300);
    link.tell(NotifyPingGateSvr{.m_recvTime = {5000, 7}, .m_time = 1'700'000'000});
    // The second ping left at about 10'000 and the answer comes at 10'400, so 400 is measured,
    // with some room for the grain of the clock. Counted from the first ping it would be over
    // 10'000.
    EXPECT_NEAR(CharModel::getInstance().ping, 400, 60);
    EXPECT_EQ(ServerTimeManager::getInstance().serverMillisecond(), 5000U);
}

TEST_F(Session, AServerThatKeepsSilentGetsThreeMoreTriesInAll) {
    LoginModel::getInstance().serverPort = 1;  // nobody is there
    LoginManager login;
    login.login(LoginManager::SERVER_LOGIN);
    // The first try and three more, each waiting TIME_NO_RESPONSE. The two steps stop 200 before
    // and 200 after the end of the fourth.
    clock().play(4 * ServerConnector::TIME_NO_RESPONSE - 200);
    EXPECT_EQ(timeouts, 0);
    clock().play(400);
    EXPECT_EQ(timeouts, 1);
    login.login(LoginManager::SERVER_LOGIN);
    // The three extra tries are used up for this LoginManager, so a new login() gets a single one.
    clock().play(ServerConnector::TIME_NO_RESPONSE + 200);
    EXPECT_EQ(timeouts, 2);
}

TEST_F(Session, AGateServerThatIsNotThereIsGivenUpWithABox) {
    LoginModel::getInstance().gateHost = "127.0.0.1";
    LoginModel::getInstance().gatePort = 1;
    const GateManager gate({});
    // Sent by hand in place of a LoginManager: the gate takes host and port from the LoginModel,
    // which must be filled before this.
    Send::sendMessage(MsgType::LOGIN_SUCCESS);
    clock().play(4 * ServerConnector::TIME_NO_RESPONSE - 200);
    EXPECT_THAT(boxes, ElementsAre());
    clock().play(400);
    EXPECT_THAT(boxes, ElementsAre(GameText::LOGIN_TEXT20));
}

}  // namespace
}  // namespace kv
