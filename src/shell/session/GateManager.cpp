/*
 * Waits for LOGIN_SUCCESS, links to the gate server that LoginModel names by then, and handles its
 * messages until the session ends. Once the link is up, the client version goes out, its approval
 * triggers the server login, and the reply to that opens the character list or character creation.
 * From there the handlers pass server notices on as messages and model values. A failure or loss
 * goes through GameTool::clearModelAndDisconnect(), which releases this object, before the player
 * is told.
 */
#include "shell/session/GateManager.h"

#include <fmt/format.h>

#include "core/GameDefine.h"
#include "core/GameText.h"
#include "core/Send.h"
#include "core/SystemTipTool.h"
#include "net/NetMsg.h"
#include "platform/motion/Clock.h"
#include "player/CharModel.h"
#include "protocol/CharMessages.h"
#include "protocol/QuestMessages.h"
#include "shell/GameTool.h"
#include "shell/LoginModel.h"
#include "shell/ShellNeeds.h"
#include "shell/session/ClientVersion.h"

namespace kv {

GateManager::GateManager(SessionManagers managers)
    : m_connector(CNetConnection::GATE_SERVER, "gateSvr", "GateManager"),
      m_makeManagers(std::move(managers)) {
    m_connector.address = [] {
        const LoginModel& model = LoginModel::getInstance();
        return std::pair(model.gateHost, model.gatePort);
    };
    m_connector.ready = [this] { onConnected(); };
    m_connector.givenUp = [this] { fail(GameText::LOGIN_TEXT20); };
    m_connector.lost = [this] { endSession(GameText::SYS_1); };
    m_login = Send::getMessage(MsgType::LOGIN_SUCCESS, [this] { m_connector.connect(); });
}

// The login subscription ends first, so a later LOGIN_SUCCESS can't connect a released session.
// Closing the connector doesn't call `lost`, so this doesn't lead back into endSession().
void GateManager::release() {
    m_login.end();
    m_answerTimeout.end();
    for (const auto& manager : m_managers)
        manager->release();
    m_managers.clear();
    m_handlers.endAll();
    m_connector.close();
}

void GateManager::onConnected() {
    // The feature managers and handlers are in place before the version is sent, so that no answer
    // arrives unheard. A maker may return null, which is skipped.
    for (const auto& make : m_makeManagers)
        if (auto manager = make()) m_managers.push_back(std::move(manager));
    handleEntry();
    handleNotices();
    NetMsg::send(clientVersion());
    // One limit covers the whole way to the character list or creation, whose notices end it: if
    // the version is approved after 4 of the 10 seconds, 6 are left for the login.
    m_answerTimeout =
        clock().after(ServerConnector::TIME_NO_RESPONSE, [this] { fail(GameText::LOGIN_TEXT20); });
}

void GateManager::handleEntry() {
    m_handlers += NetMsg::registMessage(MSG_AUTH_VESION_OK, [] {
        const LoginModel& model = LoginModel::getInstance();
        NetMsg::send(RequestServerLogin{.m_session = model.sessionKey, .m_nAcctId = model.accId});
    });
    m_handlers += NetMsg::on<VersionFail>([this] { fail(GameText::LOGIN_TEXT2); });
    m_handlers += NetMsg::on<NotifyCharList>([this](const NotifyCharList& notice) {
        m_answerTimeout.end();
        LoginModel::getInstance().arrCanLoginChar = notice.m_list;
        Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::CHAR_LIST);
    });
    m_handlers += NetMsg::on<NotifyCreateNewChar>([this] {
        m_answerTimeout.end();
        Send::sendMessage(MsgType::CHANGE_GAME_STATE, GameState::CREATE_CHAR);
    });
    m_handlers += NetMsg::on<CharCreateOk>(
        [](const CharCreateOk& answer) { CharModel::getInstance().setCharUuid(answer.m_charUuid); });
    m_handlers += NetMsg::on<CharCreateFail>(
        [](const CharCreateFail& answer) { Send::sendMessage(MsgType::CREATE_CHAR_FAIL, answer.m_reason); });
    m_handlers += NetMsg::on<CharPickApprovedMessage>(
        [](const CharPickApprovedMessage& answer) { GameTool::pickCharAndLogin(answer.m_charUuid); });
    m_handlers += NetMsg::on<WorldEnterConfirm>(
        [](const WorldEnterConfirm& answer) { CharModel::getInstance().charOid = answer.m_account_oid; });
    // The loading screen would wait for ever.
    m_handlers += NetMsg::on<WorldEnterRejected>([this] { endSession(GameText::LOGIN_TEXT3); });
    m_handlers += NetMsg::on<WorldEnterTrackConfirm>([] { Send::sendMessage(MsgType::ENTER_WORLD_TRACK); });
}

void GateManager::handleNotices() {
    m_handlers += NetMsg::on<SystemErrorMessage>([](const SystemErrorMessage& notice) {
        SystemTipTool::showSystemTip(notice.m_ErrNo, notice.m_errParamVec);
    });
    m_handlers += NetMsg::on<DrawAwardResult>([](const DrawAwardResult& answer) {
        if (answer.m_isOk == 1) return Send::sendMessage(MsgType::REQUEST_ACT_AWARD_SUCCESS);
        // A refusal is announced only together with a tip; with m_sysTip at 0 nothing is sent.
        if (answer.m_sysTip == 0) return;
        SystemTipTool::showSystemTip(i32(answer.m_sysTip));
        Send::sendMessage(MsgType::REQUEST_ACT_AWARD_FAIL);
    });
    m_handlers += NetMsg::on<NotifyGuideProgress>(
        [](const NotifyGuideProgress& notice) { shellNeeds().guideHandle(notice.m_guideId); });
    m_handlers += NetMsg::on<CloseSessionConfirm>([this](const CloseSessionConfirm& notice) {
        endSession(notice.m_reason == AUTH_SESSION_RESULT::SR_ANOTHER_LOGIN
                       ? GameText::SYS_6
                       : fmt::format("disconnect:{}", notice.m_reason));
    });
}

// Runs inside this session's own handlers, so after the disconnect it uses only `why` and static
// calls: release() has emptied the members by then.
void GateManager::endSession(const std::string& why) {
    GameDefine::isChatNeedReconnect = false;
    GameTool::clearModelAndDisconnect();  // this session is released in here
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    Send::sendMessage(MsgType::DISCONNECT_GATE, why);
}

// Ends an entry that didn't get through: no link, a refused version or no answer in time. Unlike
// endSession() it shows a plain message box and leaves isChatNeedReconnect alone.
void GateManager::fail(const std::string& text) {
    GameTool::clearModelAndDisconnect();
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    Send::sendMessage(MsgType::MESSAGE_BOX, text);
}

}  // namespace kv
