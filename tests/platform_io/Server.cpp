/*
 * Implements the raw loopback server and the fetch that waits for its end. The constructor listens
 * before it starts the thread, so a client may connect at once; run() then serves one client after
 * another until the destructor wakes it.
 */
#include "platform_io/Server.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <unistd.h>

namespace kv {

RawServer::RawServer(std::string answer, After after) : m_answer(std::move(answer)), m_after(after) {
    m_listener = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof place;
    ::bind(m_listener, reinterpret_cast<sockaddr*>(&place), length);
    ::listen(m_listener, 8);
    ::getsockname(m_listener, reinterpret_cast<sockaddr*>(&place), &length);
    // The port was left at 0, so the system chose a free one, which is read back here.
    m_port = ntohs(place.sin_port);
    m_thread = std::thread([this] { run(); });
}

RawServer::~RawServer() {
    // Set before the shutdown that wakes accept(), so that run() sees it and leaves its loop. The
    // listener is closed only after the join, while nobody uses it.
    m_closing = true;
    ::shutdown(m_listener, SHUT_RDWR);
    m_thread.join();
    ::close(m_listener);
}

void RawServer::run() {
    std::vector<int> silent;
    while (true) {
        const int client = ::accept(m_listener, nullptr, nullptr);
        if (client < 0 || m_closing) break;
        char request[4096];
        // Takes the request in first, since closing with unread bytes can reset the connection and
        // lose the answer.
        if (::recv(client, request, sizeof request, 0) <= 0) {
            ::close(client);
            continue;
        }
        ::send(client, m_answer.data(), m_answer.size(), MSG_NOSIGNAL);
        if (m_after == After::STALL)
            silent.push_back(client);
        else
            ::close(client);
    }
    for (const int client : silent)
        ::close(client);
}

Fetched fetchNow(FetchRequest request) {
    Fetched fetched;
    bool isOver = false;
    auto fetching = fetch(
        std::move(request),
        [&](FetchResult result) {
            fetched.result = std::move(result);
            isOver = true;
        },
        [&](const FetchProgress& progress) {
            fetched.progress.emplace_back(progress.loaded, progress.total);
        });
    EXPECT_FALSE(isOver) << "reported inside the call that asked";
    EXPECT_TRUE(turnUntil([&] { return isOver; }));
    return fetched;
}

}  // namespace kv
