#pragma once

#include <functional>
#include <initializer_list>
#include <vector>

#include "net/NetMsg.h"
#include "net/Waiting.h"
#include "platform/display/Button.h"
#include "player/OpenRequest.h"

namespace kv {

// What costs something, or names a place in a list, is asked once: until the server has answered, a second
// tap must not ask again. The player sees that he waits, and is told when no answer comes. A refusal is an
// answer, too. Only what may happen twice goes out by `NetMsg::send`.

/// The button rests meanwhile, and all others stay free:
///
///     keep(m_frame->btnConfirm->on(EventType::TAP, [this] { buy(); }));
///     PendingAnswer::of<BuyGoodsMessage>().rest(m_frame->btnConfirm);
///     ...
///     PendingAnswer::of<BuyGoodsMessage>().ask(purchase, {MSG_BUY_GOODS_OK_NOTIFY, MSG_BUY_GOODS_REJECT});
class PendingAnswer {
public:
    /// The one for a class of requests, whoever asks: it outlives the windows, and so does the wait.
    template <IsNetMessage Request>
    static PendingAnswer& of() {
        static PendingAnswer pending;
        return pending;
    }

    PendingAnswer() = default;
    ~PendingAnswer();
    PendingAnswer(const PendingAnswer&) = delete;
    PendingAnswer& operator=(const PendingAnswer&) = delete;

    /// Sends a request, unless one waits already. `answers` are the types of the notices that end the wait;
    /// `then` is called when it is over, however it went. Where somebody else has asked for the same, this
    /// one only waits with him. False when nothing was sent.
    template <IsNetMessage Request>
    bool ask(const Request& request, std::initializer_list<u16> answers, std::function<void()> then = {}) {
        return send(buildPacket(request), answers, std::move(then));
    }
    /// For a button of its own. One that leads into a battle only names what comes instead: the battle closes
    /// its window.
    template <IsNetMessage Request>
    void askBy(const std::shared_ptr<Button>& button, const Request& request,
               std::initializer_list<u16> answers) {
        rest(button);
        ask(request, answers);
    }
    /// This button rests whenever an answer is awaited.
    void rest(const std::shared_ptr<Button>& button);
    bool isPending() const { return m_request && m_request->isOpen(); }
    /// It has been answered in another way.
    void end();

private:
    bool send(const Packet& request, std::initializer_list<u16> answers, std::function<void()> then);

    std::shared_ptr<OpenRequest> m_request;
    Subscription m_over;
    std::function<void()> m_then;
    std::vector<std::weak_ptr<Button>> m_resting;
};

/// Nothing can be touched meanwhile: for what follows a question or closes its window, for what changes the
/// things that can be chosen, and for a window that has nothing to show before the answer.
///
///     sendAndWait(RequestStoreEnable{.m_storeType = 2}, {MSG_NOTIFY_CHAR_OP_FLAG});
///
/// Who leaves the wait by the Back key and asks for the same again is only shown that he still waits. False
/// when nothing was sent.
bool sendAndWait(const Packet& request, std::initializer_list<u16> answers, Waiting waiting = {});
template <IsNetMessage Request>
bool sendAndWait(const Request& request, std::initializer_list<u16> answers, Waiting waiting = {}) {
    return sendAndWait(buildPacket(request), answers, std::move(waiting));
}

}  // namespace kv
