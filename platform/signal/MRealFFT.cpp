#include "platform/signal/MRealFFT.h"

#include "platform/signal/MFlushDenormals.h"

#include <bit>
#include <cmath>
#include <complex>
#include <numbers>
#include <stdexcept>

// The number e^(-2 pi i numerator / denominator).
static std::complex<double> Twiddle(long long numerator, int denominator)
{
    return std::polar(1.0, -2 * std::numbers::pi * static_cast<double>(numerator % denominator) / denominator);
}

void MRealFFT::Prepare(int newSize)
{
    if (newSize == plan.size)
        return;
    if (newSize < 128 || newSize > 1 << 20 || !std::has_single_bit(static_cast<unsigned>(newSize)))
        throw std::invalid_argument("The size of a Fourier transform is a power of two from 128 to 2^20.");

    // Prepare a copy, so that the old size still works when memory runs out. Moving leaves the tables where the plan
    // points.
    MRealFFT prepared;
    prepared.MakePlan(newSize);
    *this = std::move(prepared);
}

void MRealFFT::MakePlan(int newSize)
{
    kernels = ChosenKernels();
    const int lanes = kernels->lanes, half = newSize / 2, length = half / lanes;
    plan.size = newSize;

    // As few passes as radix 8 allows, all of about the same radix.
    const int lengthLog = std::countr_zero(static_cast<unsigned>(length));
    plan.passCount = (lengthLog + 5) / 6 * 2;
    for (int i = 0; i < plan.passCount; ++i)
        plan.passes[i] = (lengthLog + plan.passCount - 1 - i) / plan.passCount;

    int remaining = length;
    for (int i = 0; i < plan.passCount - 1; ++i) {
        const int radix = 1 << plan.passes[i];
        for (int p = 0; p < remaining / radix; ++p) {
            for (int j = 1; j < radix; ++j) {
                const auto twiddle = Twiddle(static_cast<long long>(p) * j, remaining);
                twiddles.push_back(static_cast<float>(twiddle.real()));
                twiddles.push_back(static_cast<float>(twiddle.imag()));
            }
        }
        remaining /= radix;
    }

    // Twiddles of neighbours fill a vector: all real parts, then all imaginary parts.
    const auto addVector = [&](auto twiddleOfLane) {
        const std::size_t start = twiddles.size();
        twiddles.resize(start + 2 * static_cast<std::size_t>(lanes));
        for (int lane = 0; lane < lanes; ++lane) {
            const std::complex<double> twiddle = twiddleOfLane(lane);
            twiddles[start + lane] = static_cast<float>(twiddle.real());
            twiddles[start + lanes + lane] = static_cast<float>(twiddle.imag());
        }
    };
    const std::size_t laneStart = twiddles.size();
    for (int k = 0; k < length; k += lanes) {
        for (int i = 1; i < lanes; ++i)
            addVector([&](int lane) { return Twiddle(static_cast<long long>(k + lane) * i, half); });
    }
    const std::size_t splitStart = twiddles.size();
    for (int k = 1; k <= half / 2; k += lanes)
        addVector([&](int lane) { return std::complex<double>(0, -1) * Twiddle(k + lane, newSize); });

    plan.passTwiddles = twiddles.data();
    plan.laneTwiddles = twiddles.data() + laneStart;
    plan.splitTwiddles = twiddles.data() + splitStart;
    work.resize(static_cast<std::size_t>(newSize));
}

void MRealFFT::Forward(float* data)
{
    const MFlushDenormals flush;
    kernels->forwardFourier(plan, data, work.data());
}

void MRealFFT::Inverse(float* data)
{
    InverseScaled(data, 1.0f / static_cast<float>(plan.size));
}

void MRealFFT::InverseScaled(float* data, float scale)
{
    const MFlushDenormals flush;
    kernels->inverseFourier(plan, data, work.data(), scale);
}
