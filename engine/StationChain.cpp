#include "engine/StationChain.h"

#include "core/Decibels.h"

#include <algorithm>

void StationChain::Prepare(int channelCount, double newSampleRate)
{
    for (int station = 0; station < Station::count; ++station)
        for (BandVoice& voice : stations[station].both)
            voice.Reserve(channelCount, station < Station::firstBand ? 1 : BandDesign::maximalRecords);
    processor.Prepare(channelCount);

    sampleRate = newSampleRate;
    for (Voices& voices : stations)
        for (BandVoice& voice : voices.both)
            voice.Prepare(channelCount, sampleRate);
}

void StationChain::Reserve(std::size_t gainShapePoints)
{
    for (Voices& voices : std::span(stations).subspan(Station::firstBand))
        for (BandVoice& voice : voices.both)
            voice.design.Reserve(gainShapePoints);
}

void StationChain::Clear()
{
    for (Voices& voices : stations)
        voices.GetNew().design.Clear();
}

void StationChain::Redesign(const EqualizerSettings& settings, const SettingsPath::Step& step)
{
    changed = step.changed;
    leaping = step.leaping;
    settling = step.settling;
    const double inputFactor = step.inputJump == 0 ? 1 : ToAmplitude(step.inputJump);
    for (int station = 0; station < Station::count; ++station) {
        if (!step.changed[station] && !step.isLeap)
            continue;
        Voices& voices = stations[station];
        BandVoice& voice = voices.GetOld();
        voice.design.DesignStation(settings, station, sampleRate);
        if (step.leaping[station])
            voice.Restart(voices.GetNew());
        else
            voice.Continue(voices.GetNew(), inputFactor);
        voices.newIndex = 1 - voices.newIndex;
    }
}

double StationChain::GetSettlingTime() const
{
    double slowest = 0;
    for (int station = 0; station < Station::count; ++station)
        if (settling[station])
            slowest = std::max(slowest, stations[station].GetNew().GetTimeConstant());
    return 5 * slowest; // less than a hundredth is left
}

void StationChain::ForEachStation(const Slice& slice, const auto& process)
{
    for (int station = 0; station < Station::count; ++station) {
        process(stations[station], station);
        if (station < Station::firstBand)
            processor.Finish(slice);
    }
    processor.Finish(slice);
}

void StationChain::Process(const Slice& slice)
{
    ForEachStation(slice, [&](Voices& voices, int) { return processor.Process(voices.GetNew(), slice); });
}

void StationChain::Glide(const Slice& slice, MRamp share)
{
    ForEachStation(slice, [&](Voices& voices, int station) {
        return changed[station] ? processor.Fade(voices.GetOld(), voices.GetNew(), share, slice)
                                : processor.Process(voices.GetNew(), slice);
    });
}

void StationChain::Enter(const Slice& slice, MRamp share)
{
    ForEachStation(slice, [&](Voices& voices, int station) {
        return leaping[station] ? processor.Enter(voices.GetNew(), share, slice)
                                : processor.Process(voices.GetNew(), slice);
    });
}

void StationChain::ProcessOld(const Slice& slice)
{
    ForEachStation(slice, [&](Voices& voices, int) { return processor.Process(voices.GetOld(), slice); });
}

void StationChain::PublishGains()
{
    for (int band = 0; band < EqualizerSettings::bandCount; ++band) {
        BandVoice& voice = stations[Station::firstBand + band].GetNew();
        const std::span records = voice.design.GetRecords();
        for (int record = 0; record < std::ssize(records) && records[record].isDynamic; ++record)
            for (int channel = 0; channel < 2; ++channel) {
                const float gain = voice.GetDynamics(record)[channel].gain;
                gains[band][records[record].harmonic][channel] = gain;
                shifts[band][records[record].harmonic][channel] = gain - static_cast<float>(records[record].gain);
            }
    }
}
