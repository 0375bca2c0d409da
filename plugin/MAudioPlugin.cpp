#include "plugin/MAudioPlugin.h"

#include "core/MGuard.h"
#include "platform/signal/MFlushDenormals.h"
#include "platform/signal/Vector.h"

#include <algorithm>

void MAudioPlugin::SetChannelCounts(const ChannelCounts& counts)
{
    if (counts == connected)
        return;
    const ChannelCounts before = std::exchange(connected, counts);
    try {
        InitProcessing();
    } catch (...) {
        connected = before;
        throw;
    }
}

MChannelLayout MAudioPlugin::FindLayout() const
{
    MChannelLayout found;
    found.inputBuses = std::min(GetInputBusCount(), maximalBuses);
    found.outputBuses = std::min(GetOutputBusCount(), maximalBuses);
    found.channelsPerBus = channelsPerBus;
    // A host that doesn't say what it has connected may use everything.
    const auto limit = [this](int count) { return count > 0 ? std::min(count, channelsPerBus) : channelsPerBus; };
    found.connectedInputs = limit(connected.input);
    found.connectedSideChains = limit(connected.sideChain);
    found.connectedOutputs = limit(connected.output);
    found.width = std::max(found.connectedInputs, found.connectedOutputs);
    return found;
}

void MAudioPlugin::InitProcessing()
{
    const MPluginLocker held(locks);
    const int factor = settings.upsamplingFactor;

    // Everything that allocates is done on copies, which also keep the audio that is in their delay lines.
    MChannelLayout newLayout = FindLayout();
    MChannelModeProcessor newChannelModes = channelModes;
    MUpsamplingProcessor newUpsampling;
    MHostBuffers newHostBuffers;
    MBypass newBypassed = bypassed;
    MAGCProcessor newAutoGain = autoGain;
    newChannelModes.Prepare(settings, newLayout, GetInnerLatency(), factor * blockSize);
    newUpsampling.Prepare(newLayout, factor, settings.highQualityUpsampling, sampleRate, blockSize);
    newHostBuffers.Prepare(newLayout, blockSize);
    newBypassed.Prepare(newLayout, GetLatency(), sampleRate);
    if (settings.MatchesGain())
        newAutoGain.Prepare(sampleRate, newLayout.width, GetLatency(), blockSize,
            settings.measuredWindow > 0 ? settings.measuredWindow : MAGCProcessor::usualWindow);
    PrepareEffect(newLayout.effectChannels, factor * sampleRate);

    restart = restart != Restart::ByHost && settings != preparedSettings ? Restart::BySettings : Restart::ByHost;
    preparedSettings = settings;
    layout = newLayout;
    channelModes = std::move(newChannelModes);
    upsampling = std::move(newUpsampling);
    hostBuffers = std::move(newHostBuffers);
    bypassed = std::move(newBypassed);
    if (restart == Restart::ByHost)
        bypassed.Clear(); // what the host starts doesn't begin with the end of what it played before
    autoGain = std::move(newAutoGain);
    matchesGain = settings.MatchesGain();
    measuredGain = 0;
    midiState.sampleRate = factor * sampleRate;
}

int MAudioPlugin::GetLatency() const
{
    const int factor = settings.upsamplingFactor;
    return GetInnerLatency() / factor
        + MUpsamplingFilter::GetLatency(factor, settings.highQualityUpsampling, sampleRate);
}

int MAudioPlugin::GetTailSize() const
{
    constexpr int filterTail = 16384;
    const int factor = settings.upsamplingFactor;
    const int inner = GetInnerTailSize();
    return inner < 0 ? inner : inner / factor + (factor > 1 ? filterTail : 0);
}

int MAudioPlugin::UpdateLatency()
{
    const int latency = GetLatency();
    if (reportedLatency.exchange(latency) != latency && hostAdapter != nullptr)
        hostAdapter->ReportLatency();
    return latency;
}

void MAudioPlugin::ProcessAudio(const float* const* inputs, float* const* outputs, int count, bool replacing)
{
    if (count < 1 || outputs == nullptr || outputs[0] == nullptr)
        return;

    if (locks.processing.Lock(GetAudioTimeout()) == 0) {
        const bool done = MGuard("MAudioPlugin::ProcessAudio", false, [&] {
            const MLocker effect(locks.effect);
            const MFlushDenormals flush;
            hostBuffers.Connect(inputs, outputs, count, replacing);
            ProcessBlock(hostBuffers.GetInputs(), hostBuffers.GetOutputs(), count);
            Declick(count);
            AfterProcess(hostBuffers.GetInputs(), hostBuffers.GetOutputs(), count);
            hostBuffers.Deliver(outputs, count);
            return true;
        });
        locks.processing.Unlock();
        if (done)
            return;
    }

    // Settings are changing, or something failed: silence is better than half a block.
    if (!replacing)
        return;
    for (int channel = 0; channel < channelsPerBus; ++channel)
        if (outputs[channel] != nullptr)
            VectorFill(outputs[channel], count, 0);
    declicker.BreakOff(sampleRate, count);
    declicker.Process(outputs, channelsPerBus, count);
}

void MAudioPlugin::HandOverAutoGain(double factor)
{
    if (!matchesGain)
        return;
    autoGain.HandOver(factor);
    measuredGain = autoGain.GetMeasuredGain();
}

