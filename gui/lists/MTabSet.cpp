#include "gui/lists/MTabSet.h"

#include "gui/controls/MRepeaterButton.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/draw/MClipScope.h"
#include "gui/lists/MMenu.h"
#include "gui/raster/Blend.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/window/MDescriptionReader.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/layouts/MLayoutSide.h"

MTabSet::MTabSet(MControl* parent, MString name, Mode mode)
    : MControl(parent, std::move(name))
    , mode(mode)
{
    options.stateLook = true;
    options.stateIsView = true;
    layout.ratio.y = 0;
    SetControlType(MControlType::TabSet);
    ApplyStyleDefaultSize();

    leftButton = &AddScrollButton(AddLayout<MLayoutLeft>(), "Down", MStdIcon::Left);
    leftButton->onClick.Connect(this, &MTabSet::OnScrollLeft);
    rightButton = &AddScrollButton(AddLayout<MLayoutRight>(), "Up", MStdIcon::Right);
    rightButton->onClick.Connect(this, &MTabSet::OnScrollRight);
}

MTabSet::~MTabSet() = default;

MControl& MTabSet::AddScrollButton(MLayout& strip, const char* name, MStdIcon icon)
{
    MButton& button = strip.Add<MRepeaterButton>(name, icon);
    button.BlendIntoParent();
    button.SetVisible(false);
    button.layout.sizeIsMinimal = true;
    return button;
}

MTabSet::Tab& MTabSet::AddTab(MContentData content, MControl* page, int width)
{
    widths.reserve(tabs.size() + 1);
    Tab& tab = tabs.emplace_back(Tab{ std::move(content), page, width });
    widths.push_back(width);
    Actualise();
    return tab;
}

MTabSet::Tab& MTabSet::AddTab(const MString& text, MControl* page)
{
    return AddTab(MContentData::FromText(text, MTextFlags::Caption | MTextFlags::Center), page);
}

void MTabSet::SetMode(Mode newMode)
{
    if (std::exchange(mode, newMode) != newMode)
        Actualise();
}

void MTabSet::SetSelected(int index, MNotify notify)
{
    index = std::max(0, std::min(index, GetTabCount() - 1));
    if (index == GetSelected())
        return;
    selection.Set(index);
    Actualise();
    if (notify == MNotify::Yes)
        PostNotify();
}

void MTabSet::SetSelectedVariable(MValueStorage<int> variable)
{
    selection = variable;
    options.stateIsView = false;
    if (!tabs.empty())
        SetSelected(GetSelected());
    Actualise();
}

MControl* MTabSet::GetSelectedPage() const
{
    return GetSelected() >= 0 && GetSelected() < GetTabCount() ? tabs[GetSelected()].page.Get() : nullptr;
}

void MTabSet::Actualise()
{
    {
        const MTopLevel::Pause pause(GetTopLevel()); // or the window would be arranged for every page
        ShowSelectedPage();
        for (MControl* button : { leftButton, rightButton })
            button->SetVisible(mode == Mode::Scrolling && !tabs.empty());
    }
    // The pause has kept the focus from leaving a page that is hidden now.
    if (MControl* focused = GetTopLevel().focus.GetControl(); focused && GetTopLevel().IsReady() && !focused->IsShown())
        GetTopLevel().focus.MoveOutOf(*focused);
    GetWindow().Repaint();
}

// Several tabs may share a page.
void MTabSet::ShowSelectedPage()
{
    const MControl* shown = GetSelectedPage();
    for (const Tab& tab : tabs)
        if (tab.page)
            tab.page->SetVisible(tab.page.Get() == shown);
}

// ---- Geometry

MTabSet::Ends MTabSet::GetEnds() const
{
    const MStyle& style = GetStyle();
    return { style.GetMetric(MLayoutSpace::TabSetLeftSize), style.GetMetric(MLayoutSpace::TabSetRightSize),
        style.GetMetric(MLayoutSpace::TabSetOverlapSize) };
}

MSize MTabSet::MeasureTab(const Tab& tab, const MDrawer& drawer) const
{
    const MSize natural = tab.content.Measure(drawer);
    const int mark = tab.check != nullptr ? drawer.GetIcon(MStdIcon::Enable).GetWidth() : 0;
    return { tab.width != 0 ? tab.width : natural.width + mark, natural.height };
}

MSize MTabSet::GetContentSize()
{
    if (tabs.empty())
        return {};
    const MDrawerUsingStyle drawer = CreateDrawer();
    MSize largest;
    for (const Tab& tab : tabs)
        largest = largest.AtLeast(MeasureTab(tab, drawer));
    const auto [left, right, overlap] = GetEnds();
    const int count = mode == Mode::FitAll ? GetTabCount() : 1;
    return { (left + largest.width + right) * count - overlap * (count - 1), largest.height };
}

MStretchFlags MTabSet::GetStretchFlags() const
{
    return mode == Mode::Scrolling ? MStretchFlags::Both() : MStretchFlags{};
}

