/*
 * Fetches web addresses through libcurl and local paths from disk, without blocking on the
 * network. `fetch` only queues a `Transfer`; once a turn the `Fetcher` drops what has ended,
 * starts what waits, lets libcurl move bytes and then tells the owners. Bytes from either source
 * pass through `Transfer::receive`, which applies range and length limit. Two flags steer the
 * course: `isOver` says that the result is settled, `alive` that the owner still wants to hear of
 * it. A transfer stays in the list until `alive` is false.
 */
#include "platform/io/Fetch.h"

#include <algorithm>
#include <cstdlib>
#include <curl/curl.h>
#include <fmt/format.h>
#include <memory>

#include "platform/io/Device.h"
#include "platform/io/Files.h"
#include "platform/motion/Clock.h"

namespace kv {

namespace {
constexpr std::size_t TRANSFERS_AT_ONCE = 6;
constexpr long REDIRECTS = 5;
constexpr long CONNECT_SECONDS = 20;
constexpr long READ_AT_ONCE = 256 << 10;
constexpr const char* WEB_ONLY = "http,https";

/// What the player's system says about proxies holds, but none of them reaches this very machine.
const char* withoutProxy() {
    // libcurl takes this option in place of the environment's list, so that list has to be carried
    // along: "intranet" becomes "intranet," and the three local names. The upper-case variable is
    // read only if the lower-case one is unset.
    static const std::string hosts = [] {
        const char* set = std::getenv("no_proxy");
        if (!set) set = std::getenv("NO_PROXY");
        return (set && *set ? std::string(set) + "," : "") + "localhost,127.0.0.1,::1";
    }();
    return hosts.c_str();
}

/// One fetch under way. Knows nothing of the network: what arrives is handed to `receive`.
struct Transfer : Subscription::Life {
    FetchRequest request;
    std::function<void(FetchResult)> atEnd;
    std::function<void(const FetchProgress&)> atProgress;

    FetchResult result;
    // Expected size of the body; 0 while unknown.
    i64 total = 0;
    i64 toSkip = 0;  ///< bytes in front of the asked range, from a server that sends the whole file
    // When the fetch was started or last brought bytes of the body; `exchange` measures patience
    // from here.
    i64 lastNews = 0;
    // Length of the body at the last progress report.
    std::size_t reported = 0;
    bool isOver = false;

    /// False when no more is wanted.
    bool receive(std::string_view bytes) {
        // Say bytes 100 to 199 are asked for and the whole file comes in pieces of 60. The first
        // piece is skipped, the second loses 40 and leaves 20, the third makes it 80. Of the
        // fourth, 20 fit; the range is full and the answer is false, which stops the transfer.
        const auto skipped = std::min<i64>(toSkip, static_cast<i64>(bytes.size()));
        toSkip -= skipped;
        bytes.remove_prefix(static_cast<std::size_t>(skipped));
        const i64 room = mostBytes() - static_cast<i64>(result.body.size());
        if (static_cast<i64>(bytes.size()) <= room) {
            result.body += bytes;
            return true;
        }
        result.body += bytes.substr(0, static_cast<std::size_t>(room));
        isOver = true;
        if (mostBytes() == request.longest)
            result.error = fmt::format("longer than {} bytes", request.longest);
        return false;
    }
    i64 mostBytes() const {
        // Both ends of a range count: 100 to 199 are 100 bytes. A range that ends before it begins
        // gives 0, and no range gets past `longest`.
        const i64 asked = request.range ? request.range->last - request.range->first + 1 : request.longest;
        return std::clamp<i64>(asked, 0, request.longest);
    }

