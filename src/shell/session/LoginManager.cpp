/*
 * Takes the account in LoginModel to the address of its gate server, over a short link to the
 * login server. Each connection starts with the client version; its approval sends the login or
 * registration, LoginOk brings the session key, and RegionServerList brings the gate and chat
 * addresses. The link is then closed and LOGIN_SUCCESS sent. One timer watches each wait in turn,
 * and close() ends timer, handlers and link together, whether the attempt succeeds, fails or is
 * replaced.
 */
#include "shell/session/LoginManager.h"

#include <algorithm>
#include <fmt/format.h>

#include "core/CLog.h"
#include "core/CTime.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "shell/LoginModel.h"
#include "shell/session/ClientVersion.h"

namespace kv {

namespace {

constexpr const char* LOGIN_MANAGER = "LoginManager";
constexpr i64 ANSWER_TIMEOUT = 10'000;

struct Failure {
    i32 reason;
    const std::string& text;
    const char* log;
};

/// What the player is told, and what the log.
std::pair<std::string, std::string> describe(const LoginFail& answer) {
    using namespace AUTH_RESULT;
    static const Failure FAILURES[] = {
        {AUTH_RESULT_NAME_PASSWORD_ERROR, GameText::LF_TXT01, "account or password fail"},
        {AUTH_RESULT_USER_ID_NO_EXIST, GameText::LF_TXT01, "account or password fail"},
        {AUTH_RESULT_SVRCONNECT, GameText::LF_TXT03, "AUTH_RESULT_SVRCONNECT"},
        {AUTH_RESULT_HTTPERROR, GameText::LF_TXT04, "AUTH_RESULT_HTTPERROR"},
        {AUTH_RESULT_SVRFULL, GameText::LF_TXT02, "AUTH_RESULT_SVRFULL"},
        {AUTH_RESULT_UNKNOWN, GameText::LF_TXT05, "AUTH_RESULT_UNKNOWN"},
        {AUTH_RESULT_ACCOUNT_CLOSED, GameText::LF_TXT07, "AUTH_RESULT_ACCOUNT_CLOSED"},
        {AUTH_RESULT_WALLOW_TIME, GameText::LF_TXT06, "AUTH_RESULT_WALLOW_TIME"},
        {AUTH_PEX_TOKEN_NONE, GameText::LF_TXT08, "AUTH_PEX_TOKEN_NONE"},
        {AUTH_PEX_TOKEN_TIMEOUT, GameText::LF_TXT10, "AUTH_PEX_TOKEN_TIMEOUT"},
        {AUTH_RESULT_FAILD, GameText::LF_TXT09, "AUTH_RESULT_FAILD"},
        {AUTH_RESULT_MAINTENANCE, GameText::LF_TXT11, "AUTH_RESULT_MAINTENANCE"},
    };
    const auto* known = std::ranges::find(FAILURES, answer.m_reason, &Failure::reason);
    // A reason outside the table still reaches the player and the log, with its number.
    if (known == std::end(FAILURES))
        return {GameText::LOGIN_UNKNOWN_REFUSAL + std::to_string(answer.m_reason),
                fmt::format("unhandle fail {}", answer.m_reason)};
    // The server's own words, if it sent any, win over the general text.
    if (answer.m_reason == AUTH_RESULT_UNKNOWN && !answer.m_errMsg.empty())
        return {answer.m_errMsg, known->log};
    if (answer.m_reason == AUTH_RESULT_MAINTENANCE)
        return {known->text + "\n" + CTime::utc2Date(answer.m_uOpenTime, GameText::TIME_TEXT8), known->log};
    return {known->text, known->log};
}

}  // namespace

LoginManager::LoginManager() : m_connector(CNetConnection::LOGIN_SERVER, "LoginSvr", LOGIN_MANAGER) {
    m_connector.address = [] {
        const LoginModel& model = LoginModel::getInstance();
        return std::pair(model.serverIP, model.serverPort);
    };
    m_connector.ready = [this] { onConnected(); };
    m_connector.givenUp = [this] {
        close();
        Send::sendMessage(MsgType::LOGIN_CONNECT_OVER_TIME);
    };
    // Called when the link ends from the other side. A close() from here doesn't raise it, so
    // fail() isn't entered a second time.
    m_connector.lost = [this] { fail(GameText::SYS_1); };
}

// m_attempt serves to recognise a repeated call and to keep the type; the requests read LoginModel
// again when they are sent.
void LoginManager::login(Type type) {
    const LoginModel& model = LoginModel::getInstance();
    const Attempt attempt{type, model.userName, model.passWord, model.serverIP, model.serverPort};
    // The same data while the link is open or being made is ignored. After a failure the link is
    // closed, so the same data starts afresh.
    if (m_connector.isOpen() && attempt == m_attempt) return;
    close();
    m_attempt = attempt;
    // Repeats are counted anew for each attempt; the connector's own tries are not.
    m_repeats = 0;
    m_connector.connect();
}

void LoginManager::onConnected() {
    m_handlers.endAll();
    m_handlers += NetMsg::registMessage(MSG_AUTH_VESION_OK, [this] { request(); });
    m_handlers += NetMsg::on<VersionFail>([this] { fail(GameText::LOGIN_TEXT2); });
    m_handlers += NetMsg::on<LoginOk>([this](const LoginOk& answer) { onLoginOk(answer); });
    m_handlers += NetMsg::on<LoginFail>([this](const LoginFail& answer) {
        const auto [text, log] = describe(answer);
        CLog::log(log, LOGIN_MANAGER);
        fail(text);
    });
    m_handlers +=
        NetMsg::registMessage(MSG_AUTH_SESSION_REQUESTREJECT, [this] { fail(GameText::LOGIN_TEXT3); });
    m_handlers +=
        NetMsg::on<RegionServerList>([this](const RegionServerList& answer) { onServerList(answer); });
    NetMsg::send(clientVersion());
    expectAnswer();
}

void LoginManager::expectAnswer() {
    // Takes the place of the timer before it, so each awaited answer gets its own ten seconds.
    m_answerTimeout = clock().after(ANSWER_TIMEOUT, [this] { fail(GameText::LOGIN_TEXT4); });
}

void LoginManager::request() {
    if (std::get<Type>(m_attempt) == SERVER_REGIST) {
        requestAccount();
        return expectAnswer();  // the account may exist already: the player decides whether to try again
    }
    requestLogin();
    // A silent login is sent again over a fresh link while m_repeats goes 1, 2, 3; the fourth
    // silence makes it 4, above MAX_RECONNECT_TIME, and fails. Silence before the version is
    // approved or after LoginOk isn't repeated, since those waits use expectAnswer().
    m_answerTimeout = clock().after(ANSWER_TIMEOUT, [this] {
        if (++m_repeats > ServerConnector::MAX_RECONNECT_TIME) return fail(GameText::LOGIN_TEXT4);
        close();
        m_connector.connect();
    });
}

void LoginManager::requestLogin() {
    const LoginModel& model = LoginModel::getInstance();
    NetMsg::send(RequestAuthLogin{.m_microclient = model.isGuestLogin ? RequestAuthLogin::GUEST : u8(0),
                                  .m_name = model.userName,
                                  .m_passwd = model.passWord,
                                  .m_time = model.timeStamp,
                                  .m_channel = model.cpNum,
                                  .m_clientOS = model.chName,
                                  .m_clientSid = u32(model.regionId)});
}

void LoginManager::requestAccount() {
    const LoginModel& model = LoginModel::getInstance();
    NetMsg::send(RequestCreateAcct{.m_name = model.userName,
                                   .m_passwd = model.passWord,
                                   .m_time = model.timeStamp,
                                   .m_clientOS = model.chName,
                                   .m_channel = model.cpNum});
}

void LoginManager::onLoginOk(const LoginOk& answer) {
    // This also replaces the repeating timer from request(): once a login is accepted, it isn't
    // sent again.
    expectAnswer();  // the region's servers are still to come
    LoginModel& model = LoginModel::getInstance();
    model.sessionKey = answer.m_sessionkey;
    model.platToken = answer.m_token;
    model.accId = answer.m_nAcctId;
}

void LoginManager::onServerList(const RegionServerList& answer) {
    // Without a region there is no gate server to go to. Of several, only the first is used.
    if (answer.m_regions.empty()) return fail(GameText::LOGIN_TEXT18);
    const REGION_INFO& region = answer.m_regions.front();
    LoginModel& model = LoginModel::getInstance();
    model.gateHost = region.gate_realm;
    model.gatePort = region.gate_port;
    model.regionId = i32(region.region_id);
    model.chatHost = region.comm_realm;
    model.chatPort = region.comm_port;
    close();
    // Sent last: GateManager connects on this message and reads gateHost and gatePort from the
    // model, which must be filled by then.
    Send::sendMessage(MsgType::LOGIN_SUCCESS);
}

// The link is closed before the player reads the text, so that login() with the same data isn't
// taken for a repeat.
void LoginManager::fail(const std::string& text) {
    close();
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    Send::sendMessage(MsgType::MESSAGE_BOX, text);
}

void LoginManager::close() {
    m_answerTimeout.end();
    m_handlers.endAll();
    m_connector.close();
}

}  // namespace kv
