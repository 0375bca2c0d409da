#include "editors/shapes/envelope/MEnvelopeGraphMenu.h"

#include "core/text/Translate.h"
#include "editors/shapes/envelope/MSegmentIcon.h"
#include "editors/shapes/envelope/MStepSequencerEditor.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButtonWithInfo.h"
#include "gui/controls/MCheckBoxWithInfo.h"
#include "gui/controls/MPanel.h"
#include "gui/dialogs/RunDialog.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/lists/MMenu.h"
#include "gui/values/MSelector.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"

#include <algorithm>

namespace {

// A check box for half a row. A longer explanation wraps, so that the menu stays narrow.
class HalfRowCheckBox final : public MCheckBoxWithInfo {
public:
    using MCheckBoxWithInfo::MCheckBoxWithInfo;

private:
    MSize GetContentSize() override
    {
        const int maximum = ScaleX(270);
        const MSize natural = MCheckBoxWithInfo::GetContentSize();
        return natural.width <= maximum
            ? natural
            : MSize{ maximum, ComputePlasticControlSize(MAxis::Horizontal, maximum - ScaleX(16)) };
    }
};

} // namespace

MEnvelopeGraphMenu::MEnvelopeGraphMenu(const MGraphEditor& host, std::shared_ptr<MEditedEnvelope> editedEnvelope,
    MPointIndices targetPoints, std::optional<MPointD> insertion)
    : MWindowMenu("EnvelopeMenu")
    , edited(std::move(editedEnvelope))
    , valueAxis(host.axisY)
    , targets(std::move(targetPoints))
    , isForAllPoints(targets.size() == edited->curve->points.size())
{
    GetTopLevel().InheritStyle(&host);
    GetTopLevel().options.ownsMouseButtons = false;
    SetControlType(MControlType::Window);
    SetCaptionButtons({ .maximize = false, .minimize = false });
    SetHelpText(Translate(
        "<name>Point properties</name> apply to what you have clicked: a point, both ends of a line, or the selection. "
        "On an empty place without a selection they apply to all points. <reference>Curvature</reference> chooses the "
        "shape of the line from a point to the next one, which you bend by dragging its circle. "
        "<reference>Smoothing</reference> rounds the corner at a point, as far as you drag the handles beside it. The "
        "buttons beside <reference>Snap to grid</reference> choose how many marks that axis has."));
    Follow(*this, [this] { FollowCurve(); });
    FollowChange(
        *this, [this] { return GetTitle(); }, [this](const MString& title) { SetCaption(title); });

    AddOkCancelButtons(*this, MDialogCancel::Without);
    AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .bottom = ScaleY(4) });
    CreateOptions(host);
    CreateCommands(insertion);
    if (targets.empty())
        return;
    CreateCurvatureGroup();
    CreateSmoothingGroup();
}

void MEnvelopeGraphMenu::ExecuteMenu(MControl& owner)
{
    GetTopLevel().SetOwner(&owner);
    GetTopLevel().Redraw();
    GetTopLevel().SetPositionInsideWorkArea(MWindows::Get().GetCursorScreenPosition());
    ShowModal(&owner);
}

// ---- Contents

void MEnvelopeGraphMenu::CreateOptions(const MGraphEditor& host)
{
    MLayout& grid = AddLayout<MLayoutGrid>(2);
    AddSwitch(
        grid, "DrawingMode", "Drawing mode", "Drawing mode hides smoothing and curvatures and lets you draw the shape.",
        [this] { return edited->curve->drawingMode != 0; }, [](MEnvelope& curve, bool on) { curve.drawingMode = on; });

    const auto areAllLocked = [this] {
        return std::ranges::all_of(
            targets, [this](int index) { return edited->curve->points[index].Has(Point::Locked); });
    };
    const auto lock = [this](MEnvelope& curve, bool on) {
        for (const int index : targets)
            curve.points[index].Set(Point::Locked, on);
    };
    AddSwitch(grid, "Locked", "Locked", "Locked points cannot be moved or changed.", areAllLocked, lock);

    if (host.CanSnapX())
        AddSnapSwitch(grid, "SnaptogridX", "Snap to grid X", &MEnvelope::snapToGridX, &MEnvelope::overrideUnitsX);
    if (host.CanSnapY())
        AddSnapSwitch(grid, "SnaptogridY", "Snap to grid Y", &MEnvelope::snapToGridY, &MEnvelope::overrideUnitsY);
}

