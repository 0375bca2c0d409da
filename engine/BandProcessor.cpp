#include "engine/BandProcessor.h"

#include "dsp/CopyFinite.h"
#include "dsp/GainRamps.h"
#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>
#include <numbers>

void BandProcessor::Prepare(int newChannelCount)
{
    stages.reserve(EqualizerSettings::bandCount * BandDesign::maximalRecords
        * ValtrixProcessorFilters::FilterDesign::maximalSections);
    channelCount = newChannelCount;
}

void BandProcessor::Process(BandVoice& voice, const Slice& slice)
{
    if (voice.design.IsMonitor())
        return Monitor(voice, slice);
    const std::span records = voice.design.GetRecords();
    for (int record = 0; record < std::ssize(records); ++record) {
        if (records[record].isDynamic)
            FilterDynamic(voice, record, slice);
        else
            Collect(voice, record, nullptr, slice);
    }
}

void BandProcessor::Fade(BandVoice& from, BandVoice& to, MRamp share, const Slice& slice)
{
    if (to.IsStaticLike(from)) {
        for (int record = 0; record < std::ssize(to.design.GetRecords()); ++record) {
            Collect(to, record, &from, slice);
            fade = share;
        }
        return;
    }
    Finish(slice);
    const Slice fork = Fork(slice);
    Process(from, fork);
    Finish(fork);
    Process(to, slice);
    Finish(slice);
    Join(fork, slice, share);
}

void BandProcessor::Enter(BandVoice& voice, MRamp share, const Slice& slice)
{
    Finish(slice);
    for (int channel = 0; channel < channelCount; ++channel) {
        CopyWithGainRamp(passing[channel].data(), slice.sound[channel], slice.count, 1 - share.start, -share.step);
        CopyWithGainRamp(slice.sound[channel], slice.sound[channel], slice.count, share.start, share.step);
    }
    Process(voice, slice);
    Finish(slice);
    for (int channel = 0; channel < channelCount; ++channel)
        VectorAdd(slice.sound[channel], slice.sound[channel], passing[channel].data(), slice.count);
}

BandProcessor::Slice BandProcessor::Fork(const Slice& slice)
{
    Slice fork = slice;
    for (int channel = 0; channel < channelCount; ++channel) {
        fork.sound[channel] = forked[channel].data();
        VectorCopy(fork.sound[channel], slice.sound[channel], slice.count);
    }
    return fork;
}

void BandProcessor::Join(const Slice& fork, const Slice& slice, MRamp share) const
{
    for (int channel = 0; channel < channelCount; ++channel)
        CrossFade(slice.sound[channel], fork.sound[channel], slice.sound[channel], slice.count, share);
}

void BandProcessor::Collect(BandVoice& voice, int record, BandVoice* from, const Slice& slice)
{
    if (voice.design.IsLeft() != isLeft || voice.design.IsRight() != isRight) {
        Finish(slice);
        isLeft = voice.design.IsLeft();
        isRight = voice.design.IsRight();
    }
    const std::span sections = voice.design.GetRecords()[record].filter.GetSections();
    for (int i = 0; i < std::ssize(sections); ++i) {
        MBiquadStage& stage = stages.emplace_back();
        stage = { &sections[i].coefficients, voice.GetFilterMemory(record, i) };
        if (from) {
            stage.oldCoefficients = &from->design.GetRecords()[record].filter.GetSections()[i].coefficients;
            stage.oldMemory = from->GetFilterMemory(record, i);
        }
    }
}

void BandProcessor::Finish(const Slice& slice)
{
    if (stages.empty())
        return;
    if (isLeft && isRight) {
        FilterCollected({ 0, channelCount }, slice);
    } else {
        for (int channel = 0; channel < channelCount; ++channel) {
            if (channel % 2 == 0 ? isLeft : isRight)
                FilterCollected({ channel, 1 }, slice);
            for (MBiquadStage& stage : stages)
                stage.SkipChannel();
        }
    }
    stages.clear();
    fade.reset();
}

void BandProcessor::FilterCollected(ChannelRange range, const Slice& slice)
{
    float* const* sound = slice.sound.data() + range.first;
    if (fade)
        ProcessFadingBiquads(stages, *fade, sound, range.count, slice.count);
    else
        ProcessBiquads(stages, sound, sound, range.count, slice.count);
}

void BandProcessor::Monitor(BandVoice& voice, const Slice& slice)
{
    Listen(voice, 0, slice, slice.sound.data());
    if (!voice.design.GetRecords()[0].isMetered)
        return;
    BandDetector::Reading reading;
    for (int channel = 0; channel < channelCount; ++channel)
        reading.level = std::max(reading.level, VectorMaxAbs(slice.sound[channel], slice.count));
    readings.fill(reading);
}

