/*
 * Takes what the chat server sends over a link of its own and hands each message to the part of
 * the game that deals with it. Lines pass the camp check and the clean-up of their text before
 * they enter ChatModel, errors become tips or log entries, and a bulletin may go to several places
 * at once. connect opens the link and logs in; the handlers are registered before that, in the
 * constructor.
 */
#include "social/chat/ChatServerProxy.h"

#include <fmt/format.h>

#include "battle/model/BattleModel.h"
#include "core/CLog.h"
#include "core/CStringUtility.h"
#include "core/GameText.h"
#include "core/OthersWords.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "match/RoomModel.h"
#include "player/CharModel.h"
#include "protocol/LoginMessages.h"
#include "protocol/MatchMessages.h"
#include "protocol/ProgressCodes.h"
#include "shell/LoginModel.h"
#include "shell/console/ConsoleModel.h"
#include "social/chat/ChatTool.h"

namespace kv {

namespace {

constexpr const char* CHAT_SERVER_PROXY = "ChatServerProxy";

void tip(const std::string& text) {
    Send::sendMessage(MsgType::SHOW_SYSTEM_TIP_ON_CHAT, text);
}

/// Lines for one camp reach everybody in the battle or room. The other camp's are not for us.
bool isFromOtherCamp(const ChatContents& line) {
    // Only the two camp channels are compared, each by its own model; lines of other channels
    // pass.
    const u32 sender = line.senderGid.lowpart, self = CharModel::getInstance().charOid;
    if (line.channel == CHAT_CHANNEL::CHANNEL_SCENE_CAMP) {
        const BattleModel& battle = BattleModel::getInstance();
        return battle.getPlayerCampType(sender) != battle.getPlayerCampType(self);
    }
    if (line.channel == CHAT_CHANNEL::CHANNEL_ROOM_CAMP) {
        const RoomModel& room = RoomModel::getInstance();
        return room.getPlayerCampType(sender) != room.getPlayerCampType(self);
    }
    return false;
}

/// Players' games send each "<" as markup: what is cut is the line as it was written.
std::string plainLine(const std::string& content) {
    // Unescaping first makes "&lt;" count as one character and keeps a cut from falling inside it.
    // Escaping comes last, so a bare "<" in the message is shown as text, too.
    return CHtml::replaceLessThan(OthersWords::line(CStringUtility::replaceAll(content, "&lt;", "<")));
}

}  // namespace

ChatServerProxy::ChatServerProxy() {
    m_current = this;
    // The lambda captures nothing, so onLine has to stay static. What it needs comes from the
    // message and the shared models.
    m_handlers += m_link.on<ChatMessage>([](const ChatMessage& message) { onLine(message.m_contents); });
    m_handlers += m_link.on<ChatErrorInfo>(onError);
    m_handlers += m_link.on<SystemBulletinNotify>(onBulletin);
    m_handlers += m_link.on<NotifyHaveAnswer>([] { CLog::log("此功能尚未开发"); });
    m_handlers += m_link.on<SyncPvpPairInfo>([] {});  // nobody shows how many wait for a battle
}

void ChatServerProxy::connect(const std::string& host, i32 port, u32 sessionKey) {
    // The login is sent from the callback, once there is a connection to carry it. The key is
    // copied into it, as the callback may outlive this call. The port has to fit into 16 bits.
    m_link.connect(host, u16(port), [this, sessionKey] {
        m_link.send(
            RequestServerLogin{.m_session = sessionKey, .m_nAcctId = LoginModel::getInstance().accId});
    });
}

void ChatServerProxy::onLine(const ChatContents& line) {
    // These lines go to the console as they are, neither cut nor escaped, and don't enter the
    // chat.
    if (line.channel == CHAT_CHANNEL::CHANNEL_GM)
        return ConsoleModel::getInstance().appendText("【GM】" + line.sender + "：" + line.content);
    if (isFromOtherCamp(line)) return;
    // Number and time are left out, as appendChat sets them. Names stay plain text and only the
    // content is markup, so whoever puts a name into markup has to escape it.
    ChatModel::getInstance().appendChat({
        .channel = line.channel,
        .charOid = line.senderGid.lowpart,
        .charUuid = line.senderUuid,
        .roleName = OthersWords::line(line.sender),
        .content = plainLine(line.content),
        .senderVipLvl = line.senderVipLvl,
        .receiverName = OthersWords::line(line.receiver),
        .receivererUuid = line.receiverUuid,
        .receiverOid = line.receiverOid,
        .receivererVipLvl = line.receiverVipLvl,
    });
}

void ChatServerProxy::onError(const ChatErrorInfo& error) {
    using namespace ENUM_CHAT_ERROR;
    switch (error.m_errNo) {
        case ECE_AUTH_OK: return;
        case ECE_AUTH_INVALID_KEY: return CLog::log("认证session错误", CHAT_SERVER_PROXY);
        case ECE_AUTH_NO_PLAYER: return CLog::log("认证的玩家未登录", CHAT_SERVER_PROXY);
        case ECE_PRIVATE_NO_PLAYER: return tip(GameText::SYS_2);
        case ECE_BEEN_BLOCKED: return tip(GameText::SYS_4);
        // The server applies the limit for world lines as well. The player reads the same words as
        // when ChatOpenProxy::send holds a line back.
        case ECE_NORMAL_CHANNEL_LIMIT:
            return tip(
                fill(GameText::CHAT_9, {{GameText::WILDCARD_NUM_1, ChatTool::MIN_NORMAL_CHANNEL_INTERVAL}}));
        case ECE_BAN_CHAT: return tip(GameText::SYS_3);
        default:
            CLog::log(fmt::format("聊天错误描述:{}\n错误号:{}", error.m_errDesc, error.m_errNo),
                      CHAT_SERVER_PROXY);
    }
}

void ChatServerProxy::onBulletin(const SystemBulletinNotify& bulletin) {
    // The position is a set of bits, each tested by itself: with those for centre and roll set,
    // the text appears in both places. With none of the four set, nothing happens.
    if (bulletin.m_nPos & BULLETIN_POSITION::BPT_CENTER) tellPlayer(bulletin.m_szContent);
    // Chat content is markup, so the text is escaped here and for the guild. The other two places
    // get it unchanged.
    if (bulletin.m_nPos & BULLETIN_POSITION::BPT_CHAT)
        ChatModel::getInstance().appendSystemChat(CHtml::replaceLessThan(bulletin.m_szContent));
    // ChatModel::listOf has no case for this channel, so the line stands only among all lines.
    if (bulletin.m_nPos & BULLETIN_POSITION::BPT_GUILD)
        ChatModel::getInstance().appendChat({.channel = CHAT_CHANNEL::CHANNEL_GUILD,
                                             .content = CHtml::replaceLessThan(bulletin.m_szContent)});
    if (bulletin.m_nPos & BULLETIN_POSITION::BPT_ROLL)
        Send::sendMessage(MsgType::SHOW_SCROLL_BULLETIN, bulletin.m_szContent);
}

}  // namespace kv
