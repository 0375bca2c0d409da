#include "editors/plugin/parameters/BuildAutomaticEditor.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/plugin/parameters/CreateValueControl.h"
#include "editors/plugin/parameters/MPluginParameters.h"
#include "editors/presets/MPresetUI.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MStatic.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "plugin/MPlugin.h"

#include <numeric>

// Builds the controls in one run through the records. A new kind of record gets its control in AddRecord.
class MAutomaticEditorBuilder {
public:
    explicit MAutomaticEditorBuilder(MPluginParameters& container)
        : container(container)
        , records(container.source->description.parameters)
        , mode(container.GetTopLevel().GetEditorMode())
        , style(static_cast<int>(mode))
    {
    }

    void Build(MControl& page);

private:
    using Kind = MPluginParameter::Kind;

    MControl& ArrangePanels(MControl& page);
    std::vector<int> OrderRecords() const;
    bool IsPlaced(const MPluginParameter& record) const;
    void BeginMainContainer(const std::vector<int>& order);
    void BeginGrid(int pairs) { grid = &current->AddLayout<MLayoutGrid>(2 * pairs); }

    void AddRecord(int index, int position);
    void AddAction(int index, int position);
    void AddCaptionSwitch(int index);
    void Place(int index, MCreatedControl created);
    void Enter(int index, MControl& control);

    void AddGroup(int index, int position);
    MPanel& StackGroup(const MPluginParameter& record, MString name);
    void AddGroupSwitch(int index, MPanel& group);
    void AddAdvancedButton();

    auto ReportChange(int index) const
    {
        return [&container = container, index] { container.OnValueChanged(index); };
    }

    MPluginParameters& container;
    const std::span<MPluginParameter> records;
    const MEditorMode mode;
    const int style; // the editor mode, as an index into the records' arrays

    MControl* target = nullptr; // holds all that is made here
    MLayout* row = nullptr; // of groups side by side
    MControl* current = nullptr; // the target, or the group that is being filled
    MLayoutGrid* grid = nullptr;
    MControl* captionHost = nullptr;
    int defaultPairs = 1; // of label and control in a line
};

void MAutomaticEditorBuilder::Build(MControl& page)
{
    current = target = &ArrangePanels(page);
    const std::vector<int> order = OrderRecords();
    if (order.empty())
        return;

    BeginMainContainer(order);
    defaultPairs = std::max(records[order.front()].appearance.columns[style], 1);
    BeginGrid(defaultPairs);
    for (int position = 0; position < std::ssize(order); ++position) {
        const MPluginParameter& record = records[order[position]];
        if (!IsPlaced(record))
            continue;
        if (position > 0 && record.appearance.columns[style] > 0 && record.kind != Kind::Group)
            BeginGrid(record.appearance.columns[style]);
        AddRecord(order[position], position);
    }

    const auto isAdvanced = [](const MPluginParameter& record) { return record.appearance.advancedEditor; };
    if (container.part == MPluginParameters::Part::Standard && std::ranges::any_of(records, isAdvanced))
        AddAdvancedButton();
}

// Arranges the page's panels, and returns the one for the records.
MControl& MAutomaticEditorBuilder::ArrangePanels(MControl& page)
{
    const MPluginDescription::PanelLayout& wanted = container.source->description.panelLayout;
    if (container.setup.isStandardAtLeft)
        return page.AddLayout<MLayoutLeft>().Add<MPanel>("standard");
    if (!wanted.splitsPanels) {
        container.userPanel = &page;
        return page;
    }

    MLayout* column;
    if (wanted.hasTwoColumns) {
        MLayout& columns = page.AddLayout<MLayoutHorizontal>();
        MPanel& left = columns.Add<MPanel>("left");
        MPanel& right = columns.Add<MPanel>("right");
        left.layout.ratiosFromMinimalSize = right.layout.ratiosFromMinimalSize = !wanted.keepsRightNarrow;
        if (wanted.keepsRightNarrow)
            right.layout.ratio.x = 0;
        container.rightPanel = &right;
        column = &left.AddLayout<MLayoutVertical>();
    } else if (wanted.keepsRightNarrow) {
        container.rightPanel = &page.AddLayout<MLayoutRight>().Add<MPanel>("right");
        column = &page.AddLayout<MLayoutVertical>();
    } else {
        column = &page.AddLayout<MLayoutLeft>();
        container.rightPanel = &page.AddClient<MPanel>("right");
    }
    MPanel& standard = column->Add<MPanel>("standard");
    standard.layout.ratio.y = 0;
    container.userPanel = &column->Add<MPanel>("user");
    return standard;
}

// The indices of the records in display order, after applying their `moves`.
std::vector<int> MAutomaticEditorBuilder::OrderRecords() const
{
    const int count = static_cast<int>(records.size());
    std::vector<int> order(count);
    std::iota(order.begin(), order.end(), 0);
    std::vector<bool> hasMoved(count);
    for (int position = 0; position < count;) {
        const int index = order[position];
        const int offset = hasMoved[index] ? 0 : records[index].appearance.moves[style];
        hasMoved[index] = true;
        order.erase(order.begin() + position);
        order.insert(order.begin() + std::clamp(position + offset, 0, count - 1), index);
        // After a move towards the end, the next record stands in this place.
        position += offset <= 0;
    }
    return order;
}

bool MAutomaticEditorBuilder::IsPlaced(const MPluginParameter& record) const
{
    const MPluginParameter::Appearance& look = record.appearance;
    const bool isInBoth = look.standardEditor == look.advancedEditor;
    return !look.hidden && (isInBoth || look.advancedEditor == (container.part == MPluginParameters::Part::Advanced));
}

