/*
 * Runs the benchmarks chosen on the command line with the engine's log silenced, and returns 1 for
 * unknown arguments.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Log.h"

int main(int count, char** arguments) {
    engine::Log::ShowFrom(engine::Log::Severity::Nothing);  // the services' lines would bury the table
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
    return 0;
}
