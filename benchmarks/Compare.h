#pragma once
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

using Steady = std::chrono::steady_clock;

template <class Work>
double TimeOf(Work work) {
    const auto start = Steady::now();
    work();
    return std::chrono::duration<double>(Steady::now() - start).count();
}

/// Shows how many times longer a piece of work takes than its measure, and fails beyond the limit. Both give their
/// seconds; they run by turns, so that a busy machine disturbs both alike, and count with their fastest round.
template <class Work, class Measure>
void Compare(benchmark::State& state, double limit, Work work, Measure measure, int rounds = 30) {
    for (auto _ : state) {
        double workTime = 1e9, measureTime = 1e9;
        for (int i = 0; i < rounds; ++i) {
            workTime = std::min(workTime, work());
            measureTime = std::min(measureTime, measure());
        }
        state.SetIterationTime(workTime);
        state.counters["ratio"] = workTime / measureTime;
        state.counters["limit"] = limit;
        if (workTime > limit * measureTime) state.SkipWithError("takes longer than it may");
    }
}

/// COMPARES(LoadLevel); beside `void LoadLevel(benchmark::State& state)`, which calls Compare.
#define COMPARES(function) BENCHMARK(function)->Iterations(1)->UseManualTime()->Unit(benchmark::kMicrosecond)
