#include "engine/BandProcessor.h"

#include "dsp/SampleBlocks.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>
#include <numbers>

void BandProcessor::Prepare(int newChannelCount)
{
    using ValtrixProcessorFilters::FilterDesign;

    channelCount = newChannelCount;
    stages.reserve(EqualizerDesign::maximalRecords * FilterDesign::maximalSections);
    memories.resize(EqualizerDesign::maximalRecords);
    for (BandMemory& memory : memories) {
        memory.filter.Prepare(FilterDesign::maximalSections, channelCount);
        memory.detector.Prepare(BandDetector::maximalSections, channelCount);
    }
}

void BandProcessor::Reset()
{
    for (BandMemory& memory : memories)
        memory.Fit(nullptr);
}

void BandProcessor::Fit(const EqualizerDesign& design)
{
    std::array<const BandRecord*, EqualizerDesign::maximalRecords> bands{};
    for (const BandRecord& band : design.GetRecords())
        bands[band.slot] = &band;
    for (std::size_t slot = 0; slot < memories.size(); ++slot)
        memories[slot].Fit(bands[slot]);
}

BandProcessor::Readings BandProcessor::Process(
    const EqualizerDesign& design, const float* const* sideChains, float* const* sound, int count)
{
    Readings readings{};
    if (design.GetRecords().empty())
        return readings;
    for (int start = 0; start < count; start += sliceLength) {
        Slice slice{ .sideChains = sideChains, .start = start, .count = std::min(count - start, sliceLength) };
        for (int channel = 0; channel < channelCount; ++channel)
            slice.sound[channel] = sound[channel] + start;
        const Readings next = ProcessSlice(design, slice);
        for (std::size_t i = 0; i < readings.size(); ++i)
            readings[i] = start == 0 ? next[i] : readings[i].Join(next[i]);
    }
    return readings;
}

BandProcessor::Readings BandProcessor::ProcessSlice(const EqualizerDesign& design, const Slice& slice)
{
    const std::span bands = design.GetRecords();
    Readings metered{};
    if (design.IsMonitoring()) {
        const Readings readings = Monitor(bands.front(), slice);
        return bands.front().slot == design.GetMeteredSlot() ? readings : metered;
    }
    for (auto band = bands.begin(); band != bands.end();) {
        if (band->isDynamic) {
            const Readings readings = FilterDynamic(*band, slice);
            if (band->slot == design.GetMeteredSlot())
                metered = readings;
            ++band;
            continue;
        }
        // Neighbours that act on the same channels run side by side, which costs little more than one of them.
        const auto end = std::find_if(band, bands.end(), [&](const BandRecord& other) {
            return other.isDynamic || other.isLeft != band->isLeft || other.isRight != band->isRight;
        });
        FilterStatic({ band, end }, slice);
        band = end;
    }
    return metered;
}

BandProcessor::Readings BandProcessor::Monitor(const BandRecord& band, const Slice& slice)
{
    Listen(band, slice, slice.sound.data());
    BandDetector::Reading reading;
    for (int channel = 0; channel < channelCount; ++channel)
        reading.level = std::max(reading.level, VectorMaxAbs(slice.sound[channel], slice.count));
    return { reading, reading };
}

void BandProcessor::FilterStatic(std::span<const BandRecord> bands, const Slice& slice)
{
    const bool isLeft = bands.front().isLeft, isRight = bands.front().isRight;
    if (isLeft && isRight)
        return FilterStatic(bands, { 0, channelCount }, slice);
    for (int channel = 0; channel < channelCount; ++channel)
        if (channel % 2 == 0 ? isLeft : isRight)
            FilterStatic(bands, { channel, 1 }, slice);
}

void BandProcessor::FilterStatic(std::span<const BandRecord> bands, ChannelRange range, const Slice& slice)
{
    stages.clear();
    for (const BandRecord& band : bands) {
        int index = 0;
        for (const auto& section : band.filter.GetSections())
            stages.push_back({ &section.taps, memories[band.slot].filter.GetChannels(index++) + range.first });
    }
    float* const* sound = slice.sound.data() + range.first;
    ProcessBiquads(stages, sound, sound, range.count, slice.count);
}

