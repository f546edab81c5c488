#pragma once

#include "platform/base/Signal.h"
#include "platform/io/Fetch.h"

namespace kv {

/// Fetches a file or an address, and tries again before it gives up: a load fails at the third failure.
///
/// Nothing is told inside `load`. Failures are counted from the construction or the last `release` on, over
/// all loads in between. The result can still be read after `release`.
class CUrlLoader {
public:
    static constexpr i32 ERROR_RETRY_TIMES = 2;

    CUrlLoader() = default;
    CUrlLoader(const CUrlLoader&) = delete;
    CUrlLoader& operator=(const CUrlLoader&) = delete;

    void load(FetchRequest request);
    /// Stops: nothing more is told of the load. The next one has its three tries again.
    void release();

    Signal<const FetchProgress&> progress;
    Signal<> complete;
    /// Given up.
    Signal<> LOAD_ERROR;
    /// A try has failed, which may not be the last one.
    Signal<const std::string&> ioError;

    /// What the server said to the last try; 0 when it said nothing.
    int status() const { return m_status; }
    const std::string& path() const { return m_request.address; }
    const std::string& data() const { return m_data; }
    std::string takeData() { return std::move(m_data); }

private:
    void start();
    void end(FetchResult result);

    FetchRequest m_request;
    std::string m_data;
    i32 m_failures = 0;
    int m_status = 0;
    Subscription m_fetch;
};

}  // namespace kv
