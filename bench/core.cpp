// Measures the bus: a message to 30 listeners, beside the same calls from a plain list.
#include <cstdlib>
#include <functional>
#include <new>
#include <vector>

#include "Benchmarks.h"
#include "core/Send.h"

namespace {
std::size_t allocations = 0;
}

// Not inlined: the compiler would complain about memory that `malloc` gave and `delete` takes.
[[gnu::noinline]] void* operator new(std::size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

namespace kv {
namespace {

constexpr int LISTENERS = 30;

/// What the bus is measured against: the same calls from a plain list.
void callPlainList(benchmark::State& state) {
    int heard = 0;
    std::vector<std::function<void()>> listeners(LISTENERS, [&heard] { ++heard; });
    for (auto _ : state)
        for (const auto& listener : listeners)
            listener();
    benchmark::DoNotOptimize(heard);
}
BENCHMARK(callPlainList);

/// Sent on every step of every moving tank: has to stay below a microsecond, without allocations.
void sendTo30Listeners(benchmark::State& state) {
    int heard = 0;
    Subscriptions subscriptions;
    for (int i = 0; i < LISTENERS; ++i)
        subscriptions += Send::getMessage(MsgType::SELF_POS_UPDATE, [&heard] { ++heard; });
    const auto before = allocations;
    for (auto _ : state)
        Send::sendMessage(MsgType::SELF_POS_UPDATE);
    state.counters["allocations"] = static_cast<double>(allocations - before);
    benchmark::DoNotOptimize(heard);
}
BENCHMARK(sendTo30Listeners);

}  // namespace
}  // namespace kv

int main(int count, char** words) {
    return kv::runBenchmarks(count, words,
                             {{"sendTo30Listeners", 1000}, {"sendTo30Listeners", 0, "allocations"}});
}
