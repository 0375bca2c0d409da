#include "editors/shapes/generator/MSignalGeneratorEditor.h"

#include "core/MException.h"
#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"
#include "editors/presets/MPresetUI.h"
#include "editors/shapes/PaintWave.h"
#include "editors/shapes/WithNotification.h"
#include "editors/shapes/envelope/MEnvelopeEditor.h"
#include "editors/shapes/envelope/MStepSequencerEditor.h"
#include "editors/shapes/generator/MSignalGeneratorEditorAdvanced.h"
#include "editors/shapes/generator/MSignalGeneratorEditorHarmonicsGenerator.h"
#include "editors/shapes/generator/MSignalGeneratorViewer.h"
#include "gui/controls/AddCommandButton.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MPanel.h"
#include "gui/controls/WriteControlHelp.h"
#include "gui/draw/MDrawer.h"
#include "gui/graphs/MBarGraph.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/lists/MMenu.h"
#include "gui/text/MContentPainter.h"
#include "gui/values/MForm.h"
#include "gui/values/MTracker.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/layouts/MLayoutSwitch.h"
#include "values/descriptions/SignalGeneratorShapes.h"

namespace {

constexpr const char* shapeButtonHelp
    = "<name>Shape button</name> lets you edit shape of the oscillator. This is especially advantageous for "
      "low-frequency oscillators, where the shape matters although it doesn't have any physical meaning.";
constexpr const char* convertHelp
    = "<name><img icon=down> button</name> converts current shape into harmonic-based representation. Note that"
      " since the number of harmonics is limited, the result will not perfectly resemble the original shape.";
constexpr const char* harmonicsButtonHelp
    = "<name>Harmonics button</name> lets you edit levels and phases of individual harmonics. This is "
      "especially advantageous for high-frequency oscillators, hence sound generators.";
constexpr const char* generatorButtonHelp
    = "<name><img icon=process> button</name> shows a powerful harmonics generator, which can create unlimited "
      "number of various timbres and even analyze a sample and extract harmonics from it.";
constexpr const char* randomizeHelp
    = "<name>Randomize button</name> selects random parameters for the harmonics generator, so you can use it to "
      "instantly get a random sound character. Hold <control>Ctrl</control> to slightly modify existing generator "
      "settings instead of completely changing them.";

// The shape's value, rounded to the whole percents that are shown, so that a drag can stop at a pure shape.
std::unique_ptr<MValueSetting> CreateShapeValue(const MLive<MSignalGenerator>& live)
{
    return std::make_unique<MValueSetting>(
        SignalGeneratorSettings::mainShape, [live] { return live->shapePosition; },
        [live](double position) {
            live.Change([=](MSignalGenerator& edited) { edited.shapePosition = RoundHalfUp(100 * position) / 100; });
        });
}

MContentData MakeSineIcon()
{
    MContentData icon;
    icon.SetPaintFunction([](MDrawer& drawer, const MRect& area) {
        const MSize size = { drawer.ResizeX(20), drawer.ResizeY(20) };
        const MRect box = area.Shrunk((area.width - size.width) / 2, (area.height - size.height) / 2);
        PaintPeriod(drawer, box, GetSignalShape(5), drawer.GetColor(MStdColor::Text));
    });
    return icon;
}

MContentData MakeBarsIcon()
{
    MContentData icon;
    icon.SetPaintFunction([](MDrawer& drawer, const MRect& area) {
        const int pitch = drawer.ResizeX(4), bottom = area.Center().y + drawer.ResizeY(10);
        int left = area.Center().x - 2 * pitch - pitch / 3;
        for (const int designed : { 20, 10, 14, 6, 3 }) {
            const int height = drawer.ResizeY(designed);
            drawer.FillRectangle({ left, bottom - height, pitch * 3 / 4, height }, drawer.GetColor(MStdColor::Text));
            left += pitch;
        }
    });
    return icon;
}

// A small picture of a built-in shape, and its name.
class SignalTypePainter final : public MContentPainter {
public:
    explicit SignalTypePainter(int shape)
        : wave(GetSignalShape(shape))
        , name(MContentData::FromItemText(signalGeneratorShapes[shape]))
    {
    }

