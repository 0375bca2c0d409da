#include "adapter/control/MBankTools.h"
#include "core/SharedRandom.h"
#include "core/text/MFormat.h"
#include "tests/adapter/Support.h"
#include "tests/presets/Support.h"

#include <map>
#include <set>

namespace {

struct ControlEditing : Plugin, MAudioPluginAdapter {
    static constexpr int dryWet = 0, inputGain = 1, outputGain = 2, bandGain = 8, otherGain = 19, firstMulti = 61;
    using OldLinks = MMultiParameter::OldLinks;
    using Banks = std::vector<float>;

    ControlEditing() { plugin.hostAdapter = this; }
    void SendAutomation(int index, double value) override { heard[index] = value; }
    void SendBypassAutomation(bool) override { }
    void GenerateMIDIEvent(int, const MMIDIMessage&) override { }
    void ReportLatency() override { }
    bool ChangeEditorSize(MSize) override { return false; }

    MMultiParameter GetMulti(int index = 0) const { return plugin.control.GetSettings().multiParameters[index]; }
    MParameterTarget Target(int index) const { return { plugin.GetParameterID(index), index }; }
    void Link(int target, const Banks& banks = {})
    {
        plugin.control.Change([&](MControlSettings& settings) {
            MMultiParameter& data = settings.multiParameters[0];
            const int added = data.InsertItem(INT32_MAX, Target(target), plugin.GetParameter(target));
            std::ranges::copy(banks, data.links[added].banks.begin());
            if (!banks.empty()) {
                data.mode = MMultiParameterMode::Banks;
                data.bankCount = static_cast<int>(banks.size());
            }
        });
    }
    Banks BanksOf(int link) const
    {
        const MMultiParameter data = GetMulti();
        return { data.links[link].banks.begin(), data.links[link].banks.begin() + data.bankCount };
    }
    // The host plays a tone while the user waits.
    void PlayWhileWaiting()
    {
        plugin.StoreSampleRate(8000);
        plugin.InitProcessing();
        person.whileWaiting = [this](int) { PlayTone(plugin, 100); };
    }

    std::map<int, double> heard;
    Valtrix plugin;
    MMultiParameterControl& first = plugin.control.GetMultiParameter(0);
    MBankTools tools{ plugin, 0 };
    ScriptedUser person;
};

} // namespace

TEST_F(ControlEditing, LearnsWhatTheUserMoves)
{
    struct Case {
        const char* why;
        std::vector<int> linked;
        OldLinks oldLinks;
        std::vector<std::pair<int, double>> moves;
        std::vector<std::tuple<int, double, double>> expected; // target, and where it stands at the two ends
    };
    for (const Case& c : {
             Case{ "a new one doesn't get the first parameter too", {}, OldLinks::Keep,
                 { { bandGain, 0.5 }, { bandGain, 0.25 }, { bandGain, 0.75 }, { bandGain, 0.5 } },
                 { { bandGain, 0.25, 0.75 } } },
             Case{ "the first parameter itself", {}, OldLinks::Clear, { { dryWet, 0.5 }, { dryWet, 1 } },
                 { { dryWet, 0.5, 1 } } },
             Case{ "old links stay", { inputGain }, OldLinks::Keep, { { bandGain, 0.25 }, { bandGain, 0.5 } },
                 { { inputGain, 0, 1 }, { bandGain, 0.25, 0.5 } } },
             Case{ "also when they are only touched", { inputGain }, OldLinks::Keep, { { inputGain, 0.25 } },
                 { { inputGain, 0, 1 } } },
             Case{ "or go", { inputGain, otherGain }, OldLinks::Clear, { { bandGain, 0.25 }, { bandGain, 0.5 } },
                 { { bandGain, 0.25, 0.5 } } },
             Case{ "what is only touched isn't learned", {}, OldLinks::Keep,
                 { { otherGain, 0.25 }, { bandGain, 0 }, { bandGain, 1 } }, { { bandGain, 0, 1 } } },
             Case{ "nor its own knob", { inputGain }, OldLinks::Clear, { { firstMulti, 0 }, { firstMulti, 1 } }, {} },
         }) {
        plugin.control.Change([](MControlSettings& settings) { settings = {}; });
        for (const int target : c.linked)
            Link(target);
        first.StartRecording(c.oldLinks);
        for (const auto& [index, value] : c.moves)
            plugin.SendAutomationToHost(index, value);
        first.CleanUpItems();
        plugin.SendAutomationToHost(outputGain, 0);
        plugin.SendAutomationToHost(outputGain, 1);

        Load(plugin, Save(plugin));
        const MMultiParameter learned = GetMulti();
        decltype(c.expected) found;
        for (const MMultiParameterLink& link : learned.links)
            if (link.isEnabled)
                found.emplace_back(
                    link.target.index, learned.ComputeLinkValue(link, 0), learned.ComputeLinkValue(link, 1));
        EXPECT_EQ(found, c.expected) << c.why;
    }
}

