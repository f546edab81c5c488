#pragma once

#include "player/QueryScript.h"

namespace kv {

/// A question to a query script for whose answer the player waits: the waiting overlay goes with the answer,
/// however it turns out, and when nobody wants it any more.
class AwaitedQuery {
public:
    /// In place of the question before. The player reads `text` while he waits; `done` is that of
    /// `queryScript`. It isn't called any more when the player has been told that the server is silent.
    void ask(const std::string& script, const FetchRequest::Fields& fields,
             std::function<void(const std::optional<std::string>& answer)> done,
             const std::string& text = {});
    /// Nobody hears of an answer that comes later.
    void release();

private:
    Subscription m_query;
};

}  // namespace kv
