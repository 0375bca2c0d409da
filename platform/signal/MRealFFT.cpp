#include "platform/signal/MRealFFT.h"
#include <cmath>
#include <complex>
#include <numbers>

// The block is transformed as half as many complex numbers, which are then taken apart into the spectrum of the real
// block.

void MRealFFT::Prepare(int newSize)
{
    if (newSize == size)
        return;
    size = newSize;
    twiddles.resize(static_cast<std::size_t>(size));
    work.resize(static_cast<std::size_t>(size));
    for (int k = 0; k < size / 2; ++k) {
        const double angle = -2 * std::numbers::pi * k / size;
        twiddles[2 * k] = static_cast<float>(std::cos(angle));
        twiddles[2 * k + 1] = static_cast<float>(std::sin(angle));
    }
}

using Complex = std::complex<float>;

// Forward transform of `count` numbers by halving; the result is in `data`. Twiddles are those of twice the count.
static void Transform(Complex* data, Complex* work, const Complex* twiddles, int count)
{
    Complex *from = data, *to = work;
    for (int length = count, stride = 1; length > 1; length /= 2, stride *= 2) {
        for (int p = 0; p < length / 2; ++p) {
            const Complex twiddle = twiddles[2 * p * stride];
            for (int q = 0; q < stride; ++q) {
                const Complex a = from[q + stride * p], b = from[q + stride * (p + length / 2)], difference = a - b;
                to[q + stride * 2 * p] = a + b;
                to[q + stride * (2 * p + 1)]
                    = { difference.real() * twiddle.real() - difference.imag() * twiddle.imag(),
                          difference.real() * twiddle.imag() + difference.imag() * twiddle.real() };
            }
        }
        std::swap(from, to);
    }
    if (from != data)
        std::copy(from, from + count, data);
}

void MRealFFT::Forward(float* data)
{
    const int half = size / 2;
    auto* values = reinterpret_cast<Complex*>(data);
    const auto* turns = reinterpret_cast<const Complex*>(twiddles.data());
    Transform(values, reinterpret_cast<Complex*>(work.data()), turns, half);
    values[0] = { values[0].real() + values[0].imag(), values[0].real() - values[0].imag() };
    for (int k = 1; k <= half / 2; ++k) {
        const Complex a = values[k], b = std::conj(values[half - k]);
        const Complex even = 0.5f * (a + b), odd = Complex(0, -0.5f) * (a - b) * turns[k];
        values[k] = even + odd;
        values[half - k] = std::conj(even - odd);
    }
}

void MRealFFT::InverseScaled(float* data, float scale)
{
    const int half = size / 2;
    auto* values = reinterpret_cast<Complex*>(data);
    const auto* turns = reinterpret_cast<const Complex*>(twiddles.data());
    values[0] = { values[0].real() + values[0].imag(), values[0].real() - values[0].imag() };
    for (int k = 1; k <= half / 2; ++k) {
        const Complex a = values[k], b = std::conj(values[half - k]);
        const Complex even = a + b, odd = Complex(0, 1) * (a - b) * std::conj(turns[k]);
        values[k] = even + odd;
        values[half - k] = std::conj(even - odd);
    }
    // The inverse is the forward transform of the conjugate, conjugated.
    for (int k = 0; k < half; ++k)
        values[k] = std::conj(values[k]);
    Transform(values, reinterpret_cast<Complex*>(work.data()), turns, half);
    for (int k = 0; k < half; ++k)
        values[k] = std::conj(values[k]) * scale;
}
