#include "dsp/MSaturationCurve.h"

#include <cmath>
#include <gtest/gtest.h>
#include <numbers>

TEST(MSaturationCurve, EndsAtFullScaleWithoutAStep)
{
    for (int kind = 0; kind <= static_cast<int>(MSaturationCurve::Kind::Straight); ++kind)
        for (const double knee : { 0.0, 0.5, 1.0 }) {
            MSaturationCurve curve;
            curve.Setup(static_cast<MSaturationCurve::Kind>(kind), knee);
            EXPECT_EQ(curve.Apply(7), 1);
            EXPECT_EQ(curve.Apply(-1), -1);
            for (const double level : { 0.25, 0.5, 1.0 })
                EXPECT_NEAR(curve.Apply(level - 1e-9), curve.Apply(level), 1e-7) << kind << ", knee " << knee;
        }
}

TEST(MSaturationCurve, IsASineByDefault)
{
    const MSaturationCurve curve;
    EXPECT_NEAR(curve.Apply(-0.5), -std::sin(std::numbers::pi / 4), 1e-12);
}
