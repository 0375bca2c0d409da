#include "editors/analyzer/MAnalyzerGraphEditor.h"

#include "core/text/Translate.h"
#include "dsp/analyzer/AnalyzerSettings.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MSpacer.h"
#include "gui/window/Rules.h"

namespace {

MButton& DressToolbarButton(MButton& button, const char* help)
{
    button.SetControlType(MControlType::NoBackground);
    button.SetFont(MStdFont::Bold);
    button.SetHelpText(Translate(help));
    button.layout.ratio.x = 0;
    button.layout.sizeIsMinimal = true;
    return button;
}

// Filling the graph is of no use without the analyzer, so each click switches that on.
MValueHandle MakeFillSwitch(const MLive<MAnalyzerSettings>& settings)
{
    return MakeSwitch([=] { return settings->graphs[0].fillsWithColorValues; },
        [=](bool isOn) {
            settings.Change([=](MAnalyzerSettings& edited) {
                edited.graphs[0].fillsWithColorValues = isOn;
                edited.isEnabled = true;
            });
        });
}

} // namespace

MButton& MAnalyzerGraphEditor::AddToolbarButton(const char* buttonName, const char* text, const char* help)
{
    MButton& button = toolbar.Add<MButton>(buttonName, Translate(text));
    button.SetContentSpacing({ ScaleX(4), 0 });
    return DressToolbarButton(button, help);
}

MButton& MAnalyzerGraphEditor::AddToolbarButton(const char* buttonName, MStdIcon icon, const char* help)
{
    return DressToolbarButton(toolbar.Add<MButton>(buttonName, icon), help);
}

void MAnalyzerGraphEditor::CreateToolbar(MAnalyzerToolbarOptions toolbarOptions)
{
    const auto addSwitch = [&](const char* text, const AnalyzerSetting& setting, const char* help = "") {
        Bind(AddToolbarButton(text, text, help), settings[setting]);
    };
    const auto onClick = [](MButton& button, auto handler) { On(button, button.onClick, handler); };

    addSwitch("Analyzer", AnalyzerSettings::enabled, "<name>Analyzer button</name> enables or disables the analyzer.");
    Bind(AddToolbarButton("Fill", "Fill",
             "<name>Fill button</name> fills the whole graph with the colors of the strip at its lower edge, which "
             "show the present spectrum."),
        MakeFillSwitch(settings));
    addSwitch("Sonogram", AnalyzerSettings::sonogramEnabled);
    onClick(AddToolbarButton(
                "Settings", "Settings", "<name>Settings button</name> shows settings of the analyzer and sonogram."),
        [this, toolbarOptions] { ShowSettings(toolbarOptions.hasFullSettings); });
    if (toolbarOptions.hasSideChain)
        addSwitch("Side-chain", AnalyzerSettings::sideChain);
    if (toolbarOptions.hasPre)
        addSwitch("Pre", AnalyzerSettings::pre);

    toolbar.Add<MSpacer>("Spacer", MSize{ 1, 1 }).layout.ratio.x = 100; // the icons stand at the far end
    Bind(AddToolbarButton(
             "Pause", MStdIcon::Pause, "<name><img icon=pause> button</name> stops the analyzer temporarily."),
        settings[AnalyzerSettings::freeze]);
    Bind(AddToolbarButton("Normalize", MStdIcon::Up,
             "<name><img icon=up> button</name> controls the normalization, which makes the loudest frequency reach "
             "0dB."),
        settings[AnalyzerSettings::normalize]);
    onClick(
        AddToolbarButton("Reset", MStdIcon::Cancel,
            "<name><img icon=Cancel> button</name> resets analyzer state. This is particularly useful when analyzing "
            "infinite average and maximum."),
        [this] { ResetAnalysis(); });
    if (!displayOptions.hasCopyAndPaste)
        return;
    onClick(AddToolbarButton("Copy", MStdIcon::ClipboardCopy,
                "<name><img icon=ClipboardCopy> button</name> copies current analysis to clipboard. Then you can use "
                "the paste button in any other instance to compare the two."),
        [this] { CopySpectrum(); });
    onClick(
        AddToolbarButton("Paste", MStdIcon::ClipboardPaste,
            "<name><img icon=ClipboardPaste> button</name> pastes analysis from the system clipboard and displays it "
            "in the graph."),
        [this] { PasteComparison(); });
}
