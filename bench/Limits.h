#pragma once

#include <fmt/format.h>
#include <string>
#include <vector>

#include "platform/base/Types.h"

namespace kv {

/// The most that things may take. At the end it says which have taken more.
class Limits {
public:
    void tell(f64 value, f64 limit, const std::string& what, const std::string& unit = "ms") {
        const std::string line = fmt::format("{:8.2f} of {:5g} {:5}  {}", value, limit, unit, what);
        fmt::print("{}\n", line);
        if (value > limit) m_passed.push_back(line);
    }
    void fail(const std::string& why) { m_passed.push_back(why); }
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
