#include "gui/values/MSelector.h"

#include "core/text/Translate.h"
#include "gui/draw/MOffsetDrawer.h"
#include "gui/raster/Blend.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/style/MStyle.h"
#include "gui/window/Rules.h"
#include "io/xml/MXMLElement.h"
#include "values/descriptions/MSetting.h"

MSelector::MSelector(MControl* parent, MString name, MValueHandle value)
    : MControl(parent, std::move(name))
{
    options.stateLook = true;
    SetControlType(MControlType::NoBackground);
    ApplyStyleDefaultSize();
    SetValue(std::move(value));
    Follow(*this, [this] {
        if (this->value && Limit(this->value->GetItemIndex()) != GetSelection())
            Actualise();
    });
}

void MSelector::SetValue(MValueHandle newValue)
{
    items.clear();
    hover = noCell;
    value = std::move(newValue);
    for (int item = 0; value && item < value->GetItemCount(); ++item)
        AddItem(value->GetItemText(item));
    if (const MSetting* setting = value ? value->GetSetting() : nullptr)
        SetHelpText(Translate(setting->help));
    MSelector::Actualise();
}

void MSelector::AddItem(MContentData content)
{
    items.push_back(std::move(content));
    Invalidate();
}

void MSelector::AddItem(const MString& text)
{
    AddItem(MContentData::FromText(text, MTextFlags::Caption | MTextFlags::Center));
}

void MSelector::SetItem(int index, MContentData content)
{
    items.at(index) = std::move(content);
    Invalidate();
}

void MSelector::SetSelection(int index, MNotify notify)
{
    // Somebody may have changed the value and not said so yet.
    if (Limit(index) == (value ? value->GetItemIndex() : GetSelection()) && Limit(index) == GetSelection())
        return;
    Select(index);
    if (notify == MNotify::Yes)
        PostNotify();
}

void MSelector::SetSelectionVariable(MValueStorage<int> variable)
{
    selection = variable;
    Select(GetSelection());
}

void MSelector::Select(int index)
{
    selection.Set(Limit(index));
    if (value)
        value->SetItemIndex(GetSelection());
    Invalidate();
}

void MSelector::Actualise()
{
    if (value)
        selection.Set(Limit(value->GetItemIndex()));
    Invalidate();
}

void MSelector::UpdateClientRectangle()
{
    Actualise();
    MControl::UpdateClientRectangle();
}

// ---- Cells

MSize MSelector::GetContentSize()
{
    const MDrawerUsingStyle drawer = CreateDrawer();
    MSize cell;
    for (const MContentData& item : items)
        cell = cell.AtLeast(item.Measure(drawer) + MSize{ 2, 2 });
    return axis == MAxis::Horizontal ? MSize{ cell.width * GetItemCount(), cell.height }
                                     : MSize{ cell.width, cell.height * GetItemCount() };
}

// The pixels that can't be shared evenly go to the last cells.
MRect MSelector::GetCellRectangle(int index) const
{
    const MRect area = GetClientRect();
    const int extent = Along(axis, area.Size());
    const int count = std::max(GetItemCount(), 1);
    const int firstWider = count - extent % count;
    const int start = index * (extent / count) + std::max(index - firstWider, 0);
    const int length = extent / count + (index >= firstWider ? 1 : 0);
    return axis == MAxis::Horizontal ? MRect{ area.left + start, area.top, length, area.height }
                                     : MRect{ area.left, area.top + start, area.width, length };
}

int MSelector::HitTest(MPoint point) const
{
    for (int index = 0; index < GetItemCount(); ++index)
        if (GetCellRectangle(index).Contains(point))
            return index;
    return noCell;
}

// ---- Input

void MSelector::SetHover(int index)
{
    if (std::exchange(hover, index) != index)
        Invalidate();
}

bool MSelector::OnEvent(const MSystemEvent& event)
{
    switch (event.type) {
    case MSystemEvent::LeftDown:
        SetHover(HitTest(FromWindow(event.position)));
        if (hover != noCell)
            SetSelection(hover, MNotify::Yes);
        return true;
    case MSystemEvent::MouseMove:
        SetHover(HitTest(FromWindow(event.position)));
        break;
    case MSystemEvent::MouseLeave:
        SetHover(noCell);
        break;
    case MSystemEvent::KeyDown:
    case MSystemEvent::KeyUp:
        if (event.key != MKey::Left && event.key != MKey::Right)
            break;
        if (event.type == MSystemEvent::KeyDown)
            SetSelection(Limit(GetSelection()) + (event.key == MKey::Right ? 1 : -1), MNotify::Yes);
        return true;
    default:
        break;
    }
    return MControl::OnEvent(event);
}

// ---- Painting. Styles know no selector, so it borrows the look of a field, of rows and of a button.

void MSelector::PaintWindowBitmap(MDrawer& drawer)
{
    MControlLook look = GetLook();
    if (look.type == MControlType::NoBackground && (showBackground || look.state.focused))
        look.type = MControlType::Edit;
    GetStyle().PaintControl(look, drawer);
}

void MSelector::Paint(MDrawer& drawer)
{
    for (int index = 0; index < GetItemCount(); ++index) {
        PaintCell(drawer, index);
        items[index].Paint(drawer, GetCellRectangle(index));
    }
}

void MSelector::PaintCell(MDrawer& drawer, int index) const
{
    const MStyle& style = GetStyle();
    const MRect cell = GetCellRectangle(index);
    const MRect inside = cell.Shrunk(ScaleX(2), ScaleY(2));
    if (index == GetSelection() && gradientSelection) {
        MOffsetDrawer inCell(drawer, cell.Position(), cell.Size());
        const MDrawState state = { .enabled = IsEnabled(), .highlighted = index == hover, .clicked = true };
        style.PaintControl({ .type = MControlType::Button, .size = cell.Size(), .state = state }, inCell);
    } else if (index == GetSelection()) {
        style.DrawItemBackground(drawer, inside, MControlType::Menu, { .highlighted = true });
    } else if (index == hover) {
        style.DrawFlatButton(drawer, inside, { .highlighted = true });
    }
    if (index > 0 && index != GetSelection() && index - 1 != GetSelection())
        PaintDivider(drawer, cell);
}

void MSelector::PaintDivider(MDrawer& drawer, const MRect& cell) const
{
    const MRect inside = cell.Shrunk(ScaleX(4), ScaleY(4));
    const MRect line = axis == MAxis::Horizontal ? MRect{ cell.left, inside.top, ScaleX(1), inside.height }
                                                 : MRect{ inside.left, cell.top, inside.width, ScaleY(1) };
    drawer.FillRectangle(line, Faded(drawer.GetColor(MStdColor::Light), 70));
}

// ---- Saving and loading

bool MSelector::SaveState(MXMLElement& element) const
{
    MControl::SaveState(element);
    element.SetInt64Attribute("selected", GetSelection());
    return true;
}

void MSelector::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    if (const MString* stored = element.FindAttribute("selected"))
        SetSelection(static_cast<int>(std::clamp<std::int64_t>(stored->ToInteger(), 0, GetItemCount())));
}