    MSize Measure(const MDrawer& drawer) const override
    {
        return { drawer.ResizeX(nameLeft) + name.Measure(drawer).width, drawer.ResizeY(25) };
    }
    void Paint(MDrawer& drawer, const MRect& area) const override
    {
        const int height = drawer.ResizeY(25), indent = drawer.ResizeX(nameLeft);
        const MRect picture = { area.left + 1, area.top + (area.height - height) / 2, drawer.ResizeX(54), height };
        PaintPeriod(drawer, picture, wave, drawer.GetColor(MStdColor::Shape));
        name.Paint(drawer, { area.left + indent, area.top, area.width - indent, area.height });
    }

private:
    static constexpr int nameLeft = 62;

    const MWave& wave;
    const MContentData name;
};

MStepShapes GetStepShapes()
{
    return { [](int type, double position) {
                return GetStepShape(type)[static_cast<int>(MRange::ClampPosition(position) * (stepShapeLength - 1))];
            },
        [](const MStepSequence& steps, std::span<float> wave) { RenderSteps(steps, wave); } };
}

} // namespace

MSignalGeneratorEditor::MSignalGeneratorEditor(MControl* parent, MString name)
    : MSignalGeneratorEditor(parent, std::move(name), MLive<MSignalGenerator>::Local(), {})
{
}

MSignalGeneratorEditor::MSignalGeneratorEditor(
    MControl* parent, MString name, const MLive<MSignalGenerator>& live, const Setup& setup)
    : MControl(parent, std::move(name))
    , generator(WithNotification(live, *this))
    , silent(live)
{
    options.tabStop = false;
    options.saveSubcontrolState = false;
    SetCaptionType(MCaptionType::Normal);
    presets = &AddPresetBar(*this,
        setup.presets != nullptr ? MPresetSource(*setup.presets)
                                 : MPresetSource(MPresetKind::SignalGenerator(), silent, &MSignalGenerator::Store),
        { .hasRandom = true });
    On(*this, presets->GetManager().onPresetLoaded, [this] { PostNotify(); });

    CreateModeButtons();
    MLayout& pages = AddLayout<MLayoutSwitch>();
    const auto isNormal = [this] { return generator->mode == MSignalGeneratorMode::Normal; };
    CreateShapePanel(ShowIf(pages.Add<MPanel>("ModeNormal"), isNormal), setup.isWide);
    CreateHarmonicsPanel(ShowIf(pages.Add<MPanel>("ModeHarmonics"), std::not_fn(isNormal)));
}

void MSignalGeneratorEditor::CreateModeButtons()
{
    MLayout& column = AddLayout<MLayoutLeft>();
    const auto addMode = [&](const char* buttonName, MContentData icon, const char* help, MSignalGeneratorMode mode) {
        MButton& button = column.Add<MButton>(buttonName, std::move(icon));
        button.layout.minimalClientSize = { 24, 24 };
        button.SetHelpText(Translate(help));
        Bind(button, generator[SignalGeneratorSettings::generatorMode], static_cast<int>(mode));
    };
    addMode("ShapeButton", MakeSineIcon(), shapeButtonHelp, MSignalGeneratorMode::Normal);

    MButton& convert = AddCommandButton(column, "Convert", MStdIcon::Down, convertHelp, [this] {
        MSignalGenerator converted = *generator;
        converted.SetFromPeriod(viewer->GetWave());
        generator.Set(converted);
    });
    convert.layout.ratio.y = 0;
    EnableIf(convert, [this] { return generator->mode == MSignalGeneratorMode::Normal; });

    addMode("HarmonicsButton", MakeBarsIcon(), harmonicsButtonHelp, MSignalGeneratorMode::Harmonics);
}