TEST_F(ControlEditing, ReordersWholeMultiParametersAndTellsTheHost)
{
    Link(bandGain, { 0.25f, 0.75f });
    first.SetValue(1);
    plugin.control.ReorderMultiParameters(0, 2);
    EXPECT_EQ(GetMulti(2).links[0].target.index, bandGain);
    EXPECT_TRUE(GetMulti(0).links[0].target.IsNone());
    EXPECT_EQ(heard, (std::map<int, double>{ { firstMulti, 0.5 }, { firstMulti + 2, 1 } }));
}

TEST_F(ControlEditing, AttachesAControllerWithoutHarmingTheOthers)
{
    plugin.control.Change([&](MControlSettings& settings) {
        settings.controllers[0].isEnabled = true;
        settings.controllers[1].target = Target(inputGain);
        settings.controllers[3].target = Target(firstMulti + 1);
        settings.controllers[3].source = 7;
    });
    const auto before = plugin.control.GetSettings().controllers;
    EXPECT_EQ(plugin.control.AttachControllerToParameter(first.GetOwnParameter()), 2);
    EXPECT_EQ(plugin.control.AttachControllerToParameter(first.GetOwnParameter()), 2);
    EXPECT_EQ(plugin.control.AttachControllerToParameter(Target(firstMulti + 1)), 3);
    const auto after = plugin.control.GetSettings().controllers;
    EXPECT_TRUE(after[0] == before[0] && after[1] == before[1]);
    plugin.ProcessMIDIEvent(0, { 0xB0, 1, 127 });
    plugin.ProcessMIDIEvent(0, { 0xB0, 7, 0 });
    EXPECT_EQ(GetMulti(0).value, 1);
    EXPECT_EQ(GetMulti(1).value, 0) << "an assignment that was switched off works again";

    for (int index = 4; index < MControlSettings::controllerCount; ++index)
        plugin.control.AttachControllerToParameter(Target(index));
    EXPECT_THROW(plugin.control.AttachControllerToParameter(Target(firstMulti + 2)), MException);
}

TEST_F(ControlEditing, ArrangesBanks)
{
    Link(bandGain, { 0.75f, 0.125f, 0.5f, 0.25f });
    Link(otherGain, { 0, 0.25f, 0.5f, 1 });
    tools.MoveBank(0, 2);
    EXPECT_EQ(BanksOf(1), (Banks{ 0.25f, 0.5f, 0, 1 }));
    EXPECT_NEAR(plugin.GetParameter(bandGain), 0.75, 1e-7);
    EXPECT_EQ(heard[firstMulti], 2.0 / 3);
    tools.SortBanks(0, MBankTools::Order::Decreasing);
    EXPECT_EQ(BanksOf(1), (Banks{ 0, 0.5f, 1, 0.25f }));
    tools.ReverseBanks();
    EXPECT_EQ(BanksOf(0), (Banks{ 0.125f, 0.25f, 0.5f, 0.75f }));

    plugin.SetParameter(bandGain, 1);
    tools.SaveBank(1);
    tools.LoadBank(3);
    EXPECT_EQ(plugin.GetParameter(bandGain), 0.75);
    EXPECT_EQ(BanksOf(0)[1], 1);

    first.SetValue(0.5);
    for (const auto& [bank, level] : { std::pair(0, 0), { 1, 127 }, { 2, 128 }, { 3, 0 } })
        EXPECT_EQ(MBankTools::GetIndicatorLevel(GetMulti(), bank), level);
}

