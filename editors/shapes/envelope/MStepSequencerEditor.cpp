/*
 * Builds the window that edits a step sequence: a preset bar, the number of steps, controls for
 * shapes if the options bring them, and the graph. The controls and the graph edit through Change,
 * which updates the working copy and posts a notification if something changed. Loading a preset
 * sets the copy directly and is announced by the preset manager's event instead. The graph follows
 * the working copy and renews its axes and base line when that changes.
 */
#include "editors/shapes/envelope/MStepSequencerEditor.h"

#include "core/SharedRandom.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/presets/MPresetUI.h"
#include "editors/shapes/PaintWave.h"
#include "editors/shapes/envelope/AddRevertButtons.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MPanel.h"
#include "gui/controls/MStatic.h"
#include "gui/draw/MClipScope.h"
#include "gui/graphs/MBarGraph.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/values/MTracker.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

constexpr MSetting stepCount = { .kind = MSetting::Kind::Integer,
    .range = { MStepSequence::minimalCount, MStepSequence::maximalCount },
    .defaultValue = 8 };

// A bar graph that paints the generator's wave in place of the bars.
class StepWaveGraph final : public MBarGraph {
public:
    void Paint(MGraphEditor& host, MDrawer& drawer) override
    {
        // The horizontal axis counts samples, from 0 to 8191, and not steps as the bars do.
        const MGraphTransform transform = host.GetTransform({ { 0, wave.size() - 1.0 }, range });
        const MClipScope clip(drawer, transform.area);
        // The wave is rendered again for every painting, so it needs no update when the steps
        // change. It must be filled before the loop reads it.
        render(wave);
        std::vector<double> rows;
        for (int column = transform.area.left; column <= transform.area.Right(); ++column) {
            // The clamp keeps the index within the array where a column maps to a place outside
            // the wave. The cast then drops the fraction, so 10.7 reads sample 10.
            const double place = MGraphRange{ 0, wave.size() - 1.0 }.Clamp(transform.ToValueX(column));
            rows.push_back(transform.ToPixelY(range.Clamp(wave[static_cast<std::size_t>(place)])));
        }
        PaintFilledWave(drawer, transform.area.left, rows, transform.ToPixelY(resetValue), GetColor(drawer));
    }

    std::function<void(std::span<float>)> render;

private:
    std::array<float, 8192> wave = {};
};

MContentData MakeStepTypeIcon(const MStepShapes& shapes, int type)
{
    MContentData icon;
    // The function is captured by copy, so the icon doesn't depend on the lifetime of the shapes
    // passed in.
    icon.SetPaintFunction([getValue = shapes.getValue, type](MDrawer& drawer, const MRect& area) {
        const MGraphTransform transform = { {}, area.Shrunk(1, 1) };
        std::vector<double> rows;
        for (int column = transform.area.left; column <= transform.area.Right(); ++column)
            rows.push_back(transform.ToPixelY(getValue(type, transform.ToValueX(column))));
        PaintFilledWave(drawer, transform.area.left, rows, transform.area.Bottom(), drawer.GetColor(MStdColor::Shape));
    });
    return icon;
}

void StoreStepPreset(const MXMLDocument& preset, MStepSequence& steps, MGraphRange range, bool hasTypes)
{
    // The same calls serve saving and loading. The count goes through a double so that it can be
    // clamped before it becomes an integer, and it must be settled before the types, whose number
    // of stored entries depends on it.
    double count = steps.count;
    preset.Store("Count", count, count);
    steps.count = static_cast<int>(stepCount.Clamp(count));
    preset.StoreFloatValueArray("Item", 0, steps.values);
    if (hasTypes)
        preset.StoreByteValueArray("Types", 0, std::span(steps.types).first(steps.count));
    // A preset may come from a sequence with another range. All values are clamped, also those
    // beyond the count, because raising the count later brings them into view.
    for (float& value : steps.values)
        value = static_cast<float>(range.Clamp(value));
    // Types are used as numbers from 0 to typeCount - 1, so anything else is moved to the nearest
    // valid one.
    for (std::int8_t& type : steps.types)
        type = std::clamp<std::int8_t>(type, 0, MStepSequence::typeCount - 1);
}

} // namespace

