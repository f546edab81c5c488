#pragma once

#include <initializer_list>
#include <memory>
#include <vector>

#include "net/NetMsg.h"

namespace kv {

/// A request whose answer matters, from the moment in which it goes out. It stays open until the answer has
/// come and could be looked at, or until the server counts as silent, whoever still waits for it.
///
/// The server answers one after the other. So a notice that several wait for is for the first of them, and a
/// refusal, which doesn't say of what, is for the first of all.
class OpenRequest : public std::enable_shared_from_this<OpenRequest> {
public:
    /// Null when it didn't go out: the player has been told.
    static std::shared_ptr<OpenRequest> send(const Packet& packet, std::initializer_list<u16> answers);
    /// The same one that has no answer yet.
    static std::shared_ptr<OpenRequest> find(const Packet& packet);
    /// The player has been led elsewhere: nobody waits there for what was asked here, and not all of it is
    /// answered any more.
    static void endAll();

    OpenRequest(const Packet& packet, std::initializer_list<u16> answers);
    bool isOpen() const;
    /// A refusal is all that can end it by itself.
    bool hasNoAnswer() const { return m_answers.empty(); }
    /// Milliseconds until the server counts as silent.
    i64 patienceLeft() const;
    void end() { end(false); }

    Signal<bool> over;  ///< did the server keep silent?
    u32 wait = 0;       ///< the number of the wait that goes with it, if there is one

private:
    struct Ledger;
    static Ledger& ledger();

    void answer();
    void end(bool isSilent);

    Packet m_packet;
    std::vector<u16> m_answers;
    bool m_isAnswered = false;
    i64 m_begin;
    Subscription m_timer;  ///< until it ends by itself
};

}  // namespace kv
