#pragma once

#include <functional>
#include <memory>

#include "platform/io/TcpSocket.h"

namespace kv {

/// Takes connections from programs on this machine, in the turns of the clock.
class TcpListener {
public:
    using Accept = std::function<void(std::unique_ptr<TcpSocket>)>;

    /// Port 0 is any free one.
    TcpListener(u16 port, Accept accept);
    ~TcpListener();
    TcpListener(const TcpListener&) = delete;
    TcpListener& operator=(const TcpListener&) = delete;

    /// 0 when the port could not be had.
    u16 port() const;

private:
    struct Door;
    std::shared_ptr<Door> m_door;
};

}  // namespace kv
