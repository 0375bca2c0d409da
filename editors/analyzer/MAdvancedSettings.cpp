#include "editors/analyzer/MAdvancedSettings.h"

#include "dsp/analyzer/AnalyzerSettings.h"
#include "editors/analyzer/CreateGraphSettingsPanel.h"
#include "editors/analyzer/SetFrequencyAndLevelAxes.h"
#include "editors/presets/MPresetUI.h"
#include "editors/shapes/color/MColorMapEditor.h"
#include "editors/shapes/envelope/MEnvelopeGraph.h"
#include "gui/controls/AddCommandButton.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MPanel.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/lists/MTabSet.h"
#include "gui/values/MFormPanel.h"
#include "gui/values/MSelector.h"
#include "gui/values/MSwitcher.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/layouts/MLayoutSwitch.h"

namespace {

void AddSettingsGap(MControl& parent)
{
    parent.AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .top = parent.ScaleY(4) });
}

MPanel& AddSettingsPanel(MControl& page, const char* name, const char* caption)
{
    MPanel& panel = page.AddLayout<MLayoutTop>().Add<MPanel>(name, Translate(caption));
    panel.SetCaptionType(MCaptionType::Small);
    AddSettingsGap(page);
    return panel;
}

// A label and a slider, in the next two cells of the parent's grid.
void AddSettingsSlider(MControl& parent, const char* name, std::unique_ptr<MValueSetting> value)
{
    const MSetting& setting = *value->GetSetting();
    CreateTracker(parent, MEditorMode::Sliders, Translate(setting.label), name, std::move(value));
}

// Whether the screen is too low for the window with two settings in a row.
bool IsScreenLow(const MControl& control)
{
    constexpr int usualHeight = 724;
    return control.GetTopLevel().GetWorkArea().height < control.ScaleY(usualHeight);
}

} // namespace

MAdvancedSettings::MAdvancedSettings(MAnalyzerGraphEditor& editor, bool isFull)
    : MWindow(
        "AnalyzerSettings", { .owner = &editor, .title = Translate("Analyzer settings"), .closeOnDeactivate = true })
    , analyzerEditor(editor)
    , settings(editor.settings)
    , displayOptions(editor.displayOptions)
{
    layout.minimalClientSize.width = 300;
    options.saveSubcontrolState = false;
    AddOkCancelButtons(*this, MDialogCancel::Without);
    AddPresetBar(*this, { MPresetKind::Analyzer(), settings, &MAnalyzerSettings::Store });
    CreateCommonControls(isFull);

    AddSettingsGap(*this);
    MTabSet& tabs = AddLayout<MLayoutTop>().Add<MTabSet>("Header", MTabSet::Mode::FitAll);
    tabs.SetFont(MStdFont::Large1);
    tabs.SetHelpText(
        Translate("<name>Settings tab</name> contains the analyzer's main settings - measurement & "
                  "display options. <name>Prefiltering tab</name> contains a curve that is taken away from "
                  "the spectrum: where the curve dips, the spectrum rises."));
    MLayout& pages = AddLayout<MLayoutSwitch>();
    MPanel& settingsPage = pages.Add<MPanel>("Settings");
    CreateBasicPanel(settingsPage);
    CreateAppearancePanel(settingsPage);
    CreateSonogramPanel(settingsPage);
    MPanel& prefilterPage = pages.Add<MPanel>("Prefilter");
    CreatePrefilterPage(prefilterPage);
    tabs.AddTab(Translate("Settings"), &settingsPage);
    tabs.AddTab(Translate("Prefiltering"), &prefilterPage);
}

void MAdvancedSettings::CreateCommonControls(bool isFull)
{
    MLayout& switches = AddLayout<MLayoutTop>();
    const auto addSwitch = [&](const char* buttonName, MStdIcon icon, const AnalyzerSetting& setting) {
        MButton& button
            = switches.Add<MButton>(buttonName, MContentData::FromTextAndImage(Translate(setting.label), icon));
        button.SetControlType(MControlType::NoBackground);
        button.layout.minimalClientSize.height = 24;
        Bind(button, settings[setting]);
    };
    if (isFull)
        addSwitch("enabled", MStdIcon::Enable, AnalyzerSettings::enabled);
    addSwitch("freeze", MStdIcon::Pause, AnalyzerSettings::freeze);
    addSwitch("normalize", MStdIcon::Process, AnalyzerSettings::normalize);

    AddSettingsGap(*this);
    AddLayout<MLayoutGrid>(IsScreenLow(analyzerEditor) ? 8 : 4);
    AddSettingsSlider(*this, "Opacity", settings[AnalyzerSettings::alpha]);
    if (isFull)
        AddSettingsSlider(*this, "Averaging", settings[AnalyzerSettings::averageLength]);
    if (isFull && !displayOptions.hidesSmoothness)
        AddSettingsSlider(*this, "Smoothness", settings[AnalyzerSettings::smoothness]);
    CreateLabel(
        Translate(AnalyzerSettings::viewType.label), Add<MSelector>("ViewType", settings[AnalyzerSettings::viewType]));
}

