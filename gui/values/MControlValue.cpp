#include "gui/values/MControlValue.h"

#include "core/text/Translate.h"
#include "gui/edits/MEditTextDialog.h"
#include "gui/lists/MMenu.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/text/Markup.h"
#include "gui/values/MValueColumnMenu.h"
#include "gui/window/CreateValue.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"
#include "io/xml/MXMLElement.h"
#include "values/descriptions/MSetting.h"

namespace {

constexpr const char* intervalDots = " .. ";
// Every whole number of a range is an item, so there may be millions.
constexpr int maximalMenuItems = 1000;

MValueHandle ReadValue(const MXMLElement& description, const char* name)
{
    const MXMLElement* definition = description.FindSubItem(name);
    return definition ? CreateValue(definition->GetRequiredAttribute("type"), *definition) : nullptr;
}

} // namespace

MControlValue::MControlValue(
    MControl* parent, MString name, MControlType type, MValueHandle value, MValueHandle maxValue)
    : MControlContent(parent, std::move(name), MContentData::FromText({}, MTextFlags::Caption | MTextFlags::Center))
{
    options.stateLook = true;
    layout.ratio.y = 0;
    SetControlType(type);
    ApplyStyleDefaultSize();
    SetValue(std::move(value), std::move(maxValue));
    Follow(*this, [this] { Actualise(); });
}

MControlValue::~MControlValue()
{
    if (prompt)
        prompt->Close(MModalValue::Cancel);
}

void MControlValue::SetValue(MValueHandle newValue, MValueHandle newMaxValue)
{
    DropPopups(); // their answers were meant for the old value
    value = std::move(newValue);
    maxValue = std::move(newMaxValue);
    if (const MSetting* setting = value ? value->GetSetting() : nullptr)
        SetHelpText(Translate(setting->help));
    MControlValue::Actualise();
}

int MControlValue::GetItemCount() const
{
    return value && !maxValue ? value->GetItemCount() : 0;
}

// ---- Changes

void MControlValue::Change(End end, const std::function<bool(MValue&)>& operation)
{
    if (value && GetValue(end) != nullptr && !MWindows::Get().GetSystem().IsClosingClick() && operation(*GetValue(end)))
        OnChanged();
}

void MControlValue::OnChanged()
{
    MLiveRound::NoteChange();
    Actualise();
    PostNotify();
}

void MControlValue::StepValue(int count, End end)
{
    Change(end, [&](MValue& edited) { return count != 0 && edited.Step(count); });
}

void MControlValue::SetNormalizedValue(double position, End end)
{
    Change(end, [&](MValue& edited) { return edited.SetNormalized(MRange::ClampPosition(position)); });
}

void MControlValue::ResetValues()
{
    Change(End::Lower, [&](MValue& lower) {
        const bool upperChanged = maxValue && maxValue->ResetToDefault();
        return lower.ResetToDefault() || upperChanged;
    });
}

void MControlValue::CycleValue(int step)
{
    if (const std::int64_t count = GetItemCount(); count > 0 && !MWindows::Get().GetSystem().IsClosingClick())
        ChooseItem(static_cast<int>((value->GetItemIndex() + step % count + count) % count));
}

void MControlValue::ChooseItem(int item)
{
    if (item < 0 || !HasItems())
        return;
    value->SetItemIndex(item);
    OnChanged();
}

// ---- Menu and text entry

bool MControlValue::HasValueMenu() const
{
    return valueMenuEnabled && HasItems() && GetItemCount() <= maximalMenuItems;
}

void MControlValue::ShowValueMenu()
{
    if (!HasValueMenu())
        return;
    DropPopups();
    if (MValueColumnMenu::Suits(*value)) {
        const MControlRef self = this;
        const MValueHandle asked = value;
        const int item = MValueColumnMenu(GetName() + "Menu", *value).Ask(*this);
        if (self && value.Get() == asked.Get())
            ChooseItem(item);
        return;
    }

    menu = std::make_unique<MMenu>();
    if (const int columns = value->GetMenuHint(); columns > 0)
        menu->listOptions.columnCount = columns;
    const int current = value->GetItemIndex();
    for (int item = 0; item < GetItemCount(); ++item)
        menu->AddItem(EscapeMarkup(value->GetItemText(item)), item == current ? MStdIcon::OK : MMenuItem::Icon(), item);
    menu->SetCurrent(current);
    menu->onClose.Connect(this, &MControlValue::OnValueMenuClosed);
    menu->ShowModeless(this);
}

