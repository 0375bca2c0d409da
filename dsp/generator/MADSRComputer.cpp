#include "dsp/generator/MADSRComputer.h"

#include <algorithm>

static constexpr double sustainLength = 0.05;

void MADSRComputer::Reserve(const MADSR& adsr)
{
    constexpr std::size_t stagePoints = 7;
    const std::size_t count
        = std::max(stagePoints, adsr.attackEnvelope.points.size() + adsr.releaseEnvelope.points.size());
    envelope.points.reserve(count);
    fall.points.reserve(count);
    computer.Reserve(count);
}

void MADSRComputer::Prepare(const MADSR& adsr)
{
    const auto lengthOf = [&](double stage) { return adsr.usesCustomShape ? 0 : adsr.timeScale * stage; };
    ends.delay = lengthOf(adsr.delay);
    ends.attack = ends.delay + adsr.timeScale * adsr.attack;
    ends.hold = ends.attack + lengthOf(adsr.hold);
    ends.decay = ends.hold + lengthOf(adsr.decay);
    ends.sustain = ends.decay + adsr.timeScale * sustainLength;
    ends.release = ends.sustain + adsr.timeScale * adsr.release;

    envelope.points.clear();
    envelope.maxX = ends.release;
    if (adsr.usesCustomShape)
        BuildFromCurves(adsr);
    else
        BuildFromStages(adsr);
    computer.Prepare(envelope);
}

void MADSRComputer::BuildFromStages(const MADSR& adsr)
{
    const auto add = [&](double x, double y, double curvature, double smoothBefore, double smoothAfter) {
        envelope.points.push_back(
            { .x = x, .y = y, .flags = 0, .c = curvature, .smoothX1 = smoothBefore, .smoothX2 = smoothAfter });
    };
    const double smooth = adsr.smoothing;
    add(0, 0, -adsr.attackShape, 0, 0);
    if (ends.delay > 0)
        add(ends.delay, 0, -adsr.attackShape, smooth, smooth);
    add(ends.attack, 1, adsr.decayShape, smooth, smooth);
    if (ends.hold > ends.attack)
        add(ends.hold, 1, adsr.decayShape, smooth, smooth);
    if (adsr.sustain != 1)
        add(ends.decay, adsr.sustain, 0, smooth, 0);
    add(ends.sustain, adsr.sustain, adsr.releaseShape, 0, 0);
    add(ends.release, 0, 0, 0, 0);
}

void MADSRComputer::BuildFromCurves(const MADSR& adsr)
{
    const auto append = [&](const MEnvelope& curve, double start, double end) {
        for (MEnvelope::Point point : curve.points) {
            point.x = start + point.x * (end - start);
            point.y = std::clamp(point.y, envelope.minY, envelope.maxY);
            envelope.points.push_back(point);
        }
    };
    append(adsr.attackEnvelope, 0, ends.attack);

    fall = adsr.releaseEnvelope;
    if (fall.points.empty())
        return;
    // The release starts at the level where the attack has ended, and all its other points are stretched to its range.
    const double first = fall.points.front().y;
    const double factor = !envelope.points.empty() && first > 1e-50 ? envelope.points.back().y / first : 1;
    fall.minY *= factor;
    fall.maxY *= factor;
    for (MEnvelope::Point& point : fall.points)
        point.y *= factor;
    fall.ScalePointsToRange();
    fall.points.front().y = first * factor;
    append(fall, ends.sustain, ends.release);
}
