/*
 * Carries TCP traffic on the game's thread: handlers run only when the clock's turn polls the
 * shared context. A TcpSocket is the owner's handle and its Connection does the work, kept alive
 * by the handlers that are still pending. Closing clears the Connection's `m_owner`, and the
 * handlers check it before they report anything, so a socket may go while operations are under
 * way.
 */
#include "platform/io/TcpSocket.h"

#include "platform/io/TcpConnection.h"
#include "platform/motion/Clock.h"

namespace kv {

using asio::ip::tcp;

namespace {

/// Two programs in one process can answer each other for ever.
constexpr int MOST_EVENTS_IN_A_TURN = 1000;

/// A host that has vanished without a word is noticed within half a minute: it confirms neither what was sent
/// nor, when nothing was, that it is still there.
void noticeSilence(int stream) {
#ifdef TCP_USER_TIMEOUT
    // After 20 idle seconds a probe goes out, and another at 25; with no answer the user timeout
    // ends the connection at about 30, in place of a count of probes. Where the option isn't
    // defined, the function does nothing.
    const auto set = [stream](int level, int option, int value) {
        ::setsockopt(stream, level, option, &value, sizeof value);
    };
    set(IPPROTO_TCP, TCP_USER_TIMEOUT, 30'000);  // milliseconds
    set(IPPROTO_TCP, TCP_KEEPIDLE, 20);          // seconds
    set(IPPROTO_TCP, TCP_KEEPINTVL, 5);
    set(SOL_SOCKET, SO_KEEPALIVE, 1);
#endif
}

}  // namespace

asio::io_context& tcpContext() {
    struct Loop {
        asio::io_context context{1};
        // Without this guard the context would stop once no operation was pending, and later polls
        // would run nothing.
        asio::executor_work_guard<asio::io_context::executor_type> work = asio::make_work_guard(context);
        Subscription turn = clock().turn.listen([this] {
            for (int i = 0; i < MOST_EVENTS_IN_A_TURN && context.poll_one() > 0; ++i) {
            }
        });
    };
    // Never destroyed: sockets may live until the very end of the program, and need it.
    static Loop& loop = *new Loop;
    return loop.context;
}

void TcpSocket::Connection::connect(const std::string& host, u16 port) {
    asio::error_code isName;
    const auto address = asio::ip::make_address(host, isName);
    if (!isName) return connectTo(tcp::resolver::results_type::create({address, port}, host, ""));
    m_resolver.async_resolve(host, std::to_string(port),
                             [self = shared_from_this()](auto error, auto places) {
                                 if (!self->m_owner) return;
                                 if (error) return self->end(error.message());
                                 self->connectTo(places);
                             });
}

void TcpSocket::Connection::connectTo(const tcp::resolver::results_type& places) {
    asio::async_connect(m_stream, places, [self = shared_from_this()](auto error, const auto&) {
        if (!self->m_owner) return;
        if (error) return self->end(error.message());
        self->begin();
        self->m_owner->connected.send();
    });
}

void TcpSocket::Connection::begin() {
    asio::error_code ignored;
    m_stream.set_option(tcp::no_delay(true), ignored);  // messages are small, and a battle can't wait
    noticeSilence(m_stream.native_handle());
    m_isOpen = true;
    readMore();
}

void TcpSocket::Connection::readMore() {
    m_stream.async_read_some(asio::buffer(m_arrived), [self = shared_from_this()](auto error, auto count) {
        if (!self->m_owner) return;
        // At an orderly end the reason is `m_trouble`, which only a failed write sets.
        if (error) return self->end(error == asio::error::eof ? self->m_trouble : error.message());
        self->m_owner->received.send({self->m_arrived.data(), count});
        // A listener of `received` may have closed or destroyed the socket, so the owner is
        // checked again.
        if (self->m_owner) self->readMore();
    });
}

// Only one write runs at a time, and `m_leaving` must stay untouched until it is done. If A is
// being written when B and C are sent, both gather in `m_waiting` and leave together in the next
// write.
void TcpSocket::Connection::send(std::span<const u8> bytes) {
    m_waiting.insert(m_waiting.end(), bytes.begin(), bytes.end());
    if (m_leaving.empty()) writeMore();
}

void TcpSocket::Connection::writeMore() {
    m_leaving.clear();
    m_leaving.swap(m_waiting);
    if (m_leaving.empty()) {
        // The owner left while bytes were still going out; now that they are gone, the stream can
        // close.
        if (!m_owner) closeStream();
        return;
    }
    asio::async_write(m_stream, asio::buffer(m_leaving), [self = shared_from_this()](auto error, auto) {
        if (!error) return self->writeMore();
        self->m_trouble = error.message();  // reading ends too, after what had still arrived
    });
}

void TcpSocket::Connection::end(const std::string& why) {
    TcpSocket* owner = m_owner;
    // Leaving comes first, so that listeners of `closed` find the socket unconnected and may
    // connect it again or destroy it. Nothing of the owner is touched after the signal.
    leave();
    owner->closed.send(why);
}

void TcpSocket::Connection::leave() {
    m_owner = nullptr;
    m_isOpen = false;
    m_resolver.cancel();
    if (m_leaving.empty()) closeStream();
}

void TcpSocket::Connection::closeStream() {
    asio::error_code ignored;
    m_stream.close(ignored);
}

TcpSocket::TcpSocket() = default;

TcpSocket::TcpSocket(std::shared_ptr<Connection> accepted) : m_connection(std::move(accepted)) {
    m_connection->m_owner = this;
    m_connection->begin();
}

TcpSocket::~TcpSocket() {
    close();
}

void TcpSocket::connect(const std::string& host, u16 port) {
    close();
    // Each attempt gets a new Connection, so late handlers of an earlier one find no owner and
    // stay silent.
    m_connection = std::make_shared<Connection>();
    m_connection->m_owner = this;
    m_connection->connect(host, port);
}

void TcpSocket::send(std::span<const u8> bytes) {
    if (isConnected()) m_connection->send(bytes);
}

void TcpSocket::close() {
    if (m_connection) m_connection->leave();
    m_connection.reset();
}

bool TcpSocket::isConnected() const {
    return m_connection && m_connection->m_isOpen;
}

}  // namespace kv
