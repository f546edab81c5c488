/*
 * Runs an HTTP server on this machine's own address, with threads of its own, and brings its
 * requests together with the single-threaded rest of the program. A request is tried as a script
 * first, then as a file, and ends as 404 when neither has an answer. A script is queued as a task,
 * and the thread of its request sleeps until a turn of the clock has run it; files are read
 * directly on the request's thread. One mutex guards the folders, the scripts, the queue and the
 * last file. The end closes the queue, runs what is left in it, and then stops and joins the
 * thread.
 */
#include "practice/PracticeHttp.h"

#include <charconv>
#include <deque>
#include <future>
#include <httplib.h>
#include <mutex>
#include <thread>

#include "platform/base/Log.h"
#include "platform/io/Files.h"
#include "platform/motion/Clock.h"

namespace kv {

/// The requests arrive on threads of their own. They read files there, but wait for a turn of the clock with
/// all that touches the rest of the program.
struct PracticeHttp::Server {
    httplib::Server http;
    int port = -1;
    std::thread thread;
    Subscription turn = clock().turn.listen([this] { runScripts(); });

    std::mutex mutex;  ///< for what follows
    std::map<std::string, std::string> folders;
    std::map<std::string, Script> scripts;
    // Each task hands its result, or an exception, to the future on which the thread of its
    // request waits.
    std::deque<std::packaged_task<std::optional<std::string>()>> waiting;
    bool isClosing = false;

    /// Large files are asked for in many ranges: the last one stays.
    struct File {
        std::string path;
        // Compared at each request: a file written anew with another time is read again.
        std::optional<i64> time;
        // Shared with the responses still being sent, so that another file can take its place here
        // without pulling the bytes from under them.
        std::shared_ptr<const std::string> content;
    } lastFile;

    void answer(const httplib::Request& request, httplib::Response& response) {
        // A script that returns nothing falls through to the files, so both may be tried for one
        // path.
        if (auto page = runScript(request)) {
            // Looked at before the page is moved away in the next line.
            const bool isPage = page->starts_with("<!doctype html>");
            response.set_content(std::move(*page), isPage ? "text/html" : "application/octet-stream");
        } else if (const auto file = readServedFile(request.path)) {
            // The lambda holds the content until the response is done. The library asks for the
            // pieces, also those of a range, by offset and length.
            response.set_content_provider(
                file->size(), "application/octet-stream",
                [file](std::size_t from, std::size_t length, httplib::DataSink& sink) {
                    return sink.write(file->data() + from, length);
                });
        } else {
            response.status = 404;
        }
    }

    std::optional<std::string> runScript(const httplib::Request& request) {
        std::future<std::optional<std::string>> result;
        {
            const std::lock_guard lock(mutex);
            const auto place = scripts.find(request.path);
            // Once closing has begun nothing may be queued any more: no turn would come to run it,
            // and its thread would wait for ever.
            if (place == scripts.end() || isClosing) return std::nullopt;
            // A field that is given twice keeps one value, as the map has one place for each name.
            const Fields fields(request.params.begin(), request.params.end());
            // Works on copies of the script and the fields, so the path may get another script
            // while this one waits.
            waiting.emplace_back([script = place->second, fields] { return script(fields); });
            result = waiting.back().get_future();
        }
        // Waits without the mutex. runScripts needs it to fetch the task, and would otherwise
        // stand still together with this thread.
        return result.get();
    }

    void runScripts() {
        std::unique_lock lock(mutex);
        // Takes the whole queue and lets the mutex go before running it. Scripts may then call
        // serve themselves, and requests that come meanwhile wait for the next turn.
        auto now = std::exchange(waiting, {});
        lock.unlock();
        for (auto& script : now)
            script();
    }

    std::shared_ptr<const std::string> readServedFile(const std::string& path) {
        const std::lock_guard lock(mutex);
        // Backwards through the sorted map, a longer path comes before its own beginning: "/a/b/"
        // is tried before "/a/". A folder without the file passes the search on to the next.
        for (auto folder = folders.rbegin(); folder != folders.rend(); ++folder) {
            if (!path.starts_with(folder->first)) continue;
            const auto place = pathInside(folder->second, path.substr(folder->first.size()));
            const auto time = place ? fileTime(*place) : std::nullopt;
            if (!time) continue;
            // The ranges of one download share a single read this way. The mutex stays locked
            // while a file is read, so other requests wait for it.
            if (lastFile.path == *place && lastFile.time == time) return lastFile.content;
            auto content = readFile(*place);
            if (!content) continue;
            lastFile = {*place, time, std::make_shared<const std::string>(std::move(*content))};
            return lastFile.content;
        }
        return nullptr;
    }
};

PracticeHttp::PracticeHttp(u16 port) : m_server(std::make_unique<Server>()) {
    auto& http = m_server->http;
    const auto answer = [server = m_server.get()](const auto& request, auto& response) {
        server->answer(request, response);
    };
    http.Get(".*", answer);
    http.Post(".*", answer);
    http.set_keep_alive_max_count(1);  // its end waits for open connections
    // Otherwise a second server shares the port, and players get answers of both.
    http.set_socket_options([](socket_t socket) {
        constexpr int YES = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &YES, sizeof YES);
    });
    // Without a wish the system picks the port; with one, failure leaves it at -1.
    if (port == 0)
        m_server->port = http.bind_to_any_port("127.0.0.1");
    else if (http.bind_to_port("127.0.0.1", port))
        m_server->port = port;
    // The object can still be used without a port: folders and scripts are kept, but no thread is
    // started and nobody can ask.
    if (m_server->port < 0)
        logLine("Can't listen for HTTP on port {}", port);
    else
        m_server->thread = std::thread([&http] { http.listen_after_bind(); });
    // Its end would wait for ever for a server that has not begun yet.
    while (m_server->thread.joinable() && !http.is_running())
        std::this_thread::yield();
}

// The order matters. With isClosing set under the mutex no task can join the queue, so one last
// runScripts frees every thread that still waits for a script. Only then can the server stop and
// its thread be joined.
PracticeHttp::~PracticeHttp() {
    {
        const std::lock_guard lock(m_server->mutex);
        m_server->isClosing = true;
    }
    m_server->runScripts();
    if (!m_server->thread.joinable()) return;
    m_server->http.stop();
    m_server->thread.join();
}

u16 PracticeHttp::port() const {
    return u16(std::max(m_server->port, 0));
}

std::string PracticeHttp::address(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(port()) + path;
}

// The path is compared as plain text with the beginning of a request. A second folder for the same
// path replaces the first.
void PracticeHttp::serveFolder(const std::string& path, const std::string& folder) {
    const std::lock_guard lock(m_server->mutex);
    m_server->folders[path] = folder;
}

void PracticeHttp::serve(const std::string& path, Script script) {
    const std::lock_guard lock(m_server->mutex);
    m_server->scripts[path] = std::move(script);
}

// Reads digits from the start of the field: "12ab" gives 12. "abc", "-1", an empty field or a
// number too large for 32 bits leave `otherwise` as it was.
u32 numberIn(const PracticeHttp::Fields& fields, const std::string& name, u32 otherwise) {
    if (const auto field = fields.find(name); field != fields.end())
        std::from_chars(field->second.data(), field->second.data() + field->second.size(), otherwise);
    return otherwise;
}

}  // namespace kv
