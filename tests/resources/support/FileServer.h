#pragma once

#include <atomic>
#include <httplib.h>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <utility>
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

    /// By path, without the first slash.
    using Files = std::map<std::string, std::string>;
    Files files() const {
        const std::lock_guard lock(m_mutex);
        return m_files;
    }
    void serve(const std::string& path, std::string content) {
        const std::lock_guard lock(m_mutex);
        m_files[path] = std::move(content);
    }
    void serveOnly(Files files) {
        const std::lock_guard lock(m_mutex);
        m_files = std::move(files);
    }
    void withdraw(const std::string& path) {
        const std::lock_guard lock(m_mutex);
        m_files.erase(path);
    }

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
    /// A copy: it may still be on its way when nobody wants it any more, and the test goes on.
    std::shared_ptr<const std::string> noteAndFind(const httplib::Request& request) {
        const std::string path = request.path.substr(1), range = request.get_header_value("Range");
        const std::lock_guard lock(m_mutex);
        m_requests.push_back(path + (range.empty() ? "" : " " + range));
        const auto file = m_files.find(path);
        return file == m_files.end() ? nullptr : std::make_shared<const std::string>(file->second);
    }

    void answer(const httplib::Request& request, httplib::Response& response) {
        const auto content = noteAndFind(request);
        if (ignoresRanges) const_cast<httplib::Request&>(request).ranges.clear();
        if (!content) {
            response.status = 404;
            return;
        }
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
    mutable std::mutex m_mutex;  ///< for what follows
    Files m_files;
    std::vector<std::string> m_requests;
};

}  // namespace kv
