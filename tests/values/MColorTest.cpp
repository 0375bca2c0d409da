/*
 * Checks colours as hexadecimal text and as hue, saturation and value bytes.
 */
#include "values/geometry/MColor.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

TEST(MColor, IsWrittenAndReadAsDigits)
{
    // The text puts alpha last: 0A leads the number but ends the text.
    EXPECT_EQ(MColor::FromARGB(0x0AFF0180).ToHexString(), "FF01800A");
    struct Case {
        const char* text;
        std::uint32_t argb;
    };
    // With fewer than eight digits alpha is FF, and reading ends at the first character that is no
    // digit: "12zz" gives 0x12.
    for (const Case& c : { Case{ "FF01800A", 0x0AFF0180 }, { "1f4e79", 0xFF1F4E79 }, { "00000000", 0 },
             { "12zz", 0xFF000012 }, { "ABC", 0xFF000ABC }, { "-1", 0xFFFFFFFF }, { "", 0xFF000000 } })
        EXPECT_EQ(MColor::FromHexString(c.text).ToARGB(), c.argb) << c.text;
}

TEST(MColor, GoesRoundTheCircleOfHues)
{
    EXPECT_EQ(MColor::FromRGB(0x00FF00).ToHSV(), (MColor::HSV{ 85, 255, 255 }));
    EXPECT_EQ(MColor::FromRGB(0x0000FF).ToHSV(), (MColor::HSV{ 170, 255, 255 }));
    EXPECT_EQ(MColor::FromRGB(0x404040).ToHSV(), (MColor::HSV{ 0, 0, 64 }));
    EXPECT_EQ(MColor::FromHSV({ 255, 255, 255 }, 7).ToARGB(), 0x07FF0005u);
    for (int hue = 0; hue < 256; ++hue) {
        // As a signed byte the difference goes round the circle: 0 and 255 differ by 1.
        const std::uint8_t back = MColor::FromHSV({ std::uint8_t(hue), 255, 255 }).ToHSV().hue;
        EXPECT_LE(std::abs(std::int8_t(back - hue)), 1) << hue;
    }
}
