#include "editors/plugin/parameters/CreateValueControl.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "core/threads/MLocker.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCheckBox.h"
#include "gui/edits/MEdit.h"
#include "gui/text/Markup.h"
#include "gui/values/MKnob.h"
#include "gui/values/MSelector.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MTracker.h"
#include "gui/values/MValueButton.h"
#include "gui/window/Rules.h"
#include "plugin/MPlugin.h"
#include "values/MValueSetting.h"

namespace {

std::unique_ptr<MValueSetting> CreateRecordValue(MPluginParameter& record)
{
    auto value = std::make_unique<MValueSetting>(
        *record.setting, [&record] { return record.value; }, [&record](double number) { record.value = number; });
    if (record.setting->range.scale == MScale::Linear)
        value->stepSize = 0.0005;
    return value;
}

MString GetHelpWithRange(const MPluginParameter& record)
{
    if (record.help.IsEmpty())
        return {};
    const auto textAt = [&](double position) { return EscapeMarkup(record.GetValueTextAt(position)); };
    return Translate(record.help)
        + Format(Translate("<p><range>Range: {0} to {1}, default {2}</range>"), textAt(0), textAt(1),
            textAt(record.GetDefaultPosition()));
}

MCreatedControl CreateNumberControl(MPluginParameter& record, MControl& parent, MEditorMode mode)
{
    if (record.setting->kind == MSetting::Kind::Integer && record.appearance.switcher)
        return { &parent.Add<MSwitcher>(record.identifier, CreateRecordValue(record)) };
    if (mode == MEditorMode::Knobs)
        return { &parent.Add<MKnob>(record.identifier, CreateRecordValue(record), Translate(record.name)), false };
    if (mode == MEditorMode::Buttons)
        return { &parent.Add<MValueButton>(record.identifier, CreateRecordValue(record)) };
    return { &parent.Add<MTracker>(record.identifier, CreateRecordValue(record)) };
}

MControl& CreateItemsControl(MPluginParameter& record, MControl& parent)
{
    if (!record.appearance.selector)
        return parent.Add<MSwitcher>(record.identifier, CreateRecordValue(record));
    MSelector& selector = parent.Add<MSelector>(record.identifier, CreateRecordValue(record));
    selector.gradientSelection = true;
    selector.layout.minimalClientSize.height = 24;
    return selector;
}

MControl& CreateSwitchControl(MPluginParameter& record, MControl& parent, std::function<void()> onChange)
{
    auto value = CreateSwitchValue(record, std::move(onChange));
    if (record.appearance.switchButton)
        return Bind(parent.Add<MButton>(record.identifier, Translate(record.name)), std::move(value));
    return Bind(parent.Add<MCheckBox>(record.identifier, Translate(record.name)), std::move(value));
}

MControl& CreateTextControl(MPlugin& effect, MPluginParameter& record, MControl& parent, std::function<void()> onChange)
{
    MEdit& edit = parent.Add<MEdit>(record.identifier, MString(), MEditOptions{ .keyboardButton = true });
    Follow(edit, [&effect, &record, &edit, shown = MString()]() mutable {
        {
            const MLocker held(effect.lock);
            if (shown == record.text)
                return;
            shown = record.text;
        }
        edit.SetText(shown);
    });
    On(edit, edit.onNotify, [&effect, &record, &edit, onChange] {
        {
            const MLocker held(effect.lock);
            record.text = edit.GetText();
        }
        onChange();
    });
    return edit;
}

} // namespace

MCreatedControl CreateValueControl(
    MPlugin& effect, MPluginParameter& record, MControl& parent, MEditorMode mode, std::function<void()> onChange)
{
    MCreatedControl created;
    MString help = Translate(record.help);
    if (record.kind == MPluginParameter::Kind::Text) {
        created = { &CreateTextControl(effect, record, parent, std::move(onChange)) };
    } else if (record.IsSwitch()) {
        created = { &CreateSwitchControl(record, parent, std::move(onChange)), false };
    } else {
        if (record.setting->kind == MSetting::Kind::Enumeration) {
            created = { &CreateItemsControl(record, parent) };
        } else {
            created = CreateNumberControl(record, parent, mode);
            help = GetHelpWithRange(record);
        }
        On(*created.control, created.control->onNotify, std::move(onChange));
    }
    created.control->SetHelpText(std::move(help));
    return created;
}

MValueHandle CreateSwitchValue(MPluginParameter& record, std::function<void()> onChange)
{
    return MakeSwitch([&record] { return record.GetPosition() != 0; },
        [&record, onChange](bool on) {
            record.SetPosition(on);
            onChange();
        });
}
