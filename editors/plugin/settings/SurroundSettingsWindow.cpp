#include "editors/plugin/settings/SurroundSettingsWindow.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "gui/controls/BindSwitch.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MPanel.h"
#include "gui/controls/MStatic.h"
#include "gui/window/layouts/MLayoutGrid.h"

namespace {

struct SurroundFormat {
    const char* name;
    const char* controlName;
    const char* channels[busStride];
};

constexpr SurroundFormat surroundFormats[] = {
    { "5.1", "51", { "L", "R", "C", "LFE", "L surr", "R surr", nullptr, nullptr } },
    { "6.1", "61", { "L", "R", "C", "LFE", "L surr", "R surr", "C surround", nullptr } },
    { "7.1", "71", { "L", "R", "C", "LFE", "L surr", "R surr", "L center", "R center" } },
};

} // namespace

SurroundSettingsWindow::SurroundSettingsWindow(MControl& owner, MLive<MProcessingSettings> processing)
    : MWindow("SurroundSettings",
        { .owner = &owner, .title = Translate("Surround settings"), .inTaskBar = true, .closeOnDeactivate = true })
{
    SetHelpText(Translate(
        "<name>Surround settings</name> choose the channels that the channel mode <value>Surround</value> processes; "
        "the others pass unchanged. The columns show which speaker a channel feeds in each format."));
    auto& grid = AddClient<MPanel>("EnabledChannels", MPanel::Frame::Shown).AddLayout<MLayoutGrid>(5);
    const auto addLabel = [&](const MString& name, const MString& text) -> MStatic& {
        auto& label = grid.Add<MStatic>(name, text);
        label.layout.minimalClientSize.width = 64;
        return label;
    };

    grid.SkipCells(1);
    addLabel("Number", "Channel").SetFont(MStdFont::Bold);
    for (const SurroundFormat& format : surroundFormats)
        addLabel(format.name, format.name).SetFont(MStdFont::Bold);

    for (int channel = 0; channel < busStride; ++channel) {
        const MString number = MString::FromInt64(channel + 1);
        const MLive<bool> isOn
            = processing.Part([channel](MProcessingSettings& all) { return &all.surroundChannels[channel]; });
        auto& box = grid.Add<MCheckBox>("check" + number);
        box.layout.ratio.x = 0;
        BindSwitch(box, isOn);
        addLabel("index" + number, number);
        for (const SurroundFormat& format : surroundFormats) {
            if (const char* name = format.channels[channel])
                addLabel(format.controlName + number, name);
            else
                grid.SkipCells(1);
        }
    }
}
