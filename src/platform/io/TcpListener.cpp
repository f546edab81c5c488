/*
 * Accepts connections on the loopback address and hands each to a callback as a ready TcpSocket.
 * The waiting accept holds the Door as well as the listener does, so destroying the listener just
 * closes the acceptor; the cancelled handler then finds it closed and lets the Door go.
 */
#include "platform/io/TcpListener.h"

#include "platform/base/Log.h"
#include "platform/io/TcpConnection.h"

namespace kv {

using asio::ip::tcp;

struct TcpListener::Door : std::enable_shared_from_this<Door> {
    tcp::acceptor acceptor{tcpContext()};
    Accept accept;

    void open(u16 port) {
        asio::error_code error;
        acceptor.open(tcp::v4(), error);
        acceptor.set_option(tcp::acceptor::reuse_address(true), error);
        acceptor.bind({asio::ip::address_v4::loopback(), port}, error);
        // A failed `open` shows here too, since an acceptor that isn't open can't be bound.
        if (!error) acceptor.listen(tcp::acceptor::max_listen_connections, error);
        if (!error) return acceptNext();
        logLine("Can't listen on port {}: {}", port, error.message());
        close();
    }

    void acceptNext() {
        acceptor.async_accept([self = shared_from_this()](asio::error_code error, tcp::socket stream) {
            if (!self->acceptor.is_open()) return;
            // Asked for before the error is looked at, so one failed connection doesn't end the
            // listening.
            self->acceptNext();
            if (error) return;
            auto connection = std::make_shared<TcpSocket::Connection>(std::move(stream));
            self->accept(std::unique_ptr<TcpSocket>(new TcpSocket(std::move(connection))));
        });
    }

    void close() {
        asio::error_code ignored;
        acceptor.close(ignored);
    }
};

TcpListener::TcpListener(u16 port, Accept accept) : m_door(std::make_shared<Door>()) {
    m_door->accept = std::move(accept);
    m_door->open(port);
}

TcpListener::~TcpListener() {
    m_door->close();
}

u16 TcpListener::port() const {
    asio::error_code notOpen;
    const auto place = m_door->acceptor.local_endpoint(notOpen);
    // The system is asked, so a listener opened on port 0 reports the port it was given.
    return notOpen ? 0 : place.port();
}

}  // namespace kv
