/*
 * Measures curves by the ink they leave in a column rather than by single pixels, so the tests
 * don't depend on how an edge is shared between neighbours. A last test feeds huge, infinite and
 * undefined coordinates and looks only at which pixels were touched.
 */
#include "gui/raster/MBitmapRaster.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

namespace {

constexpr MColor whiteInk = MColor::FromRGB(0xFFFFFF);

// How many pixels' worth of white ink a column of a black bitmap has got.
double SumInk(const MBitmap& bitmap, int x)
{
    double sum = 0;
    for (int y = 0; y < bitmap.GetHeight(); ++y)
        sum += bitmap.At(x, y).green / 254.0;
    return sum;
}

TEST(SmoothLine, IsAsWideAtEverySlopeAndNoDarkerAtItsJoints)
{
    for (const double slope : { 0.0, 0.3, -1.0, 2.5 })
        for (const double width : { 1.0, 2.0, 4.0 }) {
            MBitmap bitmap({ 30, 200 });
            std::vector<MPointD> points;
            for (int x = -10; x < 40; ++x)
                points.push_back({ double(x), 100.3 + slope * x });
            MBitmapRaster::SmoothLine(bitmap, points, width, whiteInk.WithAlpha(128));
            // A column cuts a sloping line at width * hypot(1, slope), and alpha 128 halves the
            // ink. With slope 2.5 and width 4 that is about 10.8 pixels, 5.4 of ink, and 2 after
            // the division. Points lie at each whole x, so a joint painted twice would show as
            // extra ink.
            for (const int x : { 0, 7, 29 })
                EXPECT_NEAR(SumInk(bitmap, x) / std::hypot(1, slope), width / 2, 0.06) << slope << ", " << width;
        }
}

TEST(FillColumns, FillsEachColumnToItsEndOnEitherSide)
{
    std::minstd_rand random;
    std::vector<double> ends(45);
    for (std::size_t x = 0; x < ends.size(); ++x)
        ends[x] = (x < 20 ? 3 : 60) + random() % 300 / 10.0;
    MBitmap bitmap({ 50, 100 });
    MBitmapRaster::FillColumns(bitmap, 2, ends, 49.5, whiteInk);
    // The 45 values fill columns 2 to 46. An end at 60 leaves 10.5 pixels of ink below 49.5.
    for (int x = 0; x < 50; ++x)
        EXPECT_NEAR(SumInk(bitmap, x), x >= 2 && x < 47 ? std::abs(ends[x - 2] - 49.5) : 0, 0.02) << x;
}

TEST(Curves, StayInsideTheClipRectangleWhateverTheNumbers)
{
    const double numbers[] = { -1e300, -1e11, -3, 4.5, 9, 1e11, INFINITY, NAN };
    MBitmap bitmap({ 12, 12 });
    const MRect clip{ 3, 3, 6, 6 };
    bitmap.SetClipRect(clip);
    for (const double a : numbers)
        for (const double b : numbers) {
            MBitmapRaster::SmoothLine(
                bitmap, std::vector<MPointD>{ { a, b }, { 5, 5 }, { b, a }, { a, a } }, 3, whiteInk);
            MBitmapRaster::FillColumns(bitmap, -2, std::vector<double>(20, a), b, whiteInk);
        }
    // Pairs such as -3 and 9 fill the clip's rows 3 to 8 completely, so a pixel left black inside
    // it is an error too.
    for (int y = 0; y < 12; ++y)
        for (int x = 0; x < 12; ++x)
            EXPECT_EQ(bitmap.At(x, y).green != 0, clip.Contains(MPoint{ x, y })) << x << ", " << y;
}

} // namespace
