/*
 * Each wait ties an open request to a callback and to the buttons that rest meanwhile. A request
 * starts in `send`, stays pending while it is open, and finishes in `end`, called by the request's
 * `over` message or from outside. `sendAndWait` shares the same open requests but puts up a
 * general wait instead of resting buttons.
 */
#include "player/PendingAnswer.h"

#include "core/GameText.h"
#include "core/Tip.h"

namespace kv {

/// An answer that is still to come stays this one's, and nobody else's. Where none is known, nothing would
/// end the request.
PendingAnswer::~PendingAnswer() {
    m_over.end();
    if (m_request && m_request->hasNoAnswer()) m_request->end();
}

bool PendingAnswer::send(const Packet& request, std::initializer_list<u16> answers,
                         std::function<void()> then) {
    if (isPending()) return false;
    // The same request may be open already, asked elsewhere: then its end is listened for here
    // too, but the result is false.
    const auto known = OpenRequest::find(request);
    m_request = known ? known : OpenRequest::send(request, answers);
    if (!m_request) return false;
    m_then = std::move(then);
    m_over = m_request->over.listen([this](bool isSilent) {
        if (isSilent) tellPlayer(GameText::SYS_5);
        end();
    });
    for (const auto& button : m_resting)
        if (const auto shown = button.lock()) shown->setWaiting(true);
    return !known;
}

void PendingAnswer::end() {
    // The listener goes first, so that ending the request can't lead back into this method.
    m_over.end();
    if (const auto request = std::exchange(m_request, nullptr)) request->end();
    for (const auto& button : m_resting)
        if (const auto shown = button.lock()) shown->setWaiting(false);
    // The callback is taken out of the member before it runs, so it may ask again and store a new
    // one.
    if (const auto then = std::exchange(m_then, nullptr)) then();
}

void PendingAnswer::rest(const std::shared_ptr<Button>& button) {
    std::erase_if(m_resting, [&](const auto& one) { return one.expired() || one.lock() == button; });
    m_resting.push_back(button);
    button->setWaiting(isPending());
}

bool sendAndWait(const Packet& packet, std::initializer_list<u16> answers, Waiting waiting) {
    const auto known = OpenRequest::find(packet);
    const auto request = known ? known : OpenRequest::send(packet, answers);
    // A request whose wait was left gets a new one, but only with the patience that remains.
    if (request && !isWaitingFor(request->wait)) {
        waiting.patience = request->patienceLeft();
        request->wait = waitForAnswer(std::move(waiting));
    }
    return request && !known;
}

}  // namespace kv
