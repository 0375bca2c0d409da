/*
 * Fills the gallery with tabs, labels and a splitter of three cells, then plays with them on a
 * desktop in memory. Each control in the splitter is added to it first and then given a cell by
 * pointer. The second half looks controls up by the names given here, so a name has to change in
 * both places.
 */
#include "core/text/MFormat.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MColorBox.h"
#include "gui/controls/MPanelGradient.h"
#include "gui/controls/MScrollBar.h"
#include "gui/controls/MSplitter.h"
#include "gui/controls/MStaticAxis.h"
#include "gui/controls/MViewer.h"
#include "gui/lists/MTabSet.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/gallery/Families.h"
#include "tools/gallery/MGalleryWindow.h"

namespace {

struct MMark : MObject {
    // A tab gets a pointer to this field, so the gallery has to keep the object.
    bool on = true;
};

constexpr const char* viewerText
    = "<b>Dynamics</b><p>A dynamic band changes its gain with the level of the sound in it. Below the threshold it "
      "does nothing; above it, it follows as fast as <i>attack</i> and <i>release</i> allow.<p>Drag a point with the "
      "right mouse button to set how far it may go, and turn the wheel over it to make it wider or narrower.";

std::vector<MStaticAxis::Label> ArrangeDecibels(const MDrawer& drawer, const MRect& strip, MAxis, int)
{
    std::vector<MStaticAxis::Label> labels;
    for (int step = 1; step < 5; ++step) {
        // Steps 1 to 4 give -36, -24, -12 and 0.
        const MContentData content = MContentData::FromItemText(Format(u"{0}", 12 * (step - 4)));
        // Multiplies before it divides, to lose less to whole numbers: a strip of 203 has its
        // second mark at 81, not 80.
        const int x = strip.left + strip.width * step / 5;
        const MSize size = content.Measure(drawer);
        // x is the place of the mark; the text begins half its width to the left, so that it is
        // centred there.
        labels.push_back({ content, x, MRect::At({ x - size.width / 2, strip.top }, size) });
    }
    return labels;
}

void AddLabels(MGalleryWindow& gallery)
{
    MLayout& row = gallery.AddRow("Labels");
    row.Add<MStatic>("Label", MString("Frequency"));
    row.Add<MPanelGradientBlack>("Black", MContentData::FromItemText("Title"));
    row.Add<MPanelGradientRed>("Red", MContentData::FromItemText("Warning"));
    MColorBox& box = row.Add<MColorBox>("ColorBox", MContentData::FromItemText("Colour box"));
    box.colorId = MStdColor::Highlight;
    // A plain 3 would not grow with the scale of the control.
    box.cornerRadius = box.ScaleX(3);
    row.Add<MStaticAxis>("Axis", ArrangeDecibels);
}

void AddTabs(MGalleryWindow& gallery)
{
    const auto fill = [](MTabSet& tabs, std::initializer_list<const char*> names) {
        for (const char* name : names)
            tabs.AddTab(MString(name));
    };
    for (MTabSet* tabs : gallery.AddStates<MTabSet>("Tabs", MTabSet::Mode::FitAll))
        fill(*tabs, { "General", "Look" });

    MLayout& row = gallery.AddRow("More tabs");
    // Nine tabs without FitAll, unlike the other sets, give PlayContainers a long row to move
    // along with the keys.
    fill(row.Add<MTabSet>("ScrollingTabs"),
        { "General", "Appearance", "Sonogram", "Harmonics", "Dynamics", "Side chain", "Limiter", "Meters", "MIDI" });
    MTabSet& plain = row.Add<MTabSet>("PlainTabs", MTabSet::Mode::FitAll);
    plain.SetControlType(MControlType::NoBackground);
    fill(plain, { "Plain", "Second" });
    plain.AddTab(MString("With a mark")).check = &gallery.AddOwnedObject(std::make_unique<MMark>()).on;
}

MControl& AddPanels(MSplitter& splitter)
{
    MControl& column = splitter.Add<MPanel>("Panels");
    for (const char* name : { "Detector", "Harmonics" }) {
        MPanel& panel = column.AddLayout<MLayoutTop>().Add<MPanel>(name, MString(name));
        // PlayContainers clicks Collapse in Harmonics, which relies on this option.
        panel.options.collapsable = true;
        AddCaptionButton(panel, "Enable", MContentData::FromImage(MStdIcon::Enable)).SetSwitchedVariable(true);
        CreateLabel("Shape", panel.Add<MButton>("Edit", MString("Edit...")));
    }
    return column;
}

MControl& AddScroller(MSplitter& splitter)
{
    MScroller& scroller = splitter.Add<MScroller>(
        "Scroller", MScroller::Bars{ .horizontal = true, .vertical = true }, MControlType::Control);
    // The grid goes into the container and not into the scroller itself. Four columns make eight
    // rows of the 32 bands.
    MLayout& grid = scroller.GetContainer().AddLayout<MLayoutGrid>(4);
    // Band 14 starts unchecked, as 14 isn't a multiple of 3, so the click in PlayContainers checks
    // it.
    for (int band = 1; band <= 32; ++band)
        grid.Add<MCheckBox>(Format(u"Band{0}", band), Format(u"Band {0}", band), band % 3 == 0);
    return scroller;
}

void AddContainers(MGalleryWindow& gallery)
{
    AddTabs(gallery);
    AddLabels(gallery);
    MSplitter& splitter = gallery.AddRow("Panels, splitter", 124).Add<MSplitter>("Splitter");
    // Three columns in one row; SetCell below takes the column first.
    splitter.SetGridSize(3, 1);
    splitter.SetCell(0, 0, &AddPanels(splitter));
    splitter.SetCell(1, 0, &AddScroller(splitter));
    splitter.SetCell(2, 0, &splitter.Add<MViewer>("Viewer", MContentData::FromStml(viewerText)));
}

void PlayContainers(MMemoryDesktop& desktop)
{
    MTabSet& tabs = desktop.Find<MTabSet>("ScrollingTabs");
    desktop.Click({ tabs, tabs.GetTabRect(2).Center() });
    for (int step = 0; step < 4; ++step)
        desktop.Press(MKey::Right);

    MControl& panels = desktop.Find("Panels");
    // Two pixels past the right edge of the panels lies the bar of the splitter; dragging it to
    // the left makes the panels narrower.
    desktop.Drag({ panels, { panels.GetSize().width + 2, 10 } }, { panels.ScaleX(-50), 0 });
    desktop.Click(*desktop.Find("Harmonics").FindControl("Collapse"));
    desktop.Wheel(desktop.Find("Scroller"), -3);
    desktop.Click(desktop.Find("Band14"));
    desktop.Wheel(desktop.Find("Viewer"), -1);
}

} // namespace

const MGalleryFamily containerFamily = { AddContainers, PlayContainers };
