#pragma once

#include <deque>
#include <memory>

#include "net/Framer.h"
#include "net/MessageHandlers.h"
#include "platform/io/TcpSocket.h"
#include "platform/motion/Clock.h"

namespace kv {

class PracticeServer;

/// The server's end of a link to one client.
class PracticeLink : public std::enable_shared_from_this<PracticeLink> {
public:
    enum class Role { LOGIN, GATE, CHAT };

    PracticeLink(PracticeServer& server, Role role, std::unique_ptr<TcpSocket> socket);
    /// Lets the client speak.
    void open(i8 cipher);

    PracticeServer& server() const { return m_server; }
    Role role() const { return m_role; }

    /// Answers a class of messages for as long as the link stands; see `MessageHandlers::on`.
    template <IsNetMessage M, class Handler>
    void on(Handler handler) {
        m_kept += m_handlers.on<M>(std::move(handler));
    }
    template <IsNetMessage M>
    void send(const M& message) {
        sendPacket(buildPacket(message));
    }
    void sendPacket(const Packet& packet);
    /// A message without a body, of a type without a class.
    void send(u16 type);

    /// Does something later, unless the link is gone by then.
    void after(i64 milliseconds, Clock::Call call) { m_kept += clock().after(milliseconds, std::move(call)); }
    void every(i64 milliseconds, Clock::Call call) { m_kept += clock().every(milliseconds, std::move(call)); }

    /// What was sent still arrives.
    void close();
    bool isOpen() const { return m_socket->isConnected(); }

private:
    struct Way {
        i64 lastStart = -1, lastArrival = 0;
    };
    /// Calls when what is on its way arrives: at once on a line without delay, never before what was sent
    /// earlier, and together with what was sent in the same moment.
    void arrive(Way& way, Clock::Call call);
    void receive(std::span<const u8> bytes);
    void handle(const Packet& packet);

    PracticeServer& m_server;
    Role m_role;
    std::unique_ptr<TcpSocket> m_socket;
    Framer m_framer;
    MessageHandlers m_handlers;
    Way m_in, m_out;
    std::deque<std::vector<u8>> m_onItsWay;  ///< to the client
    Subscriptions m_kept;
};

}  // namespace kv
