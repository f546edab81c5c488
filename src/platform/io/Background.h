#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "platform/base/Subscription.h"

namespace kv {

/// Does work that would hold a frame up (decoding, unpacking) on a thread beside the game, one piece after
/// the other, and hands the result to `done` in a later turn. When the subscription ends, `done` is not
/// called; work that has not begun is left out. `work` may touch nothing that the game also uses.
template <class Work, class Done>
Subscription inBackground(Work work, Done done);

/// The same with functions that keep the result between them.
Subscription runInBackground(std::function<void()> work, std::function<void()> done);

template <class Work, class Done>
Subscription inBackground(Work work, Done done) {
    auto result = std::make_shared<std::unique_ptr<decltype(work())>>();
    using Result = decltype(work());
    return runInBackground(
        [result, work = std::move(work)]() mutable { *result = std::make_unique<Result>(work()); },
        [result, done = std::move(done)]() mutable { done(std::move(**result)); });
}

}  // namespace kv