void MEnvelopeGraphMenu::CreateCommands(std::optional<MPointD> insertion)
{
    MLayout& first = AddLayout<MLayoutTop>();
    if (insertion) {
        const auto insert = [this, place = *insertion] {
            Change([&](MEnvelope& curve) { InsertPoint(curve, place); });
            Close(MModalValue::OK);
        };
        EnableIf(
            AddCommand(first, "Insert", "Insert point", "Creates a point at mouse position.", MStdIcon::Pencil, insert),
            [this] { return edited->HasRoomForPoint(); });
    }
    AddCommand(first, "StepSequencer", "Step sequencer", "Generates the envelope from step sequencer.",
        MStdIcon::Process, [this] { OnStepSequencer(); });
    if (targets.empty())
        return;

    MLayout& second = AddLayout<MLayoutTop>();
    if (targets.size() > 2)
        AddCommand(second, "Distribute", "Distribute points", "Makes all points equally spaced.", MStdIcon::Process,
            [this] { Change([this](MEnvelope& curve) { targets = DistributePoints(curve, targets); }); });
    AddCommand(second, "Randomize", "Randomize", "Modifies Y coordinates slightly.", MStdIcon::Process,
        [this] { Change([this](MEnvelope& curve) { RandomizePoints(curve, targets); }); });
    const auto clear = [this] {
        Change([this](MEnvelope& curve) { DeletePoints(curve, targets); });
        Close(MModalValue::OK);
    };
    EnableIf(AddCommand(second, "Clear", "Clear points", "Deletes all points.", MStdIcon::Delete, clear),
        [this] { return edited->HasPointToSpare(); });
}

void MEnvelopeGraphMenu::CreateCurvatureGroup()
{
    MPanel& group = AddLayout<MLayoutTop>().Add<MPanel>("Curvature", Translate("Curvature"));
    EnableIf(group, [this] { return FindFreeTarget() != nullptr; });

    MSelector& types = group.AddLayout<MLayoutTop>().Add<MSelector>("Value");
    for (int type = 0; type <= static_cast<int>(MEnvelopeGraphType::Sines); ++type) {
        MContentData icon;
        icon.SetPainter(std::make_shared<MSegmentIcon>(static_cast<MEnvelopeGraphType>(type)));
        types.AddItem(std::move(icon));
    }
    FollowChange(
        types, [this] { return GetFirstTarget().type; },
        [&types](MEnvelopeGraphType type) { types.SetSelection(static_cast<int>(type)); });
    On(types, types.onNotify, [this, &types] {
        ChangeTargets([&](Point& point) { point.type = static_cast<MEnvelopeGraphType>(types.GetSelection()); });
    });

    AddCommand(group.AddLayout<MLayoutTop>(), "Clear", "Clear curvature", "Makes the lines straight.", MStdIcon::Delete,
        [this] { ChangeTargets(ClearCurvature); });
}

void MEnvelopeGraphMenu::CreateSmoothingGroup()
{
    MPanel& group = AddLayout<MLayoutTop>().Add<MPanel>("Smoothing", Translate("Smoothing"));
    EnableIf(group, [this] { return FindFreeTarget() != nullptr; });

    MLayout& row = group.AddLayout<MLayoutGrid>(2);
    AddFlagSwitch(row, "LockSides", "Lock sides", "If enabled smoothing factor will be equal on both sides.",
        Point::OneSmoothing);
    AddFlagSwitch(row, "Proportional", "Proportional",
        "If enabled the smoothing area size will be defined by the smaller side.", Point::EqualSmoothingExtent);
    const auto setFaster = [this](MEnvelope& curve, bool on) {
        ChangePoints(curve, targets, [on](Point& point) {
            point.smoothingType = on ? MEnvelopeSmoothingType::Cubic : MEnvelopeSmoothingType::Tangents;
        });
    };
    AddSwitch(
        row, "FasterSmoothness", "Faster smoothing",
        "Enables slightly faster algorithm, which can however often cause unnecessary curving.",
        [this] { return GetFirstTarget().smoothingType == MEnvelopeSmoothingType::Cubic; }, setFaster);
    AddCommand(row, "Clear", "Clear smoothing", "Makes the smoothing length zero, thus disabled.", MStdIcon::Delete,
        [this] { ChangeTargets(ClearSmoothing); });
}

MCheckBox& MEnvelopeGraphMenu::AddSwitch(MLayout& row, const char* name, const char* text, const char* info,
    std::function<bool()> isOn, std::function<void(MEnvelope&, bool on)> set)
{
    const auto get = [this, isOn] {
        FollowCurve();
        return isOn();
    };
    return Bind(row.Add<HalfRowCheckBox>(name, Translate(text), Translate(info)),
        MakeSwitch(get, [this, set](bool on) { Change([&](MEnvelope& curve) { set(curve, on); }); }));
}

