#include "editors/equalizer/BandsPanel.h"

#include "editors/equalizer/bands/CreateBandTable.h"
#include "editors/presets/ConfirmReset.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "gui/values/MFormPanel.h"

static void InvertGains(MEqualizerBase& model)
{
    for (BandPoint& band : model.bands)
        band.gain = 0 - band.gain; // never -0, which documents and hosts would show as a change
}

BandsPanel::BandsPanel(
    MControl* parent, ValtrixAudioEffectPlugin& effect, const MLive<MEqualizerBase>& model, BandWindows& windows)
    : MPanel(parent, "Bands", Frame::Shown)
    , effect(effect)
{
    SetCaption(Translate("Bands"), MCaptionType::Small);
    SetHelpText(
        Translate("<name>Bands panel</name> has a row for each band, with its switch, its type and its main values."));
    options.collapsable = true;
    options.enableSaveState = false;
    Follow(*this, [this] { SetCollapsed(this->effect.isBandsPanelCollapsed); });

    MFormPanel form(*this);
    form.AddCommand("Reset",
        "<name>Reset button</name> brings all five bands back to their defaults. The high-pass and low-pass lines "
        "stay.",
        [this, model] {
            if (ConfirmReset(Translate("Are you sure you want to reset all bands?"), *this))
                model.Change(&MEqualizerBase::ResetBands);
        });
    form.AddCommand(
        "Invert", "<name>Invert button</name> inverts gains of all bands.", [model] { model.Change(InvertGains); });
    CreateBandTable(*this, model, windows);
}

void BandsPanel::OnCollapsedChanged()
{
    effect.isBandsPanelCollapsed = IsCollapsed();
}
