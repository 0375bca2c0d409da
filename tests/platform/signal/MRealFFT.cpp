/*
 * Checks MRealFFT against a plain recursive transform in double precision. For each power of two
 * from 4 to 262144, seeded noise goes through both and the packed result is compared bin by bin.
 * The spectrum is then turned back twice, by Inverse and by InverseScaled, and compared with the
 * noise.
 */
#include "platform/signal/MRealFFT.h"
#include <cmath>
#include <complex>
#include <gtest/gtest.h>
#include <numbers>
#include <random>

namespace {

using Complex = std::complex<double>;

std::vector<float> MakeNoise(int count)
{
    std::mt19937 random(1);
    std::uniform_real_distribution<float> values(-1, 1);
    std::vector<float> noise(static_cast<std::size_t>(count));
    for (float& value : noise)
        value = values(random);
    return noise;
}

// The textbook recursion, in double precision.
std::vector<Complex> Transform(const std::vector<Complex>& block)
{
    const std::size_t size = block.size();
    if (size == 1)
        return block;
    // The size must be a power of two, or the split into even and odd places would not come out
    // equal down to size 1.
    std::vector<Complex> even, odd, spectrum(size);
    for (std::size_t i = 0; i < size; i += 2) {
        even.push_back(block[i]);
        odd.push_back(block[i + 1]);
    }
    even = Transform(even);
    odd = Transform(odd);
    for (std::size_t k = 0; k < size / 2; ++k) {
        const Complex turned
            = std::polar(1.0, -2 * std::numbers::pi * static_cast<double>(k) / static_cast<double>(size)) * odd[k];
        // For size 4 and k = 1 the factor is -i, so bin 1 is even[1] - i * odd[1] and bin 3 is
        // even[1] + i * odd[1].
        spectrum[k] = even[k] + turned;
        spectrum[k + size / 2] = even[k] - turned;
    }
    return spectrum;
}

TEST(MRealFFT, GivesThePackedSpectrumAndTheBlockBack)
{
    for (int size = 4; size <= 1 << 18; size *= 2) {
        const std::vector<float> noise = MakeNoise(size);
        const std::vector<Complex> expected = Transform({ noise.begin(), noise.end() });

        // One float further than the allocator aligns to.
        std::vector<float> buffer(noise.size() + 1);
        float* data = buffer.data() + 1;
        std::copy(noise.begin(), noise.end(), data);
        MRealFFT fft(size);
        fft.Forward(data);

        // Rounding grows with the square root of the size (the size of a bin) and hardly with the number of passes.
        const double tolerance = 1e-6 * std::sqrt(size);
        // The first and the middle bin of real input have no imaginary part, so their real parts
        // share the first two slots.
        ASSERT_NEAR(data[0], expected[0].real(), tolerance) << size;
        ASSERT_NEAR(data[1], expected[static_cast<std::size_t>(size) / 2].real(), tolerance) << size;
        for (int k = 1; k < size / 2; ++k) {
            ASSERT_NEAR(data[2 * k], expected[static_cast<std::size_t>(k)].real(), tolerance) << size << " bin " << k;
            ASSERT_NEAR(data[2 * k + 1], expected[static_cast<std::size_t>(k)].imag(), tolerance)
                << size << " bin " << k;
        }

        // Copied first, because Inverse overwrites the spectrum in data.
        std::vector<float> scaled(data, data + size);
        fft.Inverse(data);
        fft.InverseScaled(scaled.data(), 2.0f / static_cast<float>(size));
        for (int i = 0; i < size; ++i) {
            ASSERT_NEAR(data[i], noise[static_cast<std::size_t>(i)], 2e-6) << size << " sample " << i;
            // Inverse already restores the original level, so a factor of 2 / size gives twice the
            // block.
            ASSERT_NEAR(scaled[static_cast<std::size_t>(i)], 2 * data[i], 1e-6) << size << " sample " << i;
        }
    }
}

} // namespace
