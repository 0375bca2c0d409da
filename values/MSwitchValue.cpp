#include "values/MSwitchValue.h"

#include "core/text/Translate.h"
#include "values/MLiveRound.h"
#include "values/MValueSetting.h"

bool MSwitchValue::IsOn() const
{
    return item == noItem ? value->GetNormalized() >= 0.5 : value->GetItemIndex() == item;
}

void MSwitchValue::Toggle() const
{
    const MValueHandle kept = value; // the change may destroy the control
    if (item == noItem)
        kept->SetNormalized(IsOn() ? 0 : 1);
    else
        kept->SetItemIndex(item);
    MLiveRound::NoteChange();
}

MString MSwitchValue::GetLabel() const
{
    const MSetting* setting = value && item == noItem ? value->GetSetting() : nullptr;
    return setting != nullptr && setting->label != nullptr ? Translate(setting->label) : MString();
}

MString MSwitchValue::GetHelp() const
{
    const MSetting* setting = value && item == noItem ? value->GetSetting() : nullptr;
    return setting != nullptr ? Translate(setting->help) : MString();
}

MValueHandle MakeSwitch(std::function<bool()> isOn, std::function<void(bool)> setOn)
{
    static constexpr MSetting plainSwitch = { .kind = MSetting::Kind::Switch };
    return std::make_unique<MValueSetting>(
        plainSwitch, [isOn = std::move(isOn)] { return isOn() ? 1.0 : 0.0; },
        [setOn = std::move(setOn)](double value) { setOn(value != 0); });
}

MValueHandle MakeSwitch(MValueStorage<bool> storage)
{
    const auto kept = std::make_shared<MValueStorage<bool>>(storage);
    return MakeSwitch([kept] { return kept->Get(); }, [kept](bool on) { kept->Set(on); });
}
