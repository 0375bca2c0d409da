#include "editors/plugin/settings/MTexturedStyleConfiguration.h"

#include "core/text/Translate.h"
#include "gui/controls/MPanel.h"
#include "gui/controls/MStatic.h"
#include "gui/dialogs/MDialogText.h"
#include "gui/lists/MStringListBox.h"
#include "gui/values/MTracker.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "values/descriptions/TextCallbacks.h"

namespace {

// A tracker for the style's size, whose own place and length change with its value. So a drag is measured against the
// track as it lay at the press; otherwise the value would swing to and fro under a steady hand.
class StyleSizeTracker final : public MTracker {
public:
    using MTracker::MTracker;

private:
    Gesture BeginGesture(const MSystemEvent& press) override
    {
        const auto positionAt = [&](int x) { return GetStyle().TrackerPositionToValue(GetLook(), x); };
        perPixel = positionAt(1) - positionAt(0);
        atScreenEdge = positionAt(0) - perPixel * GetScreenOrigin().x;
        return MTracker::BeginGesture(press);
    }

    void FollowPointer(const MSystemEvent& event, End) override
    {
        SetNormalizedValue(atScreenEdge + perPixel * (GetScreenOrigin() + FromWindow(event.position)).x);
    }

    double atScreenEdge = 0, perPixel = 0;
};

} // namespace

bool MTexturedStyleConfiguration::ShowConfiguration(MControl& owner, MTexturedStyle& style)
{
    return MTexturedStyleConfiguration(owner, style).Run();
}

MTexturedStyleConfiguration::MTexturedStyleConfiguration(MControl& owner, MTexturedStyle& style)
    : MBaseStyleConfiguration(owner, style)
{
    AddLayout<MLayoutTop>().Add<MDialogText>("warning",
        MContentData::FromStml(
            Translate("Every change shows at once. If something doesn't fit afterwards, restart your host.")));
    AddStyles();
    MLayout &buttons = AddLayout<MLayoutBottom>(), &colors = AddLayout<MLayoutBottom>();
    AddSize(AddLayout<MLayoutBottom>().Add<MPanel>("size", Translate("Size")));
    AddMainColors(colors.Add<MPanel>("colors", Translate("Color settings")));
    AddOkAndCancel(buttons);
}

void MTexturedStyleConfiguration::AddStyles()
{
    auto& list = AddClient<MStringListBox>("styles");
    list.SetCaption(Translate("Available styles"));
    list.listOptions.minimalVisibleRows = 8;
    list.layout.minimalClientSize.width = 300;
    for (const MString& name : style.GetFiles().GetNames())
        list.AddNewItem(name);
    FollowChange(
        list, [this] { return settings.GetRevision(); },
        [this, &list] { list.SetCurrent(list.FindItemByText(settings->styleName)); });
    On(list, list.onSelectionChange, [this, &list] {
        settings.Change([&](Settings& edited) { edited.styleName = list.GetItem(list.GetCurrent()).GetText(); });
    });
}

void MTexturedStyleConfiguration::AddSize(MControl& panel)
{
    static constexpr MSetting factor = { .range = { 0.8, 2 },
        .defaultValue = 1,
        .text = &PercentTextCallback,
        .help = "<name>Size</name> scales all windows of the plugin: X their width, Y their height." };
    static constinit const MSettingOf<Settings> resizeX(MField<&Settings::resizeX>(), factor);
    static constinit const MSettingOf<Settings> resizeY(MField<&Settings::resizeY>(), factor);
    CreateLabel(Translate("X"), panel.Add<StyleSizeTracker>("resizex", settings[resizeX]));
    CreateLabel(Translate("Y"), panel.Add<StyleSizeTracker>("resizey", settings[resizeY]));
}
