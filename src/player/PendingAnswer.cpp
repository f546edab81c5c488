#include "player/PendingAnswer.h"

#include "core/GameText.h"
#include "core/Tip.h"
#include "net/Waiting.h"
#include "platform/motion/Clock.h"
#include "protocol/MessageType.h"

namespace kv {

bool PendingAnswer::send(const Packet& request) {
    const bool isSent = NetMsg::send(request);
    if (!isSent) tellPlayer(GameText::SYS_1);
    return isSent;
}

bool PendingAnswer::wait(std::initializer_list<u16> answers, std::function<void()> then) {
    m_then = std::move(then);
    m_patience = clock().after(Waiting::PATIENCE, [this] { end(); });
    m_answers += NetMsg::after(MSG_SYSTEM_ERRORMESSAGE, [this] { end(); });  // the player reads why not
    for (const u16 type : answers)
        m_answers += NetMsg::after(type, [this] { end(); });
    return true;
}

void PendingAnswer::end() {
    m_patience.end();
    m_answers.endAll();
    if (const auto then = std::exchange(m_then, nullptr)) then();
}

}  // namespace kv
