#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "platform/base/Signal.h"
#include "platform/base/Types.h"

namespace kv {

/// A TCP connection that never holds a frame up. What happens to it is told in the turns of the clock, never
/// inside a call.
class TcpSocket {
public:
    TcpSocket();
    ~TcpSocket();  ///< closes
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;

    /// Closes first, if need be. There is no limit to how long the other side may take.
    void connect(const std::string& host, u16 port);
    /// Bytes for a socket that isn't connected are lost.
    void send(std::span<const u8> bytes);
    /// What was sent still goes out. Nothing more is told.
    void close();

    bool isConnected() const;

    Signal<> connected;
    Signal<std::span<const u8>> received;
    /// The connection is over, or could not be made: why, for the log. Without a reason the other side has
    /// closed it in good order. What had arrived before was received before.
    Signal<const std::string&> closed;

    class Connection;

private:
    friend class TcpListener;
    explicit TcpSocket(std::shared_ptr<Connection> accepted);

    std::shared_ptr<Connection> m_connection;
};

}  // namespace kv
