/*
 * Carries messages between one client's socket and the handlers of the features, and can imitate a
 * slow line on the way. Incoming bytes go through the framer, which cuts them into packets; each
 * passes arrive and then handle, where the options may drop or refuse it. Outgoing packets are
 * framed at once, queued, and written to the socket when arrive says so. Everything that waits
 * hangs on the link's subscriptions, so closing the link ends it.
 */
#include "practice/PracticeLink.h"

#include <array>
#include <random>

#include "platform/base/Log.h"
#include "practice/PracticeServer.h"

namespace kv {

PracticeLink::PracticeLink(PracticeServer& server, Role role, std::unique_ptr<TcpSocket> socket)
    : m_server(server), m_role(role), m_socket(std::move(socket)) {
    m_kept += m_socket->received.listen([this](std::span<const u8> bytes) { receive(bytes); });
    m_kept += m_socket->closed.listen([this](const std::string&) { close(); });
}

void PracticeLink::open(i8 cipher) {
    std::random_device random;
    std::array<u8, 16> key;
    for (u8& byte : key)
        byte = u8(random());
    m_socket->send(m_framer.open(cipher, key));
}

void PracticeLink::receive(std::span<const u8> bytes) {
    const auto self = shared_from_this();  // a handler may let the link go
    m_framer.receive(bytes);
    while (isOpen()) {
        const Framer::Received next = m_framer.next();
        if (next.kind == Framer::Received::NOTHING_YET) return;
        if (next.kind == Framer::Received::ERROR) {
            logLine("A client sent {}", next.error);
            return close();
        }
        // The packet is copied, as the call may run long after the framer has moved on.
        arrive(m_in, [this, packet = next.packet] { handle(packet); });
    }
}

// Hanging up goes before ignoring, and ignoring before refusing. An option that isn't set equals
// no type, so it catches nothing.
void PracticeLink::handle(const Packet& packet) {
    constexpr i32 TROUBLE_TIP = 1;
    const u16 type = packetType(packet);
    if (type == m_server.options().hangsUpAt) return close();
    if (type == m_server.options().ignores) return;
    const bool isRefused = m_server.options().refusesAll ? type != RequestPing::THIS_MSG_TYPE
                                                         : type == m_server.options().refuses;
    if (isRefused) return send(SystemErrorMessage{.m_ErrNo = TROUBLE_TIP});
    if (!m_handlers.handle(type, packetBody(packet))) logLine("Nobody answers message {}", type);
}

// With a delay of 100 and a jitter of 20 the way takes 80 to 120 milliseconds. If a message sent
// at 0 arrives at 120, one sent at 10 that drew 80 would come at 90, and is held back to 120 to
// keep the order.
void PracticeLink::arrive(Way& way, Clock::Call call) {
    const i64 delay = m_server.options().delay, jitter = m_server.options().jitter, now = clock().now();
    if (delay <= 0) return call();
    static std::minstd_rand random;
    const i64 varying =
        jitter > 0 ? static_cast<i64>(random() % static_cast<u32>(2 * jitter + 1)) - jitter : 0;
    // The first call in a millisecond draws the arrival, and the others of that moment share it.
    if (std::exchange(way.lastStart, now) != now)
        way.lastArrival = std::max(way.lastArrival, now + delay + varying);
    after(way.lastArrival - now, std::move(call));
}

// The low byte of the type goes first: 0x1234 becomes 0x34, 0x12.
void PracticeLink::send(u16 type) {
    Packet packet(PACKET_HEADER_BYTES);
    packet[0] = u8(type);
    packet[1] = u8(type >> 8);
    sendPacket(packet);
}

void PracticeLink::sendPacket(const Packet& packet) {
    const auto bytes = m_framer.frame(packet);
    if (!bytes) return logLine("Message {} with {} bytes is too long", packetType(packet), packet.size());
    // Arrivals keep the order of sending, so the call that comes due finds its own bytes at the
    // front.
    m_onItsWay.push_back(*bytes);
    arrive(m_out, [this] {
        m_socket->send(m_onItsWay.front());
        m_onItsWay.pop_front();
    });
}

void PracticeLink::close() {
    // Ends the waiting calls first. They would otherwise take from the queue that is emptied here.
    m_kept.endAll();
    for (const auto& bytes : std::exchange(m_onItsWay, {}))
        m_socket->send(bytes);
    m_socket->close();
    m_server.forget(*this);
}

}  // namespace kv
