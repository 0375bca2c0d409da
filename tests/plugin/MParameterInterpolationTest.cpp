/*
 * Changes a parameter and checks how its value approaches the new one over the sub-blocks into
 * which a block is cut. The plugin's effect notes length and value of each sub-block; Process
 * clears these notes and renders silence, so they describe its last call. A test can act in the
 * middle of a block through `onSubBlock`.
 */
#include "tests/plugin/TestPlugin.h"

#include "values/parameters/MPluginParameter.h"

#include <gmock/gmock.h>

using testing::DoubleNear;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pointwise;

// Records the values that the sound used in each sub-block, in a plugin with one parameter.
struct Interpolation : testing::Test {
    Interpolation()
    {
        plugin.AddAutomationAdapter(parameter);
        plugin.IndexAutomationAdapters();
        plugin.effect = [this](auto, auto, int count) {
            sizes.push_back(count);
            used.push_back(parameter.value);
            if (onSubBlock)
                onSubBlock();
        };
        plugin.InitProcessing();
        // Gives the plugin a block at 0.2 to start from, so that a later change has a previous
        // value.
        Process(512);
    }
    void Process(int count)
    {
        sizes.clear();
        used.clear();
        Render(plugin, Sound(2, std::vector<float>(count)), count);
    }

    TestPlugin plugin;
    TestParameter parameter{ 0.2 };
    std::vector<int> sizes;
    std::vector<double> used;
    std::function<void()> onSubBlock;
};

TEST_F(Interpolation, LeadsToTheNewValueInSteps)
{
    plugin.SetParameter(0, 0.6);
    Process(1000);
    EXPECT_THAT(sizes, ElementsAre(256, 256, 256, 232));
    // The way of 0.4 is spread over 1000 samples, so 256 of them add 0.4 * 256 / 1000 = 0.1024. A
    // sub-block uses the value at its start, and 0.6 is reached only after the last.
    EXPECT_THAT(used, Pointwise(testing::DoubleNear(1e-12), { 0.2, 0.3024, 0.4048, 0.5072 }));
    EXPECT_EQ(parameter.value, 0.6);

    plugin.SetParameter(0, 0.600001);
    Process(1000);
    EXPECT_THAT(sizes, ElementsAre(1000)) << "nobody hears that";
}

TEST_F(Interpolation, ShortBlocksAreFollowed)
{
    plugin.SetParameter(0, 0.9);
    Process(256);
    EXPECT_THAT(used, ElementsAre(0.9));
    // The short block took 0.9 at once. This one stays whole only if the start of the ramp has
    // moved along.
    Process(1000);
    EXPECT_THAT(used, ElementsAre(0.9)) << "a ramp from values of long ago";
}

TEST_F(Interpolation, EditsDuringABlockWin)
{
    plugin.SetParameter(0, 1);
    // The edit comes while the second sub-block runs at 0.2 + 0.8 * 256 / 1024 = 0.4. The other
    // two must use 0.5 and not go on towards 1.
    onSubBlock = [this] {
        if (used.size() == 2)
            plugin.SetParameter(0, 0.5);
    };
    Process(1024);
    EXPECT_THAT(used, Pointwise(DoubleNear(1e-12), { 0.2, 0.4, 0.5, 0.5 }));
    EXPECT_EQ(parameter.value, 0.5);
}

TEST_F(Interpolation, FailedBlocksLeaveNoRampBehind)
{
    plugin.SetParameter(0, 1);
    onSubBlock = [] { throw MException("The effect fails."); };
    Process(1024);
    onSubBlock = {};
    // The next block has to start at the target of 1, not where the failed ramp stopped.
    Process(16);
    EXPECT_THAT(used, ElementsAre(1));
}
