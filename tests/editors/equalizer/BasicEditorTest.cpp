#include "editors/equalizer/BasicEditor.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "editors/plugin/MEditor.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "gui/values/MControlValue.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MWindowTest.h"

#include <map>

namespace {

class BasicEditorTest : public MWindowTest, public MAudioPluginAdapter {
protected:
    BasicEditorTest()
    {
        plugin.hostAdapter = this;
        plugin.editor.factory
            = [&] { return std::make_unique<MEditor>([&] { return std::make_unique<BasicEditor>(plugin); }); };
        plugin.editor.Create();
        MEditor::FindWindowOf(plugin)->Open(
            GetSystem().AddForeignWindow("Host", { 0, 0, 1500, 1000 }).GetSystemHandle());
        Settle();
    }

    void SendAutomation(int index, double value) override { recorded[index] = value; }
    void SendBypassAutomation(bool) override { }
    void GenerateMIDIEvent(int, const MMIDIMessage&) override { }
    void ReportLatency() override { }
    bool ChangeEditorSize(MSize) override { return true; }

    const MTestUserData user;
    std::map<int, double> recorded;
    MCorvaneAudioEffectPlugin plugin{ "Valtrix", std::make_unique<ValtrixAudioEffectPlugin>() };
};

} // namespace

TEST_F(BasicEditorTest, TellsTheHostOfEditsAndShowsItsAutomation)
{
    for (const auto& [name, parameter] :
        { std::pair("Gain 4", "Equalizer band 4 - Gain 4"), std::pair("Output gain", "Output gain") }) {
        auto& control = Find<MControlValue>(name);
        Drag({ control, { 5, control.GetSize().height / 2 } }, { 0, -20 });
        ASSERT_EQ(recorded.size(), 1u) << name;
        const auto [index, value] = *recorded.begin();
        EXPECT_EQ(plugin.GetParameterName(index), parameter);
        EXPECT_NEAR(plugin.GetParameter(index), value, 1e-6);

        recorded.clear();
        plugin.SetParameter(index, 0.75);
        plugin.editor.Update();
        EXPECT_EQ(control.GetValue()->GetText(), "+12.00 dB");
        EXPECT_TRUE(IsUpToDate(control.GetWindow()));
        EXPECT_TRUE(recorded.empty()) << "automation has come back as an edit";
    }
}