TEST_F(ControlEditing, RandomizesABankAndNothingElse)
{
    for (const double presetGain : { 0.0, 1.0 }) {
        plugin.SetParameter(inputGain, presetGain);
        plugin.presets.AddPreset(plugin.presets.library.Read(), Format("{0}", presetGain));
    }
    Link(bandGain, { 0.125f, 0.125f, 0.125f, 0.125f });
    const int loads = plugin.GetSettingsChangeCount();
    std::vector<double> before;
    for (int index = 0; index < plugin.GetParameterCount(); ++index)
        before.push_back(plugin.GetParameter(index));

    SharedRandom::Seed(1);
    std::set<float> drawn;
    for (int click = 0; click < 12; ++click) {
        tools.RandomizeBank(2);
        const float value = BanksOf(0)[2];
        drawn.insert(value);
        EXPECT_EQ(BanksOf(0), (Banks{ 0.125f, 0.125f, value, 0.125f }));
        EXPECT_NEAR(plugin.GetParameter(bandGain), value, 1e-7);
    }
    EXPECT_TRUE(drawn.contains(0.5f)) << "bred from the presets";
    EXPECT_GT(drawn.size(), 2u) << "left to chance";
    EXPECT_EQ(plugin.GetSettingsChangeCount(), loads) << "random settings would have been heard";
    EXPECT_EQ(GetMulti().links.size(), 1u);
    for (int index = 0; index < plugin.GetParameterCount(); ++index)
        EXPECT_TRUE(plugin.GetParameter(index) == before[index] || index == bandGain || index == firstMulti) << index;
}

TEST_F(ControlEditing, StartsEveryBankWithThePresentValue)
{
    plugin.SetParameter(inputGain, 0.75);
    Link(inputGain);
    first.StartRecording(OldLinks::Keep);
    for (const double moved : { 0.25, 0.5, 0.125 })
        first.RecordParameterChange(bandGain, moved);
    first.CleanUpItems();
    EXPECT_EQ(BanksOf(0), Banks(4, 0.75f));
    EXPECT_EQ(BanksOf(1), Banks(4, 0.125f));
}

TEST_F(ControlEditing, MatchesTheGainsOfBanksOrChangesNothing)
{
    Link(inputGain, { 0.375f, 0.625f });
    tools.MatchGains(person);
    EXPECT_GE(person.information.FindNoCase("\"Output gain\""), 0);
    EXPECT_EQ(person.error, "");
    Link(outputGain, { 0.5f, 0.5f });
    const Banks unticked = { 0.25f, 0.75f };
    Link(bandGain, unticked);
    plugin.control.Change([](MControlSettings& settings) { settings.multiParameters[0].links[2].isEnabled = false; });
    const std::string before = Write(Save(plugin));
    tools.MatchGains(person);
    EXPECT_FALSE(person.error.IsEmpty()) << "there was no sound";
    EXPECT_EQ(Write(Save(plugin)), before);

    PlayWhileWaiting();
    person.cancelsAt = 60; // in the second bank
    tools.MatchGains(person);
    EXPECT_EQ(Write(Save(plugin)), before);

    person.cancelsAt = INT32_MAX;
    const double value = GetMulti().value;
    tools.MatchGains(person);
    EXPECT_NEAR(BanksOf(1)[0], 0.625, 0.002);
    EXPECT_NEAR(BanksOf(1)[1], 0.375, 0.002);
    EXPECT_EQ(BanksOf(2), unticked);
    EXPECT_EQ(GetMulti().value, value) << "the user hears another bank than before";
    EXPECT_FALSE(plugin.settings.autoGain);

    MXMLElement project = Save(plugin);
    project.RemoveSubItems("MultiParameters");
    person.whileWaiting = [&](int) { Load(plugin, project); };
    tools.MatchGains(person);
    EXPECT_TRUE(GetMulti().links[0].target.IsNone()) << "what the host loads meanwhile stays";
}
