#include "dsp/MSignalWindow.h"

#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

using std::numbers::pi;

// The modified Bessel function of the first kind and order 0, by its power series.
double BesselI0(double x)
{
    double sum = 1, term = 1;
    for (int k = 1; k <= 25 && term * term >= sum * 1e-8; ++k) {
        term *= x / 2 / k;
        sum += term * term;
    }
    return sum;
}

// Fills the window from `shape`, which gives its first half (0 to 0.5); the second half is an exact mirror image.
template <typename Shape>
void Fill(std::vector<float>& values, Shape shape)
{
    // One or two values have no edges beside their middle.
    if (values.size() < 3)
        return;
    const std::size_t end = values.size() - 1;
    for (std::size_t i = 0; i <= end / 2; ++i)
        values[i] = values[end - i] = static_cast<float>(shape(i / static_cast<double>(end)));
}

void FillKaiser(std::vector<float>& values, double attenuation)
{
    const double beta = attenuation >= 20 ? 0.1102 * (attenuation - 8.7) : 0;
    const double scale = 1 / BesselI0(beta);
    const double length = static_cast<double>(values.size());
    for (std::size_t i = 0; i < values.size(); ++i) {
        const double x = 2 * i / length - 1;
        values[i] = static_cast<float>(BesselI0(beta * std::sqrt(1 - x * x)) * scale);
    }
}

} // namespace

template <>
const MEnumNames& GetEnumNames<MSignalWindowType>()
{
    static constexpr const char* items[] = { "Rectangular", "Hamming", "Hann", "Blackman", "Cosine", "Lanczos",
        "Bartlett", "Gauss", "Kaiser", "DirectSound" };
    // There is no window of the last kind; lists show its name all the same.
    static constexpr MEnumNames names{ .names = items, .unchoosable = 1 };
    return names;
}

void MSignalWindow::Create(int length, MSignalWindowType newType)
{
    type = newType;
    values.assign(length > 0 ? length : 0, 1);
    const int count = static_cast<int>(values.size());

    switch (type) {
    case MSignalWindowType::Rectangular:
        break;
    case MSignalWindowType::Hamming:
        Fill(values, [](double x) { return 0.53836 - 0.46164 * std::cos(2 * pi * x); });
        break;
    case MSignalWindowType::Hann:
        Fill(values, [](double x) { return 0.5 - 0.5 * std::cos(2 * pi * x); });
        break;
    case MSignalWindowType::Blackman:
        Fill(values,
            [](double x) { return std::max(0.0, 0.42 - 0.5 * std::cos(2 * pi * x) + 0.08 * std::cos(4 * pi * x)); });
        break;
    case MSignalWindowType::Cosine:
        Fill(values, [](double x) { return std::sin(pi * x); });
        break;
    case MSignalWindowType::Lanczos:
        // The flat top of the sine cardinal: it ends at 0.84, not at 0.
        Fill(values, [](double x) { return x == 0.5 ? 1 : std::sin(2 * x - 1) / (2 * x - 1); });
        break;
    case MSignalWindowType::Bartlett:
        Fill(values, [](double x) { return 2 * x; });
        break;
    case MSignalWindowType::Gauss:
        Fill(values, [](double x) { return std::exp(-0.5 * std::pow((2 * x - 1) / 0.4, 2)); });
        break;
    case MSignalWindowType::Kaiser:
        FillKaiser(values, attenuation);
        break;
    }
    sum = VectorSum(values.data(), count);
    sumOfSquares = VectorDotProduct(values.data(), values.data(), count);
}
