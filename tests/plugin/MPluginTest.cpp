/*
 * Checks that the values of one parameter group can be saved and loaded into another, and that
 * several update requests lead to a single update. The effect counts its ApplyParameters calls and
 * the host its refreshes, which shows how often a change was passed on.
 */
#include "plugin/MPlugin.h"

#include <gtest/gtest.h>

namespace {

// Two groups of one gain each.
struct TestEffect final : MPlugin {
    TestEffect()
    {
        // Entries 0 and 2 are the groups, and the gain of each follows at 1 and 3.
        for (int i = 0; i < 4; i += 2) {
            table[i].kind = MPluginParameter::Kind::Group;
            table[i + 1] = MPluginParameter(gain);
            table[i + 1].identifier = i == 0 ? "Gain 1" : "Gain 2";
        }
        description.parameters = table;
    }
    void ApplyParameters() override { ++updates; }

    static constexpr MSetting gain = { .range = { -24, 24 } };
    MPluginParameter table[4];
    int updates = 0;
};

struct TestHost final : MPluginHost {
    void RefreshParameters() override { ++refreshes; }
    void OnParameterChanged(int) override { }
    void DestroyTemporaryAutomationAdapters() override { }
    void RebuildTemporaryAutomationAdapters() override { }

    int refreshes = 0;
};

} // namespace

TEST(MPlugin, CopiesAGroupOfParametersIntoAnother)
{
    TestEffect effect;
    effect.host = std::make_unique<TestHost>();

    effect.table[1].value = 6;
    MXMLElement group;
    effect.SaveGroup(0, group);
    // The value has to arrive although the two gains have different identifiers.
    effect.LoadGroup(2, group);
    EXPECT_EQ(effect.table[3].value, 6);
    EXPECT_EQ(effect.updates, 1);
    EXPECT_EQ(static_cast<TestHost&>(*effect.host).refreshes, 1) << "the host shows the new values";

    // 4 is one past the last entry and -1 lies before the first; neither call may throw.
    effect.LoadGroup(4, group); // there is none
    effect.LoadGroup(-1, group);
}

TEST(MPlugin, UpdatesAsOftenAsNeeded)
{
    TestEffect effect;
    effect.NeedUpdate();
    effect.NeedUpdate();
    // The first call serves both requests, and the second finds nothing left to do.
    effect.ApplyPendingUpdate();
    effect.ApplyPendingUpdate();
    EXPECT_EQ(effect.updates, 1);
}
