#include "dsp/analyzer/MBlockProcessorAverage.h"

#include "dsp/analyzer/MSpectrum.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <utility>

namespace {

// Limits the history to 8 MB; a second at the densest overlap would take 400 MB. Up to 64 times overlap at 48 kHz, no
// slot is shared.
constexpr int maximalHistoryValues = 1 << 21;
// The sum is recomputed after this many passes through the slots, or its rounding errors would add up without end.
constexpr int roundsPerRenewal = 16;

void Replace(float* __restrict slot, float* __restrict sum, const float* __restrict bins, int count, float weight)
{
    for (int i = 0; i < count; ++i) {
        const float weighted = weight * bins[i];
        sum[i] += weighted - slot[i];
        slot[i] = weighted;
    }
}

} // namespace

MBlockProcessorAverage::MBlockProcessorAverage(int binCount, int length)
    : framesPerSlot(1 + (length - 1) / (maximalHistoryValues / binCount))
    , slotCount(length / framesPerSlot)
    , history(slotCount * binCount)
    , sum(binCount)
    , sounding(slotCount)
{
}

void MBlockProcessorAverage::Reset()
{
    std::fill(history.begin(), history.end(), 0.0f);
    std::fill(sum.begin(), sum.end(), 0.0f);
    std::fill(sounding.begin(), sounding.end(), 0);
    slot = framesInSlot = framesInSum = rounds = 0;
}

void MBlockProcessorAverage::Add(std::span<const float> bins, int frameCount)
{
    const auto count = static_cast<int>(sum.size());
    const bool isSilent = IsSilent(bins);
    for (int left = std::min(frameCount, slotCount * framesPerSlot); left > 0;) {
        const int frames = std::min(left, framesPerSlot - framesInSlot);
        const int counted = isSilent ? 0 : frames;
        const auto weight = static_cast<float>(counted);
        if (framesInSlot == 0) {
            framesInSum -= std::exchange(sounding[slot], 0);
            Replace(GetSlot(slot), sum.data(), bins.data(), count, weight);
        } else {
            VectorAddScaled(GetSlot(slot), bins.data(), count, weight);
            VectorAddScaled(sum.data(), bins.data(), count, weight);
        }
        left -= frames;
        framesInSlot += frames;
        sounding[slot] += counted;
        framesInSum += counted;
        if (framesInSum == 0) // or what rounding has left would shift the next sound
            VectorFill(sum.data(), count, 0);
        if (framesInSlot == framesPerSlot)
            Advance();
    }
}

void MBlockProcessorAverage::Advance()
{
    framesInSlot = 0;
    slot = (slot + 1) % slotCount;
    if (slot > 0 || ++rounds < roundsPerRenewal)
        return;
    rounds = 0;
    const auto count = static_cast<int>(sum.size());
    VectorCopy(sum.data(), GetSlot(0), count);
    for (int i = 1; i < slotCount; ++i)
        VectorAdd(sum.data(), sum.data(), GetSlot(i), count);
}

void MBlockProcessorAverage::Get(std::span<float> bins) const
{
    const auto count = static_cast<int>(sum.size());
    if (framesInSum == 0)
        VectorFill(bins.data(), count, logFloor);
    else
        VectorScaleCopy(bins.data(), sum.data(), count, 1 / static_cast<float>(framesInSum));
}
