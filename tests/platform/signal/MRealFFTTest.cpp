/*
 * Compares MRealFFT with a recursive reference transform, within a callback given to
 * WithEachKernels. Noise, the packed reference spectrum and the doubled noise are prepared once
 * per size. Each run of the callback then goes forward, back, and back again with a scale. A
 * second test covers the sizes that Prepare has to refuse.
 */
#include "platform/signal/MRealFFT.h"
#include "tests/platform/signal/KernelChoice.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>
#include <random>
#include <stdexcept>

namespace {

using Complex = std::complex<double>;

// The textbook recursion, in double precision: the spectrum of every `stride`-th value.
void Transform(const double* values, std::size_t stride, Complex* spectrum, std::size_t size)
{
    if (size == 1) {
        *spectrum = *values;
        return;
    }
    // For size 4 the first call reads values 0 and 2, the second 1 and 3. Each writes its own half
    // of the spectrum, so no further buffers are needed.
    const std::size_t half = size / 2;
    Transform(values, 2 * stride, spectrum, half);
    Transform(values + stride, 2 * stride, spectrum + half, half);
    for (std::size_t k = 0; k < half; ++k) {
        const double angle = -2 * std::numbers::pi * static_cast<double>(k) / static_cast<double>(size);
        // Both are read before either slot is overwritten, as the sum goes where the even part
        // lay.
        const Complex even = spectrum[k], odd = std::polar(1.0, angle) * spectrum[k + half];
        spectrum[k] = even + odd;
        spectrum[k + half] = even - odd;
    }
}

double LargestDifference(const float* values, const std::vector<double>& expected)
{
    double largest = 0;
    for (std::size_t i = 0; i < expected.size(); ++i) {
        const double difference = std::abs(values[i] - expected[i]);
        largest = difference <= largest ? largest : difference;
    }
    return largest;
}

TEST(MRealFFT, GivesThePackedSpectrumAndTheBlockBack)
{
    std::mt19937 random(1);
    std::uniform_real_distribution<float> values(-1, 1);
    for (std::size_t size = 128; size <= 1 << 18; size *= 2) {
        // Names the size in failures, also in those from inside the callback.
        SCOPED_TRACE(size);
        std::vector<double> noise(size), packed(size), doubled(size);
        // The values are drawn as floats, so copying them back into a float buffer later loses
        // nothing.
        std::generate(noise.begin(), noise.end(), [&] { return values(random); });
        std::vector<Complex> spectrum(size);
        Transform(noise.data(), 1, spectrum.data(), size);
        packed[0] = spectrum[0].real();
        packed[1] = spectrum[size / 2].real();
        for (std::size_t k = 1; k < size / 2; ++k) {
            packed[2 * k] = spectrum[k].real();
            packed[2 * k + 1] = spectrum[k].imag();
        }
        std::transform(noise.begin(), noise.end(), doubled.begin(), [](double value) { return 2 * value; });

        WithEachKernels([&] {
            // Built inside the callback, so that no run works with a transform set up by an
            // earlier one.
            MRealFFT fft(static_cast<int>(size));
            // One float beside where the allocator aligns to.
            std::vector<float> buffer(size + 1);
            float* data = buffer.data() + 1;
            std::copy(noise.begin(), noise.end(), data);
            fft.Forward(data);
            // Bins grow with the square root of the size, and their rounding with them.
            EXPECT_LT(LargestDifference(data, packed), 5e-7 * std::sqrt(size));
            // Keeps the spectrum for InverseScaled, since Inverse works in place.
            std::vector<float> again(data, data + size);
            fft.Inverse(data);
            EXPECT_LT(LargestDifference(data, noise), 1e-6);
            fft.InverseScaled(again.data(), 2.0f / static_cast<float>(size));
            EXPECT_LT(LargestDifference(again.data(), doubled), 2e-6);
        });
    }
}

TEST(MRealFFT, RefusesOtherSizes)
{
    MRealFFT fft(128);
    // Zero, a negative size, a power of two below the accepted 128, a size that is no power of
    // two, and 2097152, which is one but too large.
    for (int size : { 0, -1024, 64, 1000, 1 << 21 })
        EXPECT_THROW(fft.Prepare(size), std::invalid_argument) << size;
    // A refused Prepare must leave the earlier size in force.
    EXPECT_EQ(fft.GetSize(), 128);
}

} // namespace
