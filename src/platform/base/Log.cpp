#include "platform/base/Log.h"

#include <cstdio>

namespace kv {

namespace {
LogSink& sink() {
    static LogSink current;
    return current;
}
}  // namespace

void logLine(std::string_view line) {
    if (sink()) return sink()(line);
    fmt::print(stderr, "{}\n", line);
}

LogSink setLogSink(LogSink next) {
    return std::exchange(sink(), std::move(next));
}

}  // namespace kv
