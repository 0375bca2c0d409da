#include "editors/analyzer/CreateGraphSettingsPanel.h"

#include "core/text/Translate.h"
#include "editors/shapes/color/MColorSelectButton.h"
#include "gui/controls/BindSwitch.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MPanel.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

struct GraphOption {
    const char* name;
    const char* label;
    bool MAnalyzerGraphSettings::*field;
    const char* help;
};

constexpr GraphOption graphOptions[] = {
    { "ShowPeaks", "Show peaks", &MAnalyzerGraphSettings::showsPeaks,
        "<name>Show peaks</name> enables detection of frequencies with highest magnitudes. Displayed are those "
        "frequencies, which are at most 20dB lower than the maximum, and there may be at most 4 of them. Note that "
        "this feature requires additional CPU power. " },
    { "ShowColorValues", "Show sonogram", &MAnalyzerGraphSettings::showsColorValues,
        "<name>Show sonogram</name> displays the present spectrum as a strip of colors at the bottom of the graph. "
        "This may help you compare relevant frequencies, because it is usually easier to compare colors than graph "
        "values." },
    { "ShowColorValuesFill", "Full sonogram", &MAnalyzerGraphSettings::fillsWithColorValues,
        "<name>Full sonogram</name> makes the sonogram enabled by <reference>Show sonogram</reference> fill the whole "
        "area." },
    { "FillInterior", "Fill interior", &MAnalyzerGraphSettings::isFilled,
        "<name>Fill interior</name> makes the resulting graph filled. Note that this takes additional CPU power." },
    { "OverrideColor", "Override color", &MAnalyzerGraphSettings::overridesColor,
        "<name>Override color</name> changes color of the graph to the one editable below." },
};

} // namespace

MControl& CreateGraphSettingsPanel(
    MLayout& columns, const char* caption, const MLive<MAnalyzerGraphSettings>& graph, bool hasHelp)
{
    MPanel& column = columns.Add<MPanel>();
    column.options.documentedChild = hasHelp;
    MButton& enable = column.AddLayout<MLayoutTop>().Add<MButton>(
        "Enable", MContentData::FromTextAndImage(Translate(caption), MStdIcon::Enable));
    enable.SetControlType(MControlType::NoBackground);
    enable.SetFont(MStdFont::Bold);
    enable.layout.minimalClientSize.height = 24;
    BindSwitch(enable, graph.Part(&MAnalyzerGraphSettings::isEnabled));

    MPanel& panel = column.AddClient<MPanel>(caption);
    for (const GraphOption& option : graphOptions) {
        MCheckBox& box = panel.AddLayout<MLayoutTop>().Add<MCheckBox>(option.name, Translate(option.label));
        BindSwitch(box, graph.Part(option.field));
        if (hasHelp)
            box.SetHelpText(Translate(option.help));
    }
    panel.AddLayout<MLayoutTop>().Add<MColorSelectButton>("Color", graph.Part(&MAnalyzerGraphSettings::color));
    EnableChildrenIf(panel, [=] { return graph->isEnabled; });
    return panel;
}
