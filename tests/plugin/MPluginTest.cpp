#include "plugin/MPlugin.h"

#include <gtest/gtest.h>

namespace {

// Two groups of one gain each.
struct TestEffect final : MPlugin {
    TestEffect()
    {
        for (int i = 0; i < 4; i += 2) {
            table[i].kind = MPluginParameter::Kind::Group;
            table[i + 1].SetReal(-24, 24, 0);
            table[i + 1].identifier = i == 0 ? "Gain 1" : "Gain 2";
        }
        table[1].updateAfterChange = false;
        description.parameters = table;
    }
    void ApplyParameters() override { ++updates; }

    MPluginParameter table[4];
    int updates = 0;
};

std::int64_t KeepRequest(void* context, std::int64_t request, MCallbackHolder4*)
{
    *static_cast<std::int64_t*>(context) = request;
    return 0;
}

} // namespace

TEST(MPlugin, CopiesAGroupOfParametersIntoAnother)
{
    TestEffect effect;
    std::int64_t request = 0;
    effect.Dispatch(MPluginOperation::Connect, { &request, &KeepRequest });

    effect.table[1].real.value = 6;
    MXMLElement group;
    effect.SaveGroup(0, group);
    effect.LoadGroup(2, group);
    EXPECT_EQ(effect.table[3].real.value, 6);
    EXPECT_EQ(effect.updates, 1);
    EXPECT_EQ(request, 2) << "the host shows the new values";

    effect.LoadGroup(4, group); // there is none
    effect.LoadGroup(-1, group);
}

TEST(MPlugin, UpdatesAsOftenAsNeeded)
{
    TestEffect effect;
    effect.Dispatch(MPluginOperation::ChangeParameter, { 1 });
    EXPECT_EQ(effect.updates, 0) << "this record needs no update";
    effect.Dispatch(MPluginOperation::ChangeParameter, { 3 });
    effect.Dispatch(MPluginOperation::ChangeParameter, { -1 });
    EXPECT_EQ(effect.updates, 2);

    effect.NeedUpdate();
    effect.NeedUpdate();
    effect.ApplyPendingUpdate();
    effect.ApplyPendingUpdate();
    EXPECT_EQ(effect.updates, 3);
}
