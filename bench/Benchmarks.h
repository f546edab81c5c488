#pragma once

#include <benchmark/benchmark.h>
#include <map>

#include "Limits.h"

namespace kv {

/// The most that a benchmark may take, in the unit in which the table shows it.
struct Limit {
    std::string benchmark;
    f64 most;
    std::string counter = "";  ///< of the benchmark, instead of its time
    std::string times = "";    ///< the bare way: `most` times what that takes
};

/// The table of all results, which remembers them.
class ResultTable : public benchmark::ConsoleReporter {
public:
    /// What the program returns.
    int check(const std::vector<Limit>& all) {
        fmt::print("\n");
        for (const Limit& limit : all) {
            const auto run = m_runs.find(limit.benchmark), bare = m_runs.find(limit.times);
            if (run == m_runs.end()) continue;  // the command line has chosen others
            if (!limit.counter.empty())
                m_limits.tell(run->second.counters.at(limit.counter), limit.most,
                              limit.benchmark + ": " + limit.counter, "");
            else if (bare != m_runs.end())
                m_limits.tell(timeOf(run->second) / timeOf(bare->second), limit.most,
                              limit.benchmark + " beside " + limit.times, "times");
            else if (limit.times.empty())
                m_limits.tell(timeOf(run->second), limit.most, limit.benchmark,
                              benchmark::GetTimeUnitString(run->second.time_unit));
        }
        return m_limits.end();
    }

    void ReportRuns(const std::vector<Run>& runs) override {
        ConsoleReporter::ReportRuns(runs);
        for (const Run& run : runs)
            if (run.error_occurred)
                m_limits.fail(run.run_name.function_name + ": " + run.error_message);
            else
                m_runs[run.run_name.function_name] = run;
    }

private:
    /// Of the processor, where the benchmark doesn't say that its users wait for other things, too.
    static f64 timeOf(const Run& run) {
        const std::string& kind = run.run_name.time_type;
        return kind == "real_time" || kind == "manual_time" ? run.GetAdjustedRealTime()
                                                            : run.GetAdjustedCPUTime();
    }

    std::map<std::string, Run> m_runs;
    Limits m_limits;
};

/// The `main` of a program of benchmarks.
inline int runBenchmarks(int count, char** words, const std::vector<Limit>& limits) {
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
    ResultTable table;
    benchmark::RunSpecifiedBenchmarks(&table);
    return table.check(limits);
}

}  // namespace kv
