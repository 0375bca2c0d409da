#include "editors/shapes/generator/MSignalGeneratorEditorAdvanced.h"

#include "editors/shapes/envelope/MEnvelopeEditorControl.h"
#include "editors/shapes/generator/ChooseAudioFile.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/values/MForm.h"
#include "gui/values/MTracker.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

constexpr const char* customSampleHelp = "<name>Custom sample panel</name> contains parameters of the custom sample "
                                         "you can load and mix with the other sources.";
constexpr const char* shapePanelHelp = "<name>Shape panel</name> contains parameters modifying shape of the signal.";
constexpr const char* addedHarmonicsHelp
    = "<name>Harmonics panel</name> lets you add separate harmonics of the original signal.";
constexpr const char* transformHelp
    = "<name>Shape transformation graph</name> lets you perform arbitrary modification on the graph shape. Y "
      "axis represents position in the source signal attached to position in the target signal.";
constexpr const char* amplitudeTransformHelp
    = "<name>Amplitude transformation graph</name> lets you perform arbitrary modification on the graph "
      "amplitude. X axis represents original values, Y axis defines resulting values.";

} // namespace

MSignalGeneratorEditorAdvanced::MSignalGeneratorEditorAdvanced(MControl& owner, MLive<MSignalGenerator> live)
    : MWindow(
        "AdvancedShapeEditor", { .owner = &owner, .title = Translate("Advanced settings"), .closeOnDeactivate = true })
    , generator(std::move(live))
{
    using namespace SignalGeneratorSettings;
    layout.minimalClientSize.width = 300;
    AddOkCancelButtons(*this, MDialogCancel::Without);

    MPanel& container = AddLayout<MLayoutTop>().Add<MPanel>("Container");
    CreateCustomSamplePanel(container);
    MForm shape(container, generator, "Shape", shapePanelHelp);
    for (const Setting* setting : transformations)
        shape.AddRow<MTracker>(*setting);
    CreateHarmonicsPanel(container);

    MLayout& row = AddLayout<MLayoutHorizontal>();
    CreateTransform(
        row, "Transform", "Shape transformation", transformHelp, &MSignalGenerator::transform, transformEnable);
    CreateTransform(row, "AmplitudeTransform", "Amplitude transformation", amplitudeTransformHelp,
        &MSignalGenerator::amplitudeTransform, amplitudeTransformEnable);
}

void MSignalGeneratorEditorAdvanced::CreateCustomSamplePanel(MControl& container)
{
    MForm form(container, generator, "Custom sample", customSampleHelp);
    form.AddCommand("Load sample", "", [this] { OnLoadCustomSample(); });
    EnableIf(form.AddRow<MTracker>(SignalGeneratorSettings::sampleDepth),
        [this] { return generator->customSample != nullptr; });
}

void MSignalGeneratorEditorAdvanced::CreateHarmonicsPanel(MControl& container)
{
    using namespace SignalGeneratorSettings;
    MControl& panel = MFormPanel(container, "Harmonics", addedHarmonicsHelp).panel;
    MLayout& grid = panel.AddLayout<MLayoutGrid>(3);
    for (int added = 0; added < MSignalGenerator::Operations::harmonicCount; ++added) {
        const MString number = MString::FromInt64(MSignalGenerator::Operations::firstHarmonic + added);
        CreateLabel(number, panel.Add<MTracker>(number, generator[addedLevels[added]]));
        grid.Add<MTracker>(number + "phase", generator[addedPhases[added]]);
    }
}

void MSignalGeneratorEditorAdvanced::CreateTransform(MLayout& row, const char* curveName, const char* title,
    const char* help, MEnvelope MSignalGenerator::*curve, const SignalGeneratorSettings::Setting& enable)
{
    auto& editor = row.Add<MEnvelopeEditorControl>(curveName, generator.Part(curve));
    editor.graphEditor.layout.minimalClientSize.width = 340; // room for the title beside the caption's buttons
    editor.SetCaption(Translate(title), MCaptionType::Small);
    editor.layout.minimalClientSize.width = 350; // room for the title beside the caption's buttons
    editor.layout.isForText = true;
    editor.SetHelpText(Translate(help));
    MForm(editor, generator).AddEnableSwitch(enable);
}

void MSignalGeneratorEditorAdvanced::OnLoadCustomSample()
{
    if (const auto file = ChooseAudioFile(*this, "Load custom sample"))
        generator.Change([&](MSignalGenerator& edited) { edited.SetCustomSample(file->sound); });
}
