/*
 * Checks how parameter values pass between a host and the plugin. Set keeps a value while a lock
 * prevents its use, and Deliver or a later Set brings it to the plugin. Announce tells the host of
 * a value and drops the echo that comes back, and TakeChangedValues gives the values that the host
 * hasn't heard of. The tests hold the plugin's locks themselves and play the host on a second
 * thread.
 */
#include "hosts/MHostParameters.h"

#include <gtest/gtest.h>

#include <future>

namespace {

class Values : public MAutomationAdapter {
public:
    Values()
        : MAutomationAdapter(2)
    {
    }
    double GetValue(int index) const override { return values[index]; }

private:
    void StoreValue(int index, double value, bool) override { values[index] = value; }

    double values[2] = { 0.5, 0.5 };
};

class MHostParametersTest : public testing::Test {
protected:
    MHostParametersTest()
    {
        plugin.AddAutomationAdapter(std::make_unique<Values>());
        plugin.IndexAutomationAdapters();
        // Made only after the adapter is indexed, hence the optional: a plain member would be
        // constructed before the body of this constructor adds the two parameters.
        parameters.emplace(plugin);
    }

    // As another thread of the host sees it, which must not have to wait.
    template <typename Call>
    static void Meanwhile(Call&& call)
    {
        std::async(std::launch::async, call).get();
    }

    MAudioPlugin plugin;
    std::optional<MHostParameters> parameters;
};

} // namespace

TEST_F(MHostParametersTest, LosesNothingWhileSettingsAreLoaded)
{
    {
        const MPluginLocker loading(plugin.locks);
        Meanwhile([&] {
            parameters->Set(0, 0.2);
            parameters->Set(0, 0.7);
            parameters->Deliver();
            // Get answers with the newest waiting value, although the plugin itself still has 0.5.
            EXPECT_EQ(parameters->Get(0), 0.7);
        });
        EXPECT_EQ(plugin.GetParameter(0), 0.5);
    }
    parameters->Deliver();
    EXPECT_EQ(plugin.GetParameter(0), 0.7);
}

TEST_F(MHostParametersTest, LetsNoValueOvertakeOneThatWaits)
{
    {
        const MLocker reading(plugin.locks.effect);
        Meanwhile([&] { parameters->Set(0, 0.2); });
    }
    // Setting parameter 1 is enough to bring along the 0.2 that waits for parameter 0.
    parameters->Set(1, 0.9);
    EXPECT_EQ(plugin.GetParameter(0), 0.2);
}

TEST_F(MHostParametersTest, DropsOnlyEchoes)
{
    parameters->Announce(0, 0.1, [&] {
        // Index and value match the announcement, so this is an echo; parameter 1 wasn't announced
        // and goes through.
        parameters->Set(0, 0.1);
        parameters->Set(1, 0.9);
    });
    EXPECT_EQ(plugin.GetParameter(0), 0.5);
    EXPECT_EQ(plugin.GetParameter(1), 0.9);
    parameters->Set(0, 0.1);
    EXPECT_EQ(plugin.GetParameter(0), 0.1);
}

TEST_F(MHostParametersTest, GivesWhatTheHostDoesNotKnowAfterSettingsHaveChanged)
{
    EXPECT_TRUE(parameters->TakeChangedValues().empty());
    {
        const MPluginLocker loading(plugin.locks);
        plugin.haveValuesChanged = true;
        Meanwhile([&] { EXPECT_TRUE(parameters->TakeChangedValues().empty()) << "the audio thread doesn't wait"; });
        // The value changes after the refused call above, so haveValuesChanged has to outlast that
        // call and the one with the open editor.
        plugin.SetParameter(1, 0.25);
    }
    plugin.editor.SetOpen(true);
    EXPECT_TRUE(parameters->TakeChangedValues().empty()) << "an open editor reports them, with begin and end";
    plugin.editor.SetOpen(false);
    const auto changes = parameters->TakeChangedValues();
    ASSERT_EQ(changes.size(), 1u);
    EXPECT_EQ(changes[0].index, 1);
    EXPECT_EQ(changes[0].value, 0.25);

    parameters->Set(0, 0.75);
    parameters->Announce(1, 1, [&] { plugin.SetParameter(1, 1); });
    plugin.haveValuesChanged = true;
    EXPECT_TRUE(parameters->TakeChangedValues().empty()) << "it has set the one and was told of the other";
}

TEST_F(MHostParametersTest, TakesAnUndoneEditForNoEcho)
{
    plugin.SetParameter(0, 0.25);
    plugin.haveValuesChanged = true;
    ASSERT_EQ(parameters->TakeChangedValues().size(), 1u);
    // The host has now heard 0.75 last, so a 0.25 from it is a change, even though it was told
    // that value before.
    parameters->Announce(0, 0.75, [] { });
    EXPECT_FALSE(parameters->TakeEcho(0, 0.25)) << "the host takes the edit back";
}

// For the sanitizer: a host may remove the plugin when it hears of an edit.
TEST_F(MHostParametersTest, MayEndWhileTheHostIsTold)
{
    auto removed = std::make_unique<MHostParameters>(plugin);
    removed->Announce(0, 0, [&] { removed.reset(); });
}
