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
#include <optional>

// Sorts the records into sections, and then makes a panel for each.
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

    // A record, and its place in display order, which is in the names of some controls.
    struct Item {
        int index, position;
    };
    // A group and the records that belong to it. The first section has no group.
    struct Section {
        std::optional<Item> group;
        std::vector<Item> items;
    };

    MControl& ArrangePanels(MControl& page);
    std::vector<int> OrderRecords() const;
    bool IsPlaced(const MPluginParameter& record) const;
    std::vector<Section> SplitRecords(const std::vector<int>& order) const;
    bool IsMain(const Section& section) const
    {
        return section.group && records[section.group->index].appearance.mainGroup[style];
    }

    void AddSections(MControl& holder, std::span<const Section> sections, int defaultPairs);
    void SetUpGroup(int index, MPanel& group);
    void FillPanel(MControl& panel, MControl* captionHost, const Section& section, int pairs);
    MCreatedControl CreateControl(Item item, MControl& panel);
    void AddCaptionSwitch(int index, MControl& captionHost);
    void Place(int index, MCreatedControl created, MLayoutGrid& grid);
    void AddGroupSwitch(int index, MPanel& group);
    void AddAdvancedButton(MControl& holder);

    auto ReportChange(int index) const
    {
        return [&container = container, index] { container.OnValueChanged(index); };
    }

    MPluginParameters& container;
    const std::span<MPluginParameter> records;
    const MEditorMode mode;
    const int style; // the editor mode, as an index into the records' arrays
};

