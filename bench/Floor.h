#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdio>
#include <functional>
#include <map>
#include <string>
#include <vector>

// Machines differ, so a benchmark is judged by its floor: the least work that could do the same job,
// measured in the same run. Each result is one line for `bench/run`, which prints them as a table.
namespace bench {

using Work = std::function<void()>;

// Reports a value that was measured in another way, against the highest value that is still good.
inline void report(const std::string& name, double value, double bar)
{
    std::printf("RATIO\t%s\t%.3f\t%g\n", name.c_str(), value, bar);
    std::fflush(stdout);
}

inline double median(std::vector<double> values)
{
    std::sort(values.begin(), values.end());
    return values[values.size() / 2];
}

// Keeps the times of every round instead of printing them.
class Times : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context&) override { return true; }

    void ReportRuns(const std::vector<Run>& runs) override
    {
        for (const auto& run : runs) {
            if (run.run_type == Run::RT_Iteration)
                _times[run.run_name.function_name].push_back(run.real_accumulated_time / run.iterations);
        }
    }

    double medianOf(const std::string& name) const { return median(_times.at(name)); }

private:
    std::map<std::string, std::vector<double>> _times; // seconds a call
};

class Floors {
public:
    // Takes the options of Google Benchmark, such as --benchmark_repetitions=3.
    Floors(int argc, char** argv)
    {
        std::vector<char*> arguments(argv, argv + argc);
        for (auto* preset : { _turns, _rounds, _leastTime })
            arguments.insert(arguments.begin() + 1, preset);
        int count = int(arguments.size());
        benchmark::Initialize(&count, arguments.data());
    }

    // Runs `work` and `floor` by turns and reports how many times as long `work` takes.
    void compare(const std::string& name, double bar, const Work& work, const Work& floor)
    {
        Times times;
        add("work", work);
        add("floor", floor);
        benchmark::RunSpecifiedBenchmarks(&times, "all");
        benchmark::ClearRegisteredBenchmarks();
        report(name, times.medianOf("work") / times.medianOf("floor"), bar);
    }

private:
    static void add(const char* name, const Work& work)
    {
        benchmark::RegisterBenchmark(name, [&work](benchmark::State& state) {
            for (auto _ : state)
                work();
        })->UseRealTime();
    }

    char _turns[48] = "--benchmark_enable_random_interleaving=true";
    char _rounds[32] = "--benchmark_repetitions=7";
    char _leastTime[32] = "--benchmark_min_time=0.1";
};

} // namespace bench