void MEnvelopeGraphMenu::AddFlagSwitch(
    MLayout& row, const char* name, const char* text, const char* info, Point::Flag flag)
{
    const auto set = [this, flag](MEnvelope& curve, bool on) {
        ChangePoints(curve, targets, [&](Point& point) {
            point.Set(flag, on);
            point.smoothX2 = point.RightSmoothing();
        });
    };
    AddSwitch(
        row, name, text, info, [this, flag] { return GetFirstTarget().Has(flag); }, set);
}

void MEnvelopeGraphMenu::AddSnapSwitch(
    MLayout& row, const char* name, const char* text, std::int8_t MEnvelope::*snap, int MEnvelope::*units)
{
    MCheckBox& box = AddSwitch(
        row, name, text, "In snap to grid mode most operations are moved to the nearest grid.",
        [this, snap] { return (*edited->curve).*snap != 0; }, [snap](MEnvelope& curve, bool on) { curve.*snap = on; });
    MButton& button = box.AddLayout<MLayoutRight>().Add<MButton>("Menu", MStdIcon::Process);
    On(button, button.onClick, [this, units] { OnUnits(units); });
}

MButton& MEnvelopeGraphMenu::AddCommand(
    MLayout& row, const char* name, const char* text, const char* info, MStdIcon icon, std::function<void()> run)
{
    MButton& button = row.Add<MButtonWithInfo>(name, Translate(text), Translate(info), icon);
    On(button, button.onClick, std::move(run));
    return button;
}

// ---- The targets

// The host may load another curve while the menu is open.
void MEnvelopeGraphMenu::FollowCurve()
{
    edited->curve.Follow();
    if (isForAllPoints)
        targets = GetAllPoints(*edited->curve);
    std::erase_if(targets, [this](int index) { return index >= std::ssize(edited->curve->points); });
}

MString MEnvelopeGraphMenu::GetTitle() const
{
    if (targets.size() == edited->curve->points.size())
        return Translate("Properties of all points");
    if (targets.size() == 1)
        return Translate("Point properties");
    return Format(Translate("Properties of {0} points"), static_cast<int>(targets.size()));
}

const MEnvelope::Point* MEnvelopeGraphMenu::FindFreeTarget() const
{
    for (const int index : targets)
        if (const Point& point = edited->curve->points[index]; !point.Has(Point::Locked))
            return &point;
    return nullptr;
}

// The first target, preferring one that isn't locked, so that the controls show what they have changed.
MEnvelope::Point MEnvelopeGraphMenu::GetFirstTarget() const
{
    if (const Point* point = FindFreeTarget())
        return *point;
    return targets.empty() ? Point() : edited->curve->points[targets.front()];
}

// ---- Commands

void MEnvelopeGraphMenu::Change(const std::function<void(MEnvelope&)>& edit)
{
    FollowCurve();
    edited->Change(edit);
    FollowCurve();
}

void MEnvelopeGraphMenu::ChangeTargets(const std::function<void(Point&)>& edit)
{
    Change([&](MEnvelope& curve) { ChangePoints(curve, targets, edit); });
}

void MEnvelopeGraphMenu::OnUnits(int MEnvelope::*units)
{
    MMenu menu;
    const auto add = [&](const MString& text, int count) {
        menu.AddItem(text, (*edited->curve).*units == count ? MStdIcon::CheckBoxOn : MStdIcon::CheckBoxOff, count);
    };
    add(Translate("Disable"), 0);
    for (int count = 3; count <= 16; ++count)
        add(MString::FromInt64(count), count);
    if (menu.ShowModal(this) == MModalValue::OK)
        Change([&](MEnvelope& curve) { curve.*units = static_cast<int>(menu.GetChosenId()); });
}

void MEnvelopeGraphMenu::OnStepSequencer()
{
    const double baseValue = valueAxis.range.Clamp(edited->baseValue);
    if (!edited->steps)
        edited->steps.emplace().values.fill(static_cast<float>(baseValue));
    const auto steps = MLive<MStepSequence>::Local(*edited->steps);
    MStepSequencerEditor editor("EnvelopeStepSequencerEditor", { .owner = this, .title = Translate("Step sequencer") },
        steps, { .valueAxis = valueAxis, .resetValue = baseValue });
    const MModalValue result = RunDialog(editor, this);
    edited->steps = *steps;
    if (result != MModalValue::OK)
        return;
    Change([&](MEnvelope& curve) { ReplaceBySteps(curve, std::span(steps->values).first(steps->count)); });
    Close(MModalValue::OK);
}
