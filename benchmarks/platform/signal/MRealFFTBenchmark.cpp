/*
 * Times our real FFT in both directions, with either set of kernels, and FFTW's forward transform
 * at the same sizes. All of them work in place on zeros, which stay zeros, so repeated transforms
 * can't make the values grow. Plans and objects are made before the timed loop.
 */
#include "platform/signal/MRealFFT.h"

#include <benchmark/benchmark.h>
#include <fftw3.h>
#include <utility>

namespace {

// The second argument chooses the kernels for every processor (0) or those for newer ones (1).
template <void (MRealFFT::*transform)(float*)>
void Own(benchmark::State& state)
{
    const auto size = static_cast<std::size_t>(state.range(0));
    // The choice is global, so it is put back as soon as the object is built; it can reach the
    // transform only through the constructor.
    const MKernels* const before = std::exchange(ChosenKernels(), state.range(1) ? &wideKernels : &commonKernels);
    MRealFFT fft(static_cast<int>(size));
    ChosenKernels() = before;
    std::vector<float> data(size);
    for (auto _ : state) {
        (fft.*transform)(data.data());
        benchmark::ClobberMemory();
    }
}

void FFTWForward(benchmark::State& state)
{
    const int size = static_cast<int>(state.range(0));
    // The output has size / 2 + 1 complex values, which need two floats more than the input: 1026
    // for 1024.
    auto* data = static_cast<float*>(fftwf_malloc(sizeof(float) * static_cast<std::size_t>(size + 2)));
    fftwf_plan plan = fftwf_plan_dft_r2c_1d(size, data, reinterpret_cast<fftwf_complex*>(data), FFTW_MEASURE);
    // Planning with FFTW_MEASURE overwrites the array, so it is cleared only afterwards.
    std::fill(data, data + size + 2, 0.0f);
    for (auto _ : state) {
        fftwf_execute(plan);
        benchmark::ClobberMemory();
    }
    fftwf_destroy_plan(plan);
    fftwf_free(data);
}

BENCHMARK(Own<&MRealFFT::Forward>)->ArgsProduct({ { 1024, 4096, 65536, 262144 }, { 0, 1 } });
BENCHMARK(Own<&MRealFFT::Inverse>)->ArgsProduct({ { 1024, 4096, 65536, 262144 }, { 0, 1 } });
BENCHMARK(FFTWForward)->Arg(1024)->Arg(4096)->Arg(65536)->Arg(262144);

} // namespace
