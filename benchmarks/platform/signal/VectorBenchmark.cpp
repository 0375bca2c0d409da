/*
 * Times vector functions on 1024 floats, with the logarithm and the exponential also as plain
 * loops over the standard ones. One template runs them all; the operation is a template argument,
 * so the compiler knows what it calls.
 */
#include "platform/signal/Vector.h"

#include <benchmark/benchmark.h>
#include <cmath>
#include <vector>

namespace {

constexpr int vectorLength = 1024;

template <void (*operation)(float*, const float*, int)>
void Measure(benchmark::State& state)
{
    std::vector<float> source(vectorLength), destination(vectorLength);
    // From 0.01 to 10.24: above zero, so each logarithm is finite, and small enough that the
    // largest exponential is only about 28000.
    for (int i = 0; i < vectorLength; ++i)
        source[i] = static_cast<float>(i + 1) * 0.01f;
    for (auto _ : state) {
        operation(destination.data(), source.data(), vectorLength);
        benchmark::ClobberMemory();
    }
}

void PlainLogarithm(float* destination, const float* source, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = std::log(source[i]);
}

void PlainExponential(float* destination, const float* source, int count)
{
    for (int i = 0; i < count; ++i)
        destination[i] = std::exp(source[i]);
}

void MaxAbs(float* destination, const float* source, int count)
{
    // Stores the single result where the others put theirs, which fits the common signature and
    // keeps the result in use.
    destination[0] = VectorMaxAbs(source, count);
}

BENCHMARK(Measure<PlainLogarithm>);
BENCHMARK(Measure<VectorLogarithm>);
BENCHMARK(Measure<PlainExponential>);
BENCHMARK(Measure<VectorExponential>);
BENCHMARK(Measure<MaxAbs>);

} // namespace
