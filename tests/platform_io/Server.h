#pragma once

#include <atomic>
#include <httplib.h>
#include <string>
#include <sys/socket.h>
#include <thread>

#include "platform/io/Fetch.h"
#include "support/TurnUntil.h"

namespace kv {

/// A well-behaved HTTP server on loopback. It begins when its first address is asked for: by then, all its
/// routes stand.
class Server {
public:
    Server() {
        routes.set_keep_alive_max_count(1);  // its end waits for open connections
        m_port = routes.bind_to_any_port("127.0.0.1");
    }
    ~Server() {
        routes.stop();
        if (m_thread.joinable()) m_thread.join();
    }
    std::string address(const std::string& path) {
        if (!m_thread.joinable()) m_thread = std::thread([this] { routes.listen_after_bind(); });
        return "http://127.0.0.1:" + std::to_string(m_port) + path;
    }
    void serve(const std::string& path, std::string body) {
        routes.Get(path, [body = std::move(body)](const httplib::Request&, httplib::Response& response) {
            response.set_content(body, "application/octet-stream");
        });
    }

    httplib::Server routes;

private:
    int m_port;
    std::thread m_thread;
};

/// A server that sends exactly these bytes to everybody and then closes the connection, or keeps silent.
class RawServer {
public:
    enum class After { CLOSE, STALL };

    explicit RawServer(std::string answer, After after = After::CLOSE);
    ~RawServer();
    std::string address() const { return "http://127.0.0.1:" + std::to_string(m_port) + "/file"; }

private:
    void run();

    std::string m_answer;
    After m_after;
    int m_listener;
    int m_port;
    std::atomic<bool> m_closing = false;
    std::thread m_thread;
};

/// A whole fetch, with what its owner was told on the way.
struct Fetched {
    FetchResult result;
    std::vector<std::pair<i64, i64>> progress;  ///< loaded and total
};
Fetched fetchNow(FetchRequest request);

}  // namespace kv
