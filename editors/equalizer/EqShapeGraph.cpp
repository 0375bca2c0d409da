#include "editors/equalizer/EqShapeGraph.h"

#include <algorithm>

static bool DoChannelsDiffer(const EqualizerSettings& settings)
{
    const auto partsChannels = [](const BandPoint& band) {
        return band.isEnabled && (!band.isLeft || !band.isRight || band.dynamics.linkChannels != 1);
    };
    if (settings.listening.isAtPosition || settings.listening.soloBand >= 0 || settings.wetAmount <= 0)
        return false;
    return std::ranges::any_of(settings.bands, partsChannels);
}

EqShapeGraph::EqShapeGraph(int channel)
    : MFunctionGraph(equalizerRanges)
{
    response.channel = channel;
    onTop = thick = true;
    fillAlpha = 56;
}

void EqShapeGraph::Show(
    const EqualizerSettings& settings, int channelCount, double sampleRate, const EqualizerResponse::GainShifts& shifts)
{
    const bool isDual = channelCount != 1 && DoChannelsDiffer(settings);
    const MColor wantedColor = isDual ? MColor::FromRGB(response.channel == 0 ? 0x003C78 : 0x00A000) : MColor();
    bool hasChanged = std::exchange(color, wantedColor) != wantedColor;
    visible = isDual || response.channel == 0;
    if (visible) {
        hasChanged |= response.SetSettings(settings, sampleRate, channelCount > 0 ? channelCount : 2);
        hasChanged |= response.SetGainShifts(shifts);
    }
    if (hasChanged) {
        computedFor = {};
        Invalidate();
    }
}

void EqShapeGraph::ComputeValues(const MGraphTransform& transform, std::span<double> values)
{
    const EqualizerResponse::Frequencies columns{ transform.visible.x.min, transform.StepX(), transform.area.width };
    if (columns != computedFor)
        response.Compute(columns, values);
    computedFor = columns;
}
