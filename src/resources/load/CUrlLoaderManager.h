#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <set>

#include "resources/load/CUrlLoader.h"

namespace kv {

/// Gets files, each once, however many have asked for it: those on the device at once, beside the game; those
/// on a server one after the other.
///
/// A server isn't asked again for what it didn't have, and who asks for it is told so, until
/// `forgetFailures`.
class CUrlLoaderManager {
public:
    /// The bytes of a file; null when it can't be had.
    using Content = std::shared_ptr<const std::string>;
    using Callback = std::function<void(const Content& content)>;

    static CUrlLoaderManager& instance();

    /// How many downloads run at a time.
    i32 MAX_LIMIT = 1;

    /// Not called inside this call. Who lets go of the subscription is not called; the download goes on.
    Subscription load(const std::string& url, Callback callback);
    void stopLoad(const std::string& url);
    void stop();
    /// The player wants to try again.
    void forgetFailures() { m_failed.clear(); }

    Signal<const FetchProgress&> progress;
    /// A download has failed for good. Its requesters have been told.
    Signal<> ioError;

protected:
    CUrlLoaderManager() = default;

private:
    struct Download {
        std::string url;
        std::optional<std::string> file;  ///< where it lies on the device
        CUrlLoader loader;
        Signal<const Content&> callbacks;
        Subscriptions subscriptions;
    };
    using Downloads = std::deque<std::shared_ptr<Download>>;

    static Downloads::iterator find(Downloads& downloads, const std::string& url);
    void startWaiting();
    void start(Download& download);
    void read(Download& download);
    void fail(Download& download);
    void end(Download& download, const Content& content);

    Downloads m_running, m_waiting;
    std::set<std::string> m_failed;
};

}  // namespace kv
