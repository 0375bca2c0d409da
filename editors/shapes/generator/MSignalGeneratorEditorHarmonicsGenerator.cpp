#include "editors/shapes/generator/MSignalGeneratorEditorHarmonicsGenerator.h"

#include "core/MException.h"
#include "dsp/files/LoadAudioFile.h"
#include "editors/shapes/generator/ChooseAudioFile.h"
#include "gui/controls/AddCommandButton.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MPanel.h"
#include "gui/edits/MMultiLineEdit.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MAudioImageGraph.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/graphs/MLineGraphVertical.h"
#include "gui/values/MFormPanel.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

constexpr const char* harmonicsWindowHelp
    = "<name>Harmonics generator</name> is a powerful tool, that can generate various harmonics-based timbres "
      "and even analyze a sample file and extract harmonics from it.";
constexpr const char* timbreHelp
    = "<name>Generator panel</name> contains parameters of the harmonics generator. By touching any of the "
      "parameters, the harmonics are changed, however only <reference>Random seed</reference> button changes "
      "the structure completely. Other parameters can be used to tweak the results.";
constexpr const char* seedHelp
    = "<name>Random seed button</name> generates a new series of harmonics. Pressing this button will create a "
      "whole new timbre.";
constexpr const char* postProcessorHelp
    = "<name>Post-processor panel</name> contains parameters of the harmonics post-processor. The generator and"
      " sample analyzer first create a series of harmonics, the timbre. These harmonics are mixed depending on "
      "the <reference>Sample ratio</reference> parameter. After that the post-processor is engaged, which can "
      "further transform the harmonics in several ways.";
constexpr const char* sampleAnalyzerHelp
    = "<name>Sample analyzer panel</name> contains parameters of the sample analyzer. If there is no sample loaded, "
      "the sample analyzer is turned off. Note that the samples are not stored with the plugin settings, only path to "
      "the target sample file is stored, so it can be used only on the same computer. However generated harmonics are "
      "not destroyed until you modify the settings somehow.";
constexpr const char* loadFileHelp = "<name>Load file button</name> lets you select a sample file to analyze.";
constexpr const char* sampleGraphHelp
    = "<name>Sample graph</name> shows the analyzed sample and contains a position mark which shows the "
      "position in the sample which is analyzed and the harmonics are extracted from. You can drag this "
      "vertical line to specify this position.";
constexpr const char* periodGraphHelp
    = "<name>Period graph</name> shows the image of one period of the analyzed signal.";

MAudioImageGraph& AddSoundImage(MGraphEditor& editor)
{
    MAudioImageGraph& image = editor.CreateGraph<MAudioImageGraph>();
    image.alpha = 200;
    return image;
}

} // namespace

MSignalGeneratorEditorHarmonicsGenerator::MSignalGeneratorEditorHarmonicsGenerator(
    MControl& owner, MLive<MSignalGenerator> live)
    : MWindow("MSignalGeneratorHarmonicsGenerator",
        { .owner = &owner, .title = Translate("Harmonics generator"), .closeOnDeactivate = true })
    , generator(std::move(live))
{
    SetHelpText(Translate(harmonicsWindowHelp));
    AddCloseButton(*this);

    MFormPanel timbre(*this, "Generator", timbreHelp);
    timbre.knobsInRow = 2;
    for (const auto* setting : SignalGeneratorSettings::timbre)
        timbre.Add(CreateValue(*setting));
    AddCommandButton(timbre.panel.AddLayout<MLayoutTop>(), "NewSeed", Translate("Random seed"), seedHelp, [this] {
        Update([](MSignalGenerator& edited) { edited.harmonicsGenerator.seed = SharedRandom::DrawSeed(); });
    });

    MFormPanel postProcessor(*this, "Post-processor", postProcessorHelp);
    postProcessor.knobsInRow = 5;
    for (const auto* setting : SignalGeneratorSettings::postProcessor)
        postProcessor.Add(CreateValue(*setting));

    CreateSampleAnalyzer();
}

std::unique_ptr<MValueSetting> MSignalGeneratorEditorHarmonicsGenerator::CreateValue(
    const SignalGeneratorSettings::Setting& setting)
{
    return std::make_unique<MValueSetting>(
        setting, [this, &setting] { return setting.Get(*generator); },
        [this, &setting](double value) { Update([&](MSignalGenerator& edited) { setting.Set(edited, value); }); });
}