    void report() {
        // Silent turns cause no report. An empty file gets one at its end, as its body never
        // grows. After success the total is set to what was loaded, so the last report is complete
        // even if the server told no size.
        const bool isNews = result.body.size() > reported;
        const bool isEmptyFile = isOver && result && reported == 0;
        if (!atProgress || !(isNews || isEmptyFile)) return;
        reported = result.body.size();
        const auto loaded = static_cast<i64>(reported);
        atProgress({loaded, isOver && result ? loaded : total, result.body});
    }
};

/// The part of a transfer that libcurl drives.
class WebTransfer {
public:
    WebTransfer(std::shared_ptr<Transfer> transfer, const std::string& address, CURLM* multi)
        : m_transfer(std::move(transfer)), m_multi(multi), m_easy(curl_easy_init()) {
        // libcurl copies the strings given here, except the error buffer and the header list,
        // which are therefore members and must outlive the handle. It also keeps `this`, for
        // `write` and for `exchange`, so the object must stay where it is. With
        // `CURLOPT_FAILONERROR`, a status of 400 or more ends as an error.
        const FetchRequest& request = m_transfer->request;
        set(CURLOPT_URL, address.c_str());
        set(CURLOPT_PROTOCOLS_STR, WEB_ONLY);
        set(CURLOPT_REDIR_PROTOCOLS_STR, WEB_ONLY);
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, REDIRECTS);
        set(CURLOPT_FAILONERROR, 1L);
        set(CURLOPT_NOPROXY, withoutProxy());
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_CONNECTTIMEOUT, CONNECT_SECONDS);
        set(CURLOPT_BUFFERSIZE, READ_AT_ONCE);
        set(CURLOPT_ERRORBUFFER, m_errorText);
        set(CURLOPT_PRIVATE, this);
        set(CURLOPT_WRITEFUNCTION, &WebTransfer::write);
        set(CURLOPT_WRITEDATA, this);
        if (request.range)
            set(CURLOPT_RANGE, fmt::format("{}-{}", request.range->first, request.range->last).c_str());
        // With a form the request becomes a POST.
        if (request.form) set(CURLOPT_COPYPOSTFIELDS, encode(*request.form).c_str());
        for (const auto& [name, value] : request.headers)
            m_headers = curl_slist_append(m_headers, (name + ": " + value).c_str());
        set(CURLOPT_HTTPHEADER, m_headers);
        // Nothing is sent yet; that begins with the next `curl_multi_perform`.
        curl_multi_add_handle(m_multi, m_easy);
    }
    // The handle leaves the multi handle before its cleanup, and the headers go last, since the
    // handle still points to them.
    ~WebTransfer() {
        curl_multi_remove_handle(m_multi, m_easy);
        curl_easy_cleanup(m_easy);
        curl_slist_free_all(m_headers);
    }
    WebTransfer(const WebTransfer&) = delete;
    WebTransfer& operator=(const WebTransfer&) = delete;

    Transfer& transfer() const { return *m_transfer; }

    void finish(CURLcode code) {
        FetchResult& result = m_transfer->result;
        result.status = static_cast<int>(info<long>(CURLINFO_RESPONSE_CODE));
        // When `write` stops a transfer, libcurl reports a failed write. That must not replace the
        // result which `receive` or `begin` has settled.
        if (m_transfer->isOver) return;  // it had enough, or too much
        m_transfer->isOver = true;
        if (code == CURLE_OK) return;
        result.error = *m_errorText ? m_errorText : curl_easy_strerror(code);
        const bool isRedirect = result.status / 100 == 3;  // to something that is no web address
        // Refused means that the address itself is at fault: malformed, or redirected to a scheme
        // outside `WEB_ONLY`.
        result.isRefused = code == CURLE_URL_MALFORMAT || (code == CURLE_UNSUPPORTED_PROTOCOL && isRedirect);
    }

private:
    template <class T>
    void set(CURLoption option, T value) {
        curl_easy_setopt(m_easy, option, value);
    }
    // `T` must be the type that libcurl writes for this item: `long` for the status, `curl_off_t`
    // for the length.
    template <class T>
    T info(CURLINFO which) const {
        T value{};
        curl_easy_getinfo(m_easy, which, &value);
        return value;
    }
    // Fields a = "1 2" and b = "3" become "a=1%202&b=3".
    std::string encode(const FetchRequest::Fields& fields) const {
        std::string body;
        for (const auto& field : fields) {
            body += body.empty() ? "" : "&";
            body += encode(field.first) + "=" + encode(field.second);
        }
        return body;
    }
    std::string encode(const std::string& text) const {
        char* encoded = curl_easy_escape(m_easy, text.data(), static_cast<int>(text.size()));
        std::string result = encoded ? encoded : "";
        curl_free(encoded);
        return result;
    }

