#include "core/text/MFormat.h"
#include "editors/shapes/generator/MSignalGeneratorEditor.h"
#include "gui/controls/MButtonWithInfo.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MBarGraph.h"
#include "gui/graphs/MBarMeter.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/graphs/MLineGraphVertical.h"
#include "gui/window/MWindowSlot.h"
#include "gui/window/Rules.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "io/xml/MXMLElement.h"
#include "tools/gallery/Families.h"
#include "tools/gallery/MGalleryWindow.h"

#include <array>

namespace {

// Graphs hold no values themselves; these two do, and store them with the window.
struct MGalleryLine : MLineGraphVertical {
    MGalleryLine()
    {
        colorId = MStdColor::Red;
        getValue = [this] { return position; };
        setValue = [this](double value) { position = value; };
    }
    bool Save(MXMLElement& element) const override
    {
        element.SetDoubleAttribute("position", position);
        return true;
    }
    void Load(const MXMLElement& element) override { position = element.GetAttribute("position").ToDouble(position); }

    double position = 0.55;
};

struct MGalleryBars : MBarGraph {
    MGalleryBars()
    {
        getCount = [this] { return static_cast<int>(heights.size()); };
        getValue = [this](int bar) { return heights[bar]; };
        setValue = [this](int bar, double value) { heights[bar] = value; };
    }
    bool Save(MXMLElement& element) const override
    {
        for (int bar = 0; bar < getCount(); ++bar)
            element.SetDoubleAttribute(Format(u"bar{0}", bar), heights[bar]);
        return true;
    }
    void Load(const MXMLElement& element) override
    {
        for (int bar = 0; bar < getCount(); ++bar)
            heights[bar] = element.GetAttribute(Format(u"bar{0}", bar)).ToDouble(heights[bar]);
    }

    std::array<double, 8> heights = { 0.9, 0.5, 0.7, 0.3, 0.45, 0.2, 0.25, 0.1 };
};

void AddGraphEditor(MLayout& row)
{
    MGraphEditor& editor = row.Add<MGraphEditor>("GraphEditor");
    editor.axisX.showLabels = false;
    editor.axisX.renderer = MAxisRendererPercents(0, 100, 25);
    editor.axisY.renderer = MAxisRendererPercents(0, 100, 25);
    editor.CreateGraph<MGalleryLine>();
    editor.CreateGraph<MGalleryBars>();
}

void AddGeneratorButton(MLayout& row)
{
    MButton& button = row.Add<MButtonWithInfo>("Generator", "Signal generator", "Opens its editor.", MStdIcon::Pencil);
    button.layout.ratio = {};
    MWindowSlot& slot = button.AddOwnedObject(std::make_unique<MWindowSlot>());
    On(button, button.onClick, [&button, &slot] {
        auto window = std::make_unique<MWindow>(
            MString(), MWindowSetup{ .owner = &button, .title = "Signal generator", .size = { 520, 380 } });
        window->AddClient<MSignalGeneratorEditor>("GeneratorEditor");
        slot.Show(std::move(window));
    });
}

void AddGraphs(MGalleryWindow& gallery)
{
    MLayout& row = gallery.AddRow("Graphs");
    AddGraphEditor(row);

    MBarMeter& meter = row.Add<MBarMeter>("BarMeter", MBarMeter::TextPlace::Below, MSize{ 32, 14 });
    meter.layout.ratio.x = 0;
    meter.SetRanges({ { .upper = 0.7 }, { .lower = 0.95, .upper = 0.95, .threshold = 0.9 } });
    meter.SetText("-0.9");

    AddGeneratorButton(row);
}

void PlayGraphs(MMemoryDesktop& desktop)
{
    MControl& editor = desktop.Find("GraphEditor");
    desktop.Drag({ editor, { editor.ScaleX(120), editor.ScaleY(30) } }, { editor.ScaleX(80), 0 });
    desktop.Wheel({ editor, { editor.ScaleX(120), editor.ScaleY(30) } }, 1);
    desktop.Click(desktop.Find("Generator"));
    desktop.Click(desktop.Find("HarmonicsButton"));
    desktop.Press(MKey::Escape);
}

} // namespace

const MGalleryFamily graphFamily = { AddGraphs, PlayGraphs };
