#pragma once

#include <string>
#include <vector>

#include "resources/load/XmlFile.h"

namespace kv {

/// Finds out which packs the resource server has, and how large they are together.
class CheckResSizeProxy {
public:
    void checkSize(std::vector<std::string> packs);
    void release() { m_list.release(); }

    /// Not inside the call that asks.
    Signal<> complete;
    /// The server doesn't answer.
    Signal<> fail;

    i64 totalSize() const { return m_totalSize; }
    /// Without those that the server doesn't have.
    const std::vector<std::string>& packs() const { return m_packs; }

private:
    XmlFile m_list;
    std::vector<std::string> m_packs;
    i64 m_totalSize = 0;
};

}  // namespace kv
