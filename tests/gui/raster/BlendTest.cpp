/*
 * Checks blending in steps that lean on each other. Fixed pixels and a stored digest pin down what
 * single pixels come to, then runs of 71 pixels are compared with single ones. Laying one row over
 * another is compared with a floating-point formula instead. Bytes supplies the same random input
 * on each run.
 */
#include "gui/raster/MBitmap.h"
#include "gui/raster/PixelRuns.h"
#include "gui/raster/RowKernels.h"
#include "io/MMD5Stream.h"
#include "tests/support/PrintText.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

// A linear congruential generator whose 32-bit state wraps. Its low bits repeat soon, so bits 16
// to 23 are handed out: seed 1 becomes 2745024, which gives 41.
struct Bytes {
    std::uint32_t seed = 1;

    std::uint8_t Next()
    {
        seed = seed * 214013 + 2531011;
        return static_cast<std::uint8_t>(seed >> 16);
    }
    // Braces evaluate from left to right, so each channel gets the same byte with any compiler,
    // and the stored digest depends on that.
    MColor NextColor() { return { Next(), Next(), Next(), Next() }; }

    // With stretches that are transparent, opaque and neither, as pictures have them.
    std::vector<MColor> NextRow(int count)
    {
        std::vector<MColor> row(count);
        // Pixels 0 to 10 get a random alpha, 11 to 21 get 255, 22 to 32 get 0, then it starts
        // over.
        for (int i = 0; i < count; ++i)
            row[i] = NextColor().WithAlpha(i / 11 % 3 == 0 ? Next() : i / 11 % 3 == 1 ? 255 : 0);
        return row;
    }
};

TEST(Blend, GivesKnownPixelsInEveryMode)
{
    // Blue, green, red, alpha.
    const std::uint32_t expected[]
        = { 0x9B6E5E80, 0x27465C80, 0xFA780A8D, 0x9B6E5EFF, 0x7F6A6F80, 0x88817780, 0xB2A6CE80, 0x0022C280, 0x337FFF80,
              0x2762C580, 0x85375980, 0x182CE580, 0x286BA080, 0x5786CC80, 0x25248A80, 0x22DCD280 };
    // Modes 0 and 17 have no entry in the table and must leave the pixel as it was: 0x2864C880 is
    // 40, 100, 200, 128.
    for (int mode = 0; mode <= 17; ++mode) {
        MColor pixel{ 40, 100, 200, 128 };
        GetSolidRun(MColorOp(mode))(&pixel, 1, { 250, 120, 10, 200 }, 180);
        EXPECT_EQ(__builtin_bswap32(pixel.ToARGB()), mode >= 1 && mode <= 16 ? expected[mode - 1] : 0x2864C880) << mode;
    }
}

TEST(Blend, RoundsAlikeForColorsAndPictures)
{
    MMD5Stream ofColors, ofPictures;
    for (int mode = 1; mode <= 16; ++mode) {
        Bytes bytes;
        for (int i = 0; i < 4096; ++i) {
            const MColor color = bytes.NextColor(), drawn = bytes.NextColor();
            const int coverage = bytes.Next();
            MColor first = i % 16 ? drawn : MColor{}, second = first;
            GetSolidRun(MColorOp(mode))(&first, 1, color, coverage);
            GetSourceRun(MColorOp(mode))(&second, &color, 1, coverage);
            ofColors.Write(&first, 4);
            ofPictures.Write(&second, 4);
        }
    }
    // Comparing both with one digest also proves that the two ways agree with each other.
    for (MMD5Stream* digest : { &ofColors, &ofPictures }) {
        digest->Finish();
        EXPECT_STRCASEEQ(ToUTF8(digest->GetDigestHex()).c_str(), "058e1a1aae394abe9cc9c5e9130a0f47");
    }
}

TEST(Blend, LongRunsEqualSinglePixels)
{
    Bytes bytes;
    for (int mode = 1; mode <= 16; ++mode)
        for (const int alpha : { 0, 77, 255 }) {
            const auto source = bytes.NextRow(71);
            auto atOnce = bytes.NextRow(71), singly = atOnce;
            GetSourceRun(MColorOp(mode))(atOnce.data(), source.data(), 71, alpha);
            // Covers pixels 1 to 69 only, so the first and last keep what the picture run gave
            // them.
            GetSolidRun(MColorOp(mode))(atOnce.data() + 1, 69, source[0], alpha);
            for (int i = 0; i < 71; ++i)
                GetSolidRun(MColorOp(mode))(&singly[i], 1, source[i], alpha);
            for (int i = 1; i < 70; ++i)
                GetSolidRun(MColorOp(mode))(&singly[i], 1, source[0], alpha);
            EXPECT_EQ(atOnce, singly) << mode << " " << alpha;
        }
}

TEST(Blend, SourceOverIsPremultipliedAndRounded)
{
    Bytes bytes;
    const auto scale = [](int value, int weight) { return static_cast<int>(std::lround(value * weight / 255.0)); };
    for (const int alpha : { 0, 1, 128, 255 }) {
        const auto source = bytes.NextRow(999), old = bytes.NextRow(999);
        auto result = old;
        LayRowOverRow(result.data(), source.data(), 999, alpha);
        for (int i = 0; i < 999; ++i)
            for (const auto channel : { &MColor::blue, &MColor::green, &MColor::red, &MColor::alpha }) {
                // With colour 200, source alpha 128, alpha 128 and an old value of 50: 200 * 128
                // >> 8 is 100, which scales to 50. The old pixel's weight is 255 - 64 = 191, which
                // leaves 37 of it, so 87 is expected.
                const int value
                    = channel == &MColor::alpha ? source[i].alpha : source[i].*channel * source[i].alpha >> 8;
                ASSERT_EQ(result[i].*channel,
                    scale(value, alpha) + scale(old[i].*channel, 255 - scale(source[i].alpha, alpha)))
                    << alpha << " " << i;
            }
    }
}

} // namespace
