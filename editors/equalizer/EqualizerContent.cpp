#include "editors/equalizer/EqualizerContent.h"

#include "core/MGuard.h"
#include "core/text/Translate.h"
#include "editors/analyzer/MAnalyzerGraphEditor.h"
#include "editors/analyzer/MPeakLabels.h"
#include "editors/equalizer/BandGraphType.h"
#include "editors/equalizer/BandsPanel.h"
#include "editors/equalizer/EqShapeGraph.h"
#include "editors/equalizer/MAutoListenGraph.h"
#include "editors/equalizer/areas/MAreasEditor.h"
#include "editors/equalizer/areas/MAreasGraph.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MLineGraphVertical.h"
#include "gui/style/MStyle.h"
#include "gui/values/MValueButton.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

// Milliseconds without a block after which the sound counts as stopped: more than the longest block that hosts play.
constexpr int soundTimeout = 500;

// The sample rate for the curve until the host has prepared the plugin.
constexpr double usualSampleRate = 44100;

// The height that the editor and a host's frame around it need. On a lower screen the graph gives way.
constexpr int usualHeightWithFrame = 770;
constexpr int usualGraphHeight = 300, leastGraphHeight = 200;

} // namespace

EqualizerContent::EqualizerContent(MControl* parent, ValtrixAudioEffectPlugin& effect)
    : MPanel(parent, "Equalizer")
    , effect(effect)
    , model(effect.GetEqualizer())
    , graphEditor(AddClient<MAnalyzerGraphEditor>(
          effect.analyzer, MAnalyzerDisplayOptions{ .hasLeftAxis = false, .hasRightAxis = true }))
    , blockCount(effect.GetBlockCount())
{
    graphEditor.layout.minimalClientSize.height = leastGraphHeight;
    CreateShapeGraphEditor();
    AttachPassFilterLines();
    CreateToolbar();
    AddLayout<MLayoutBottom>().Add<BandsPanel>(effect, model, bandWindows);
    Follow(*this, [this] { UpdateCurves(); });
    effect.analyzer.SetDisplay(MSpectralAnalyzer::Display::Hidden);
}

EqualizerContent::~EqualizerContent()
{
    MGuard(
        "EqualizerContent::~EqualizerContent", [&] { effect.analyzer.SetDisplay(MSpectralAnalyzer::Display::None); });
}

// The room for the graph. It is asked for in every size pass, since the size of the style may have changed.
MSize EqualizerContent::GetContentSize()
{
    const MTopLevel& top = GetTopLevel();
    const bool isLow = top.GetWorkArea().height < top.GetChosenStyle().ResizeY(usualHeightWithFrame);
    const int more = isLow ? 0 : ScaleY(usualGraphHeight) - ScaleY(leastGraphHeight);
    return { 0, graphEditor.GetMinimalSize().height + more };
}

void EqualizerContent::CreateShapeGraphEditor()
{
    BandGraphType& points = graphEditor.CreateGraph<BandGraphType>(model);
    points.onPointContext = std::bind_front(&BandWindows::OnOpenBandWindow, &bandWindows);
    graphEditor.CreateGraph<MAutoListenGraph>(model);
    curves = { &graphEditor.CreateGraph<EqShapeGraph>(0), &graphEditor.CreateGraph<EqShapeGraph>(1) };
    graphEditor.CreateGraph<MAreasGraph>(model.Part(&MEqualizerBase::areas));
    FollowChange(
        graphEditor, [this] { return model.GetRevision(); }, [this] { graphEditor.InvalidateGraphs(); });

    graphEditor.axisY.range = equalizerRanges.y;
    graphEditor.axisY.renderer = MAxisRendererVolumedBValues(equalizerRanges.y, 6);
    graphEditor.axisY.minorDivisions = 1;
    graphEditor.topMargin = 11; // half a disc
    graphEditor.GetPeakLabels().getObstacles = [&points] { return points.GetDiscAreas(); };
    graphEditor.SetHelpText(Translate(
        "<name>Equalizer shape graph</name> defines the frequency response. You can use it to edit each eq band or you "
        "can use the separate editors underneath. Double-click on a band point to enable or disable it. Click using "
        "the right mouse button on a band point to edit additional settings."));
}

