/*
 * Takes a connection from unknown to belonging to a player. On the login link a name and password
 * earn a session number and the ports of the gate and chat servers. The client then connects to
 * those and shows its account id and session, upon which the link is stored with the player and
 * `answerPlayer` takes over. The session number is thus what joins the three links, and each new
 * login replaces it.
 */
#include <algorithm>
#include <random>

#include "core/Language.h"
#include "practice/Answers.h"
#include "protocol/ChatMessages.h"

namespace kv {

namespace {

const std::string THIS_MACHINE = "127.0.0.1";

void answerVersion(PracticeLink& link) {
    link.on<RequestProtocolVersion>([&link] {
        if (link.server().options().refusesVersion) return link.send(VersionFail{});
        link.send(MSG_AUTH_VESION_OK);
    });
}

void answerPing(PracticeLink& link) {
    link.on<RequestPing>([&link] {
        const i64 now = clock().date();
        // The milliseconds are split into the low and the high 32 bits, in that order.
        // 1,700,000,000,000 becomes 3,487,918,080 and 395, with 1,700,000,000 as the seconds.
        link.send(NotifyPingGateSvr{.m_recvTime = {u32(now), u32(now >> 32)}, .m_time = u32(now / 1000)});
    });
}

/// Who doesn't know any region yet gets the first one.
const PracticeServer::Region& regionOf(const PracticeServer::Options& options, u32 id) {
    // `front()` requires that the options name at least one region.
    const auto region = std::ranges::find(options.regions, id, &PracticeServer::Region::id);
    return region == options.regions.end() ? options.regions.front() : *region;
}

// Both refusals come before the session is drawn, so a refused login leaves the player's earlier
// session as it was. Without a region id the search is for 0, which falls back to the first region
// unless one has that id.
void letIn(PracticeLink& link, PracticePlayer& player, u32 regionId = 0) {
    PracticeServer& server = link.server();
    if (server.options().refusesLogin) return link.send(*server.options().refusesLogin);
    const PracticeServer::Region& region = regionOf(server.options(), regionId);
    if (region.refusal) return link.send(*region.refusal);
    // Setting the lowest bit makes the number odd and so never 0: 8 becomes 9, and 0 becomes 1.
    player.session = std::random_device()() | 1;  // 0 is nobody's
    link.send(LoginOk{.m_sessionkey = player.session, .m_nAcctId = player.accountId, .m_token = "practice"});
    link.send(RegionServerList{.m_regions = {{.region_id = region.id,
                                              .region_name = region.name,
                                              .gate_realm = THIS_MACHINE,
                                              .gate_port = server.port(PracticeLink::Role::GATE),
                                              .comm_realm = THIS_MACHINE,
                                              .comm_port = server.port(PracticeLink::Role::CHAT)}}});
}

/// Who is not known yet has an account from the first login on. Only guests need no password.
void answerLogin(PracticeLink& link) {
    link.on<RequestAuthLogin>([&link](const RequestAuthLogin& request) {
        const bool isGuest = request.m_microclient == RequestAuthLogin::GUEST;
        PracticePlayer* player = link.server().findPlayer(request.m_name);
        if (!player) player = &link.server().addPlayer(request.m_name, request.m_passwd);
        // The password has to match, and it has to be empty for a guest and filled for others. A
        // guest who sends a password is turned away even if it matches.
        if (player->password != request.m_passwd || isGuest != request.m_passwd.empty())
            return link.send(LoginFail{.m_reason = AUTH_RESULT::AUTH_RESULT_NAME_PASSWORD_ERROR});
        letIn(link, *player, request.m_clientSid);
    });
    link.on<RequestCreateAcct>([&link](const RequestCreateAcct& request) {
        if (link.server().findPlayer(request.m_name))
            return link.send(
                LoginFail{.m_reason = AUTH_RESULT::AUTH_RESULT_UNKNOWN,  // the client shows the text as it is
                          .m_errMsg = _("该账号已被注册")});
        // This request's region isn't passed on, so a new account is let in to the default one.
        letIn(link, link.server().addPlayer(request.m_name, request.m_passwd));
    });
}

/// An account plays in one place: a new session ends the old one.
void answerGateSession(PracticeLink& link) {
    // The session is checked before anything of the player is touched: a wrong one ends this link
    // and leaves the one in use alone.
    link.on<RequestServerLogin>([&link](const RequestServerLogin& request) {
        const auto end = [](PracticeLink& session, i32 reason) {
            session.send(CloseSessionConfirm{.m_reason = u32(reason)});
            session.close();
        };
        PracticePlayer* player = link.server().findPlayer(request.m_nAcctId, request.m_session);
        if (!player) return end(link, AUTH_SESSION_RESULT::SR_WRONGSESSION);
        // The player holds the link weakly, so this is null if the earlier connection is already
        // gone.
        const auto before = player->gate.lock();
        // A repeated request on the same link must neither close it nor register the player's
        // handlers a second time.
        if (before.get() == &link) return;
        // The old link is told the reason before it closes, and both happen before `gate` points
        // to the new one.
        if (before) end(*before, AUTH_SESSION_RESULT::SR_ANOTHER_LOGIN);
        player->gate = link.weak_from_this();
        answerPlayer(link, *player);
    });
}

void answerChatSession(PracticeLink& link) {
    // Unlike at the gate, a wrong session gets an error but the link stays open, and an earlier
    // chat link is replaced without being closed.
    link.on<RequestServerLogin>([&link](const RequestServerLogin& request) {
        PracticePlayer* player = link.server().findPlayer(request.m_nAcctId, request.m_session);
        if (!player) return link.send(ChatErrorInfo{.m_errNo = ENUM_CHAT_ERROR::ECE_AUTH_INVALID_KEY});
        player->chat = link.weak_from_this();
        answerPlayer(link, *player);
    });
}

}  // namespace

// Sets up what a link answers before its player is known, which depends on its role: pings are
// answered at the gate alone, and the chat link starts with nothing but the session check.
void answerStrangers(PracticeLink& link) {
    switch (link.role()) {
        case PracticeLink::Role::LOGIN:
            answerVersion(link);
            answerLogin(link);
            break;
        case PracticeLink::Role::GATE:
            answerPing(link);
            answerVersion(link);
            answerGateSession(link);
            break;
        case PracticeLink::Role::CHAT: answerChatSession(link); break;
    }
}

}  // namespace kv
