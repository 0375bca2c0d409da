/*
 * Fills a popup menu from code or XML, sizes it and draws its rows. Each way of showing it passes
 * through Prepare, which clears the previous choice and chain, creates the window if there is
 * none, and lets FitInto measure the items in the owner's style. The result stays in grid, which
 * answers for size, row heights, columns and arrow space until the menu opens again or the style's
 * scale changes while it is open.
 */
#include "gui/lists/MMenu.h"

#include "gui/controls/MScrollBar.h"
#include "gui/lists/MWindowMenu.h"
#include "gui/raster/Blend.h"
#include "gui/raster/MBitmap.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/window/MDescriptionReader.h"
#include "gui/window/MWindows.h"

namespace {

constexpr MStdIcon submenuArrow = MStdIcon::Right;
// Sizes in pixels at 100 %.
constexpr int arrowSpacing = 12;
constexpr int imageSpacing = 6;
constexpr int separatorHeight = 7;

constexpr int separatorAlpha = 120;

int DivideRoundingUp(int count, int by)
{
    return (count + by - 1) / by;
}

MMenuItem::Icon FindIcon(const MString& name)
{
    const auto icon = ParseEnumName<MStdIcon>(name);
    // The parsed value is turned back into its name and compared, so a text that isn't the name of
    // an icon gives none rather than some default.
    return GetEnumName(icon).EqualsNoCase(name) ? MMenuItem::Icon(icon) : std::nullopt;
}

} // namespace

MMenu::MMenu(MString name)
    : MListBoxT(nullptr, std::move(name))
{
    listOptions.selectOnMove = true;
    listOptions.enabledItemsOnly = true;
    listOptions.needsCurrent = false; // a highlighted first row would look like the present choice
    ClearItems();
    MWindowMenu::MakePopup(*this);
    GetTopLevel().options.movable = false;
    GetTopLevel().options.resizeBorder = 0;
    GetScrollBar().SetVisible(false);
}

MMenuItem& MMenu::AddItem(const MString& text, MMenuItem::Icon icon, MMenuItem::Id id)
{
    return AddItem(MMenuItem::WithIcon(text, icon, id));
}

MMenu& MMenu::AddSubmenu(const MString& text, MMenuItem::Icon icon)
{
    MMenuItem& item = AddItem(text, icon, MMenuItem::noId);
    item.submenu = std::make_unique<MMenu>();
    return *item.submenu;
}

void MMenu::AddSeparator()
{
    AddItem(MMenuItem::Separator());
}

void MMenu::LoadFromXml(const MXMLElement& element)
{
    MListControl::LoadFromXml(element);
    for (const MXMLElement& child : element) {
        if (!child.GetName().EqualsNoCase("item"))
            continue;
        MMenuItem& item = AddItem(child.GetAttribute("text"), FindIcon(child.GetAttribute("icon")),
            MDescriptionReader(child).Get("id", MMenuItem::Id(0)));
        // The child is both an item here and the description of its submenu, so nesting works to
        // any depth through recursion.
        if (child.HasSubItem("item")) {
            item.submenu = std::make_unique<MMenu>();
            item.submenu->LoadFromXml(child);
        }
    }
}

MModalValue MMenu::ShowModal(MControl* owner)
{
    // Handlers that run while the menu is shown may destroy it, so self is checked before
    // chosenId, a member, is read.
    const MControlRef self = this;
    PrepareAtMouse(owner);
    MControl::ShowModal(owner);
    return self && chosenId != MMenuItem::noId ? MModalValue::OK : MModalValue::Cancel;
}

void MMenu::ShowModeless(MControl* owner)
{
    PrepareAtMouse(owner);
    MControl::ShowModeless(owner);
}

void MMenu::ShowForChainOwner(MControl& newChainOwner, MPoint place)
{
    // Such menus are often opened with keys, which go on from the first enabled item.
    if (GetCurrent() < 0) {
        SetCurrent(0);
        Actualise();
    }
    Prepare(&newChainOwner, place, MWindows::Get().GetSystem().GetWorkArea(place));
    // Set after Prepare, which clears the chain owner of the last showing.
    chainOwner = &newChainOwner;
    MControl::ShowModeless(&newChainOwner);
}

