/*
 * Runs pieces of work on the clock's frame signal until the step says that none is left, and calls
 * `done` one frame later.
 */
#include "resources/load/SlicedWork.h"

#include <chrono>
#include <memory>

#include "platform/motion/Clock.h"

namespace kv {
namespace {

i64 machineTime() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

/// Belongs to the subscription, which may end inside any of the calls.
struct Work : Subscription::Life {
    SlicedWork work;
    Subscription frames;
    bool isLeft = true;

    void onFrame() {
        if (!isLeft) {
            frames.end();
            work.done();
            return;
        }
        const i64 start = machineTime();
        // With a budget of 40 and pieces of 15 ms, they begin at 0, 15 and 30, and none at 45.
        do {
            isLeft = work.step();
        } while (alive && isLeft && machineTime() - start < work.budget);
        if (alive && isLeft && work.progress) work.progress();
    }
};

}  // namespace

Subscription workInSlices(SlicedWork work) {
    auto life = std::make_shared<Work>();
    life->work = std::move(work);
    // A weak pointer leaves the subscription as the owner. The lock keeps the work in being while
    // a callback ends it.
    life->frames = clock().frame.listen([weak = std::weak_ptr(life)](f64) {
        if (const auto running = weak.lock()) running->onFrame();
    });
    return Subscription(std::move(life));
}

}  // namespace kv
