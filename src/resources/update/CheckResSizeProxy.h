#pragma once

#include <string>
#include <vector>

#include "platform/base/Signal.h"
#include "platform/io/Fetch.h"

namespace kv {

/// Adds up the sizes of packs, as the resource server has told them, or as it answers for each file.
class CheckResSizeProxy {
public:
    /// With a folder on a server, each file there is asked for its length.
    explicit CheckResSizeProxy(std::string serverPath = "") : m_serverPath(std::move(serverPath)) {}

    void checkSize(std::vector<std::string> packs);
    void release();

    /// Not inside the call that asks.
    Signal<> complete;

    i64 totalSize() const { return m_totalSize; }
    /// Packs without a size: the server doesn't have them.
    const std::vector<std::string>& arrErrorPath() const { return m_errors; }

private:
    void checkNext();
    void add(i64 size);

    std::string m_serverPath;
    std::vector<std::string> m_packs, m_errors;
    std::size_t m_index = 0;
    i64 m_totalSize = 0;
    Subscription m_next;
};

}  // namespace kv