void MControlValue::OnValueMenuClosed(const MOnNotifyParams&)
{
    if (menu != nullptr)
        ChooseItem(static_cast<int>(menu->GetChosenId()));
}

void MControlValue::AskValue(End end)
{
    if (GetValue(end) == nullptr || !textEntryEnabled)
        return;
    DropPopups();
    const MControlRef self = this;
    const MValueHandle edited = GetHandle(end);
    MEditTextDialog dialog({ .owner = this,
        .info
        = MContentData::FromItemText(Translate(end == End::Upper ? "Enter new maximum value" : "Enter new value")),
        .text = edited->GetText(),
        .filter = &edited->GetCharFilter() });
    MWindowOptions& window = dialog.GetTopLevel().options;
    window.closeOnDeactivate = window.keepsClosingClick = true;
    prompt = &dialog;
    // In a loop of our own: the host's looks up its shortcuts first, and a typed digit would move its markers.
    if (dialog.ShowModal(this) != MModalValue::OK || !self || GetValue(end) != edited.Get())
        return;
    // Without Change: the click on "Ok" may also have closed the help over the prompt, and is meant all the same.
    if (edited->SetText(dialog.GetText()))
        OnChanged();
}

void MControlValue::DropPopups()
{
    if (menu != nullptr) {
        if (menu->GetTopLevel().IsOpen())
            menu->GetTopLevel().Close();
        MWindows::Get().GetSystem().DeleteAfterMessage(std::move(menu)); // it may be on the stack
    }
    if (prompt)
        prompt->Close(MModalValue::Cancel);
}

// ---- What it shows

void MControlValue::OrderEnds()
{
    const double lower = value->GetNormalized();
    const double upper = maxValue->GetNormalized();
    if (lower <= upper)
        return;
    value->SetNormalized(upper);
    maxValue->SetNormalized(lower);
}

void MControlValue::Actualise()
{
    MControlLook::Range range;
    MString text;
    if (IsInterval()) {
        OrderEnds();
        range = { value->GetNormalized(), maxValue->GetNormalized() };
        text = value->GetText() + intervalDots + maxValue->GetText();
    } else if (value) {
        range.end = value->GetNormalized();
        text = value->GetText();
    }
    if (range.start == shown.start && range.end == shown.end && text == content.GetText())
        return;
    shown = range;
    content.SetText(std::move(text));
    Invalidate();
}

void MControlValue::UpdateClientRectangle()
{
    MControlContent::UpdateClientRectangle();
    Actualise();
}

MControlLook MControlValue::GetLook() const
{
    MControlLook look = MControlContent::GetLook();
    look.range = shown;
    return look;
}

MString MControlValue::GetTextAt(double position) const
{
    return IsInterval() ? value->GetTextAt(position) + intervalDots + maxValue->GetTextAt(position)
                        : value->GetTextAt(position);
}

// With room for the texts of other values too, because nothing is laid out anew when the value changes.
MSize MControlValue::GetContentSize()
{
    Actualise();
    const MDrawerUsingStyle drawer = CreateDrawer();
    MSize needed = content.Measure(drawer);
    const int samples = !value ? 0 : HasItems() ? std::clamp(GetItemCount(), 2, 64) : 5;
    MContentData other = content;
    for (int sample = 0; sample < samples; ++sample) {
        other.SetText(GetTextAt(sample / (samples - 1.0)));
        needed = needed.AtLeast(other.Measure(drawer));
    }
    return needed;
}

// ---- Saving and loading

bool MControlValue::SaveState(MXMLElement& element) const
{
    const bool written = MControlContent::SaveState(element);
    if (value)
        value->Save(element);
    if (maxValue)
        maxValue->Save(element.GetOrAddSubItem("MaxValue"));
    return written || value || maxValue;
}

void MControlValue::LoadState(const MXMLElement& element)
{
    MControlContent::LoadState(element);
    if (!value)
        return;
    value->Load(element);
    if (const MXMLElement* upper = maxValue ? element.FindSubItem("MaxValue") : nullptr)
        maxValue->Load(*upper);
    Actualise();
    SendNotify();
}

void MControlValue::LoadFromXml(const MXMLElement& element)
{
    MControlContent::LoadFromXml(element);
    SetValue(ReadValue(element, "value"), ReadValue(element, "maxvalue"));
}
