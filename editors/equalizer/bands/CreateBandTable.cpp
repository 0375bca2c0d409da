#include "editors/equalizer/bands/CreateBandTable.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/equalizer/bands/BandLook.h"
#include "editors/equalizer/bands/BandWindows.h"
#include "engine/BandSettings.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MStatic.h"
#include "gui/values/MTracker.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutGrid.h"

namespace {

struct SliderColumn {
    const char* headerName;
    const char* name;
    const BandSetting& setting;
    bool (*applies)(const BandPoint&);
};

const SliderColumn sliderColumns[] = {
    { "headerfreq", "freq", BandSettings::frequency, [](const BandPoint&) { return true; } },
    { "headerq", "Q", BandSettings::width, HasWidth },
    { "headergain", "gain", BandSettings::gain, HasGain },
    { "headerdynamics", "dynamics", BandSettings::dynamicsDepth, HasGain },
};

void AddHeader(MLayout& grid, const SliderColumn& column)
{
    MContentData text
        = MContentData::FromText(Translate(column.setting.label), MTextFlags::Caption | MTextFlags::Center);
    text.font = MStdFont::Small;
    grid.Add<MStatic>(column.headerName, text);
}

MButton& AddDisc(MLayout& grid, const MLive<BandPoint>& band, int index)
{
    MButton& button = grid.Add<MButton>(Format("enable{0}", index + 1));
    const auto makeDisc = [&](bool isEnabled) {
        MContentData disc = MContentData::FromImage(GetBandImage(index, isEnabled, button));
        disc.borders = MSize{};
        return disc;
    };
    button.SetSwitchedContent(makeDisc(true));
    button.SetContentData(makeDisc(false));
    button.SetControlType(MControlType::NoBackground);
    button.SetHelpText(Translate("<name>Band button</name> enables or disables the band. Click it using the right "
                                 "mouse button to edit the band's settings."));
    button.flatBackground = MButton::FlatBackground::Never;
    button.layout.ratio.x = 0;
    return Bind(button, band[BandSettings::enabled]);
}

MButton& AddTypeButton(MLayout& grid, const MLive<BandPoint>& band, int index)
{
    MButton& button = grid.Add<MButton>(Format("type{0}", index + 1));
    button.layout.ratio.x = 0;
    button.SetHelpText(Translate("<name>Type button</name> shows the band's filter type and displays the band's "
                                 "settings. Click it using the right mouse button for the advanced settings."));
    FollowChange(
        button, [=] { return band->type; },
        [&button](auto type) { button.SetContentData(MContentData::FromImage(GetTypeImage(type, button))); });
    return EnableIf(button, [=] { return band->isEnabled; });
}

void AddBandRow(MLayout& grid, const MLive<BandPoint>& band, int index, BandWindows& windows)
{
    constexpr auto byUser = BandWindows::Closing::ByUser;
    const auto openWindow = [&windows, index] { windows.OpenBandWindow(index, byUser); };

    MButton& disc = AddDisc(grid, band, index);
    On(disc, disc.onRightClick, openWindow);
    MButton& type = AddTypeButton(grid, band, index);
    disc.options.documented = type.options.documented = index == 0; // all rows have the same help
    On(type, type.onClick, openWindow);
    On(type, type.onRightClick, [&windows, index] { windows.OpenAdvancedDynamicSettingsWindow(index, byUser); });
    for (const SliderColumn& column : sliderColumns) {
        auto& slider = grid.Add<MTracker>(Format("{0}{1}", column.name, index + 1), band[column.setting]);
        slider.options.documented = index == 0;
        EnableIf(slider, [band, &column] { return band->isEnabled && column.applies(*band); });
    }
}

} // namespace

void CreateBandTable(MControl& panel, const MLive<MEqualizerBase>& model, BandWindows& windows)
{
    auto& grid = panel.AddLayout<MLayoutGrid>(2 + static_cast<int>(std::size(sliderColumns)));
    grid.SkipCells(2);
    for (const SliderColumn& column : sliderColumns)
        AddHeader(grid, column);
    for (int index = 0; index < MEqualizerBase::bandCount; ++index)
        AddBandRow(grid, model.Part([index](MEqualizerBase& whole) { return &whole.bands[index]; }), index, windows);
}