void MAudioPlugin::Declick(int count)
{
    if (restart == Restart::ByHost)
        declicker = {};
    else if (restart == Restart::BySettings)
        declicker.BreakOff(sampleRate, GetLatency());
    restart = Restart::None;
    declicker.Process(hostBuffers.GetOutputs(), layout.outputBuses > 0 ? layout.width : 0, count);
}

void MAudioPlugin::ProcessBlock(const float* const* inputs, float* const* outputs, int count)
{
    const bool wasBypassed = bypassed.IsOn();
    bypassed.Switch(bypass);
    if (bypassed.IsOn()) {
        if (IsDisplayed())
            ShowBypassed(inputs, count);
        return bypassed.Process(inputs, outputs, count);
    }
    if (wasBypassed) {
        // The audio that was buffered when the bypass began is outdated.
        upsampling.Clear();
        channelModes.Clear();
        interpolation.Reset();
        ForgetSound();
    }

    PrepareSubBlockLimits();
    if (IsPartHeard())
        autoGain.Hold();
    if (matchesGain && layout.inputBuses > 0)
        autoGain.ProcessInput(inputs, count);
    else if (matchesGain)
        autoGain.ProcessNoInput(count);

    if (upsampling.IsOn()) {
        upsampling.Begin(inputs, count);
        ProcessSubBlocks(upsampling.GetInputs(), upsampling.GetOutputs(), upsampling.GetCount(count));
        upsampling.End(outputs, count);
    } else {
        ProcessSubBlocks(inputs, outputs, count);
    }

    if (matchesGain) {
        autoGain.ProcessOutput(outputs, count);
        // A measurement that ends in a pause has the gain of the latest sound.
        if (preparedSettings.measuredWindow == 0 || autoGain.HasSound())
            measuredGain = autoGain.GetMeasuredGain();
    }
    SilenceOverflow(outputs, count);
    bypassed.Process(inputs, outputs, count);
}

void MAudioPlugin::ShowBypassed(const float* const* inputs, int count)
{
    if (upsampling.IsOn()) {
        upsampling.Begin(inputs, count);
        inputs = upsampling.GetInputs();
        count = upsampling.GetCount(count);
    }
    ProcessBypassed(ChooseChannels(inputs, layout.inputBuses, count), count);
}

// Very loud audio can overflow to infinity in any processing stage, also after the effect.
void MAudioPlugin::SilenceOverflow(float* const* outputs, int count)
{
    for (int bus = 0; bus < layout.outputBuses; ++bus)
        for (int slot = bus * busStride; slot < bus * busStride + layout.width; ++slot)
            if (!VectorIsFinite(outputs[slot], count))
                VectorFill(outputs[slot], count, 0);
}

void MAudioPlugin::ProcessSubBlocks(const float* const* inputs, float* const* outputs, int count)
{
    PrepareForProcessingOnce();
    channelModes.Begin(inputs, outputs, count);

    const auto orUsual = [](int limit) { return limit > 0 ? limit : 256; };
    const int rampLimit = orUsual(rampSubBlock);
    int limit = orUsual(maximalSubBlock);
    bool moving = false;
    if (count > rampLimit)
        moving = interpolation.Prepare(count);
    else
        interpolation.Follow();
    if (moving) {
        UpdateAfterParameterChange();
        limit = std::min(limit, rampLimit);
    }

    for (int left = count;;) {
        const int piece = std::min(left, limit);
        Process(channelModes.GetInputs(), channelModes.GetOutputs(), piece);
        if (IsChanging())
            autoGain.ExpectChange();
        left -= piece;
        if (left == 0)
            break;
        channelModes.Advance(piece);
        if (usesTransport)
            midiState.position += piece * midiState.GetQuartersPerSample();
        if (moving) {
            interpolation.Process(piece);
            UpdateAfterParameterChange();
        }
    }

    if (moving) {
        interpolation.Finish();
        UpdateAfterParameterChange();
    }
    channelModes.End(outputs, count);
}

void MAudioPlugin::GenerateMIDIEvent(int sampleOffset, const MMIDIMessage& message)
{
    if (hostAdapter != nullptr)
        hostAdapter->GenerateMIDIEvent(sampleOffset, message);
}

void MAudioPlugin::GenerateNoteEvent(int sampleOffset, int channel, int note, double velocity, bool on)
{
    const auto byte = [](int value) { return static_cast<std::uint8_t>(value & 0x7F); };
    const int status = (on ? 0x90 : 0x80) | (channel & 0x0F);
    GenerateMIDIEvent(sampleOffset,
        { static_cast<std::uint8_t>(status), byte(note),
            byte(static_cast<int>(std::clamp(velocity, 0.0, 1.0) * 127)) });
}

void MAudioPlugin::SendAutomationToHost(int index, double value)
{
    if (hostAdapter != nullptr)
        hostAdapter->SendAutomation(index, value);
}

void MAudioPlugin::SendChangedValues()
{
    for (int index = 0; index < GetParameterCount() && hostAdapter != nullptr; ++index)
        if (const double value = GetParameter(index); !hostAdapter->KnowsValue(index, value))
            hostAdapter->SendAutomation(index, value);
}