void MSignalGeneratorEditorHarmonicsGenerator::CreateSampleAnalyzer()
{
    MPanel& panel = AddClient<MPanel>("SampleAnalyzer", Translate("Sample analyzer"));
    panel.SetHelpText(Translate(sampleAnalyzerHelp));
    MFormPanel form(panel);
    form.knobsInRow = 1;
    form.Add(CreateValue(SignalGeneratorSettings::sampleRatio));
    AddCommandButton(
        panel.AddLayout<MLayoutTop>(), "File", Translate("Load file"), loadFileHelp, [this] { OnAnalyseAudioFile(); });

    MEdit& log = panel.AddLayout<MLayoutBottom>().Add<MMultiLineEdit>(
        "Log", MString(), MEditOptions{ .readOnly = true, .preferredRows = 2 });
    log.SetControlType(MControlType::Panel);
    log.layout.ratio.y = 0;
    const auto getAnalysis = [this] { return generator->analysis; };
    FollowChange(
        log, getAnalysis, [&log](const auto& analysis) { log.SetText(analysis ? analysis->text : MString()); });

    MLayout& row = panel.AddLayout<MLayoutHorizontal>();
    MGraphEditor& whole = CreateSampleGraph(row, "Sample", "Sample", sampleGraphHelp);
    MLineGraphVertical& line = whole.CreateGraph<MLineGraphVertical>();
    line.colorId = MStdColor::Red;
    line.thick = true;
    line.getValue = [this] { return generator->samplePosition; };
    line.setValue
        = [this](double position) { Update([=](MSignalGenerator& edited) { edited.samplePosition = position; }); };
    FollowChange(whole, line.getValue, [&whole] { whole.Invalidate(); });
    FollowChange(
        whole, [this] { return GetSample(); },
        [&whole, &image = AddSoundImage(whole)](const Sample& sample) {
            image.SetSource(sample ? sample->channels : std::vector<std::vector<float>>());
            whole.Invalidate();
        });

    MGraphEditor& period = CreateSampleGraph(row, "SamplePeriod", "Period", periodGraphHelp);
    FollowChange(period, getAnalysis, [&period, &image = AddSoundImage(period)](const auto& analysis) {
        std::vector<std::vector<float>> channels;
        if (analysis && analysis->harmonics)
            channels.emplace_back(analysis->period.begin(), analysis->period.end());
        image.SetSource(std::move(channels));
        period.Invalidate();
    });
}

MGraphEditor& MSignalGeneratorEditorHarmonicsGenerator::CreateSampleGraph(
    MLayout& row, const char* graphName, const char* title, const char* help)
{
    MGraphEditor& editor = row.Add<MGraphEditor>(graphName);
    editor.SetCaption(Translate(title), MCaptionType::Small);
    editor.SetHelpText(Translate(help));
    editor.layout.minimalClientSize = { 250, 150 };
    editor.axisX.showLabels = false;
    editor.axisY = { .range = { -1, 1 }, .renderer = MAxisRendererPercents(-100, 100, 50) };
    return editor;
}

MSignalGeneratorEditorHarmonicsGenerator::Sample MSignalGeneratorEditorHarmonicsGenerator::GetSample()
{
    if (generator->sample)
        return generator->sample;
    if (readPath != generator->sampleFilePath) {
        readPath = generator->sampleFilePath;
        readSample = nullptr;
        try {
            if (!readPath.IsEmpty())
                readSample = std::make_shared<MAudioFileInfo>(LoadAudioFile(readPath));
        } catch (const MException&) {
            // The path may come from another computer. The harmonics are stored, and stay until something is changed.
        }
    }
    return readSample;
}

void MSignalGeneratorEditorHarmonicsGenerator::Update(const std::function<void(MSignalGenerator&)>& edit)
{
    // The analysis is made on a copy, so that the sound doesn't wait for it.
    MSignalGenerator tried = *generator;
    tried.sample = GetSample();
    edit(tried);
    if (!tried.analysis || tried.sample != generator->sample || tried.samplePosition != generator->samplePosition)
        tried.AnalyzeSample();
    else
        tried.GenerateHarmonics();
    generator.Set(tried);
}

void MSignalGeneratorEditorHarmonicsGenerator::OnAnalyseAudioFile()
{
    std::optional<MChosenAudioFile> file = ChooseAudioFile(*this, "Analyse audio file");
    if (!file)
        return;
    const Sample sample = std::make_shared<MAudioFileInfo>(std::move(file->sound));
    Update([&](MSignalGenerator& edited) {
        edited.sample = sample;
        edited.sampleFilePath = file->path;
    });
}
