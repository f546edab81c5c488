#pragma once

#include "player/QueryScript.h"

namespace kv {

/// A question to a query script for whose answer the player waits: the waiting overlay goes with the answer,
/// however it turns out, and when nobody wants it any more.
class AwaitedQuery {
public:
    /// In place of the question before. The player reads `text` while he waits. `take` gets what the `done`
    /// of `queryScript` does, and says whether it could read it: if not, the player is told.
    void ask(const std::string& script, const FetchRequest::Fields& fields,
             std::function<bool(const std::optional<std::string>& answer)> take,
             const std::string& text = {});
    /// Nobody hears of an answer that comes later.
    void release();

private:
    Subscription m_query;
    u32 m_wait = 0;
};

}  // namespace kv