// A main group stands beside what comes before it, which needs a panel of its own for that.
void MAutomaticEditorBuilder::BeginMainContainer(const std::vector<int>& order)
{
    const auto firstGroup = std::ranges::find_if(
        order, [this](int index) { return IsPlaced(records[index]) && records[index].kind == Kind::Group; });
    if (firstGroup == order.end() || !records[*firstGroup].appearance.mainGroup[style])
        return;
    row = &target->AddLayout<MLayoutTop>();
    current = &row->Add<MPanel>("MainContainer");
}

void MAutomaticEditorBuilder::AddRecord(int index, int position)
{
    MPluginParameter& record = records[index];
    if (record.kind == Kind::Group)
        AddGroup(index, position);
    else if (record.kind == Kind::Action)
        AddAction(index, position);
    else if (record.kind == Kind::Switch && record.appearance.captionButton && captionHost != nullptr)
        AddCaptionSwitch(index);
    else if (record.kind != Kind::None)
        Place(index, CreateValueControl(*container.source, record, *current, mode, ReportChange(index)));
}

void MAutomaticEditorBuilder::AddAction(int index, int position)
{
    const MPluginParameter& record = records[index];
    MButton& button = current->Add<MButton>(Format("Button{0}", position), Translate(record.name));
    button.SetHelpText(Translate(record.help));
    On(button, button.onClick, [&record, index] {
        if (record.action)
            record.action(index);
    });
    Place(index, { &button, false });
}

void MAutomaticEditorBuilder::AddCaptionSwitch(int index)
{
    MPluginParameter& record = records[index];
    MCaptionButton& button
        = AddCaptionButton(*captionHost, record.identifier, MContentData::FromItemText(Translate(record.name)));
    button.SetHelpText(Translate(record.help));
    Bind(button, CreateSwitchValue(record, ReportChange(index)));
}

// Puts a record's label and control into the next two cells.
void MAutomaticEditorBuilder::Place(int index, MCreatedControl created)
{
    const MPluginParameter& record = records[index];
    MControl& control = *created.control;
    if (created.needsLabel) {
        MStatic& label = grid->Add<MStatic>(record.identifier + "Label", Translate(record.name));
        label.layout.ratio.x = 0;
        label.layout.border.x = 2;
        if (record.appearance.boldLabel)
            label.SetFont(MStdFont::Bold);
        if (mode == MEditorMode::Knobs)
            label.layout.placement = MAlignment::Center;
        control.linkedControl = &label;
    }
    grid->AddControl(control);
    if (!created.needsLabel)
        grid->SetHorizontalSpan(control, 2);
    Enter(index, control);
}

void MAutomaticEditorBuilder::Enter(int index, MControl& control)
{
    control.tag = index;
    container.controls[index] = &control;
    EnableIf(control, [&record = records[index]] { return record.appearance.enabled; });
}

void MAutomaticEditorBuilder::AddGroup(int index, int position)
{
    const MPluginParameter& record = records[index];
    MPanel& group = StackGroup(record, Format("Group{0}", position));
    group.layout.minimalClientSize.width = 195;
    group.SetCaption(Translate(record.name), MCaptionType::Small);
    group.options.collapsable = container.setup.areGroupsCollapsable || record.appearance.collapsableGroup;
    group.SetHelpText(Translate(record.help));
    group.SetCaptionButtons({ .help = !record.help.IsEmpty() });
    if (record.appearance.framedGroup)
        captionHost = &group;
    else if (record.appearance.mainGroup[style])
        group.AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .left = group.ScaleX(8) });
    if (record.group.icon != nullptr)
        group.AddLayout<MLayoutRight>().Add<MStatic>("icon", MContentData::FromImage(record.group.icon));

    current = &group;
    BeginGrid(record.appearance.columns[style] > 0 ? record.appearance.columns[style] : defaultPairs);
    if (record.group.presets != nullptr) {
        AddPresetBar(group, *record.group.presets, { .hasRandom = true, .isFull = false });
        On(group, record.group.presets->onPresetLoaded, [] {}); // for the pass that follows
    }
    if (record.group.value != nullptr)
        AddGroupSwitch(index, group);
    Enter(index, group);
}

// Adds a group's panel below the others or, for a main group, beside them. Only the last panel of a row has a collapse
// button; those beside it collapse with it.
MPanel& MAutomaticEditorBuilder::StackGroup(const MPluginParameter& record, MString name)
{
    const bool isBeside = current != target && record.appearance.mainGroup[style];
    if (current != target)
        current->options.collapsable = false;
    if (!isBeside)
        row = &target->AddLayout<MLayoutTop>();
    const auto frame = record.appearance.framedGroup ? MPanel::Frame::Shown : MPanel::Frame::None;
    MPanel& group = row->Add<MPanel>(std::move(name), frame);
    if (isBeside)
        group.nextInCollapseRing = current;
    return group;
}

void MAutomaticEditorBuilder::AddGroupSwitch(int index, MPanel& group)
{
    MPluginParameter& record = records[index];
    Bind(AddCaptionButton(group, "enable", MContentData::FromImage(MStdIcon::Enable)),
        CreateSwitchValue(record, ReportChange(index)));
    EnableChildrenIf(group, [&record] { return static_cast<bool>(*record.group.value); });
}

void MAutomaticEditorBuilder::AddAdvancedButton()
{
    container.CreateAdvancedWindow();
    MButton& button = target->AddLayout<MLayoutTop>().Add<MButton>("AdvancedButton", Translate("Advanced settings"));
    button.SetFont(MStdFont::Large3);
    On(button, button.onClick, [&container = container] { container.OnShowAdvanced(); });
}

void BuildAutomaticEditor(MPluginParameters& container, MControl& page)
{
    MAutomaticEditorBuilder(container).Build(page);
}
