#include "tests/plugin/TestPlugin.h"

#include <gmock/gmock.h>

using testing::DoubleEq;
using testing::ElementsAre;
using testing::Pair;

// Serves several parameters and notes which one was set.
struct Group : MAutomationAdapter {
    Group(int count, int tag = 0)
        : MAutomationAdapter(count)
    {
        recordTag = tag;
    }
    double GetValue(int) const override { return 0.5; }
    void StoreValue(int index, double, bool) override { lastSet = index; }
    int lastSet = -1;
};

TEST(Automation, NumbersCountOverAllAdapters)
{
    Group last(5, 73), a(4), b(5), c(11);
    TestPlugin plugin;
    for (Group* group : { &last, &a, &b, &c })
        plugin.AddAutomationAdapter(*group);
    plugin.IndexAutomationAdapters();
    EXPECT_EQ(plugin.GetParameterCount(), 25);

    struct Case {
        int number;
        Group* group;
        int index;
    };
    for (const Case& test : { Case{ 0, &a, 0 }, { 3, &a, 3 }, { 4, &b, 0 }, { 8, &b, 4 }, { 9, &c, 0 }, { 19, &c, 10 },
             { 20, &last, 0 }, { 24, &last, 4 } }) {
        test.group->lastSet = -1;
        plugin.SetParameter(test.number, 1);
        EXPECT_EQ(test.group->lastSet, test.index) << test.number;
    }

    a.lastSet = last.lastSet = -1;
    plugin.SetParameter(-1, 1);
    plugin.SetParameter(25, 1);
    plugin.SetParameterIfChanged(0, 0.5 + 5e-8);
    EXPECT_EQ(a.lastSet, -1);
    EXPECT_EQ(last.lastSet, -1);
    EXPECT_EQ(plugin.GetParameter(25), 0);
}

TEST(Automation, TemporaryParametersGoAndTheRestMovesUp)
{
    Group a(2), passing(3), b(1);
    passing.temporary = true;
    TestPlugin plugin;
    for (Group* group : { &a, &passing, &b })
        plugin.AddAutomationAdapter(*group);
    plugin.IndexAutomationAdapters();
    plugin.DestroyTemporaryAutomationAdapters();
    EXPECT_THAT(plugin.GetAutomationAdapters(), ElementsAre(&a, &b));
    EXPECT_EQ(b.firstIndex, 2);
}

struct Host : MAudioPluginAdapter {
    void SendAutomation(int index, double value) override { sent.emplace_back(index, value); }
    void SendBypassAutomation(bool) override { }
    void GenerateMIDIEvent(int, const MMIDIMessage& message) override { messages.push_back(message); }
    void ReportLatency() override { ++latencyReports; }
    bool ChangeEditorSize(MSize) override { return true; }
    std::vector<std::pair<int, double>> sent;
    std::vector<MMIDIMessage> messages;
    int latencyReports = 0;
};

TEST(Automation, HostHearsOfChanges)
{
    Host host;
    Group a(2), b(2);
    TestPlugin plugin;
    plugin.hostAdapter = &host;
    plugin.AddAutomationAdapter(a);
    plugin.AddAutomationAdapter(b);
    plugin.IndexAutomationAdapters();
    b.SendAutomationValueWithChange(1, 0);
    EXPECT_THAT(host.sent, ElementsAre(Pair(3, DoubleEq(1e-10)), Pair(3, 0)));

    plugin.innerLatency = 64;
    plugin.UpdateLatency();
    plugin.UpdateLatency();
    EXPECT_EQ(host.latencyReports, 1);

    plugin.GenerateNoteEvent(0, 2, 60, 1, true);
    EXPECT_THAT(host.messages, ElementsAre(MMIDIMessage{ 0x92, 60, 127 }));
}
