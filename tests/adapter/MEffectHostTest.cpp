#include "tests/adapter/Support.h"

namespace {

// An effect with one fixed parameter, and temporary ones of these names.
struct ChangingEffect final : MAudioEffectPlugin {
    ChangingEffect() { description.parameters = { &fixed, 1 }; }
    void Replace(std::initializer_list<const char*> names)
    {
        const MLocker held(lock);
        host->DestroyTemporaryAutomationAdapters();
        temporary = std::vector<MPluginParameter>(names.size(), fixed);
        int index = 0;
        for (const char* name : names)
            temporary[index++].name = name;
        description.temporaryParameters = temporary;
        host->RebuildTemporaryAutomationAdapters();
    }
    void OnParameterChange(int index) override { lastChanged = index; }
    void Process(const float* const*, float* const*, int) override { }
    void PrepareProcessing(int, double) override { }

    static constexpr MSetting setting = { .hostName = "Fixed" };
    MPluginParameter fixed{ setting };
    std::vector<MPluginParameter> temporary;
    int lastChanged = -1;
};

// An effect that turns its right channel down for one block after each note.
struct DuckingEffect final : MAudioEffectPlugin, MMIDIListener {
    DuckingEffect()
    {
        description.reportsGainReduction = true;
        description.midiReceiver = this;
        channelMask = 1;
    }
    void ProcessNote(const MNoteEvent&) override { hasHeardNote = true; }
    void Process(const float* const*, float* const*, int) override
    {
        if (std::exchange(hasHeardNote, false))
            description.gainFactors[1] = 0.25f;
    }
    void PrepareProcessing(int, double) override { }

    bool hasHeardNote = false;
};

} // namespace

TEST_F(Plugin, PassesMIDIToItsEffectAndMetersItsGainReduction)
{
    MCorvaneAudioEffectPlugin plugin("Ducking", std::make_unique<DuckingEffect>());
    plugin.InitProcessing();
    plugin.editor.SetOpen(true);
    plugin.ProcessMIDIEvent(0, { 0x95, 60, 100 });
    Play(plugin, 64);
    EXPECT_EQ(plugin.meters.gainReduction.Take(0), 0);
    EXPECT_EQ(plugin.meters.gainReduction.Take(1), 0.75f);
    Play(plugin, 64);
    EXPECT_EQ(plugin.meters.gainReduction.Take(1), 0) << "a factor holds for its block only";
}

TEST_F(Plugin, GivesItsEffectNoMoreBusesThanItTakes)
{
    auto effect = std::make_unique<DuckingEffect>();
    effect->description.inputBusCount = 2;
    effect->description.maximalInputBuses = 1;
    MCorvaneAudioEffectPlugin plugin("Ducking", std::move(effect));
    plugin.InitProcessing();
    EXPECT_EQ(plugin.inputChannelNames.Count(), 4);
    EXPECT_EQ(plugin.GetChannelLayout().inputBuses, 1);
}

TEST_F(Plugin, KeepsItsTargetsWhenTemporaryParametersChange)
{
    MCorvaneAudioEffectPlugin plugin("Changing", std::make_unique<ChangingEffect>());
    auto& effect = static_cast<ChangingEffect&>(plugin.GetEffect());
    const int fixedCount = plugin.GetParameterCount();
    effect.Replace({ "Goes", "Stays" });
    Load(plugin, Parse(R"(<x><MultiParameters><MultiParameter0>
        <Parameter ParameterName="Goes"/><Parameter ParameterName="Stays"/></MultiParameter0></MultiParameters></x>)"));

    effect.Replace({ "Stays", "New", "Newer" });
    EXPECT_EQ(plugin.GetParameterCount(), fixedCount + 3);
    EXPECT_EQ(plugin.GetFixedParameterCount(), fixedCount);
    EXPECT_EQ(plugin.control.GetSettings().multiParameters[0].links.size(), 1u);
    plugin.control.GetMultiParameter(0).SetValue(0.75);
    EXPECT_EQ(effect.temporary[0].value, 0.75);
    EXPECT_EQ(effect.temporary[1].value, 0);
    EXPECT_EQ(effect.lastChanged, 1) << "the indices go on behind the fixed ones";
}

TEST_F(Plugin, OpenEditorHearsThatProcessingWasPreparedAnew)
{
    struct Editor final : MEffectEditor {
        void CreateEditor(void*) override { }
        void ForgetEditor() override { }
        void ProcessUpdate() override { }
        void InitProcessingGUI() override { ++count; }
        int count = 0;
    };
    Valtrix plugin;
    plugin.GetEffect().editor = std::make_unique<Editor>();
    plugin.editor.SetOpen(true);
    plugin.InitProcessing();
    MEventProcessor::GetGlobal().ProcessPosted();
    EXPECT_EQ(static_cast<Editor&>(*plugin.GetEffect().editor).count, 1);
}
