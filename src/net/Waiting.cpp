#include "net/Waiting.h"

#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/motion/Clock.h"

namespace kv {

namespace {

/// The one wait that there can be: its timer, and what ends it early.
Subscriptions& theWait() {
    static Subscriptions wait;
    return wait;
}

void stopWaiting() {
    theWait().endAll();
}

void tellSilence(const Waiting& waiting) {
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    if (waiting.giveUp) waiting.giveUp();
    Send::sendMessage(MsgType::CALL_BACK_MESSAGE_BOX, {GameText::SYS_5, waiting.wayOn});
}

}  // namespace

void waitForAnswer(Waiting waiting) {
    stopWaiting();
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING, waiting.text);
    theWait() += clock().after(Waiting::PATIENCE, [waiting = std::move(waiting)] { tellSilence(waiting); });
    theWait() += Send::getMessage(MsgType::COMMON_END_WAITTING, stopWaiting);
    theWait() += Send::getMessage(MsgType::COMMOM_KEYDOWN_BACK, stopWaiting);  // the overlay goes, too
}

bool sendAndWait(const Packet& request, Waiting waiting) {
    const bool isSent = NetMsg::send(request);
    if (isSent)
        waitForAnswer(std::move(waiting));
    else
        tellPlayer(GameText::SYS_1);
    return isSent;
}

}  // namespace kv
