/*
 * Times reading and setting one parameter through the adapter interface. The effect behind it
 * ignores all notices, so only the parameter's own work counts.
 */
#include "values/parameters/ParameterBase.h"

#include <benchmark/benchmark.h>

struct SilentEffect : MParameterOwner {
    void OnParameterChange(int) override { }
    void NeedUpdate() override { }
};

// The calls that hosts make for every automated parameter in every block.
struct ParameterBenchmark : benchmark::Fixture {
    static constexpr MSetting setting = { .range = { 20, 20000, MScale::Square }, .defaultValue = 1000 };
    MPluginParameter record{ setting };
    SilentEffect effect;
    // Takes the record and the effect, so both have to be declared before it.
    ParameterBase parameter{ record, 0, effect };
    MAutomationAdapter& adapter = parameter;
};

BENCHMARK_F(ParameterBenchmark, Get)(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(adapter.GetValue(0));
}

BENCHMARK_F(ParameterBenchmark, Set)(benchmark::State& state)
{
    double position = 0;
    for (auto _ : state) {
        adapter.SetValue(0, position);
        // Each call gets another position than the last, so none can be skipped as unchanged.
        position = position < 1 ? position + 0.001 : 0;
    }
}