MStepSequencerEditor::MStepSequencerEditor(
    MString name, const MWindowSetup& setup, const MLive<MStepSequence>& liveSteps, MStepSequencerOptions newOptions)
    : MWindow(std::move(name), setup)
    , steps(liveSteps)
    , stepOptions(std::move(newOptions))
{
    options.saveSubcontrolState = false;
    SetCaptionType(MCaptionType::Normal);
    Follow(*this, [this] { steps.Follow(); });
    AddRevertButtons(*this, [this] {
        // Posts only if Revert reports that there was something to take back.
        if (steps.Revert())
            PostNotify();
    });
    CreatePresetBar();
    CreateCountRow();
    // CreateShapeControls reads the shapes without checking for them, so it may run only when they
    // are present.
    if (stepOptions.shapes)
        CreateShapeControls();
    CreateGraph();
}

void MStepSequencerEditor::CreatePresetBar()
{
    const auto store = [steps = steps, range = stepOptions.valueAxis.range, hasTypes = stepOptions.shapes.has_value()](
                           const MXMLDocument& preset) {
        // Works on a copy that starts from the current steps. Saving thus leaves the edited steps
        // alone, although StoreStepPreset clamps what it is given, and loading sets the finished
        // result in one go.
        MStepSequence stored = *steps;
        StoreStepPreset(preset, stored, range, hasTypes);
        if (preset.IsLoading())
            steps.Set(stored);
        return true;
    };
    MPresetUI& presets = AddPresetBar(*this, { MPresetKind::StepSequence(), store }, { .hasRandom = true });
    // Loading bypasses Change and its notification, so the window's listeners are told through
    // this connection.
    onNotify.ConnectEvent(presets.GetManager().onPresetLoaded);
}

void MStepSequencerEditor::CreateCountRow()
{
    auto value = std::make_unique<MValueSetting>(
        stepCount, [this] { return GetCount(); },
        [this](double count) { Change([&](MStepSequence& edited) { edited.count = static_cast<int>(count); }); });
    AddLayout<MLayoutGrid>(2);
    CreateLabel(Translate("Number of steps"), Add<MTracker>("Count", std::move(value)));
}

void MStepSequencerEditor::CreateShapeControls()
{
    Bind(AddCaptionButton(*this, "StepBaseLowest", MContentData::FromText(Translate("Base on 0%"))),
        MakeSwitch([this] { return steps->isBaseLowest; },
            [this](bool on) { Change([&](MStepSequence& edited) { edited.isBaseLowest = on; }); }));

    MPanel& panel = AddLayout<MLayoutLeft>().Add<MPanel>("Types");
    MLayout& firstRow = panel.AddLayout<MLayoutTop>();
    MLayout& grid = panel.AddLayout<MLayoutGrid>(4);
    std::vector<MButton*> buttons;
    for (int type = 0; type < MStepSequence::typeCount; ++type) {
        // Type 0 stands in a row of its own above the grid, and the others fill the grid four to a
        // row.
        MButton& button = (type == 0 ? firstRow : grid)
                              .Add<MButton>(Format("Type{0}", type), MakeStepTypeIcon(*stepOptions.shapes, type));
        button.layout.minimalClientSize = { 32, 32 };
        button.unswitchable = true;
        buttons.push_back(&button);
    }
    // The buttons were added in the order of the types, so a button's place in the group is also
    // the type's number.
    MButton::MakeGroup(buttons, currentType);

    MLayout& row = AddLayout<MLayoutTop>();
    const auto addRandomizer = [&](const char* name, const char* text, void (*randomize)(MStepSequence&, int step)) {
        On(*this, row.Add<MButton>(name, Translate(text)).onClick, [this, randomize] {
            // One Change covers all steps, so a click posts a single notification. Only the steps
            // within the count are randomized.
            Change([&](MStepSequence& edited) {
                for (int step = 0; step < edited.count; ++step)
                    randomize(edited, step);
            });
        });
    };
    // A draw of 16383 gives 0, and one of 24575 gives 0.5. Draws from 0 to 32767 would cover the
    // range from just above -1 to 1.
    addRandomizer("RandomValues", "Random values",
        [](MStepSequence& edited, int step) { edited.values[step] = (SharedRandom::Draw() - 16383) / 16384.0f; });
    addRandomizer("RandomShapes", "Random shapes", [](MStepSequence& edited, int step) {
        edited.types[step] = static_cast<std::int8_t>(SharedRandom::DrawIndex(MStepSequence::typeCount));
    });
}