void MMenu::PrepareAtMouse(MControl* owner)
{
    const MWindowSystem& system = MWindows::Get().GetSystem();
    const MPoint pointer = system.GetCursorScreenPosition();
    Prepare(owner, pointer, system.GetWorkArea(pointer));
}

void MMenu::Prepare(MControl* owner, MPoint place, const MRect& workArea)
{
    CloseSubmenu();
    parentMenu = chainOwner = chosenMenu = {};
    chosenId = MMenuItem::noId;
    lastPointer.reset();

    // The system window is created only now: most submenus and drop-downs are never shown, and a process has only so
    // many windows.
    MTopLevel& topLevel = GetTopLevel();
    if (topLevel.GetSystemWindow() == nullptr) {
        topLevel.Create({ .owner = owner });
        SetCaptionType(MCaptionType::None);
    }
    {
        const MTopLevel::Pause pause(topLevel);
        topLevel.SetOwner(owner);
        topLevel.InheritStyle(owner);
        // Measuring needs the inherited style, so this comes after InheritStyle, and before
        // EnsureVisible and the placing, which depend on the new size.
        FitInto(workArea.Size());
        topLevel.ForgetMinimalSize();
    }
    topLevel.Redraw();
    EnsureVisible(GetCurrent());
    topLevel.SetPosition(MRect::At(place, GetSize()).MovedInto(workArea).Position());
}

MSize MMenu::GetStyleScale() const
{
    // Scaling 1000 shows the scale in thousandths, for example 1500 at 150 %, which is fine enough
    // to notice a change.
    return GetStyle().Resize({ 1000, 1000 });
}

MSize MMenu::GetContentSize()
{
    // A changed scale makes the measurements in grid stale, so an open menu is measured again.
    if (GetTopLevel().IsOpen() && grid.styleScale != GetStyleScale())
        FitInto(GetTopLevel().GetWorkArea().Size());
    return grid.size;
}

// Items that are too many for one column get more, and when those are too wide, the menu scrolls.
void MMenu::FitInto(MSize workArea)
{
    const MStyle& style = GetStyle();
    const MSize room = style.RemoveBorders(GetLook(), workArea).AtLeast({ 1, 1 });
    const int spacing = GetLayouts().front()->GetSpacing();
    const int scrollBarWidth = style.GetDefaultControlSize(MControlType::VerticalScrollBar).width + spacing;
    const int count = std::max(GetItemCount(), 1);

    grid.styleScale = GetStyleScale();
    grid.arrowWidth = 0;
    // A single submenu reserves the arrow column in all rows. MeasureCell adds this width, so it
    // must be known before.
    for (int index = 0; index < GetItemCount(); ++index)
        if (GetItem(index).submenu != nullptr)
            grid.arrowWidth = style.GetIcon(submenuArrow).GetWidth() + ScaleX(arrowSpacing);
    const MSize cell = MeasureCell(room.width - scrollBarWidth);

    // Separators are thin in a single column, and so it may have room where whole rows have none.
    int separators = 0;
    for (int index = 0; index < GetItemCount(); ++index)
        separators += GetItem(index).IsSeparator();
    const int thin = ScaleY(separatorHeight);
    // With 600 pixels of room, 27 items of 20 and 4 separators of 7 need 540 + 28 = 568 and stay
    // in one column, while 31 whole rows would need 620.
    const bool isSingle = listOptions.columnCount == 1 && separators > 0
        && (count - separators) * cell.height + separators * thin <= room.height;

    const int fittingRows = isSingle ? count : std::max(room.height / cell.height, 1);
    // When 30 rows fit, 50 items want 2 columns, which the size below evens out to 25 rows each.
    // The check for scrolling counts the columns that fit without a bar; if they are too few, the
    // bar takes its width from the room as well.
    const int wantedColumns = std::max(DivideRoundingUp(count, fittingRows), listOptions.columnCount);
    const bool scrolls = count > fittingRows * std::max(room.width / cell.width, 1);
    const int fittingColumns = (room.width - (scrolls ? scrollBarWidth : 0)) / cell.width;

    grid.rowHeight = cell.height;
    grid.columnCount = std::max(std::min(wantedColumns, fittingColumns), 1);
    grid.size = { grid.columnCount * cell.width,
        std::min(DivideRoundingUp(count, grid.columnCount), fittingRows) * cell.height };
    if (scrolls)
        grid.size.width += spacing; // the size pass counts none between a layout and the content
    GetScrollBar().SetVisible(scrolls);

    grid.separatorHeight = isSingle ? thin : 0;
    // The height above counted separators as whole rows. With 27 items and 4 separators it goes
    // from 620 down by 4 * 13 to 568.
    if (isSingle)
        grid.size.height -= separators * (cell.height - thin);
}

