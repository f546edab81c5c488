#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "platform/base/Subscription.h"

namespace kv {

/// Does work that would hold a frame up (reading, unpacking) on a thread beside the game, one piece after the
/// other, and hands the result to `done` in a later turn. When the subscription ends, `done` is not called;
/// work that has not begun is left out. `work` may touch nothing that the game also uses.
template <class Work, class Done>
Subscription inBackground(Work work, Done done);
/// The same for work that stands alone, such as decoding a picture: a few pieces at a time, and what is ready
/// first comes first.
template <class Work, class Done>
Subscription inParallel(Work work, Done done);

/// Is something left that hasn't been handed out?
bool isBackgroundBusy();

namespace background {

/// Without them the game's own thread does all work at the end of each turn: tests take the same way in every
/// run.
inline bool hasThreads = true;

enum class Workshop { ONE_BY_ONE, PARALLEL };
Subscription run(Workshop workshop, std::function<void()> work, std::function<void()> done);

/// Keeps the result between the two.
template <class Work, class Done>
Subscription runForResult(Workshop workshop, Work work, Done done) {
    using Result = decltype(work());
    auto result = std::make_shared<std::unique_ptr<Result>>();
    return run(
        workshop, [result, work = std::move(work)]() mutable { *result = std::make_unique<Result>(work()); },
        [result, done = std::move(done)]() mutable { done(std::move(**result)); });
}

}  // namespace background

template <class Work, class Done>
Subscription inBackground(Work work, Done done) {
    return background::runForResult(background::Workshop::ONE_BY_ONE, std::move(work), std::move(done));
}

template <class Work, class Done>
Subscription inParallel(Work work, Done done) {
    return background::runForResult(background::Workshop::PARALLEL, std::move(work), std::move(done));
}

}  // namespace kv