void MAdvancedSettings::CreateBasicPanel(MControl& page)
{
    using namespace AnalyzerSettings;
    MPanel& panel = AddSettingsPanel(page, "Basic", "Basic settings");
    MLayout& switches = panel.AddLayout<MLayoutTop>();
    switches.Add<MCheckBox>("SuperResolution", settings[superResolution]);
    switches.Add<MCheckBox>("MaximizedSmoothing", settings[maximizedSmoothing]);
    switches.Add<MCheckBox>("EnableWhenHidden", settings[enabledWhenHidden]);

    panel.AddLayout<MLayoutGrid>(IsScreenLow(analyzerEditor) ? 6 : 4);
    AddSettingsSlider(panel, "Slope", settings[slope]);
    AddSettingsSlider(panel, "Deharmonize", settings[deharmonize]);
    AddSettingsSlider(panel, "Decay", settings[decay]);
    AddSettingsSlider(panel, "Gain", settings[gain]);
    AddSettingsSlider(panel, "Resolution", settings[resolution]);
    AddSettingsSlider(panel, "TimeResolution", settings[timeResolution]);
    AddSettingsSlider(panel, "PeakDetection", settings[peakDetection]);
    AddSettingsSlider(panel, "PeakDetectionThreshold", settings[peakThreshold]);
    const auto addSwitcher = [&](const char* switcherName, const AnalyzerSetting& setting) {
        CreateLabel(Translate(setting.label), panel.Add<MSwitcher>(switcherName, settings[setting]));
    };
    addSwitcher("ChannelMode", channelMode);
    addSwitcher("Overlap", overlap);
    addSwitcher("FFTSize", fftSize);
    addSwitcher("WindowType", windowType);
}

void MAdvancedSettings::CreateAppearancePanel(MControl& page)
{
    static constexpr const char* captions[] = { "Average", "Average (infinite)", "Maximum", "Maximum (infinite)" };
    static_assert(std::size(captions) == processorKindCount);
    MPanel& panel = AddSettingsPanel(page, "Appearance", "Appearance");
    MLayout& columns = panel.AddLayout<MLayoutTop>();
    const auto addButton = [](MControl& column, const char* buttonName, MStdIcon icon, const char* help, auto handler) {
        AddCommandButton(column.AddLayout<MLayoutTop>(), buttonName, icon, help, handler)
            .SetControlType(MControlType::NoBackground);
    };

    for (int kind = 0; kind < processorKindCount; ++kind) {
        const auto graph = settings.Part([kind](MAnalyzerSettings& all) { return &all.graphs[kind]; });
        MControl& column = CreateGraphSettingsPanel(columns, captions[kind], graph, kind == 0);
        if (displayOptions.hasCopyAndPaste)
            addButton(column, "comparecopy", MStdIcon::ClipboardCopy,
                "<name><img icon=clipboardcopy> button</name> copies current state into a clipboard so you can paste "
                "into another analyzer for comparison.",
                [this, kind] { analyzerEditor.CopySpectrum(MProcessorKind(kind)); });
    }
    if (!displayOptions.hasCopyAndPaste)
        return;
    MControl& column
        = CreateGraphSettingsPanel(columns, "Comparison", settings.Part(&MAnalyzerSettings::comparisonGraph), false);
    addButton(column, "comparepaste", MStdIcon::ClipboardPaste,
        "<name><img icon=clipboardpaste> button</name> pastes a comparison from system clipboard.",
        [this] { analyzerEditor.PasteComparison(); });
    column.FindControl("comparepaste")->options.independent = true; // it is what switches the comparison on
}

void MAdvancedSettings::CreateSonogramPanel(MControl& page)
{
    MPanel& panel = page.AddClient<MPanel>("Sonogram", Translate("Sonogram settings"));
    panel.SetCaptionType(MCaptionType::Small);
    panel.AddLayout<MLayoutGrid>(2);
    AddSettingsSlider(panel, "Opacity", settings[AnalyzerSettings::sonogramAlpha]);
    panel.AddClient<MColorMapEditor>("Colors", settings.Part(&MAnalyzerSettings::sonogramColors))
        .CreatePresetBar(panel);
}

void MAdvancedSettings::CreatePrefilterPage(MControl& page)
{
    page.AddLayout<MLayoutGrid>(2);
    AddSettingsSlider(page, "Depth", settings[AnalyzerSettings::prefilterDepth]);
    AddSettingsGap(page);

    MGraphEditor& editor
        = page.AddClient<MPanel>("Curve", Translate("Prefiltering")).AddClient<MGraphEditor>("Prefiltering");
    editor.layout.minimalClientSize = { 500, 300 };
    editor.showCrosshairReadout = true;
    const MEnvelopeGraph& graph = AddEnvelopeGraph(editor, settings.Part(&MAnalyzerSettings::prefilter));
    SetFrequencyAndLevelAxes(editor);
    editor.axisY.renderer = MAxisRendererVolumedBValues({ settings->prefilter.minY, settings->prefilter.maxY }, 10);

    const auto store = [edited = graph.edited](const MXMLDocument& preset) { return edited->StorePreset(preset); };
    AddPresetBar(*editor.GetParent(), { MPresetKind::AnalyzerPrefilter(), store }, { .hasMenu = true });
}
