#include "gui/values/MArrowSlider.h"
#include "gui/values/MKnob.h"
#include "gui/values/MProgressBar.h"
#include "gui/values/MSelector.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MTracker.h"
#include "gui/values/MValueButton.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/gallery/Families.h"
#include "tools/gallery/MGalleryWindow.h"
#include "values/MValueFrequency.h"
#include "values/MValueList.h"
#include "values/MValueSetting.h"
#include "values/descriptions/TextCallbacks.h"

namespace {

constexpr MSetting gain = { .label = "Gain", .range = { -24, 24 }, .defaultValue = 3.5, .format = "{+0.2} dB" };
constexpr MSetting mix = { .label = "Dry/wet", .defaultValue = 0.8, .text = &PercentTextCallback };
constexpr const char* slopes[] = { "6 dB/oct", "12 dB/oct", "24 dB/oct", "48 dB/oct" };
constexpr const char* channels[] = { "L", "L+R", "R" };
constexpr const char* snapshots[] = { "A", "B", "C", "D", "E", "F" };

MValueHandle Frequency(double hertz)
{
    return std::make_unique<MValueFrequency>(hertz, 20, 20000);
}

MValueHandle Choice(std::span<const char* const> items)
{
    return std::make_unique<MValueList>(1, items);
}

MValueHandle Setting(const MSetting& setting)
{
    return std::make_unique<MValueSetting>(setting);
}

template <typename Control>
auto AddStates(MGalleryWindow& gallery, const char* label, auto createValue)
{
    const auto controls = gallery.AddStates<Control>(label);
    for (Control* control : controls)
        control->SetValue(createValue());
    return controls;
}

void AddValues(MGalleryWindow& gallery)
{
    AddStates<MTracker>(gallery, "Slider", [] { return Frequency(1250); });
    for (MKnob* knob : AddStates<MKnob>(gallery, "Knob", [] { return Setting(gain); }))
        knob->SetLabel(gain.label);
    AddStates<MValueButton>(gallery, "Value button", [] { return Setting(gain); });
    AddStates<MSwitcher>(gallery, "Switcher", [] { return Choice(slopes); });
    for (MSelector* selector : AddStates<MSelector>(gallery, "Selector", [] { return Choice(channels); }))
        selector->showBackground = true;

    MLayout& values = gallery.AddRow("Values");
    values.Add<MTracker>("Interval", Frequency(100), Frequency(2000));
    values.Add<MRotator>("Rotator", Setting(mix));
    values.Add<MSelector>("Snapshots", Choice(snapshots)).gradientSelection = true;
    values.Add<MArrowSlider>("Arrow", Setting(mix)).layout.ratio.x = 40;
    MProgressBar& progress = values.Add<MProgressBar>("Progress");
    progress.SetProgressPosition(42);
    for (MControl* control : values.GetControls())
        control->layout.ratio.y = 0;
}

void PlayValues(MMemoryDesktop& desktop)
{
    MControl& slider = desktop.Find("Slider");
    desktop.Drag(slider, { slider.ScaleX(-40), 0 });
    MControl& knob = desktop.Find("Knob");
    desktop.Drag({ knob, { knob.ScaleX(18), knob.ScaleY(18) } }, { 0, 90 });
    desktop.InModalLoop([&] {
        desktop.Type("-12");
        desktop.Press(MKey::Enter);
    });
    desktop.DoubleClick(desktop.Find("Valuebutton"));
    desktop.Click({ desktop.Find("Switcher"), { 10, 10 } });
    desktop.Press(MKey::Down);
    desktop.Press(MKey::Enter);
    desktop.Wait(MClicks::closingTime);
    desktop.Click(desktop.Find("Selector"));
    desktop.Press(MKey::Right);

    desktop.Wheel(desktop.Find("Interval"), 40, { .alt = true });
    desktop.Drag(desktop.Find("Rotator"), { 0, 140 });
    desktop.Click(desktop.Find("Snapshots"));
    desktop.Drag(desktop.Find("Arrow"), { -100, 0 });
}

} // namespace

const MGalleryFamily valueFamily = { AddValues, PlayValues };
