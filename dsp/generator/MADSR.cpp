#include "dsp/generator/MADSR.h"

#include "core/SharedRandom.h"
#include "io/xml/MXMLDocument.h"
#include "values/descriptions/TextCallbacks.h"

#include <cmath>

namespace {

constexpr MSetting DescribeStageTime(const char* name, double seconds)
{
    return { .storedName = name,
        .label = name,
        .hostName = name,
        .range = { 0, 10, MScale::FourthPower },
        .defaultValue = seconds,
        .text = &MillisecondsTextCallback };
}

constexpr MSetting DescribeStageAmount(
    const char* storedName, const char* name, double minimum, double defaultValue = 0)
{
    return { .storedName = storedName,
        .label = name,
        .hostName = name,
        .range = { minimum, 1 },
        .defaultValue = defaultValue,
        .text = &PercentTextCallback };
}

} // namespace

constinit const std::array<MSettingOf<MADSR>, 10> MADSR::settings = { {
    { MField<&MADSR::delay>(), DescribeStageTime("Delay", 0) },
    { MField<&MADSR::attack>(), DescribeStageTime("Attack", 0.01) },
    { MField<&MADSR::hold>(), DescribeStageTime("Hold", 0) },
    { MField<&MADSR::decay>(), DescribeStageTime("Decay", 0.1) },
    { MField<&MADSR::release>(), DescribeStageTime("Release", 0.1) },
    { MField<&MADSR::sustain>(), DescribeStageAmount("Sustain", "Sustain", 0, 1) },
    { MField<&MADSR::smoothing>(), DescribeStageAmount("Smoothing", "Smoothing", 0) },
    { MField<&MADSR::attackShape>(), DescribeStageAmount("AttackShape", "Attack shape", -1) },
    { MField<&MADSR::decayShape>(), DescribeStageAmount("DecayShape", "Decay shape", -1) },
    { MField<&MADSR::releaseShape>(), DescribeStageAmount("ReleaseShape", "Release shape", -1) },
} };

MADSR::MADSR()
{
    attackEnvelope.AddEndPoints(0, 1);
    releaseEnvelope.AddEndPoints(1, 0);
}

void MADSR::Store(const MXMLDocument& document)
{
    for (const MSettingOf<MADSR>& setting : settings)
        setting.Store(document, *this);
    document.StoreUnlessDefault("UseCustomShape", usesCustomShape, false);
    for (const auto& [name, curve] :
        { std::pair("AttackEnvelope", &attackEnvelope), { "ReleaseEnvelope", &releaseEnvelope } })
        if (document.IsSaving() || document.GetElement().FindSubItem(name) != nullptr)
            curve->Store(document.GetSubItem(name));
}

void MADSR::Randomize()
{
    const auto drawSquare = [] { return std::pow(SharedRandom::DrawPosition(), 2); };
    attack = 0.1 * drawSquare();
    hold = 0.01 * drawSquare();
    decay = 0.1 * drawSquare();
    release = 10 * drawSquare();
    sustain = SharedRandom::DrawPosition();
    smoothing = drawSquare();
    for (double* shape : { &attackShape, &decayShape, &releaseShape }) {
        const double curvature = drawSquare();
        *shape = SharedRandom::DrawSwitch() ? -curvature : curvature;
    }
}
