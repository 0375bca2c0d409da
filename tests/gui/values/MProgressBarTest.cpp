/*
 * Drives a progress bar through ordinary, empty and undefined positions and checks its text and
 * its repainting.
 */
#include "gui/values/MProgressBar.h"

#include "tests/gui/values/MValueControlTest.h"

namespace {

using ProgressBar = MValueControlTest;

TEST_F(ProgressBar, ShowsWholePerCentOfAnyRange)
{
    struct Case {
        double minimum, maximum, position;
        const char* text;
    };
    MProgressBar& bar = Show<MProgressBar>();
    // 93 lies 83 above the minimum of a range of 200, which is 41.5% and shown as 42%. A position
    // below the minimum isn't clamped.
    for (const Case& c : { Case{ 10, 210, 93, "42%" }, Case{ 5, 5, 0, "100%" }, Case{ 0, 10, -1, "-10%" },
             Case{ 0, 1, std::nan(""), "0%" } }) {
        bar.SetRange(c.minimum, c.maximum);
        bar.SetProgressPosition(c.position);
        EXPECT_EQ(bar.GetText(), c.text);
    }
}

TEST_F(ProgressBar, SmallStepsLeaveNothingStale)
{
    MProgressBar& bar = Show<MProgressBar>();
    // The first three round to 41 and the last to 42, so the text may stay while the bar moves.
    for (const double position : { 40.6, 41.4, 40.7, 41.6 }) {
        bar.SetProgressPosition(position);
        EXPECT_TRUE(IsUpToDate(*window)) << position;
    }
}

} // namespace
