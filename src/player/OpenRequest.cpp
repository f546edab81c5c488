#include "player/OpenRequest.h"

#include <algorithm>
#include <map>

#include "core/GameText.h"
#include "core/Tip.h"
#include "net/Waiting.h"
#include "platform/motion/Clock.h"
#include "protocol/MessageType.h"

namespace kv {

/// All that are open on one link, the oldest first.
struct OpenRequest::Ledger {
    std::weak_ptr<CNetConnection> link;
    std::vector<std::shared_ptr<OpenRequest>> requests;
    std::map<u16, Subscription> answers;  ///< by their types

    bool isOfThisLink() const { return NetMsg::connect && link.lock() == NetMsg::connect; }

    /// Nothing answers what was asked on another link.
    void beginAnew() {
        link = NetMsg::connect;
        answers.clear();
        endAll();
    }
    /// They hear of it after those who read it.
    void listenTo(u16 type) {
        if (!answers[type].isActive()) answers[type] = NetMsg::after(type, [this, type] { hear(type); });
    }
    void hear(u16 type) const {
        const auto isFor = [type](const auto& request) {
            return !request->m_isAnswered &&
                   (type == MSG_SYSTEM_ERRORMESSAGE || std::ranges::count(request->m_answers, type) > 0);
        };
        const auto first = std::ranges::find_if(requests, isFor);
        if (first != requests.end()) std::shared_ptr(*first)->answer();
    }
};

OpenRequest::Ledger& OpenRequest::ledger() {
    static Ledger ledger;
    return ledger;
}

std::shared_ptr<OpenRequest> OpenRequest::send(const Packet& packet, std::initializer_list<u16> answers) {
    if (!NetMsg::send(packet)) {
        tellPlayer(GameText::SYS_1);
        return nullptr;
    }
    Ledger& all = ledger();
    if (!all.isOfThisLink()) all.beginAnew();
    all.listenTo(MSG_SYSTEM_ERRORMESSAGE);
    for (const u16 type : answers)
        all.listenTo(type);
    const auto request = all.requests.emplace_back(std::make_shared<OpenRequest>(packet, answers));
    request->m_timer = clock().after(Waiting::PATIENCE, [open = request.get()] { open->end(true); });
    return request;
}

std::shared_ptr<OpenRequest> OpenRequest::find(const Packet& packet) {
    const auto& requests = ledger().requests;
    const auto same = std::ranges::find_if(requests, [&packet](const auto& request) {
        return !request->m_isAnswered && request->m_packet == packet;
    });
    return ledger().isOfThisLink() && same != requests.end() ? *same : nullptr;
}

void OpenRequest::endAll() {
    for (const auto& request : std::vector(ledger().requests))
        request->end();
}

OpenRequest::OpenRequest(const Packet& packet, std::initializer_list<u16> answers)
    : m_packet(packet), m_answers(answers), m_begin(clock().now()) {}

bool OpenRequest::isOpen() const {
    return m_timer.isActive() && ledger().isOfThisLink();
}

i64 OpenRequest::patienceLeft() const {
    return m_begin + Waiting::PATIENCE - clock().now();
}

/// Who has noticed that he waits may just be about to tap again, and would pay a new price before he has seen
/// it.
void OpenRequest::answer() {
    constexpr i64 TO_LOOK = 300;
    m_isAnswered = true;
    if (clock().now() - m_begin <= Waiting::UNNOTICED) return end();
    if (isWaitingFor(wait)) answerArrived.send();
    m_timer = clock().after(TO_LOOK, [this] { end(); });
}

void OpenRequest::end(bool isSilent) {
    const auto self = shared_from_this();
    if (std::erase(ledger().requests, self) == 0) return;
    m_timer.end();
    if (!isSilent) endWaitFor(wait);  // else the wait tells of it by itself
    over.send(isSilent && ledger().isOfThisLink());
}

}  // namespace kv