void MStepSequencerEditor::CreateGraph()
{
    MGraphEditor& editor = AddClient<MGraphEditor>("graph");
    editor.layout.minimalClientSize = { 340, 200 };
    editor.layout.isForText = true; // the window's title stands beside its buttons
    MBarGraph& bars = stepOptions.shapes ? editor.CreateGraph<StepWaveGraph>() : editor.CreateGraph<MBarGraph>();
    // This graph is created only when there are shapes, so the callback can use them without a
    // check.
    if (auto* wave = dynamic_cast<StepWaveGraph*>(&bars))
        wave->render = [this](std::span<float> samples) { stepOptions.shapes->render(*steps, samples); };
    bars.range = stepOptions.valueAxis.range;
    bars.getCount = [this] { return GetCount(); };
    bars.getValue = [this](int step) { return steps->values[step]; };
    bars.setValue = [this](int step, double value) {
        // The height and the chosen type are written in the same edit, so painting a step counts
        // as one change.
        Change([&](MStepSequence& edited) {
            edited.values[step] = static_cast<float>(value);
            if (currentType >= 0)
                edited.types[step] = static_cast<std::int8_t>(currentType);
        });
    };
    // The outer function copies the steps at the moment it is called, before the edit. The inner
    // one puts them back through Change, so taking back is announced like any other edit.
    editor.prepareTakeBack
        = [this] { return [this, before = *steps] { Change([&](MStepSequence& edited) { edited = before; }); }; };
    FollowChange(
        editor, [this] { return steps.Follow(); },
        [this, &editor, &bars] {
            // This value is the base line of the bars and also of the filled wave, so it moves to
            // the bottom when the base is lowest.
            bars.resetValue = IsBaseLowest() ? bars.range.min : stepOptions.resetValue;
            UpdateStepAxis(editor);
            UpdateValueAxis(editor);
            editor.Invalidate();
        });
}

void MStepSequencerEditor::UpdateStepAxis(MGraphEditor& editor) const
{
    // Each step takes up one unit, so 8 steps need the range from 0 to 8.
    editor.axisX.range = { 0, double(GetCount()) };
    editor.axisX.renderer = MAxisRendererIntegers(0, GetCount());
    editor.axisX.formatter = [](double step) { return Format("{0;.1}", step); };
    editor.axisX.minorDivisions = 1;
}

void MStepSequencerEditor::UpdateValueAxis(MGraphEditor& editor) const
{
    // Changes the axis only: the range of the bars was set in CreateGraph and the stored values
    // keep their meaning.
    editor.axisY = IsBaseLowest() ? MGraphAxis{ .renderer = MAxisRendererPercents(0, 100, 20) } : stepOptions.valueAxis;
}

int MStepSequencerEditor::GetCount() const
{
    // The followed sequence may carry a count out of range. Clamping it here keeps the graph from
    // asking for steps beyond the arrays.
    return static_cast<int>(stepCount.Clamp(steps->count));
}

void MStepSequencerEditor::Change(const std::function<void(MStepSequence&)>& edit)
{
    // Catches up with the live steps first, so the edit builds on their present state and not on
    // an older copy.
    steps.Follow();
    const bool hasChanged = steps.Change([&](MStepSequence& edited) {
        // The count is brought into range before the edit runs, since edits loop up to it. An edit
        // that sets the count itself still has the last word.
        edited.count = GetCount();
        edit(edited);
    });
    if (hasChanged)
        PostNotify();
}
