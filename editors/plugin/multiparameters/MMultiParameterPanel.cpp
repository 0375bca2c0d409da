#include "editors/plugin/multiparameters/MMultiParameterPanel.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "core/text/MNameMap.h"
#include "core/text/Translate.h"
#include "editors/plugin/multiparameters/MultiParameterValues.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MSpacer.h"
#include "gui/controls/MStaticMultiLine.h"
#include "gui/text/Markup.h"
#include "gui/values/MRotator.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutClient.h"

#include <cmath>

MMultiParameterPanel::MMultiParameterPanel(
    MControl* parent, MString name, MAudioEffectPluginToAudioPluginAdapter& plugin)
    : MPanel(parent, std::move(name))
    , plugin(plugin)
{
    for (int index = 0; index < MControlSettings::multiParameterCount; ++index)
        multiParameters.push_back(plugin.control.GetLiveMultiParameter(index));
    FollowChange(
        *this, [this] { return CollectNamed(); },
        [this](const std::vector<Named>& named) { CreateMultiParameterPanel(named); });
}

std::vector<MMultiParameterPanel::Named> MMultiParameterPanel::CollectNamed() const
{
    std::vector<Named> named;
    for (int index = 0; index < std::ssize(multiParameters); ++index)
        if (const MMultiParameter& each = *multiParameters[index]; !each.name.IsEmpty() && each.name[0] != u'*')
            named.push_back({ index, each.name, each.group, each.info, each.IsButton() });
    std::ranges::stable_sort(named, MNameOrder(), &Named::name);
    return named;
}

void MMultiParameterPanel::CreateMultiParameterPanel(const std::vector<Named>& named)
{
    DeleteChildren();
    if (named.empty()) {
        const char* text = "<l1>No editor available</l1><p>There are no named multiparameters, therefore there are no "
                           "controls here.<p>Switch to the edit mode to define some.";
        MContentData content = MContentData::FromStml(Translate(text));
        content.alignment = MAlignment::Center;
        // It wraps, or it would widen the editor.
        AddClient<MStaticMultiLine>("NoEditor", content).layout.plastic = true;
    } else {
        AddRows(named);
    }
    ComputeLayoutMinimalSize();
    GetWindow().Repaint();
}

// The controls stand in about as many rows as columns, and each group begins a row.
void MMultiParameterPanel::AddRows(const std::vector<Named>& named)
{
    const auto perRow = static_cast<std::size_t>(std::ceil(std::sqrt(named.size())));
    MLayout& top = AddLayout<MLayoutVertical>();
    MLayout* rows = &top;
    MLayout* row = nullptr;
    MString group;
    for (const Named& each : named) {
        if (!each.group.EqualsNoCase(group)) {
            if (row != nullptr)
                top.Add<MSpacer>("spacer", MSize{ 8, 8 });
            group = each.group;
            MPanel& panel = top.Add<MPanel>(group, Frame::Shown);
            panel.SetCaption(group, group.IsEmpty() ? MCaptionType::None : MCaptionType::Small);
            rows = &panel.AddLayout<MLayoutVertical>();
            row = nullptr;
        }
        if (row == nullptr || row->GetControls().size() == perRow)
            row = &rows->Add<MPanel>().AddLayout<MLayoutHorizontal>();
        AddControl(row->Add<MPanel>(), each);
    }
}

void MMultiParameterPanel::AddControl(MControl& cell, const Named& named)
{
    MControl* centered = nullptr;
    MControl* played = nullptr;
    if (named.isButton) {
        played = centered
            = &Bind(cell.AddClient<MButton>(named.name, named.name), CreateMultiParameterSwitch(plugin, named.index));
        played->layout.minimalClientSize = { 120, 80 };
    } else {
        centered = &cell.AddClient<MPanel>();
        MLayout& column = centered->AddLayout<MLayoutVertical>();
        MContentData label = MContentData::FromItemText(named.name);
        label.font = MStdFont::Bold;
        label.alignment = MAlignment::Center;
        column.Add<MStatic>("Label", label).layout.ratio.y = 0;
        played = &column.Add<MRotator>(named.name, CreateMultiParameterValue(plugin, named.index));
        played->layout.placement = MAlignment::Center;
    }
    centered->layout.ratio = {};
    centered->layout.placement = MAlignment::Center;
    played->SetHelpText(EscapeMarkup(named.info));
}
