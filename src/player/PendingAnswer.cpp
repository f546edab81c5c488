#include "player/PendingAnswer.h"

#include "core/GameText.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/motion/Clock.h"
#include "protocol/MessageType.h"

namespace kv {

namespace {

/// Calls when one of them has come, or a refusal, after those who read it.
Subscriptions whenAnswered(std::initializer_list<u16> answers, const std::function<void()>& call) {
    Subscriptions all;
    all += NetMsg::after(MSG_SYSTEM_ERRORMESSAGE, call);  // the player reads why not
    for (const u16 type : answers)
        all += NetMsg::after(type, call);
    return all;
}

/// How long the rest goes on after the answer. Who has noticed that he waits may just be about to tap again,
/// and would pay a new price before he has seen it.
i64 restAfter(i64 begin) {
    constexpr i64 TO_LOOK = 300;
    return clock().now() - begin > Waiting::UNNOTICED ? TO_LOOK : 0;
}

bool sendOrTell(const Packet& request) {
    const bool isSent = NetMsg::send(request);
    if (!isSent) tellPlayer(GameText::SYS_1);
    return isSent;
}

}  // namespace

bool PendingAnswer::send(const Packet& request, std::initializer_list<u16> answers,
                         std::function<void()> then) {
    if (isPending() || !sendOrTell(request)) return false;
    m_then = std::move(then);
    m_link = NetMsg::connect;
    m_patience = clock().after(Waiting::PATIENCE, [this] {
        if (isOnSameLink()) tellPlayer(GameText::SYS_5);
        end();
    });
    m_answers = whenAnswered(answers, [this, begin = clock().now()] {
        const i64 rest = restAfter(begin);
        if (rest == 0) return end();
        m_patience = clock().after(rest, [this] { end(); });
    });
    for (const auto& button : m_resting)
        if (const auto shown = button.lock()) shown->setWaiting(true);
    return true;
}

void PendingAnswer::end() {
    m_patience.end();
    m_answers.endAll();
    for (const auto& button : m_resting)
        if (const auto shown = button.lock()) shown->setWaiting(false);
    if (const auto then = std::exchange(m_then, nullptr)) then();
}

void PendingAnswer::rest(const std::shared_ptr<Button>& button) {
    std::erase_if(m_resting, [&](const auto& one) { return one.expired() || one.lock() == button; });
    m_resting.push_back(button);
    button->setWaiting(isPending());
}

bool sendAndWait(const Packet& request, std::initializer_list<u16> answers, Waiting waiting) {
    // There is one wait at a time.
    static struct {
        Packet request;
        u32 number = 0;
        Subscriptions answers;
        Subscription rest;
    } last;
    if (isWaitingFor(last.number) && request == last.request) return false;
    if (!sendOrTell(request)) return false;
    last = {request, waitForAnswer(std::move(waiting)), {}, {}};
    last.answers = whenAnswered(answers, [begin = clock().now()] {
        const i64 rest = restAfter(begin);
        if (rest == 0) return endWaitFor(last.number);
        answerArrived.send();
        last.rest = clock().after(rest, [] { endWaitFor(last.number); });
    });
    return true;
}

}  // namespace kv
