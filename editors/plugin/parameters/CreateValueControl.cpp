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
#include "values/MValueList.h"
#include "values/MValueNumber.h"
#include "values/MValueScalePower.h"
#include "values/MValueSetting.h"

namespace {

// The record may have words of its own for its items.
class MValueRecordItems final : public MValueList {
public:
    explicit MValueRecordItems(MPluginParameter& record)
        : MValueList(&record.enumeration.value, record.enumeration.items)
        , textHandler(record.textHandler)
    {
        defaultItem = record.enumeration.defaultValue;
    }

    MString GetItemText(int item) const override
    {
        return textHandler != nullptr ? textHandler->GetText(item) : MValueList::GetItemText(item);
    }

private:
    const MValueTextHandler* textHandler;
};

template <typename Number>
std::unique_ptr<MValueNumber<Number>> CreateRecordNumber(const MPluginParameter& record, auto& field)
{
    auto value = std::make_unique<MValueNumber<Number>>(&field.value, field.minimum, field.maximum, record.textHandler);
    value->defaultValue = field.defaultValue;
    if (!record.displayFormat.IsEmpty())
        value->format = record.displayFormat;
    return value;
}

MValueHandle CreateRealValue(MPluginParameter& record)
{
    auto value = CreateRecordNumber<double>(record, record.real);
    value->step = 0.0005 * (record.real.maximum - record.real.minimum);
    value->maximalIncrement = 10 * value->step;
    if (record.real.scale == MScale::Square)
        return std::make_unique<MValueScaleSqr>(std::move(value));
    if (record.real.scale == MScale::FourthPower)
        return std::make_unique<MValueScalePower<4>>(std::move(value));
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
    const bool isReal = record.kind == MPluginParameter::Kind::Real;
    const MValueHandle value = isReal ? CreateRealValue(record) : CreateRecordNumber<int>(record, record.integer);
    if (!isReal && record.appearance.switcher)
        return { &parent.Add<MSwitcher>(record.identifier, value) };
    if (mode == MEditorMode::Knobs)
        return { &parent.Add<MKnob>(record.identifier, value, Translate(record.name)), false };
    if (mode == MEditorMode::Buttons)
        return { &parent.Add<MValueButton>(record.identifier, value) };
    return { &parent.Add<MTracker>(record.identifier, value) };
}

MControl& CreateItemsControl(MPluginParameter& record, MControl& parent)
{
    auto value = std::make_unique<MValueRecordItems>(record);
    if (!record.appearance.selector)
        return parent.Add<MSwitcher>(record.identifier, std::move(value));
    MSelector& selector = parent.Add<MSelector>(record.identifier, std::move(value));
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
    using enum MPluginParameter::Kind;
    MCreatedControl created;
    MString help = Translate(record.help);
    switch (record.kind) {
    case Real:
    case Integer:
        created = CreateNumberControl(record, parent, mode);
        help = GetHelpWithRange(record);
        On(*created.control, created.control->onNotify, std::move(onChange));
        break;
    case Enumeration:
        created = { &CreateItemsControl(record, parent) };
        On(*created.control, created.control->onNotify, std::move(onChange));
        break;
    case Switch:
        created = { &CreateSwitchControl(record, parent, std::move(onChange)), false };
        break;
    case Text:
        created = { &CreateTextControl(effect, record, parent, std::move(onChange)) };
        break;
    default:
        return {};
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
