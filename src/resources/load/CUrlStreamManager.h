#pragma once

#include "resources/load/CUrlLoaderManager.h"
#include "resources/load/SingleFileLoader.h"

namespace kv {

/// A second queue of downloads, and beside it one large file at a time, which comes in ranges. The large file
/// never fails: what goes wrong is tried again after a pause.
class CUrlStreamManager : public CUrlLoaderManager {
public:
    static CUrlStreamManager& instance();

    /// Files below the first go to the same places below the second; both end with "/".
    void setContinueLoad(const std::string& serverPath, const std::string& localPath);
    void continueLoad(const std::string& url);
    /// Stops the large file. The next `continueLoad` goes on from here.
    void stop();

    /// How much of the large file is there, in whole percent.
    Signal<i32> continueProgress;
    Signal<> continueComplete;

private:
    CUrlStreamManager() = default;

    std::string m_serverPath;
    std::unique_ptr<SingleFileLoader> m_loader;
    Subscription m_pause;
    Subscriptions m_subscriptions, m_retries;
};

}  // namespace kv
