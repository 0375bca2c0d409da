#include "dsp/analyzer/MAnalyzerCurve.h"

#include <gtest/gtest.h>

TEST(AnalyzerCurve, SinksAndIsReadBetweenItsPoints)
{
    MSpectrum spectrum{};
    spectrum[1023] = 0.4f;
    MAnalyzerCurve curve;
    curve.Update(spectrum, 0.25);
    curve.Normalize(curve.GetMaximum());
    EXPECT_FLOAT_EQ(curve.GetValueAt(1), 1);
    curve.Update({}, 0.25);
    EXPECT_FLOAT_EQ(curve.GetValueAt(1022.5 / 1023), 0.1f) << "from what it was before it was normalized";
    EXPECT_FLOAT_EQ(curve.GetPeakAt(7), 0.2f);
    EXPECT_FLOAT_EQ(curve.GetPeakAround(1000.5 / 1023, 23), 0.2f);
    EXPECT_EQ(curve.GetPeakAround(1000.5 / 1023, 22), 0);
    curve.Update({}, 0);
    curve.Normalize(curve.GetMaximum());
    EXPECT_EQ(curve.GetMaximum(), 0);
}
