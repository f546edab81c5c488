#include "platform/base/Log.h"

#include <cstdio>
#include <mutex>

namespace kv {

namespace {
LogSink& sink() {
    static LogSink current;
    return current;
}
}  // namespace

void logLine(std::string_view line) {
    static std::recursive_mutex one;  // also those who work beside the game have something to say
    const std::lock_guard lock(one);
    if (sink()) return sink()(line);
    fmt::print(stderr, "{}\n", line);
}

LogSink setLogSink(LogSink next) {
    return std::exchange(sink(), std::move(next));
}

}  // namespace kv
