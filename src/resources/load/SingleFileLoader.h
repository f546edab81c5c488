#pragma once

#include "resources/load/CUrlLoader.h"

namespace kv {

/// Downloads one large file after the other from a folder on a server into one on the device, in ranges of a
/// megabyte. What is on the disk already is not asked for again, whatever ended the last download.
class SingleFileLoader {
public:
    static constexpr i64 PRELOAD_BYTES = 1'024'000;
    /// The server's way to say that it has no such file is a text of this length.
    static constexpr i64 ERROR_BYTES = 330;

    /// Both end with "/".
    SingleFileLoader(std::string serverPath, std::string localPath);

    /// Stops what it was doing. Nothing is told inside this call.
    void load(const std::string& filePath);
    void release();

    /// Bytes of the file that are there.
    Signal<i64> PROGRESS;
    /// All of it is; with its length.
    Signal<i64> COMPLETE;
    /// The server has no such file.
    Signal<> FAIL;
    /// The network or the disk refused. The next `load` goes on from here.
    Signal<> IO_ERROR;

    /// Has the server said anything since `load`?
    bool hasAnswered() const { return m_hasAnswered; }
    i64 totalByte() const { return m_totalByte; }
    std::string localFile() const { return m_localPath + m_filePath; }

private:
    void begin(const FetchProgress& probe);
    void loadRange();
    void loadWhole();
    void endRange(const FetchResult& result);
    void fail(const std::string& reason);

    std::string m_serverPath, m_localPath, m_filePath;
    i64 m_totalByte = 0, m_loadedByte = 0;
    bool m_hasAnswered = false, m_serverKnowsRanges = true;
    CUrlLoader m_probe;  ///< asks for the whole file, only to see how long it is
    Subscription m_range;
    Subscriptions m_subscriptions;
};

}  // namespace kv
