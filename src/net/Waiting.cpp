#include "net/Waiting.h"

#include "core/GameText.h"
#include "core/MessageBoxes.h"
#include "core/Send.h"
#include "core/Tip.h"
#include "platform/motion/Clock.h"

namespace kv {

namespace {

/// The one wait that there can be.
struct Wait {
    u32 number = 0;  ///< of the latest
    bool isOn = false;
    Subscriptions ends;  ///< its timer, and what ends it early
};

Wait& theWait() {
    static Wait wait;
    return wait;
}

void stopWaiting() {
    theWait().isOn = false;
    theWait().ends.endAll();
}

void tellSilence(const Waiting& waiting) {
    Send::sendMessage(MsgType::COMMON_END_WAITTING);
    if (waiting.giveUp) waiting.giveUp();
    Send::sendMessage(MsgType::CALL_BACK_MESSAGE_BOX, {GameText::SYS_5, waiting.wayOn});
}

}  // namespace

u32 waitForAnswer(Waiting waiting) {
    stopWaiting();
    Send::sendMessage(MsgType::COMMON_BEGIN_WAITTING, waiting.text);
    Wait& wait = theWait();
    wait.isOn = true;
    wait.ends += Send::getMessage(MsgType::COMMON_END_WAITTING, stopWaiting);
    // The overlay goes, too. Who can't go on without the answer still needs the way on.
    if (!waiting.wayOn) wait.ends += Send::getMessage(MsgType::COMMOM_KEYDOWN_BACK, stopWaiting);
    const i64 patience = waiting.patience;
    wait.ends += clock().after(patience, [waiting = std::move(waiting)] { tellSilence(waiting); });
    return ++wait.number;
}

bool isWaitingFor(u32 number) {
    return theWait().isOn && theWait().number == number;
}

void endWaitFor(u32 number) {
    if (isWaitingFor(number)) Send::sendMessage(MsgType::COMMON_END_WAITTING);
}

bool sendUntilEnded(const Packet& request, Waiting waiting) {
    const bool isSent = NetMsg::send(request);
    if (isSent)
        waitForAnswer(std::move(waiting));
    else
        tellPlayer(GameText::SYS_1);
    return isSent;
}

}  // namespace kv
