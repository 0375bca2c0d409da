/*
 * Checks MFormat both ways: filling numbered places in a pattern with arguments, and Scan, which
 * reads values back from a text by the same kind of pattern. Arguments are added in the order of
 * their numbers, wherever their places stand. Scanned values are likewise taken in the order of
 * their numbers.
 */
#include "core/text/MFormat.h"

#include "core/MException.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

TEST(MFormat, FillsNumbers)
{
    const auto integer = [](const char* pattern, int value) { return MFormat(pattern).AddInteger(value).GetText(); };
    // The width counts digits without the sign, and the filling goes between the two.
    EXPECT_EQ(integer("{0:03}", -5), "-005");
    EXPECT_EQ(integer("{0 3}", -3), "-  3");
    EXPECT_EQ(integer("{0x;02}", 10), "0A");
    EXPECT_EQ(integer("{+}", 7), "+7");
    // Zero gets no plus sign.
    EXPECT_EQ(integer("{+}", 0), "0");

    const auto real = [](const char* pattern, double value) { return MFormat(pattern).AddDouble(value).GetText(); };
    EXPECT_EQ(real("{0;.2} dB", 3.14159), "3.14 dB");
    EXPECT_EQ(real("{0}", 2.5), "2.5000");
    EXPECT_EQ(real("{+0.2}", 0.5), "+0.50");
    // Twelve places are a maximum here: trailing zeros are dropped, while the default pattern
    // keeps its four.
    EXPECT_EQ(real("{0.12}", 0.25), "0.25");
    EXPECT_EQ(MFormat("{0:02}:{1:02}:{2:02}").AddInteger(7).AddInteger(5).AddUnsigned(30).GetText(), "07:05:30");
}

TEST(MFormat, PutsArgumentsInTheirPlaces)
{
    const auto both = [](const char* pattern) { return MFormat(pattern).AddString("ab").AddString("c").GetText(); };
    EXPECT_EQ(both("{1} and {0}"), "c and ab");
    EXPECT_EQ(both("{0}{1}"), "abc");
    EXPECT_EQ(both("{1}{0}"), "cab") << "neighbours keep the order of the pattern";
    EXPECT_EQ(both("x{1}"), "xc") << "an argument without a place leaves no trace";
    EXPECT_EQ(both("x"), "x");
    // Doubled braces give one brace, and a single closing brace outside a place is dropped.
    EXPECT_EQ(both("{{0}} }}a}b"), "{0} }ab");
    EXPECT_EQ(both("{99}{-1}{0}"), "ab");
    EXPECT_EQ(MFormat("a{0}b").GetText(), "ab");
}

TEST(MFormat, RefusesAnOpenPlace)
{
    try {
        MFormat("{0");
        FAIL();
    } catch (const MException& error) {
        EXPECT_EQ(error.GetMessage(), "Formatting string ends in an argument specification.");
    }
    EXPECT_THROW(MFormat::Scan("{0", "5"), MException);
}

TEST(MFormatScanResult, ReadsWhatMatches)
{
    struct Case {
        const char* why;
        const char* pattern;
        const char* input;
        int values[4];
    };
    for (const Case& c : {
             Case{ "input that ends early", "{0:02}:{1:02}:{2:02}.{3}", "12:30:45", { 12, 30, 45, -9 } },
             Case{ "no number ends the reading", "{0:04}-{1:02}-{2:02}", "1980-xx-01", { 1980, 0, -9, -9 } },
             Case{ "another character ends the match", "{0}/{1}", "1:2", { 1, -9, -9, -9 } },
             Case{ "blanks match blanks", "{1} , {0x}", "5 \t,  1F g", { 0x1F, 5, -9, -9 } },
         }) {
        // -9 marks what Scan did not reach, since NextInt then leaves its variable alone. Where a
        // number was expected but none stood, as at "xx", the value is 0 and the rest stays -9.
        int values[4] = { -9, -9, -9, -9 };
        MFormatScanResult result = MFormat::Scan(c.pattern, c.input);
        for (int& value : values)
            result.NextInt(value);
        // Plain arrays would be compared by address, so both are copied into std::array.
        EXPECT_EQ(std::to_array(values), std::to_array(c.values)) << c.why;
    }

    double gain = 0;
    // Starts at 1 to show that "x" does set it to 0.
    float width = 1;
    MFormat::Scan("{0} dB {1}", "-1.25 dB x").NextDouble(gain).NextFloat(width);
    EXPECT_EQ(gain, -1.25);
    EXPECT_EQ(width, 0);

    std::int64_t size = 0;
    MFormat::Scan("{0} bytes", "5000000000 bytes").NextInt64(size);
    EXPECT_EQ(size, 5000000000);
}