    // libcurl calls this during `curl_multi_perform`. Returning fewer bytes than came makes it
    // break the transfer off.
    static std::size_t write(const char* bytes, std::size_t, std::size_t count, void* self) {
        auto& web = *static_cast<WebTransfer*>(self);
        if (!web.m_hasBegun && !web.begin()) return 0;
        web.m_transfer->lastNews = clock().now();
        return web.m_transfer->receive({bytes, count}) ? count : 0;
    }
    /// The first bytes of the body: by now it is known what the server sends.
    bool begin() {
        m_hasBegun = true;
        Transfer& transfer = *m_transfer;
        // libcurl gives -1 for an unknown length, which becomes 0.
        transfer.total = std::max<i64>(info<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T), 0);
        if (!transfer.request.range) return true;
        // Any status but 206 means that the range was ignored and the body starts at byte 0. For
        // bytes 100 to 199 of a 1000-byte file, 100 are skipped and the total is 900 cut to 100;
        // of a 150-byte file, 50 remain.
        if (info<long>(CURLINFO_RESPONSE_CODE) != 206) {
            transfer.toSkip = transfer.request.range->first;
            transfer.total = std::clamp<i64>(transfer.total - transfer.toSkip, 0, transfer.mostBytes());
            return true;
        }
        curl_header* sent = nullptr;
        const auto expected = fmt::format("bytes {}-", transfer.request.range->first);
        // A partial answer without this header is accepted; one that starts at another byte would
        // put wrong data into the body. The -1 picks the last response after redirects.
        if (curl_easy_header(m_easy, "Content-Range", 0, CURLH_HEADER, -1, &sent) != CURLHE_OK ||
            std::string_view(sent->value).starts_with(expected))
            return true;
        transfer.result.error = fmt::format("asked for {}, got {}", expected, sent->value);
        transfer.isOver = true;
        return false;
    }

    std::shared_ptr<Transfer> m_transfer;
    CURLM* m_multi;
    CURL* m_easy;
    curl_slist* m_headers = nullptr;
    bool m_hasBegun = false;
    char m_errorText[CURL_ERROR_SIZE] = "";
};

/// All fetches of the game, moved on once a turn.
class Fetcher {
public:
    Fetcher() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_multi = curl_multi_init();
        m_turn = clock().turn.listen([this] { moveOn(); });
    }
    ~Fetcher() {
        // Each `WebTransfer` takes its handle out of `m_multi` when destroyed, so they must go
        // before it.
        m_running.clear();
        curl_multi_cleanup(m_multi);
        curl_global_cleanup();
    }

    void add(std::shared_ptr<Transfer> transfer) { m_transfers.push_back(std::move(transfer)); }

