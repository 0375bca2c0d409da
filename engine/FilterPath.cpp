#include "engine/FilterPath.h"

void FilterPath::Prepare(int newChannelCount)
{
    channelCount = newChannelCount;
    bands.Prepare(channelCount);
    Reset();
}

void FilterPath::Reset()
{
    highPassMemory = lowPassMemory = {};
    bands.Reset();
}

void FilterPath::SetDesign(const EqualizerDesign& newDesign)
{
    design = &newDesign;
    if (!design->GetHighPass())
        highPassMemory = {};
    if (!design->GetLowPass())
        lowPassMemory = {};
    bands.Fit(*design);
}

void FilterPath::Continue(const FilterPath& other)
{
    highPassMemory = other.highPassMemory;
    lowPassMemory = other.lowPassMemory;
    bands.Continue(other.bands);
}

BandProcessor::Readings FilterPath::Process(const float* const* sideChains, float* const* sound, int count)
{
    if (const MIIRCascadeDouble* highPass = design->GetHighPass())
        highPass->ProcessBlock(highPassMemory, sound, sound, channelCount, count);
    if (const MIIRCascadeDouble* lowPass = design->GetLowPass())
        lowPass->ProcessBlock(lowPassMemory, sound, sound, channelCount, count);
    return bands.Process(*design, sideChains, sound, count);
}
