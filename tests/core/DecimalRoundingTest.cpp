#include "core/DecimalRounding.h"
#include "core/text/MString.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

TEST(DecimalRounding, AgreesWithWritingAndReading)
{
    const auto check = [](double value) {
        EXPECT_EQ(RoundToDigits(value, 12), MString::FromFloat64(value, 12).ToDouble()) << std::hexfloat << value;
        EXPECT_EQ(RoundToDecimals(value, 6), MString::FromFloat64(value, 6).ToDouble()) << std::hexfloat << value;
    };
    // Halves and powers of ten, each with its neighbours, and what is too small or too large to be scaled.
    for (const double value : { 0.0, 0.0078125, 1.0000005, 0.1234567890125, 2.0000000000050, 1.0, 0.001, 1e-30, 1e300 })
        for (const double near : { std::nextafter(value, -1.0), value, std::nextafter(value, 1e301) })
            check(near);
    std::mt19937 random;
    std::uniform_real_distribution<double> draw(-1, 1);
    for (int i = 0; i < 20000; ++i)
        check(draw(random) * std::pow(10, 14 * draw(random)));
}