private:
    void moveOn() {
        if (m_transfers.empty() && m_running.empty()) return;
        // First, so that places freed since the last turn can be filled in this one.
        dropEnded();
        startWaiting();
        exchange();
        // Owners may begin and end fetches while they are told.
        const auto present = m_transfers;
        for (const auto& transfer : present)
            tell(*transfer);
        dropEnded();
    }

    void dropEnded() {
        // Destroying a `WebTransfer` closes its part in libcurl. Its `Transfer` may stay in the
        // list, over but still to be told.
        std::erase_if(m_running,
                      [](const auto& web) { return !web->transfer().alive || web->transfer().isOver; });
        const auto ended =
            std::ranges::stable_partition(m_transfers, [](const auto& one) { return one->alive; });
        // What the calls hold may come back here, so it goes last.
        const std::vector<std::shared_ptr<Transfer>> forgotten(ended.begin(), ended.end());
        m_transfers.erase(ended.begin(), ended.end());
    }

    // Goes on when all places are taken, because local files and refused addresses need none. A
    // seventh web fetch simply waits for a later turn, and its patience starts to count only when
    // it gets a place.
    void startWaiting() {
        for (const auto& transfer : m_transfers) {
            if (transfer->isOver || isRunning(*transfer)) continue;
            if (const auto file = localFile(transfer->request.address))
                readLocal(*transfer, *file);
            else if (const auto address = webAddress(transfer->request.address); !address)
                refuse(*transfer);
            else if (m_running.size() < TRANSFERS_AT_ONCE) {
                transfer->lastNews = clock().now();
                m_running.push_back(std::make_unique<WebTransfer>(transfer, *address, m_multi));
            }
        }
    }
    bool isRunning(const Transfer& transfer) const {
        return std::ranges::any_of(m_running, [&](const auto& web) { return &web->transfer() == &transfer; });
    }

    static void refuse(Transfer& transfer) {
        transfer.result.error = "not an http or https address";
        transfer.result.isRefused = true;
        transfer.isOver = true;
    }

    static void readLocal(Transfer& transfer, const std::string& path) {
        const auto content = readFile(path);
        if (!content)
            transfer.result.error = "no such file";
        else {
            // The whole content passes through `receive`, so bytes 10 to 19 of a file mean the
            // same here as from a server that ignores ranges.
            transfer.toSkip = transfer.request.range ? transfer.request.range->first : 0;
            transfer.receive(*content);
        }
        transfer.isOver = true;
    }

    void exchange() {
        int running = 0;
        // Moves what is ready and returns without waiting.
        curl_multi_perform(m_multi, &running);
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(m_multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            WebTransfer* web = nullptr;
            // The pointer stored with `CURLOPT_PRIVATE` leads from the handle back to its object.
            // The handle is not removed here, since that would invalidate the message; `dropEnded`
            // does it.
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &web);
            web->finish(message->data.result);
        }
        for (const auto& web : m_running) {
            Transfer& transfer = web->transfer();
            // Only bytes of the body count as news, so a server that is slow to answer uses up
            // patience too.
            if (transfer.isOver || clock().now() - transfer.lastNews < transfer.request.patience) continue;
            transfer.result.error = "nothing came any more";
            transfer.isOver = true;
        }
    }

    static void tell(Transfer& transfer) {
        if (transfer.alive) transfer.report();
        // Asked again, because the owner may have ended the fetch during the report. Clearing
        // `alive` before the call makes sure that `atEnd` comes once.
        if (!transfer.alive || !transfer.isOver) return;
        transfer.alive = false;
        transfer.atEnd(std::move(transfer.result));
    }

    CURLM* m_multi;
    std::vector<std::shared_ptr<Transfer>> m_transfers;  ///< in the order in which they were asked for
    std::vector<std::unique_ptr<WebTransfer>> m_running;
    Subscription m_turn;
};
}  // namespace

// Neither function is called from inside this call, even for a local file: the work starts in a
// later turn. The transfer is shared by the list and the subscription.
Subscription fetch(FetchRequest request, std::function<void(FetchResult)> atEnd,
                   std::function<void(const FetchProgress&)> atProgress) {
    static Fetcher fetcher;
    auto transfer = std::make_shared<Transfer>();
    transfer->request = std::move(request);
    transfer->atEnd = std::move(atEnd);
    transfer->atProgress = std::move(atProgress);
    fetcher.add(transfer);
    return Subscription(std::move(transfer));
}

// Anything with "://" is not local. A query is cut off, so "a.png?v=3" reads "a.png" in the
// package folder; a path that begins with "/" is taken as it is.
std::optional<std::string> localFile(std::string_view address) {
    if (address.find("://") != std::string_view::npos) return {};
    const std::string path(address.substr(0, address.find('?')));
    return path.starts_with('/') ? path : device().facts.packageFolder + "/" + path;
}

std::optional<std::string> webAddress(std::string_view text) {
    std::string scheme(text.substr(0, text.find("://")));
    for (char& c : scheme)
        c = static_cast<char>(c | 0x20);  // letters to lower case
    if (scheme != "http" && scheme != "https") return {};
    if (text.size() <= scheme.size() + 3 || text[scheme.size() + 3] == '/') return {};
    std::string address;
    for (const char c : text) {
        // Spaces, control characters, quotes, angle brackets, backslashes and bytes from 0x7f up
        // are escaped: "a b" becomes "a%20b". A "%" stays, so what is already escaped isn't
        // escaped twice.
        const bool isPlain = c > ' ' && c < 0x7f && c != '"' && c != '<' && c != '>' && c != '\\';
        address += isPlain ? std::string(1, c) : fmt::format("%{:02X}", static_cast<unsigned char>(c));
    }
    return address;
}

}  // namespace kv