void MSignalGeneratorEditor::CreateShapePanel(MControl& panel, std::optional<bool> wantsWide)
{
    using namespace SignalGeneratorSettings;
    const MEditorMode mode = GetTopLevel().GetEditorMode();
    const bool isWide = wantsWide.value_or(mode == MEditorMode::Buttons);

    MPanel& trackers = panel.AddLayout<MLayoutTop>().Add<MPanel>("Trackers");
    MButton& advanced = trackers.AddLayout<MLayoutRight>().Add<MButton>("Advanced", Translate("Advanced"));
    On(advanced, advanced.onClick, [this] { advancedWindow.Open<MSignalGeneratorEditorAdvanced>(*this, generator); });

    MLayoutGrid& grid = trackers.AddLayout<MLayoutGrid>(isWide ? 5 : 3);
    const auto add = [&](const char* controlName, const Setting& setting, void (MSignalGeneratorEditor::*edit)()) {
        MControlValue& control = CreateValueControlByStyle(trackers, mode, Translate(setting.label), controlName,
            &setting == &mainShape ? CreateShapeValue(generator) : generator[setting]);
        if (edit != nullptr) {
            MButton& button = grid.Add<MButton>("edit", Translate("Edit"));
            button.layout.ratio.x = 0;
            On(button, button.onClick, [this, edit] { (this->*edit)(); });
        } else if (!isWide) {
            grid.SetHorizontalSpan(control, 2);
        }
        return &control;
    };
    MControlValue* shape = add("Shape", mainShape, nullptr);
    shape->textEntryEnabled = false;
    if (auto* tracker = dynamic_cast<MTracker*>(shape))
        tracker->valueEntryStrip = false;
    add("EnvelopeDepth", customShapeDepth, &MSignalGeneratorEditor::OnEditCustomShape);
    if (isWide)
        add("Smoothness", smoothness, nullptr);
    add("StepDepth", stepSequencerDepth, &MSignalGeneratorEditor::OnStepSequencerEdit);
    if (!isWide)
        add("Smoothness", smoothness, nullptr);

    viewer = &panel.AddClient<MSignalGeneratorViewer>("Viewer", generator);
    viewer->editsPhase = true;
    On(*viewer, viewer->onRightClick, [this] { ShowSignalTypeMenu(); });
}

void MSignalGeneratorEditor::CreateHarmonicsPanel(MControl& panel)
{
    MForm(panel, generator).AddRow<MTracker>(SignalGeneratorSettings::count);

    MLayout& buttons = panel.AddLayout<MLayoutLeft>();
    MButton& open = AddCommandButton(buttons, "Generator", MStdIcon::Process, generatorButtonHelp,
        [this] { harmonicsWindow.Open<MSignalGeneratorEditorHarmonicsGenerator>(*this, generator); });
    open.layout.minimalClientSize.width = 32;
    AddCommandButton(buttons, "Random", Translate("Randomize"), randomizeHelp, [this] { OnRandomize(); });

    MLayout& column = panel.AddLayout<MLayoutVertical>();
    CreateHarmonicsGraph(column, "Magnitudes",
        "<name>Magnitudes graph</name> contains levels of the individual harmonics.", &MHarmonicSeries::magnitudes);
    CreateHarmonicsGraph(column, "Phases", "<name>Phases graph</name> contains phases of the individual harmonics.",
        &MHarmonicSeries::phases);
}

void MSignalGeneratorEditor::CreateHarmonicsGraph(MLayout& column, const char* graphName, const char* help,
    std::array<float, MHarmonicSeries::maximalCount> MHarmonicSeries::*values)
{
    MGraphEditor& editor = column.Add<MGraphEditor>(graphName);
    editor.SetControlType(MControlType::NoBackground);
    editor.SetHelpText(Translate(help));
    editor.ShowZoomers(false, false);
    editor.axisX.showLabels = false;
    editor.axisX.minorDivisions = 1;
    editor.axisY.renderer = MAxisRendererPercents(0, 100, 25);

    MBarGraph& bars = editor.CreateGraph<MBarGraph>();
    bars.getCount = [this] { return static_cast<int>(SignalGeneratorSettings::count.Clamp(generator->harmonicCount)); };
    bars.getValue = [this, values](int bar) { return (generator->harmonics.*values)[bar]; };
    bars.setValue = [this, values](int bar, double value) {
        generator.Change(
            [&](MSignalGenerator& edited) { (edited.harmonics.*values)[bar] = static_cast<float>(value); });
    };
    editor.prepareTakeBack = [this, values] {
        return [this, values, before = generator->harmonics.*values] {
            generator.Change([&](MSignalGenerator& edited) { edited.harmonics.*values = before; });
        };
    };
    FollowChange(
        editor, [this, values] { return generator->harmonics.*values; }, [&editor] { editor.Invalidate(); });
    FollowChange(editor, bars.getCount, [&editor](int count) {
        editor.axisX.range = { 0, double(count) };
        editor.axisX.renderer = MAxisRendererIntegers(0, count);
        editor.Invalidate();
    });
}

