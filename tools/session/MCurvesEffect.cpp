/*
 * Synthesizes one held note from editable curves and generators, ignoring the input. The
 * constructor shapes the curves, fills the single record and makes the editor, whose controls work
 * on live handles to the members that Process computes with. PrepareProcessing starts the note
 * anew by setting the time to 0, and Process carries that time on from block to block. Both hold
 * the same lock, so the channel count and the sample time can't change within a block.
 */
#include "tools/session/MCurvesEffect.h"

#include "editors/shapes/envelope/MEnvelopeEditorControl.h"
#include "editors/shapes/generator/MADSREditor.h"
#include "editors/shapes/generator/MSignalGeneratorEditor.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

MEnvelope MakeThreePoints(double minimum, double first, double middle)
{
    MEnvelope curve;
    curve.minX = curve.minY = minimum;
    curve.AddEndPoints(first, 1);
    curve.points.insert(curve.points.begin() + 1, { .x = (minimum + 1) / 2, .y = middle });
    return curve;
}

class CurvesEditor final : public MEffectEditor {
public:
    explicit CurvesEditor(MCurvesEffect& effect)
        : effect(effect)
    {
    }

    void CreateEditor(void* parent) override
    {
        // The cast from a void pointer checks nothing: callers must pass the address of an
        // MControl.
        MControl& panel = *static_cast<MControl*>(parent);
        panel.AddLayout<MLayoutTop>().Add<MADSREditor>("ADSR", effect.adsr.GetLive());

        MLayout& rows = panel.AddLayout<MLayoutVertical>();
        MLayout& generators = rows.Add<MPanel>("Generators").AddLayout<MLayoutHorizontal>();
        for (MSpecialGenerator* generator : { &effect.tremolo, &effect.oscillator })
            generators
                .Add<MSignalGeneratorEditor>(generator->names.identifier, generator->GetLive(),
                    MSignalGeneratorEditor::Setup{ .presets = &generator->presets })
                .SetCaption(generator->names.name);
        MLayout& curves = rows.Add<MPanel>("Curves").AddLayout<MLayoutHorizontal>();
        curves.Add<MEnvelopeEditorControl>("Shaper", effect.shaper.GetLive()).SetCaption("Shaper");
        MGraphEditor& graph = curves.Add<MGraphEditor>("Fade");
        graph.SetCaption("Fade");
        AddEnvelopeGraph(graph, effect.fade.GetLive());
    }
    void ForgetEditor() override { }
    void ProcessUpdate() override { }
    void InitProcessingGUI() override { }

private:
    MCurvesEffect& effect;
};

} // namespace

MCurvesEffect::MCurvesEffect()
    : shaper(*this, { "Shaper", "Shaper" }, MakeThreePoints(-1, -1, 0))
    , fade(*this, { "Fade", "Fade" }, MakeThreePoints(0, 1, 1))
{
    static constexpr MSetting levelSetting
        = { .storedName = "Level", .hostName = "Level", .defaultValue = 0.5, .text = &PercentTextCallback };
    // This writes records[0], which level refers to. It replaces the whole record, so the
    // interpolation has to be switched on afterwards.
    level = MPluginParameter(levelSetting);
    level.interpolated = true;

    description.parameters = records;
    description.automationGroups = groups;
    description.panelLayout.scrolls = false;
    editor = std::make_unique<CurvesEditor>(*this);
}

void MCurvesEffect::PrepareProcessing(int channelCount, double sampleRate)
{
    const MLocker held(lock);
    channels = channelCount;
    sampleTime = 1 / sampleRate;
    time = 0;
}

void MCurvesEffect::Process(const float* const*, float* const* outputs, int count)
{
    const MLocker held(lock);
    for (int i = 0; i < count; ++i, time += sampleTime) {
        // The argument grows by 480 a second, which is 0.01 per sample at 48000 Hz. The shaper
        // then bends the oscillator's value, before any gain.
        const double tone = shaper.GetComputer().ComputeAt(oscillator.GetComputer().ComputeAt(480 * time));
        // The time stops at the end of the sustain, so the note holds that level instead of going
        // on to its release.
        const double stage = std::min(time, adsr.GetComputer().GetStageEnds().sustain);
        // The fade runs over the first second and keeps its last value from then on. A tremolo
        // between -1 and 1 becomes a factor between 0.5 and 1.
        const double gain = level.GetProcessingValue() * adsr.GetComputer().ComputeAt(stage)
            * fade.GetComputer().ComputeAt(std::min(time, 1.0))
            * (0.75 + 0.25 * tremolo.GetComputer().ComputeAt(4 * time));
        for (int channel = 0; channel < channels; ++channel)
            outputs[channel][i] = static_cast<float>(tone * gain);
    }
}
