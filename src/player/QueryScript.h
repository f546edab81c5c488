#pragma once

#include <functional>
#include <optional>
#include <string>

#include "platform/io/Fetch.h"

namespace kv {

/// Asks one of the scripts that know more than the gate server tells: rankings, the mall, other players.
///
///     m_query = queryScript("/cRankQuery.php", {{"rt", "7"}, {"p", "0"}},
///                           [this](const auto& answer) { show(answer); });
///
/// `done` gets the text of the answer, or nothing when there is none after three tries.
Subscription queryScript(const std::string& script, const FetchRequest::Fields& fields,
                         std::function<void(const std::optional<std::string>& answer)> done);

/// No script has more to say, in bytes.
constexpr i64 LONGEST_ANSWER = 1 << 20;

/// "noCache=" and a random number: no cache knows an address that ends with this.
std::string noCache();

}  // namespace kv
