#pragma once

#define ASIO_STANDALONE
#include <array>
#include <asio.hpp>

#include "platform/io/TcpSocket.h"

namespace kv {

/// Where all TCP happens: on the game's own thread, in the clock's turns.
asio::io_context& tcpContext();

/// The part of a socket that may outlive it, until what was sent has gone out.
class TcpSocket::Connection : public std::enable_shared_from_this<Connection> {
public:
    explicit Connection(asio::ip::tcp::socket stream = asio::ip::tcp::socket(tcpContext()))
        : m_stream(std::move(stream)), m_resolver(tcpContext()) {}

    void connect(const std::string& host, u16 port);
    void begin();
    void send(std::span<const u8> bytes);
    /// Without an owner nothing is told any more.
    void leave();

    TcpSocket* m_owner = nullptr;
    bool m_isOpen = false;

private:
    void connectTo(const asio::ip::tcp::resolver::results_type& places);
    void readMore();
    void writeMore();
    void end(const std::string& why);
    void closeStream();

    asio::ip::tcp::socket m_stream;
    asio::ip::tcp::resolver m_resolver;
    std::array<u8, 16384> m_arrived;
    std::string m_trouble;      ///< why nothing can be written any more
    std::vector<u8> m_leaving;  ///< being written
    std::vector<u8> m_waiting;  ///< sent meanwhile
};

}  // namespace kv
