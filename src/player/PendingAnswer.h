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
    /// The same for a button that leads into a battle, which closes its window: it rests until it is clear
    /// that there is none.
    template <IsNetMessage Request>
    void askForBattle(const std::shared_ptr<Button>& button, const Request& request) {
        button->setEnabled(!ask(request, {}, [button] { button->setEnabled(true); }));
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