void MTabSet::UpdateClientRectangle()
{
    MControl::UpdateClientRectangle();
    const MDrawerUsingStyle drawer = CreateDrawer();
    for (int i = 0; i < GetTabCount(); ++i)
        widths[i] = MeasureTab(tabs[i], drawer).width;
    ScrollToTab(GetSelected());
}

MRect MTabSet::GetTabRect(int index) const
{
    const MRect& area = GetTabArea();
    const int count = GetTabCount();
    if (index < 0 || index >= count)
        return area;
    const auto [left, right, overlap] = GetEnds();
    const int step = left + right - overlap; // from one tab to the next, without the content

    if (mode == Mode::FitAll) {
        const int contents = area.width - 1 - count * step - overlap;
        const int start = area.left + index * step;
        return MRect::FromEdges(start + contents * index / count, area.top,
            start + contents * (index + 1) / count + left + right, area.Bottom());
    }
    int start = area.left - scrollOffset;
    for (int i = 0; i < index; ++i)
        start += widths[i] + step;
    return { start, area.top, left + widths[index] + right, area.height };
}

// Over the frame too, so that the selected tab opens towards its page.
MRect MTabSet::GetPaintRect(int index) const
{
    const MRect tab = GetTabRect(index);
    return { tab.left, 0, tab.width, GetSize().height };
}

MRect MTabSet::GetCheckRect(int index) const
{
    if (tabs[index].check == nullptr)
        return {};
    const MRect tab = GetPaintRect(index);
    const int right = tab.Right() - GetEnds().right;
    const int width = std::min(GetStyle().GetIcon(MStdIcon::Enable).GetWidth(), tab.width / 2);
    return { right - width + 1, tab.top, width, tab.height };
}

int MTabSet::TabAt(MPoint point) const
{
    if (!GetTabArea().Contains(point))
        return -1;
    for (int i = 0; i < GetTabCount(); ++i)
        if (GetTabRect(i).Contains(point))
            return i;
    return -1;
}

// ---- Scrolling

void MTabSet::ScrollToTab(int index)
{
    const int before = scrollOffset;
    const MRect& area = GetTabArea();
    if (mode == Mode::FitAll || GetTabCount() < 2) {
        scrollOffset = 0;
    } else {
        scrollOffset -= std::max(0, area.Right() - GetTabRect(GetTabCount() - 1).Right());
        const MRect tab = GetTabRect(index);
        if (tab.left < area.left || tab.width >= area.width)
            scrollOffset += tab.left - area.left;
        else
            scrollOffset += std::max(0, tab.Right() - area.Right());
        scrollOffset = std::max(0, scrollOffset);
    }
    if (scrollOffset != before)
        Invalidate();
    UpdateScrollButtons();
}

void MTabSet::UpdateScrollButtons()
{
    leftButton->SetEnabled(scrollOffset > 0);
    rightButton->SetEnabled(GetTabRect(GetTabCount() - 1).Right() > GetTabArea().Right());
}

void MTabSet::OnScrollLeft(const MOnClickParams&)
{
    ScrollToTab(std::max(0, TabAt(GetTabArea().Position()) - 1));
}

void MTabSet::OnScrollRight(const MOnClickParams&)
{
    ScrollToTab(std::min(GetTabCount() - 1, TabAt({ GetTabArea().Right(), GetTabArea().top }) + 1));
}

// ---- Painting

void MTabSet::Paint(MDrawer& drawer)
{
    if (tabs.empty())
        return;
    if (GetControlType() != MControlType::TabSet)
        GetStyle().DrawFlatButton(drawer, MRect::OfSize(GetSize()), { .enabled = IsEnabled() });

    // The selected one lies on top of its neighbours.
    for (int i = 0; i < GetTabCount(); ++i)
        if (i != GetSelected())
            PaintTab(drawer, i);
    if (GetSelected() >= 0 && GetSelected() < GetTabCount())
        PaintTab(drawer, GetSelected());
}

void MTabSet::PaintTab(MDrawer& drawer, int index)
{
    const MRect area = GetPaintRect(index);
    const MClipScope clip(drawer, area.Intersected({ GetTabArea().left, 0, GetTabArea().width, area.height }));
    if (clip.IsEmpty())
        return;
    MDrawState state = drawer.GetState();
    state.highlighted = index == hovered;
    state.clicked = false;
    drawer.SetState(state);

    if (GetControlType() == MControlType::TabSet)
        GetStyle().DrawTab(drawer, area, index == GetSelected());
    else if (index == GetSelected())
        GetStyle().DrawFlatButton(
            drawer, area, { .enabled = state.enabled, .focused = state.focused, .clicked = true });
    else if (index == hovered)
        GetStyle().DrawFlatButton(drawer, area, { .highlighted = true });
    const Ends ends = GetEnds();
    DrawTabContent(drawer, index, MRect::FromEdges(area.left + ends.left, 0, area.Right() - ends.right, area.Bottom()));
}