BandProcessor::ChannelRange BandProcessor::GetDynamicRange(const BandDesign& design) const
{
    // Only stereo sound has a left and a right that can be heard apart from each other.
    if (channelCount != 2)
        return { 0, channelCount };
    return { design.IsLeft() ? 0 : 1, design.IsLeft() + design.IsRight() };
}

void BandProcessor::FilterDynamic(BandVoice& voice, int record, const Slice& slice)
{
    MeasurePowers(voice, record, slice);
    const ChannelRange range = GetDynamicRange(voice.design);
    const auto link = static_cast<float>(channelCount > 1 ? voice.design.GetRecords()[record].detector.GetLink() : 1);
    // The factor 2 turns a sine's mean power into its squared amplitude.
    const float totalShare = 2 * link / static_cast<float>(channelCount), ownShare = 2 * (1 - link);
    BandVoice::Dynamics& dynamics = voice.GetDynamics(record);

    if (ownShare == 0) {
        VectorScaleCopy(bandGains.data(), totalPower.data(), slice.count, totalShare);
        FollowPower(voice, record, 0, slice.count);
        // If the channels are unlinked later, each continues from their common level.
        dynamics.fill(dynamics[0]);
        if (voice.design.GetRecords()[record].isMetered)
            readings[1] = readings[0];
        ApplyGains(voice, record, range, slice);
        return;
    }
    for (int channel = range.first; channel < range.first + range.count; ++channel) {
        VectorScaleCopy(bandGains.data(), totalPower.data(), slice.count, totalShare);
        VectorAddScaled(bandGains.data(), powers[channel].data(), slice.count, ownShare);
        FollowPower(voice, record, channel, slice.count);
        ApplyGains(voice, record, { channel, 1 }, slice);
    }
}

void BandProcessor::MeasurePowers(BandVoice& voice, int record, const Slice& slice)
{
    std::array<float*, maximalBusChannels> heard;
    for (int channel = 0; channel < channelCount; ++channel)
        heard[channel] = powers[channel].data();
    Listen(voice, record, slice, heard.data());

    VectorFill(totalPower.data(), slice.count, 0);
    for (int channel = 0; channel < channelCount; ++channel) {
        VectorSquare(heard[channel], heard[channel], slice.count);
        VectorAdd(totalPower.data(), totalPower.data(), heard[channel], slice.count);
    }
}

void BandProcessor::Listen(BandVoice& voice, int record, const Slice& slice, float* const* heard)
{
    // The detector hears the output of the bands before it, so finish those first.
    Finish(slice);
    const BandDetector& detector = voice.design.GetRecords()[record].detector;
    const float* const* key = slice.sound.data();
    if (detector.UsesSideChain()) {
        for (int channel = 0; channel < channelCount; ++channel) {
            if (const float* sideChain = slice.sideChains[channel])
                CopyFinite(heard[channel], sideChain, slice.count);
            else
                VectorFill(heard[channel], slice.count, 0);
        }
        key = heard;
    }
    const std::span sections = detector.GetSections();
    for (int i = 0; i < std::ssize(sections); ++i)
        stages.push_back({ &sections[i].coefficients, voice.GetDetectorMemory(record, i) });
    ProcessBiquads(stages, key, heard, channelCount, slice.count);
    stages.clear();
}

// Replaces the power in bandGains by the gain.
void BandProcessor::FollowPower(BandVoice& voice, int record, int channel, int count)
{
    const BandRecord& band = voice.design.GetRecords()[record];
    BandVoice::Channel& dynamics = voice.GetDynamics(record)[channel];
    BandDetector::Reading* reading = band.isMetered && channel < 2 ? &readings[channel] : nullptr;
    band.detector.ComputeGains(dynamics.follower, bandGains.data(), count, reading);
    VectorAdd(bandGains.data(), count, static_cast<float>(band.gain));
    dynamics.gain = bandGains[count - 1];
}

void BandProcessor::ApplyGains(BandVoice& voice, int record, ChannelRange range, const Slice& slice)
{
    float* const* sound = slice.sound.data() + range.first;
    int index = 0;
    for (const auto& section : voice.design.GetRecords()[record].filter.GetSections()) {
        if (section.weight != 0) {
            const double scale = section.weight * std::numbers::ln10 / 40;
            VectorScaleCopy(amplitudes.data(), bandGains.data(), slice.count, static_cast<float>(scale));
            VectorExponential(amplitudes.data(), amplitudes.data(), slice.count);
        }
        section.ComputeCoefficients(amplitudes.data(), coefficients.data(), slice.count);
        MBiquadMemory* memory = voice.GetFilterMemory(record, index++) + range.first;
        ProcessMovingBiquad(coefficients.data(), memory, sound, sound, range.count, slice.count);
    }
}