void EqualizerContent::AttachPassFilterLines()
{
    for (const EffectParameters::Index filter : { EffectParameters::HighPass, EffectParameters::LowPass }) {
        const std::shared_ptr<MValueSetting> frequency = effect.GetParameterValue(filter);
        auto& line = graphEditor.AddOwnedObject(std::make_unique<MLineGraphVerticalLogFrequency>());
        line.color = MColor::FromRGB(0x800000);
        line.getValue = [frequency] { return frequency->GetValue(); };
        line.setValue = [frequency](double exponent) { frequency->SetValue(exponent); };
        graphEditor.InsertGraph(0, line);
        FollowChange(graphEditor, line.getValue, [&line] { line.Invalidate(); });
    }
}

void EqualizerContent::CreateFilterTypeButtons()
{
    for (const auto& [buttonName, setting] : { std::pair("HPType", &MEqualizerBase::highPassSetting),
             std::pair("LPType", &MEqualizerBase::lowPassSetting) }) {
        MLayoutSettings& place = graphEditor.toolbar.Add<MValueButton>(buttonName, model[*setting]).layout;
        place.ratio.x = 0;
        place.minimalClientSize.width = 56;
        place.sizeIsMinimal = true;
    }
}

void EqualizerContent::CreateToolbar()
{
    CreateFilterTypeButtons();
    MButton& areas = graphEditor.AddToolbarButton("Areas", "Areas",
        "<name>Areas button</name> displays settings of visual areas, which are useful for better orientation in the "
        "frequency spectrum.");
    ConnectAreasButton(areas, model.Part(&MEqualizerBase::areas));
    const auto& autoListen = MEqualizerBase::autoListenSetting;
    Bind(graphEditor.AddToolbarButton("AutoListen", autoListen.label, autoListen.help), model[autoListen]);
    graphEditor.CreateToolbar();
}

void EqualizerContent::UpdateCurves()
{
    if (const unsigned count = effect.GetBlockCount(); std::exchange(blockCount, count) != count) {
        isSoundRunning = true;
        SetTimer(soundTimeout);
    }
    EqualizerSettings settings = effect.GetSettings(*model);
    // A monitor replaces the sound, not the filters that are set; their dynamics rest meanwhile.
    const bool areGainsMoving = isSoundRunning && settings.listening.monitoredBand < 0;
    settings.listening.monitoredBand = settings.listening.meteredBand = -1;
    const double sampleRate = effect.GetSampleRate();

    for (const int channel : { 0, 1 }) {
        EqualizerResponse::GainShifts shifts = {};
        for (int band = 0; areGainsMoving && band < MEqualizerBase::bandCount; ++band)
            for (int harmonic = 0; harmonic < BandDesign::maximalRecords; ++harmonic)
                shifts[band][harmonic] = effect.GetProcessor().GetGainShift(band, harmonic, channel);
        curves[channel]->Show(
            settings, effect.GetChannelCount(), sampleRate > 0 ? sampleRate : usualSampleRate, shifts);
    }
}

// No block has come for a while: the curve goes back to the gains that are set.
void EqualizerContent::OnTimer()
{
    StopTimer();
    isSoundRunning = false;
    UpdateCurves();
}

void EqualizerContent::ProcessUpdate()
{
    const bool isShown = IsShown() && GetTopLevel().IsVisible();
    if (std::exchange(isAnalyzerShown, isShown) != isShown)
        effect.analyzer.SetDisplay(isShown ? MSpectralAnalyzer::Display::Shown : MSpectralAnalyzer::Display::Hidden);
    graphEditor.UpdateGraphsWhenDue();
}

bool EqualizerContent::OnEvent(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::Hidden && std::exchange(isAnalyzerShown, false))
        effect.analyzer.SetDisplay(MSpectralAnalyzer::Display::Hidden);
    return MPanel::OnEvent(event);
}