void MAutomaticEditorBuilder::Build(MControl& page)
{
    MControl& holder = ArrangePanels(page);
    const std::vector<int> order = OrderRecords();
    if (order.empty())
        return;
    AddSections(holder, SplitRecords(order), std::max(records[order.front()].appearance.columns[style], 1));

    const auto isAdvanced = [](const MPluginParameter& record) { return record.appearance.advancedEditor; };
    if (container.part == MPluginParameters::Part::Standard && std::ranges::any_of(records, isAdvanced))
        AddAdvancedButton(holder);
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

std::vector<MAutomaticEditorBuilder::Section> MAutomaticEditorBuilder::SplitRecords(const std::vector<int>& order) const
{
    std::vector<Section> sections(1);
    for (int position = 0; position < std::ssize(order); ++position) {
        const Item item = { order[position], position };
        if (!IsPlaced(records[item.index]))
            continue;
        if (records[item.index].kind == Kind::Group)
            sections.push_back({ item, {} });
        else
            sections.back().items.push_back(item);
    }
    return sections;
}

// A group stands below what comes before it or, as a main group, beside it. Only the last group has a collapse button;
// what stands beside it collapses with it. `defaultPairs` counts the pairs of label and control in a line.
void MAutomaticEditorBuilder::AddSections(MControl& holder, std::span<const Section> sections, int defaultPairs)
{
    MLayout* row = nullptr;
    MPanel* before = nullptr;
    if (sections.size() > 1 && IsMain(sections[1])) {
        row = &holder.AddLayout<MLayoutTop>();
        before = &row->Add<MPanel>("MainContainer");
    }
    FillPanel(before ? *before : holder, nullptr, sections[0], defaultPairs);

    MControl* captionHost = nullptr; // the last framed group
    for (const Section& section : sections.subspan(1)) {
        const auto [index, position] = *section.group;
        const MPluginParameter::Appearance& look = records[index].appearance;
        const bool isBeside = before && IsMain(section);
        if (!isBeside)
            row = &holder.AddLayout<MLayoutTop>();
        MPanel& group = row->Add<MPanel>(
            Format("Group{0}", position), look.framedGroup ? MPanel::Frame::Shown : MPanel::Frame::None);
        if (before)
            before->options.collapsable = false;
        if (isBeside)
            group.nextInCollapseRing = before;
        if (look.framedGroup)
            captionHost = &group;
        SetUpGroup(index, group);
        FillPanel(group, captionHost, section, look.columns[style] > 0 ? look.columns[style] : defaultPairs);
        before = &group;
    }
}

void MAutomaticEditorBuilder::FillPanel(MControl& panel, MControl* captionHost, const Section& section, int pairs)
{
    MLayoutGrid* grid = &panel.AddLayout<MLayoutGrid>(2 * pairs);
    for (const Item item : section.items) {
        const MPluginParameter& record = records[item.index];
        if (const int own = record.appearance.columns[style]; own > 0 && item.position > 0)
            grid = &panel.AddLayout<MLayoutGrid>(2 * own);
        if (record.IsSwitch() && record.appearance.captionButton && captionHost != nullptr)
            AddCaptionSwitch(item.index, *captionHost);
        else if (record.kind != Kind::None)
            Place(item.index, CreateControl(item, panel), *grid);
    }
}

MCreatedControl MAutomaticEditorBuilder::CreateControl(Item item, MControl& panel)
{
    MPluginParameter& record = records[item.index];
    if (record.kind != Kind::Action)
        return CreateValueControl(*container.source, record, panel, mode, ReportChange(item.index));
    MButton& button = panel.Add<MButton>(Format("Button{0}", item.position), Translate(record.name));
    button.SetHelpText(Translate(record.help));
    On(button, button.onClick, [&record, index = item.index] {
        if (record.action)
            record.action(index);
    });
    return { &button, false };
}

void MAutomaticEditorBuilder::AddCaptionSwitch(int index, MControl& captionHost)
{
    MPluginParameter& record = records[index];
    MCaptionButton& button
        = AddCaptionButton(captionHost, record.identifier, MContentData::FromItemText(Translate(record.name)));
    button.SetHelpText(Translate(record.help));
    Bind(button, CreateSwitchValue(record, ReportChange(index)));
}

// Puts a record's label and control into the next two cells.
void MAutomaticEditorBuilder::Place(int index, MCreatedControl created, MLayoutGrid& grid)
{
    const MPluginParameter& record = records[index];
    MControl& control = *created.control;
    if (created.needsLabel) {
        MStatic& label = grid.Add<MStatic>(record.identifier + "Label", Translate(record.name));
        label.layout.ratio.x = 0;
        label.layout.border.x = 2;
        if (record.appearance.boldLabel)
            label.SetFont(MStdFont::Bold);
        if (mode == MEditorMode::Knobs)
            label.layout.placement = MAlignment::Center;
        control.linkedControl = &label;
    }
    grid.AddControl(control);
    if (!created.needsLabel)
        grid.SetHorizontalSpan(control, 2);
    EnableIf(control, [&record] { return record.appearance.enabled; });
}

void MAutomaticEditorBuilder::SetUpGroup(int index, MPanel& group)
{
    const MPluginParameter& record = records[index];
    group.layout.minimalClientSize.width = 195;
    group.SetCaption(Translate(record.name), MCaptionType::Small);
    group.options.collapsable = container.setup.areGroupsCollapsable || record.appearance.collapsableGroup;
    group.SetHelpText(Translate(record.help));
    group.SetCaptionButtons({ .help = !record.help.IsEmpty() });
    if (!record.appearance.framedGroup && record.appearance.mainGroup[style])
        group.AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .left = group.ScaleX(8) });
    if (record.group.icon != nullptr)
        group.AddLayout<MLayoutRight>().Add<MStatic>("icon", MContentData::FromImage(record.group.icon));
    if (record.group.presets != nullptr) {
        AddPresetBar(group, *record.group.presets, { .hasRandom = true, .isFull = false });
        On(group, record.group.presets->onPresetLoaded, [] {}); // for the pass that follows
    }
    if (record.setting != nullptr)
        AddGroupSwitch(index, group);
    EnableIf(group, [&record] { return record.appearance.enabled; });
}

void MAutomaticEditorBuilder::AddGroupSwitch(int index, MPanel& group)
{
    MPluginParameter& record = records[index];
    Bind(AddCaptionButton(group, "enable", MContentData::FromImage(MStdIcon::Enable)),
        CreateSwitchValue(record, ReportChange(index)));
    EnableChildrenIf(group, [&record] { return record.value != 0; });
}

void MAutomaticEditorBuilder::AddAdvancedButton(MControl& holder)
{
    container.CreateAdvancedWindow();
    MButton& button = holder.AddLayout<MLayoutTop>().Add<MButton>("AdvancedButton", Translate("Advanced settings"));
    button.SetFont(MStdFont::Large3);
    On(button, button.onClick, [&container = container] { container.OnShowAdvanced(); });
}

void BuildAutomaticEditor(MPluginParameters& container, MControl& page)
{
    MAutomaticEditorBuilder(container).Build(page);
}
