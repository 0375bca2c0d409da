#include "editors/plugin/targets/TargetControls.h"

#include "core/text/Translate.h"
#include "gui/dialogs/RunDialog.h"
#include "gui/lists/MStringListBoxWithTreeWindow.h"

std::optional<MParameterTarget> SelectParameter(const MAudioPluginAutomation& plugin, MControl& owner, int current)
{
    MStringListBoxWithTreeWindow window("ParameterSelector",
        { .owner = &owner, .title = Translate("Select parameter"), .size = { 480, 400 } }, Translate("Global"));
    window.SetHelpText(
        Translate("<name>Select parameter</name> lists all automatable parameters. Choose a group on the "
                  "left, then double-click a parameter on the right."));
    for (int index = 0; index < plugin.GetParameterCount(); ++index) {
        MStringList path;
        plugin.GetParameterID(index).SplitByString(" - ", path);
        window.entries.AddEntry(path, index);
    }
    if (current != MParameterTarget::none)
        window.entries.SetStringListSelection(current);
    else
        window.entries.Actualise();

    if (RunDialog(window, &owner) != MModalValue::OK || !window.entries.GetSelection())
        return std::nullopt;
    const auto index = static_cast<int>(*window.entries.GetSelection());
    return MParameterTarget{ plugin.GetParameterID(index), index };
}