void MTabSet::DrawTabContent(MDrawer& drawer, int index, const MRect& area)
{
    const Tab& tab = tabs[index];
    const MRect mark = GetCheckRect(index);
    tab.content.Paint(drawer, { area.left, area.top, area.width - mark.width, area.height });
    if (tab.check == nullptr)
        return;
    const MBitmap& icon = drawer.GetIcon(MStdIcon::Enable);
    drawer.AlignedStretchBlt(
        mark, icon, icon.GetRect(), MPlacement::Center, Weigh(*tab.check ? 255 : 60, drawer.GetEnabledAlpha()));
}

// ---- Input

MStdCursor MTabSet::GetCursor(MPoint point) const
{
    return TabAt(point) >= 0 ? MStdCursor::Link : MControl::GetCursor(point);
}

bool MTabSet::OnEvent(const MSystemEvent& event)
{
    switch (event.type) {
    case MSystemEvent::LeftDown:
        ClickAt(FromWindow(event.position));
        return true;
    case MSystemEvent::RightDown:
        return true;
    case MSystemEvent::RightUp:
        if (mode == Mode::Scrolling && !tabs.empty())
            ShowTabMenu();
        return true;
    case MSystemEvent::MouseMove:
        SetHovered(TabAt(FromWindow(event.position)));
        return true;
    case MSystemEvent::MouseLeave:
        SetHovered(-1);
        break;
    case MSystemEvent::KeyDown:
    case MSystemEvent::KeyUp:
        if (event.key != MKey::Left && event.key != MKey::Right)
            break;
        if (event.type == MSystemEvent::KeyDown)
            SetSelected(GetSelected() + (event.key == MKey::Left ? -1 : 1), MNotify::Yes);
        return true;
    default:
        break;
    }
    return MControl::OnEvent(event);
}

// The shortcuts of the page work from here too.
bool MTabSet::PreviewEvent(MControl* target, const MSystemEvent& event)
{
    MControl* page = GetSelectedPage();
    const MOnKeyboardShortcutParams shortcut
        = { .sender = this, .key = event.key, .modifiers = event.input.GetModifiers(), .position = event.position };
    if (page != nullptr && event.type == MSystemEvent::KeyDown && page->shortcuts.Post(shortcut))
        return true;
    if (page != nullptr && event.type == MSystemEvent::KeyUp && page->shortcuts.HasReceiver(shortcut))
        return true;
    return MControl::PreviewEvent(target, event);
}

void MTabSet::ClickAt(MPoint point)
{
    const int index = TabAt(point);
    if (index < 0)
        return;
    if (!GetCheckRect(index).Contains(point)) {
        SetSelected(index, MNotify::Yes);
        return;
    }
    *tabs[index].check = !*tabs[index].check;
    Invalidate();
    onCheck.Post({ .sender = this, .item = index });
}

void MTabSet::SetHovered(int index)
{
    if (std::exchange(hovered, index) != index)
        Invalidate();
}

void MTabSet::ShowTabMenu()
{
    if (menu == nullptr) {
        menu = std::make_unique<MMenu>("MTabSetContextMenu");
        menu->onClose.Connect(this, &MTabSet::OnMenuClosed);
    }
    menu->ClearItems();
    for (int i = 0; i < GetTabCount(); ++i) {
        MContentData content = tabs[i].content;
        content.textAlignment = MTextFlags::Caption;
        menu->AddNewItem(std::move(content), i);
    }
    menu->ShowModeless(this);
}

void MTabSet::OnMenuClosed(const MOnNotifyParams&)
{
    if (menu->GetChosenId() < 0)
        return;
    SetSelected(static_cast<int>(menu->GetChosenId()));
    ScrollToTab(GetSelected());
    PostNotify();
}

// ---- Help and state

void MTabSet::WriteHelp(MXMLElement& help) const
{
    MControl::WriteHelp(help);
    WriteControlHelp(help, "Tab-set",
        "Tab-set is typically used wherever there is too much to edit, but not enough space to fit. It can be also "
        "used to switch between possible alternatives.",
        { "<control>Left mouse button</control> selects a tab.",
            "<control>Right mouse button</control> shows a menu containing all of the tabs. This can be useful when "
            "there are too many of them and cannot fit in the control.",
            "<control>Left and right arrows</control> select neighboring tab.",
            "Click on one of the buttons on the border to scroll in the control and show currently invisible tabs." });
}

bool MTabSet::SaveState(MXMLElement& element) const
{
    MControl::SaveState(element);
    element.SetInt64Attribute("selected", GetSelected());
    return true;
}

void MTabSet::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    SetSelected(MDescriptionReader(element).Get("selected", GetSelected()));
}

void MTabSet::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    SetMode(MDescriptionReader(element).Get("fitallbuttons", mode == Mode::FitAll) ? Mode::FitAll : Mode::Scrolling);
    const MXMLElement* items = element.FindSubItem("items");
    if (items == nullptr)
        return;
    for (const MXMLElement& item : *items) {
        if (!item.GetName().EqualsNoCase("item"))
            continue;
        MContentData content;
        content.LoadFromXml(item);
        int width = 0;
        MDescriptionReader(item).ReadSize("size", width);
        AddTab(std::move(content), nullptr, width);
    }
}
