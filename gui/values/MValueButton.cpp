#include "gui/values/MValueButton.h"

#include "core/RoundHalfUp.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/draw/MClipScope.h"
#include "gui/style/MStyle.h"

MValueButton::MValueButton(MControl* parent, MString name, MValueHandle value)
    : MDraggableValue(parent, std::move(name), MControlType::Edit, std::move(value))
{
    ChooseMenuMode();
}

void MValueButton::ChooseMenuMode()
{
    menuMode = HasItems() && GetItemCount() < 20;
}

void MValueButton::LoadFromXml(const MXMLElement& element)
{
    MDraggableValue::LoadFromXml(element);
    ChooseMenuMode();
}

MValueButton::Gesture MValueButton::BeginGesture(const MSystemEvent& press)
{
    // Whoever cycles quickly makes double clicks without wanting one.
    if (press.type == MSystemEvent::LeftDoubleClick && textEntryEnabled && !cycleMode)
        return Gesture::AskText;
    if (press.GetButton() == MMouseButton::Left && (menuMode || cycleMode))
        return Gesture::Click;
    if (press.GetButton() == MMouseButton::Right && cycleMode && !press.input.control) {
        CycleValue(-1);
        return Gesture::None;
    }
    return MDraggableValue::BeginGesture(press);
}

void MValueButton::OnClick(const MSystemEvent& release)
{
    if (cycleMode && !release.input.control)
        CycleValue(1);
    else if (menuMode)
        ShowValueMenu();
    else if (release.input.shift)
        AskValue();
}

MStdCursor MValueButton::GetIdleCursor() const
{
    return menuMode || cycleMode ? MStdCursor::Link : MDraggableValue::GetIdleCursor();
}

// The bar is a part of what marks a selected row, and so has the colour that the user chose for values.
void MValueButton::Paint(MDrawer& drawer)
{
    const MRect area = GetClientRect();
    if (GetValue() != nullptr) {
        const int width = 1 + static_cast<int>(RoundHalfUp(GetShownPosition() * (area.width - 1)));
        const MClipScope bar(drawer, { area.left, area.top, width, area.height });
        GetStyle().DrawItemBackground(drawer, area, MControlType::ListBox, { .selected = true });
    }
    MDraggableValue::Paint(drawer);
}

void MValueButton::WriteHelp(MXMLElement& help) const
{
    MDraggableValue::WriteHelp(help);
    WriteControlHelp(help, "Value button",
        "Value button is an alternative to the tracker and its main advantage is that it is very small. In some cases "
        "the button simply serves as a clickable item and a menu is shown when clicked. However mouse wheel and other "
        "controls still do work.");
    AddHints(help, fineAdjustmentHint,
        "<control>Shift + left mouse button</control> or <control>double-click using left mouse button</control> lets "
        "you edit the value as text.");
}