BandProcessor::ChannelRange BandProcessor::GetDynamicRange(const BandRecord& band) const
{
    // Only stereo sound has a left and a right that can be heard apart from each other.
    if (channelCount != 2)
        return { 0, channelCount };
    return { band.isLeft ? 0 : 1, band.isLeft + band.isRight };
}

BandProcessor::Readings BandProcessor::FilterDynamic(const BandRecord& band, const Slice& slice)
{
    MeasurePowers(band, slice);
    const ChannelRange range = GetDynamicRange(band);
    const auto link = static_cast<float>(channelCount > 1 ? band.detector.GetLink() : 1);
    // A sine has twice its mean power as squared amplitude.
    const float totalShare = 2 * link / static_cast<float>(channelCount), ownShare = 2 * (1 - link);

    if (ownShare == 0) {
        VectorScaleCopy(bandGains.data(), totalPower.data(), slice.count, totalShare);
        const BandDetector::Reading reading = FollowPower(band, 0, slice.count);
        gains[band.slot][1] = static_cast<float>(gains[band.slot][0]);
        // When the channels part, each goes on from the level that they had together.
        memories[band.slot].followers.fill(memories[band.slot].followers[0]);
        ApplyGains(band, range, slice);
        return { reading, reading };
    }
    Readings readings{};
    for (int channel = range.first; channel < range.first + range.count; ++channel) {
        VectorScaleCopy(bandGains.data(), totalPower.data(), slice.count, totalShare);
        VectorAddScaled(bandGains.data(), powers[channel].data(), slice.count, ownShare);
        const BandDetector::Reading reading = FollowPower(band, channel, slice.count);
        if (channel < 2)
            readings[channel] = reading;
        ApplyGains(band, { channel, 1 }, slice);
    }
    return readings;
}

void BandProcessor::MeasurePowers(const BandRecord& band, const Slice& slice)
{
    std::array<float*, mostChannels> heard;
    for (int channel = 0; channel < channelCount; ++channel)
        heard[channel] = powers[channel].data();
    Listen(band, slice, heard.data());

    VectorFill(totalPower.data(), slice.count, 0);
    for (int channel = 0; channel < channelCount; ++channel) {
        VectorSquare(heard[channel], heard[channel], slice.count);
        VectorAdd(totalPower.data(), totalPower.data(), heard[channel], slice.count);
    }
}

void BandProcessor::Listen(const BandRecord& band, const Slice& slice, float* const* heard)
{
    const float* const* key = slice.sound.data();
    if (band.detector.UsesSideChain()) {
        for (int channel = 0; channel < channelCount; ++channel) {
            if (const float* sideChain = slice.sideChains[channel])
                CopyFinite(heard[channel], sideChain + slice.start, slice.count);
            else
                VectorFill(heard[channel], slice.count, 0);
        }
        key = heard;
    }
    stages.clear();
    for (int i = 0; i < band.detector.GetSectionCount(); ++i)
        stages.push_back({ &band.detector.GetTaps(i), memories[band.slot].detector.GetChannels(i) });
    ProcessBiquads(stages, key, heard, channelCount, slice.count);
}

// Replaces the power in bandGains by the gain.
BandDetector::Reading BandProcessor::FollowPower(const BandRecord& band, int channel, int count)
{
    const BandDetector::Reading reading
        = band.detector.ComputeGains(memories[band.slot].followers[channel], bandGains.data(), count);
    const auto ownGain = static_cast<float>(band.gain);
    VectorAdd(bandGains.data(), count, ownGain);
    if (channel < 2)
        gains[band.slot][channel] = bandGains[count - 1];
    return reading;
}

void BandProcessor::ApplyGains(const BandRecord& band, ChannelRange range, const Slice& slice)
{
    float* const* sound = slice.sound.data() + range.first;
    int index = 0;
    for (const auto& section : band.filter.GetSections()) {
        if (section.weight != 0) {
            const double scale = section.weight * std::numbers::ln10 / 40;
            VectorScaleCopy(amplitudes.data(), bandGains.data(), slice.count, static_cast<float>(scale));
            VectorExponential(amplitudes.data(), amplitudes.data(), slice.count);
        }
        section.ComputeTaps(amplitudes.data(), taps.data(), slice.count);
        MBiquadMemory* memory = memories[band.slot].filter.GetChannels(index++) + range.first;
        ProcessMovingBiquad(taps.data(), memory, sound, sound, range.count, slice.count);
    }
}
