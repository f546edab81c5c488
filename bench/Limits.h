#pragma once

#include <fmt/format.h>
#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// How long things may take. At the end it says which have taken longer.
class Limits {
public:
    void tell(f64 milliseconds, f64 limit, const std::string& what) {
        const std::string line = fmt::format("{:7.1f} ms of {:6.0f}  {}", milliseconds, limit, what);
        fmt::print("{}\n", line);
        if (milliseconds > limit) m_passed.push_back(line);
    }
    /// What the program returns.
    int end() const {
        fmt::print("\n{}\n", m_passed.empty() ? "All limits are kept." : "These limits are passed:");
        for (const std::string& line : m_passed)
            fmt::print("{}\n", line);
        return m_passed.empty() ? 0 : 1;
    }

private:
    std::vector<std::string> m_passed;
};

}  // namespace kv
