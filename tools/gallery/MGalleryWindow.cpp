#include "tools/gallery/MGalleryWindow.h"

#include "core/text/MFormat.h"
#include "gui/controls/MPanel.h"
#include "gui/controls/MStatic.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "tools/gallery/Families.h"

MGalleryWindow::MGalleryWindow()
    : MWindow("Gallery", { .title = "Controls", .size = { 880, 1 }, .inTaskBar = true })
{
    GetTopLevel().options.saveValues = true;
    table = &AddGrid("table", 1 + stateCount);
    rows = &AddGrid("rows", 2);
    for (const char* heading : { "", "normal", "pointer over", "focused", "pressed", "disabled" })
        AddLabel(*table, heading);
    for (MControl* heading : table->GetControls())
        heading->layout.ratio.x = heading == table->GetControls().front() ? 0 : 100;
    for (const MGalleryFamily* family : galleryFamilies)
        family->add(*this);
}

MLayout& MGalleryWindow::AddGrid(const char* name, int columns)
{
    MLayout& grid = AddLayout<MLayoutTop>().Add<MPanel>(name).AddLayout<MLayoutGrid>(columns);
    grid.layoutSpace = ScaleX(2);
    return grid;
}

MLayout& MGalleryWindow::AddRow(const char* label, int height)
{
    AddLabel(*rows, label);
    MPanel& row = rows->Add<MPanel>(Format(u"Row{0}", int(rows->GetControls().size() / 2)));
    row.layout.minimalClientSize.height = height;
    MLayout& sideBySide = row.AddClient<MPanel>("controls").AddLayout<MLayoutHorizontal>();
    sideBySide.layoutSpace = ScaleX(2);
    return sideBySide;
}

// Names are those of elements in the state file, which have no blanks.
MString MGalleryWindow::GetCellName(const char* label, int column)
{
    MString name = label;
    name.ReplaceChar(u' ', {});
    return column == 0 ? name : Format(u"{0}{1}", name, column);
}

void MGalleryWindow::AddLabel(MLayout& grid, const char* text)
{
    MContentData content = MContentData::FromItemText(text);
    content.font = MStdFont::Small;
    content.colorId = MStdColor::Light;
    MStatic& label = grid.Add<MStatic>(MString(), content);
    label.layout.ratio = {};
    label.layout.minimalClientSize = { 96, 20 };
    label.layout.placement = MAlignment::LeftTop;
}

void PlayGallery(MMemoryDesktop& desktop)
{
    for (const MGalleryFamily* family : galleryFamilies)
        family->play(desktop);
}
