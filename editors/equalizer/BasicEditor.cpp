#include "editors/equalizer/BasicEditor.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "engine/BandAutomationAdapter.h"
#include "engine/EffectParameters.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MPanel.h"
#include "gui/values/MKnob.h"
#include "gui/values/MSwitcher.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "values/MValueSetting.h"

using namespace ValtrixProcessorFilters;

namespace {

constexpr const BandSetting* bandKnobs[] = { &BandSettings::frequency, &BandSettings::gain, &BandSettings::width,
    &BandSettings::dynamicsDepth, &BandSettings::threshold, &BandSettings::attack, &BandSettings::release };

// The description has the names that documents store, not those that people know.
class FilterTypeValue final : public MValueSetting {
public:
    explicit FilterTypeValue(const MValueSetting& bound)
        : MValueSetting(bound)
    {
    }

    MString GetText() const override { return GetItemText(GetItemIndex()); }
    MString GetTextAt(double position) const override
    {
        return GetItemText(static_cast<int>(GetSetting()->ValueAt(position)));
    }
    MString GetItemText(int item) const override
    {
        // Only the shelves come both ways.
        const FilterKindTraits& kind = GetTraits(GetTraits(static_cast<FilterType>(item)).kind);
        return Format(kind.isResonant && kind.hasGain ? "{0} (resonant)" : "{0}", kind.name);
    }
};

class BoundCheckBox final : public MCheckBox {
public:
    BoundCheckBox(MControl* parent, MString name, std::unique_ptr<MValueSetting> value)
        : MCheckBox(parent, std::move(name), Translate(value->GetSetting()->label), value->GetValue() != 0)
        , value(std::move(value))
    {
        onNotify.Connect(this, &BoundCheckBox::OnChange);
    }

    void Actualise() override { SetChecked(value->GetValue() != 0); }

private:
    void OnChange(const MOnNotifyParams&) { value->SetValue(IsChecked()); }

    std::unique_ptr<MValueSetting> value;
};

// There is no window for help.
void HideHelpButton(MControl& control)
{
    MCaptionButtons buttons = control.GetCaptionButtons();
    buttons.help = false;
    control.SetCaptionButtons(buttons);
}

int FindParameter(const MAudioPlugin& plugin, const BandSetting& setting, int band)
{
    const int place = static_cast<int>(std::ranges::find(BandSettings::automated, &setting) - BandSettings::automated);
    for (const MAutomationAdapter* adapter : plugin.GetAutomationAdapters())
        if (dynamic_cast<const BandAutomationAdapter*>(adapter) != nullptr)
            return adapter->firstIndex + band * BandAutomationAdapter::parametersPerBand + place;
    return -1;
}

int FindParameter(const MAudioPlugin& plugin, const MSetting& setting)
{
    for (int index = 0; index < plugin.GetParameterCount(); ++index)
        if (plugin.GetParameterName(index) == setting.hostName)
            return index;
    return -1;
}

} // namespace

BasicEditor::BasicEditor(MAudioEffectPluginToAudioPluginAdapter& plugin)
    : MEditorWindow(plugin)
{
    HideHelpButton(*this);
    AddBypassButton();
    MControl& body = AddClient<MPanel>("body");
    AddGeneral(body.AddLayout<MLayoutBottom>().Add<MPanel>("general", Translate("General")));
    auto& bands = body.AddLayout<MLayoutGrid>(MEqualizerBase::bandCount);
    bands.verticalFill = true;
    for (int band = 0; band < MEqualizerBase::bandCount; ++band)
        AddBand(bands.Add<MPanel>(Format("band {0}", band + 1), Format(Translate("Band {0}"), band + 1)), band);
}

void BasicEditor::AddBypassButton()
{
    bypassButton = &AddCaptionButton(*this, "Bypass", MContentData::FromText(Translate("Bypass")));
    bypassButton->SetSwitchedVariable(false);
    bypassButton->onClick.Connect(this, &BasicEditor::OnBypass);
}

void BasicEditor::AddBand(MControl& panel, int band)
{
    const auto name = [&](const BandSetting& setting) { return Format("{0} {1}", setting.hostName, band + 1); };
    const auto bind = [&](const BandSetting& setting) { return Bind(setting, FindParameter(plugin, setting, band)); };

    HideHelpButton(panel);
    auto& column = panel.AddLayout<MLayoutGrid>(1);
    boundControls.push_back(&column.Add<BoundCheckBox>(name(BandSettings::enabled), bind(BandSettings::enabled)));
    auto& type
        = column.Add<MSwitcher>(name(BandSettings::type), std::make_unique<FilterTypeValue>(*bind(BandSettings::type)));
    type.textEntryEnabled = false;
    boundControls.push_back(&type);
    for (const BandSetting* setting : bandKnobs) {
        MKnob& knob = column.Add<MKnob>(name(*setting), bind(*setting), Translate(setting->label));
        knob.layout.border.y = ScaleY(8);
        boundControls.push_back(&knob);
    }
}

void BasicEditor::AddGeneral(MControl& panel)
{
    HideHelpButton(panel);
    auto& row = panel.AddLayout<MLayoutGrid>(EffectParameters::Count);
    for (const MSetting& setting : EffectParameters::GetSettings()) {
        auto value = Bind(setting, FindParameter(plugin, setting));
        boundControls.push_back(&row.Add<MKnob>(setting.hostName, std::move(value), Translate(setting.hostName)));
    }
}

std::unique_ptr<MValueSetting> BasicEditor::Bind(const MSetting& setting, int parameter)
{
    const auto get = [this, &setting, parameter] { return setting.ValueAt(plugin.GetParameter(parameter)); };
    const auto set = [this, &setting, parameter](double value) {
        plugin.SetParameter(parameter, setting.PositionOf(value));
        plugin.SendAutomationToHost(parameter, setting.PositionOf(value));
    };
    auto value = std::make_unique<MValueSetting>(setting, get, set);
    value->defaultValue = setting.ValueAt(plugin.GetParameterDefaultValue(parameter));
    return value;
}

void BasicEditor::Actualise()
{
    for (MControl* control : boundControls)
        control->Actualise();
}

// Hosts switch the bypass without telling the editor.
void BasicEditor::ProcessUpdate()
{
    MEditorWindow::ProcessUpdate();
    if (const bool isBypassed = plugin.bypass; std::exchange(shownBypass, isBypassed) != isBypassed)
        bypassButton->SetSwitched(isBypassed);
}

void BasicEditor::OnBypass(const MOnItemParams<MCaptionButton*>&)
{
    shownBypass = bypassButton->IsSwitched();
    plugin.bypass = shownBypass;
    plugin.OnBypassButton();
}
