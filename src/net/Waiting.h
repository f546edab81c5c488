#pragma once

#include <functional>
#include <string>

#include "net/NetMsg.h"

namespace kv {

/// What the player sees while an answer is awaited, and what follows when it doesn't come.
struct Waiting {
    // Milliseconds: until the server counts as silent, and until the player notices that he waits.
    static constexpr i64 PATIENCE = 10'000, UNNOTICED = 250;

    std::string text = {};              ///< beneath the turning wheel
    std::function<void()> giveUp = {};  ///< at once: ends what must not be answered any more
    std::function<void()> wayOn = {};   ///< after the player has read that the server is silent
    i64 patience = PATIENCE;            ///< less for who has waited before
};

/// Nothing can be touched until somebody sends COMMON_END_WAITTING, which the handler of the answer does. The
/// wait ends by itself, with a box that says why, when the server keeps silent; without a `wayOn` the screen
/// is then free again, and the player can ask once more. There is one wait at a time: the next takes its
/// place. Returns the number of this one.
u32 waitForAnswer(Waiting waiting = {});
/// The answer of a wait that goes on for a moment is there: whatever it shows must be seen.
inline Signal<> answerArrived;
/// Does that one go on?
bool isWaitingFor(u32 number);
/// Ends only that wait, if it goes on: the player may have left it, and wait for something else by now.
void endWaitFor(u32 number);

/// For the way into the game, where one notice after the other leads on, and who handles the last one ends
/// the wait. Everything else goes out by `sendAndWait` of `player/PendingAnswer.h`, which knows the answers.
///
///     sendUntilEnded(RequestCharCreate{.m_name = name}, {.text = GameText::CONTROL_TEXT230});
///     m_kept += NetMsg::on<CharCreateFail>([](const CharCreateFail& answer) {
///         Send::sendMessage(MsgType::COMMON_END_WAITTING);
///         ...
///
/// False when there is no link: the player is told, and nothing waits.
bool sendUntilEnded(const Packet& request, Waiting waiting = {});
template <IsNetMessage M>
bool sendUntilEnded(const M& request, Waiting waiting = {}) {
    return sendUntilEnded(buildPacket(request), std::move(waiting));
}

}  // namespace kv
