/*
 * Creates values from the name of their kind and an empty description, so the texts compared here
 * are the defaults of each kind.
 */
#include "gui/window/CreateValue.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

TEST(CreateValue, KnowsTheKindsOfDescriptions)
{
    const MXMLElement nothing;
    struct Case {
        const char* kind;
        const char* text;
    };
    for (const Case& c : { Case{ "frequency", "1000 Hz" }, { "frequencylog", "100 Hz" }, { "pitch", "+1.00" },
             { "Volume", "0.00 dB" }, { "timems", "1000 ms" }, { "signalgeneratorshape", "Sine" },
             { "stdcursor", "arrow" }, { "country", "Default" } })
        EXPECT_EQ(CreateValue(c.kind, nothing)->GetText(), c.text) << c.kind;
    // An unknown kind gives a null pointer and no exception, so a caller has to check the result.
    EXPECT_EQ(CreateValue("colour", nothing), nullptr);
}
