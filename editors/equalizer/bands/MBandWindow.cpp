#include "editors/equalizer/bands/MBandWindow.h"

#include "core/text/MFormat.h"
#include "editors/equalizer/bands/BandTypeSelector.h"
#include "editors/equalizer/bands/MAdvancedDynamicSettingsWindow.h"
#include "editors/shapes/WithNotification.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/dialogs/files/MClipboardManagerT.h"
#include "gui/graphs/MPeakMeter.h"
#include "gui/values/MArrowSlider.h"
#include "gui/values/MForm.h"
#include "gui/values/MSelector.h"
#include "gui/values/MSwitcher.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"

namespace {

// Only the box, without room for a text: sixteen of them stand in a row.
class HarmonicBox final : public MCheckBox {
public:
    using MCheckBox::MCheckBox;

private:
    MSize GetContentSize() override { return { ScaleX(4), 0 }; }
};

MClipboardManagerT<BandPoint> GetClipboardManager(const MLive<BandPoint>& band)
{
    return { band, "EqBand" };
}

MFileTypeFilter GetBandFileType()
{
    return { Translate("Equalizer band"), "meqb" };
}

} // namespace

MBandWindow::MBandWindow(const MWindowSetup& setup, ValtrixAudioEffectPlugin& effect, int index)
    : MWindow("EqBandSettingsDynamic", setup)
    , effect(effect)
    , index(index)
    , band(WithNotification(effect.GetBand(index), *this))
    , meteredBand(effect.GetEqualizer().Part([](MEqualizerBase& model) { return &model.listening.meteredBand; }))
{
    SetCaption(Format(Translate("Band {0} settings"), index + 1), MCaptionType::Large);
    SetHelpText(Translate("<name>Band settings</name> window contains settings for the particular band and can be "
                          "displayed by right-clicking on a band or from a band list (if provided)."));
    GetClipboardManager(band).CreateCaptionButtons(*this);
    AddLayout<MLayoutLeft>().Add<BandTypeSelector>(band);
    AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .left = ScaleX(4) });
    AddGeneral();
    AddDynamics();
    AddHarmonics();
    AddOkCancelButtons(*this, MDialogCancel::Without);

    On(*this, onClose, [this] { meteredBand.Set(-1); });
    meteredBand.Set(index);
}

void MBandWindow::SaveToFile()
{
    GetClipboardManager(band).SaveToFile(*this, GetBandFileType());
}

void MBandWindow::LoadFromFile()
{
    GetClipboardManager(band).LoadFromFile(*this, GetBandFileType());
}

void MBandWindow::AddGeneral()
{
    MForm form(
        *this, band, "General", "<name>General panel</name> contains standard filter settings such as frequency or Q.");
    form.AddCommand("Invert gain",
        "<name>Invert gain</name> inverts the gain of the band, e.g. makes -6dB from +6dB, and its dynamics, too: what "
        "held loud sounds back then boosts them.",
        [this] { band.Change(&BandPoint::InvertGain); });
    form.Add(BandSettings::frequency);
    EnableIf(form.Add(BandSettings::width), [this] { return HasWidth(*band); });
    EnableIf(form.Add(BandSettings::gain), [this] { return HasGain(*band); });
    EnableIf(form.AddRow<MSwitcher>(BandSettings::orderChoice), [this] { return HasOrder(*band); });

    MSelector& channels = form.AddRow<MSelector>(BandSettings::channels);
    channels.gradientSelection = channels.showBackground = true;
    FollowChange(
        channels, [this] { return static_cast<bool>(effect.description.isMidSide); },
        [this, &channels](bool isMidSide) {
            channels.SetValue(band[isMidSide ? BandSettings::midSideChannels : BandSettings::channels]);
        });
}

void MBandWindow::AddDynamics()
{
    namespace Settings = BandSettings;
    MForm form(*this, band, "Dynamics",
        "<name>Dynamics panel</name> contains settings of the dynamics processing which control how the filter behaves "
        "depending on input signal.");
    form.AddSwitch(Settings::sideChain);
    form.AddCommand("Advanced", "<name>Advanced button</name> displays additional settings for this band.", [this] {
        const BandPoint before = *band;
        MAdvancedDynamicSettingsWindow({ .owner = this, .closeOnDeactivate = true }, effect, index).ShowModal(this);
        if (*band != before)
            PostNotify();
    });
    form.AddEnableSwitch(Settings::dynamicsEnabled);
    for (const BandSetting* setting : { &Settings::dynamicsDepth, &Settings::attack, &Settings::release,
             &Settings::threshold, &Settings::levelGain, &Settings::linkChannels, &Settings::mode })
        form.Add(*setting);
    AddMeters(form.panel);
}

void MBandWindow::AddMeters(MControl& panel)
{
    constexpr MGraphRange gains = { -BandPoint::maximalGain, BandPoint::maximalGain };
    auto& levels = effect.GetProcessor().meters;
    panel.AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .top = ScaleY(5) });
    MPeakMeter& meters = panel.AddLayout<MLayoutTop>().Add<MPeakMeter>("meters", MAxis::Horizontal);
    meters.AddAxisdB();
    meters.AddPeakMeter("Level", levels.level);
    meters.AddLane("Custom").AddClient<MArrowSlider>("Threshold", band[BandSettings::threshold]);
    meters.AddSpacer();
    meters.AddGainRangeMeter("Gain", levels.attenuation, levels.boost, gains);
    meters.AddAxisdBLogarithmic(gains);
    // The meters' extremes were reached with other settings. Automation would reset them all the time, so only changes
    // made in this window and its advanced settings count.
    On(*this, onNotify, [&meters] { meters.ResetValues(); });
}

void MBandWindow::AddHarmonics()
{
    MForm form(*this, band, "Harmonics",
        "<name>Harmonics panel</name> contains parameters of harmonics - cloned bands created at defined higher "
        "frequencies. This is often useful to remove natural noises, which usually bring some harmonics with them "
        "etc.");
    form.panel.layout.minimalClientSize.width = 450;
    form.AddSwitch(BandSettings::harmonicsLinear);
    form.Add(BandSettings::harmonicsDepth);
    form.Add(BandSettings::harmonicsSemitones);
    form.Add(BandSettings::harmonicsCount);
    MLayout& row = form.AddRow<MPanel>("Harmonics").AddLayout<MLayoutTop>();
    int number = 0;
    for (const BandSetting& harmonic : BandSettings::harmonicSwitches)
        row.Add<HarmonicBox>(MString::FromInt64(number++), band[harmonic]).layout.sizeIsMinimal = true;
}
