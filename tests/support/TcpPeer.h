#pragma once

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <span>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// The other end of a connection, played byte by byte: what comes over the socket is what the test says. It
/// waits for the one thing it is asked for, and gives up after a minute.
class TcpPeer {
public:
    explicit TcpPeer(int backlog = 8) : m_listener(::socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof place;
        auto* address = reinterpret_cast<sockaddr*>(&place);
        if (::bind(m_listener, address, length) != 0 || ::listen(m_listener, backlog) != 0 ||
            ::getsockname(m_listener, address, &length) != 0)
            throw std::runtime_error("no port on loopback");
        m_port = ntohs(place.sin_port);
    }
    ~TcpPeer() {
        close();
        stopListening();
    }
    TcpPeer(const TcpPeer&) = delete;
    TcpPeer& operator=(const TcpPeer&) = delete;

    u16 port() const { return m_port; }

    /// The next one who connects; the last one is let go.
    void accept() {
        close();
        const timeval patience{.tv_sec = 60, .tv_usec = 0};
        ::setsockopt(m_listener, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        m_stream = ::accept(m_listener, nullptr, nullptr);
        if (m_stream < 0) throw std::runtime_error("nobody has connected");
        ::setsockopt(m_stream, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        const int atOnce = 1;
        ::setsockopt(m_stream, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
    }
    void send(std::span<const u8> bytes) { ::send(m_stream, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    std::vector<u8> receive(std::size_t count) {
        std::vector<u8> bytes(count);
        if (::recv(m_stream, bytes.data(), count, MSG_WAITALL) != ssize_t(count))
            throw std::runtime_error("fewer bytes came than expected");
        return bytes;
    }
    /// Whether the other side has closed, with nothing left to receive.
    bool isAtEnd() {
        u8 byte;
        return ::recv(m_stream, &byte, 1, 0) == 0;
    }

    void close() {
        if (m_stream >= 0) ::close(m_stream);
        m_stream = -1;
    }
    /// Breaks the connection instead of closing it.
    void reset() {
        const linger atOnce{.l_onoff = 1, .l_linger = 0};
        ::setsockopt(m_stream, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
        close();
    }
    /// From now on connections are refused.
    void stopListening() {
        if (m_listener >= 0) ::close(m_listener);
        m_listener = -1;
    }

private:
    int m_listener;
    int m_stream = -1;
    u16 m_port = 0;
};

}  // namespace kv
