/*
 * Owns the listeners, links and players, and connects them. A listener turns each new socket into
 * a link, which gets its first handlers and is then opened; when the link closes, it asks to be
 * forgotten. Players are added and looked up here, and are never removed while the server stands,
 * so references to them outlive the links.
 */
#include "practice/PracticeServer.h"

#include "platform/base/Turn.h"
#include "practice/Answers.h"

namespace kv {

namespace {
constexpr u32 FIRST_ACCOUNT_ID = 10001;
}  // namespace

// The opening time is counted from this call: milliseconds become seconds, and two hours are
// added.
std::vector<PracticeServer::Region> PracticeServer::practiceRegions() {
    using namespace AUTH_RESULT;
    constexpr i64 TWO_HOURS = 7200;
    return {
        {1, "黎明港"},
        {2, "铁砧山", true},
        {3, "满员要塞", false, LoginFail{.m_reason = AUTH_RESULT_SVRFULL}},
        {4, "维护船坞", false,
         LoginFail{.m_reason = AUTH_RESULT_MAINTENANCE,
                   .m_uOpenTime = u32(clock().date() / 1000 + TWO_HOURS)}},
        {5, "封存仓库", false, LoginFail{.m_reason = AUTH_RESULT_ACCOUNT_CLOSED}},
    };
}

PracticeServer::PracticeServer(const Options& options) : m_options(options), m_http(options.httpPort) {
    const auto listen = [this](PracticeLink::Role role, u16 port) {
        // Each role has one listener, which passes its role on to accept.
        m_listeners[role] = std::make_unique<TcpListener>(
            port, [this, role](auto socket) { accept(role, std::move(socket)); });
    };
    listen(PracticeLink::Role::LOGIN, options.loginPort);
    listen(PracticeLink::Role::GATE, options.gatePort);
    listen(PracticeLink::Role::CHAT, options.chatPort);
    answerHttp(*this);
}

void PracticeServer::accept(PracticeLink::Role role, std::unique_ptr<TcpSocket> socket) {
    // A shared copy, not a reference into the list: the link stays alive here even if it is
    // forgotten before open returns.
    const auto link = m_links.emplace_back(std::make_shared<PracticeLink>(*this, role, std::move(socket)));
    // The handlers have to be there before open lets the client speak, or its first message would
    // find nobody.
    answerStrangers(*link);
    link->open(m_options.cipher);
}

// A link that is no longer in the list is passed over, so a second call does no harm.
void PracticeServer::forget(const PracticeLink& link) {
    const auto place = std::ranges::find(m_links, &link, [](const auto& one) { return one.get(); });
    if (place == m_links.end()) return;
    keepForThisTurn(std::move(*place));  // it may be at work just now
    m_links.erase(place);
}

PracticePlayer& PracticeServer::addPlayer(const std::string& name, const std::string& password) {
    PracticePlayer& player = *m_players.emplace_back(std::make_unique<PracticePlayer>());
    player.name = name;
    player.password = password;
    // Counts on from the first number: the first player gets 10001, the second 10002. They stay
    // unique because nobody is removed.
    player.accountId = FIRST_ACCOUNT_ID + u32(m_players.size()) - 1;
    return player;
}

PracticePlayer* PracticeServer::findPlayer(const std::string& name) const {
    for (const auto& player : m_players)
        if (player->name == name) return player.get();
    return nullptr;
}

PracticePlayer* PracticeServer::findPlayer(u32 accountId) const {
    for (const auto& player : m_players)
        if (player->accountId == accountId) return player.get();
    return nullptr;
}

PracticePlayer* PracticeServer::findPlayer(u32 accountId, u32 session) const {
    PracticePlayer* player = findPlayer(accountId);
    // Session 0 belongs to players who haven't logged in, so it must never match.
    return player && session != 0 && player->session == session ? player : nullptr;
}

}  // namespace kv
