#include "editors/equalizer/bands/MAdvancedDynamicSettingsWindow.h"

#include "core/text/MFormat.h"
#include "editors/shapes/envelope/MEnvelopeEditorControl.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/values/MForm.h"
#include "gui/window/MSystemWindow.h"
#include "gui/window/MTopLevel.h"

MAdvancedDynamicSettingsWindow::MAdvancedDynamicSettingsWindow(
    const MWindowSetup& setup, ValtrixAudioEffectPlugin& effect, int index)
    : MWindow("EqBandAdvancedDynamicSettings", setup)
    , band(effect.GetBand(index))
    , listening(effect.GetEqualizer().Part(&MEqualizerBase::listening))
{
    SetCaption(Format(Translate("Band {0} advanced settings"), index + 1), MCaptionType::Large);
    AddGeneral();
    AddBandPass(index);
    AddLevelTransformation();
    AddOkCancelButtons(*this, MDialogCancel::Without);
}

void MAdvancedDynamicSettingsWindow::AddGeneral()
{
    MForm form(*this, band, "General settings",
        "<name>General settings panel</name> contains additional parameters, which are too scientific to be available "
        "from the main band settings.");
    form.Add(BandSettings::shape);
}

void MAdvancedDynamicSettingsWindow::AddBandPass(int index)
{
    MForm form(*this, band, "Band-pass",
        "<name>Band-pass panel</name> narrows down the sound by which the band measures its level. For example, to "
        "make a band at high frequencies react to the bass, choose the mode <value>Entire spectrum</value> and set the "
        "low-pass to 200Hz.");
    MCaptionButton& monitor = AddCaptionButton(form.panel, "Monitor", MContentData::FromImage(MStdIcon::Play));
    monitor.SetHelpText(Translate(
        "<name><img icon=play> button</name> lets you hear what the band listens to, while you set the band-pass."));
    Bind(monitor,
        MakeSwitch([this, index] { return listening->monitoredBand == index; },
            [this, index](bool isOn) { SetMonitoredBand(isOn ? index : -1); }));
    // A host's window that is minimized takes this one off the screen, and no event tells of that.
    Follow(*this, [this, index] {
        const MTopLevel& top = GetTopLevel();
        if (listening->monitoredBand == index && (!top.IsVisible() || top.GetSystemWindow()->IsMinimized()))
            SetMonitoredBand(-1);
    });
    form.AddEnableSwitch(BandSettings::detectorFiltersEnabled);
    form.knobsInRow = 2;
    form.Add(BandSettings::detectorHighPass);
    form.Add(BandSettings::detectorHighPassWidth);
    form.Add(BandSettings::detectorLowPass);
    form.Add(BandSettings::detectorLowPassWidth);
}

void MAdvancedDynamicSettingsWindow::AddLevelTransformation()
{
    auto& editor = AddClient<MEnvelopeEditorControl>(
        "GainShapeGraph", band.Part([](BandPoint& whole) { return &whole.dynamics.gainShape.curve; }));
    constexpr int usualHeight = 760; // of this window with sliders; on a lower screen the curve gives way
    editor.graphEditor.layout.minimalClientSize
        = { 350, GetTopLevel().GetWorkArea().height < ScaleY(usualHeight) ? 230 : 350 };
    editor.SetCaption(Translate("Level transformation"));
    editor.SetHelpText(Translate(
        "<name>Level transformation</name> graph lets you transform the dynamic gain according to input level. X axis "
        "contains the input level, Y axis controls the output level, which is then used to set the dynamic gain."));
    MForm form(editor, band);
    form.AddEnableSwitch(BandSettings::gainShapeEnabled);
    form.knobsInRow = 2;
    form.Add(BandSettings::gainShapeShift);
    form.Add(BandSettings::gainShapeScale);
}

void MAdvancedDynamicSettingsWindow::SetMonitoredBand(int monitored)
{
    listening.Change([&](BandListening& edited) { edited.monitoredBand = monitored; });
}

// Monitoring ends here and not in onClose, which a modal window doesn't send.
bool MAdvancedDynamicSettingsWindow::OnEvent(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::Hidden)
        SetMonitoredBand(-1);
    return MWindow::OnEvent(event);
}
