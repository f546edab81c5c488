#pragma once

#include <functional>
#include <initializer_list>

#include "net/NetMsg.h"
#include "platform/display/Button.h"

namespace kv {

/// For what is asked, and mostly paid for, without an overlay: until the server has answered, a second tap
/// must not ask again. A refusal is an answer, too, and a silent server doesn't lock the button for ever.
class PendingAnswer {
public:
    PendingAnswer() = default;
    PendingAnswer(const PendingAnswer&) = delete;
    PendingAnswer& operator=(const PendingAnswer&) = delete;

    /// Sends a request, unless one waits already. `answers` are the types of the notices that end the wait;
    /// `then` is called when it is over, however it went. False when nothing was sent.
    ///
    ///     m_exchange.ask(RequestLuckyHand(), {MSG_NOTIFY_LUCKY_RESULT});
    template <IsNetMessage Request>
    bool ask(const Request& request, std::initializer_list<u16> answers, std::function<void()> then = {}) {
        return !isPending() && send(buildPacket(request)) && wait(answers, std::move(then));
    }
    /// The same for a button that rests meanwhile. One that leads into a battle needs no answer: the battle
    /// closes its window.
    template <IsNetMessage Request>
    void askBy(const std::shared_ptr<Button>& button, const Request& request,
               std::initializer_list<u16> answers = {}) {
        button->setEnabled(!ask(request, answers, [button] { button->setEnabled(true); }));
    }
    bool isPending() const { return m_patience.isActive(); }
    /// Nothing will answer any more.
    void end();

private:
    static bool send(const Packet& request);
    bool wait(std::initializer_list<u16> answers, std::function<void()> then);

    Subscription m_patience;
    Subscriptions m_answers;
    std::function<void()> m_then;
};

}  // namespace kv
