#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MGraphAxis.h"
#include "tests/support/gui/MWindowTest.h"

#include "core/text/MFormat.h"
#include "gui/draw/MFont.h"

namespace {

struct Axis : MWindowTest {
    const std::unique_ptr<MStyle> style = LoadBuiltInStyle();
    const MFont& font = style->GetFont(MStdFont::Small); // digits and "k" are 6 wide
};

TEST_F(Axis, ShowsTheLabelsThatFitAndGivesTheOthersGridLines)
{
    ASSERT_EQ(font.GetTextWidth("20k"), 18);
    const MAxisRendererFrequencyLog frequencies;
    const MAxisRenderer::Layout narrow = frequencies.Arrange(font, { 0, 0, 200, 12 }, MAxis::Horizontal, 10);
    MString shown;
    for (const MAxisRenderer::ShownLabel& label : narrow.labels)
        shown += Format("{0} {1}-{2}, ", label.text, label.area.left, label.area.Right());
    EXPECT_EQ(shown, "20 0-11, 100 37-54, 500 83-100, 2k 126-137, 5k 153-164, 20k 182-199, ");
    EXPECT_EQ(narrow.gridLines.size(), 4u);

    const MAxisRenderer::Layout wide = frequencies.Arrange(font, { 0, 0, 901, 12 }, MAxis::Horizontal, 10);
    ASSERT_EQ(wide.gridLines.size(), 18u);
    EXPECT_NEAR(wide.gridLines[0].pixel, 300 * std::log10(30.0 / 20), 1e-9);
}

TEST_F(Axis, PutsZeroAmongTheDecibels)
{
    const MAxisRendererVolumedBValues levels({ -45, 10 }, 10);
    ASSERT_EQ(levels.labels.size(), 6u);
    EXPECT_EQ(levels.labels[0].text, "-40 dB");
    EXPECT_DOUBLE_EQ(levels.labels[0].position, 5.0 / 55);
    EXPECT_EQ(levels.labels[5].position, 1);
    EXPECT_NEAR(MAxisRendererVolumedB().labels.end()[-2].position, 0.708, 0.001);
}

TEST_F(Axis, ShowsAGainWheneverItShowsTheOppositeOne)
{
    const MAxisRendererVolumedBValues gains({ -24, 24 }, 6);
    for (int height = 180; height < 300; ++height) {
        const auto labels = gains.Arrange(font, { 0, 0, 40, height }, MAxis::Vertical, 10).labels;
        for (std::size_t i = 0; i < labels.size(); ++i)
            EXPECT_EQ(labels[i].position, 1 - labels[labels.size() - 1 - i].position) << height;
    }
}

TEST_F(Axis, HasLabelsThatNeitherCollideNorLeaveTheStripInAnyView)
{
    const MGraphAxis axis{ .renderer = MAxisRendererIntegers(0, 256) };
    for (const MAxis direction : { MAxis::Horizontal, MAxis::Vertical })
        for (const MGraphRange view : { MGraphRange{}, { 0, 0.11 }, { 0.37, 0.81 }, { 0.5, 0.5 + 1e-8 } }) {
            const MRect strip = direction == MAxis::Horizontal ? MRect{ 40, 7, 333, 17 } : MRect{ 3, 9, 40, 333 };
            const auto labels = axis.Arrange(font, strip, direction, view, 10, 30).labels;
            EXPECT_GT(labels.size(), 3u);
            for (std::size_t i = 0; i < labels.size(); ++i) {
                EXPECT_TRUE(strip.Contains(labels[i].area));
                EXPECT_FALSE(i > 0 && labels[i].area.Intersects(labels[i - 1].area));
            }
        }
}

TEST_F(Axis, HasRoundNumbersWhereverAZoomedViewIsScrolledTo)
{
    for (const auto& [scale, expected] :
        { std::pair<MAxisRenderer, const char*>(MAxisRendererFrequencyLog(), "140 102, 200 231, 240 297, 300 378, "),
            { MAxisRendererVolumedBValues({ -24, 24 }, 6), "-12 24, -10.5 101, -9 180, -7.5 257, -6 336, " },
            { MAxisRendererIntegers(1, 4), "1.75 24, 1.875 128, 2 231, 2.125 336, " } }) {
        const MGraphAxis axis{ .renderer = scale };
        const auto arrange = [&](MGraphRange view) {
            return axis.Arrange(font, { 0, 0, 400, 12 }, MAxis::Horizontal, view, 10, 60).labels;
        };
        for (double length = 0.8; length > 0.1; length *= 0.8)
            for (double start = 0; start + length <= 1; start += 0.01)
                EXPECT_GT(arrange({ start, start + length }).size(), 1u) << start << " + " << length;
        MString shown;
        for (const MAxisRenderer::ShownLabel& label : arrange({ 0.24, 0.4 }))
            shown += Format("{0} {1}, ", label.text, label.area.Center().x);
        EXPECT_EQ(shown, expected);
    }
}

} // namespace
