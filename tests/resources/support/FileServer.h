#pragma once

#include <atomic>
#include <httplib.h>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// A resource server on loopback whose line can be cut, and which remembers what it was asked for.
class FileServer {
public:
    FileServer() {
        m_http.set_keep_alive_max_count(1);  // its end waits for open connections
        m_http.new_task_queue = [] { return new httplib::ThreadPool(1); };
        m_http.Get(".*", [this](const auto& request, auto& response) { answer(request, response); });
        m_port = m_http.bind_to_any_port("127.0.0.1");
        m_thread = std::thread([this] { m_http.listen_after_bind(); });
        while (!m_http.is_running())
            std::this_thread::yield();
    }
    ~FileServer() {
        m_http.stop();
        m_thread.join();
    }

    std::string address() const { return "http://127.0.0.1:" + std::to_string(m_port) + "/"; }

    /// By path, without the first slash. Not to be changed while somebody loads.
    std::map<std::string, std::string> files;
    /// After so many bytes all connections break, and new ones find nobody.
    std::atomic<i64> bytesLeft = UNLIMITED;
    static constexpr i64 UNLIMITED = i64{1} << 40;
    /// Simple servers always send the whole file.
    std::atomic<bool> ignoresRanges = false;
    /// Some don't tell how long a file is.
    std::atomic<bool> hidesLengths = false;
    /// The paths that were asked for since the last call, with their ranges.
    std::vector<std::string> takeRequests() {
        // One is answered after the other: after this one, also those of a process that was killed.
        httplib::Client("127.0.0.1", m_port).Get("/");
        const std::lock_guard lock(m_mutex);
        auto requests = std::exchange(m_requests, {});
        requests.pop_back();
        return requests;
    }

private:
    void answer(const httplib::Request& request, httplib::Response& response) {
        const std::string path = request.path.substr(1);
        {
            const std::lock_guard lock(m_mutex);
            const auto range = request.get_header_value("Range");
            m_requests.push_back(path + (range.empty() ? "" : " " + range));
        }
        if (ignoresRanges) const_cast<httplib::Request&>(request).ranges.clear();
        const auto file = files.find(path);
        if (file == files.end()) {
            response.status = 404;
            return;
        }
        // A copy: it may still be on its way when nobody wants it any more, and the test goes on.
        const auto content = std::make_shared<const std::string>(file->second);
        if (hidesLengths)
            return response.set_chunked_content_provider("application/octet-stream",
                                                         [content](std::size_t, httplib::DataSink& sink) {
                                                             sink.write(content->data(), content->size());
                                                             sink.done();
                                                             return true;
                                                         });
        response.set_content_provider(
            content->size(), "application/octet-stream",
            [this, content](std::size_t offset, std::size_t length, httplib::DataSink& sink) {
                const i64 wanted = static_cast<i64>(std::min<std::size_t>(length, 16'000));
                const i64 sent = std::min(wanted, std::max<i64>(bytesLeft.fetch_sub(wanted), 0));
                return sent > 0 && sink.write(content->data() + offset, static_cast<std::size_t>(sent)) &&
                       sent == wanted;
            });
    }

    httplib::Server m_http;
    int m_port = 0;
    std::thread m_thread;
    std::mutex m_mutex;
    std::vector<std::string> m_requests;
};

}  // namespace kv
