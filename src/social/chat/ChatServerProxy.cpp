#include "social/chat/ChatServerProxy.h"

#include <fmt/format.h>

#include "core/CLog.h"
#include "core/GameText.h"
#include "core/Language.h"
#include "core/Send.h"
#include "protocol/LoginMessages.h"
#include "protocol/ProgressCodes.h"
#include "shell/LoginModel.h"
#include "shell/console/ConsoleModel.h"

namespace kv {

namespace {

constexpr const char* CLASS_NAME = "ChatServerProxy";
constexpr i32 SECONDS_BETWEEN_LINES = 10;

void tip(const std::string& text) {
    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_CHAT, text);
}

}  // namespace

ChatServerProxy::ChatServerProxy() {
    m_handlers += m_link.on<ChatMessage>([](const ChatMessage& message) { onLine(message.m_contents); });
    m_handlers += m_link.on<ChatErrorInfo>(onError);
    m_handlers += m_link.on<SystemBulletinNotify>(onBulletin);
}

void ChatServerProxy::connect(const std::string& host, i32 port, u32 sessionKey) {
    m_link.connect(host, u16(port), [this, sessionKey] {
        m_link.send(
            RequestServerLogin{.m_session = sessionKey, .m_nAcctId = LoginModel::getInstance().accId});
    });
}

void ChatServerProxy::onLine(const ChatContents& line) {
    if (line.channel == CHAT_CHANNEL::CHANNEL_GM)
        ConsoleModel::getInstance().appendText("【GM】" + line.sender + "：" + line.content);
}

void ChatServerProxy::onError(const ChatErrorInfo& error) {
    using namespace ENUM_CHAT_ERROR;
    switch (error.m_errNo) {
        case ECE_AUTH_OK: return;
        case ECE_AUTH_INVALID_KEY: return CLog::log("认证session错误", CLASS_NAME);
        case ECE_AUTH_NO_PLAYER: return CLog::log("认证的玩家未登录", CLASS_NAME);
        case ECE_PRIVATE_NO_PLAYER: return tip(GameText::SYS_2);
        case ECE_BEEN_BLOCKED: return tip(GameText::SYS_4);
        case ECE_NORMAL_CHANNEL_LIMIT:
            return tip(fill(GameText::CHAT_9, {{GameText::WILDCARD_NUM_1, SECONDS_BETWEEN_LINES}}));
        case ECE_BAN_CHAT: return tip(GameText::SYS_3);
        default:
            CLog::log(fmt::format("聊天错误描述:{}\n错误号:{}", error.m_errDesc, error.m_errNo), CLASS_NAME);
    }
}

void ChatServerProxy::onBulletin(const SystemBulletinNotify& bulletin) {
    if (bulletin.m_nPos & BULLETIN_POSITION::BPT_CENTER)
        Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_UI, bulletin.m_szContent);
    if (bulletin.m_nPos & BULLETIN_POSITION::BPT_ROLL)
        Send::sendMessage(MsgType::SHOW_SCROLL_BULLETIN, bulletin.m_szContent);
}

}  // namespace kv
