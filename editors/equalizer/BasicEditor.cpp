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

namespace {

constexpr const BandSetting* bandKnobs[] = { &BandSettings::frequency, &BandSettings::gain, &BandSettings::width,
    &BandSettings::dynamicsDepth, &BandSettings::threshold, &BandSettings::attack, &BandSettings::release };

// The description has the names that documents store; people know the types as hosts show them.
class FilterTypeValue final : public MValueSetting {
public:
    FilterTypeValue(const MValueSetting& bound, const MAudioPlugin& plugin, int parameter)
        : MValueSetting(bound)
        , plugin(plugin)
        , parameter(parameter)
    {
    }

    MString GetText() const override { return GetTextAt(GetNormalized()); }
    MString GetTextAt(double position) const override
    {
        return plugin.GetParameterValueNameFrom01(parameter, position);
    }
    MString GetItemText(int item) const override { return GetTextAt(PositionOfItem(item)); }
    bool SetText(const MString& text) override
    {
        return SetNormalized(plugin.ParseParameterValueName(parameter, text));
    }

private:
    const MAudioPlugin& plugin;
    int parameter;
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
    const BandSetting& type = BandSettings::type;
    boundControls.push_back(&column.Add<MSwitcher>(
        name(type), std::make_unique<FilterTypeValue>(*bind(type), plugin, FindParameter(plugin, type, band))));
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