void MSignalGeneratorEditor::OnRandomize()
{
    MSignalGenerator changed = *generator;
    changed.harmonicsGenerator.Randomize(MWindows::Get().GetInputState().control ? 0.1 : 1);
    changed.AnalyzeSample();
    generator.Set(changed);
}

void MSignalGeneratorEditor::OnEditCustomShape()
{
    MEnvelopeEditor window("signalenvelopeeditor", { .owner = this, .title = Translate("Edit signal shape") },
        generator.Part(&MSignalGenerator::envelope));
    window.ShowModal(this);
}

void MSignalGeneratorEditor::OnStepSequencerEdit()
{
    stepsWindow.Open<MStepSequencerEditor>("StepSequencerEditor",
        MWindowSetup{ .owner = this, .title = Translate("Step sequencer"), .inTaskBar = true },
        generator.Part(&MSignalGenerator::steps), MStepSequencerOptions{ .shapes = GetStepShapes() });
}

void MSignalGeneratorEditor::ShowSignalTypeMenu()
{
    constexpr int presetsId = 100, randomizeId = 101;
    MMenu menu("SignalTypeMenu");
    menu.listOptions.columnCount = 2;
    for (int shape = 0; shape <= lastSignalGeneratorShape; ++shape) {
        MContentData content;
        content.SetPainter(std::make_shared<SignalTypePainter>(shape));
        menu.AddItem(std::make_unique<MMenuItem>(std::move(content), shape));
    }
    menu.AddSeparator();
    menu.AddSeparator();
    menu.AddItem(MMenuItem::WithDescription(
        Translate("Presets"), Translate("Shows preset manager window."), MStdIcon::Process, presetsId));
    menu.AddItem(MMenuItem::WithDescription(
        Translate("Randomize"), Translate("Generates random settings using presets."), MStdIcon::Process, randomizeId));

    const MControlRef self = this;
    if (menu.ShowModal(this) != MModalValue::OK || !self)
        return;
    const auto chosen = static_cast<int>(menu.GetChosenId());
    if (chosen == presetsId)
        presets->OpenPresetWindow();
    else if (chosen == randomizeId)
        presets->GenerateRandomSettingsSmart();
    else
        generator.Change([=](MSignalGenerator& edited) { edited.shapePosition = chosen; });
}

void MSignalGeneratorEditor::WriteHelp(MXMLElement& help) const
{
    MControl::WriteHelp(help);
    WriteControlHelp(help, "Signal-generator editor",
        "Signal-generator is an incredible way to select a custom shape. It has several predefined signal shapes "
        "you can select directly by clicking on it and selecting requested shape in menu displayed afterwards. Or"
        " you can use the main shape tracker to select a combination of adjacent signals, which gives you an "
        "inexhaustible number of resulting shapes. Then you can use the custom shapes to combine selected signal "
        "with anything you can draw using envelopes. You can also combine the results with a fully featured step "
        "sequencer. Smoothing may diminish abrupt edges generated by the step sequencer for example. Finally you"
        " can use advanced features to perform more complicated transformations, add harmonics and much more.",
        {});
}

bool MSignalGeneratorEditor::SaveState(MXMLElement& element) const
{
    MControl::SaveState(element);
    const MXMLDocument document = MXMLDocument::Save(element).GetSubItem("value");
    MSignalGenerator(*generator).Store(document);
    MPresetMark::Store(document, presets->GetManager().current);
    return true;
}

void MSignalGeneratorEditor::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    MXMLElement copy = element;
    const MXMLDocument document = MXMLDocument::Load(copy).GetSubItem("value");
    MSignalGenerator loaded = *generator;
    loaded.Store(document);
    silent.Set(loaded);
    MPresetMark::Store(document, presets->GetManager().current);
}

void MSignalGeneratorEditor::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    const MString* shapeName = element.FindAttribute("type");
    if (shapeName == nullptr)
        return;
    for (int shape = 0; shape <= lastSignalGeneratorShape; ++shape)
        if (shapeName->EqualsNoCase(signalGeneratorShapes[shape]))
            return silent.Change([=](MSignalGenerator& edited) { edited.shapePosition = shape; });
    throw MException(Format(Translate("Invalid caption type identifier to parse ({0})."), *shapeName));
}
