#include "platform/base/Log.h"

#include <cstdio>
#include <mutex>

namespace kv {

namespace {
LogSink& sink() {
    static LogSink current;
    return current;
}

/// Also those who work beside the game have something to say. What a sink does may be worth a line, too.
std::recursive_mutex one;
}  // namespace

void logLine(std::string_view line) {
    const std::lock_guard lock(one);
    if (sink()) return sink()(line);
    fmt::print(stderr, "{}\n", line);
}

LogSink setLogSink(LogSink next) {
    const std::lock_guard lock(one);
    return std::exchange(sink(), std::move(next));
}

}  // namespace kv
