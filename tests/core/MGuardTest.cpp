/*
 * Checks that a failing call yields its fallback and that an MException, unlike a foreign
 * exception, leaves no trace.
 */
#include "core/MGuard.h"

#include "core/text/MStringList.h"
#include "tests/support/PrintText.h"

#include <gmock/gmock.h>

TEST(MGuard, LetsNothingOut)
{
    // Static, so the hook's lambda needs no capture.
    static MStringList traces;
    traceHook = [](const MString& text) { traces.Add(text); };
    EXPECT_EQ(MGuard("Own", -1, []() -> int { throw MException("Own error."); }), -1);
    EXPECT_EQ(MGuard("MThing::Foreign", -1, []() -> int { throw 5; }), -1);
    EXPECT_EQ(MGuard("Fine", -1, [] { return 3; }), 3);
    traceHook = [](const MString&) {};
    EXPECT_THAT(traces, testing::ElementsAre("SYSTEM EXCEPTION! MThing::Foreign"));
}