int MMenu::ComputeItemHeight(int index) const
{
    // GetItemHeight returns 0 when separators are thin, and then the rows get their different
    // heights from here.
    return GetItem(index).IsSeparator() ? grid.separatorHeight : grid.rowHeight;
}

// A cell size that is large enough for every item.
MSize MMenu::MeasureCell(int widthLimit) const
{
    const MSize around
        = { grid.arrowWidth + (listOptions.itemChecks ? GetCheckColumnWidth() : 0) + 2 * GetContentMargin(),
              ScaleY(2) };
    const MDrawerUsingStyle drawer = CreateDrawer();
    MSize largest = { 1, 1 };
    for (int index = 0; index < GetItemCount(); ++index) {
        const MMenuItem& item = GetItem(index);
        const MSize indent = { item.image ? GetImageColumnWidth() : 0, 0 };
        largest
            = largest.AtLeast(indent + item.content.MeasurePlastic(drawer, widthLimit - around.width - indent.width));
    }
    // The base class is named because this class's own GetItemHeight returns the height of the
    // previous measuring, or 0.
    return (largest + around).AtLeast({ GetCheckColumnWidth(), MListControl::GetItemHeight() });
}

int MMenu::GetImageColumnWidth() const
{
    return GetStyle().GetMetric(MLayoutSpace::MaximalIconSizeX) + ScaleX(imageSpacing);
}

void MMenu::DrawItemContent(MDrawer& drawer, const MRect& area, int index)
{
    const MMenuItem& item = GetItem(index);
    if (item.IsSeparator()) {
        const MRect row = area.Shrunk(GetContentMargin(), 0);
        // At least one pixel, or the line would vanish at small scales. In a row of 7 it then lies
        // 3 below the top.
        const int thickness = std::max(ScaleY(1), 1);
        return drawer.FillRectangle({ row.left, row.top + (row.height - thickness) / 2, row.width, thickness },
            Faded(drawer.GetColor(MStdColor::Text), separatorAlpha));
    }
    const auto drawCentered = [&](const MBitmap& picture, int left, int width) {
        drawer.AlignedStretchBlt({ left, area.top, width, area.height }, picture, picture.GetRect(), MPlacement::Center,
            static_cast<MDrawer::Alpha>(drawer.GetEnabledAlpha()));
    };
    const int indent = item.image ? GetImageColumnWidth() : 0;
    // The arrow column is kept free in rows without a submenu too, as MeasureCell has reckoned
    // with it for all.
    const MRect caption = { area.left + indent, area.top, area.width - indent - grid.arrowWidth, area.height };
    if (const MBitmap* picture = item.image ? item.image->Find(drawer) : nullptr)
        drawCentered(*picture, area.left + ScaleX(imageSpacing), indent - ScaleX(imageSpacing));
    if (item.submenu != nullptr)
        drawCentered(drawer.GetIcon(submenuArrow), caption.Right() + 1, grid.arrowWidth);
    MListControl::DrawItemContent(drawer, caption, index);
}

MStdCursor MMenu::GetCursor(MPoint) const
{
    return GetItemCount() > 0 ? MStdCursor::Link : MStdCursor::No;
}
