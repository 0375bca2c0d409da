#include "engine/EqualizerResponse.h"

#include "dsp/BiquadPower.h"

#include <algorithm>
#include <cmath>
#include <numbers>

bool EqualizerResponse::SetSettings(const EqualizerSettings& settings, double newSampleRate, int newChannelCount)
{
    const bool isAllNew = newSampleRate != sampleRate || newChannelCount != channelCount
        || settings.wetAmount != designed.wetAmount || settings.listening != designed.listening;
    if (newSampleRate != sampleRate)
        frequencies = {};
    sampleRate = newSampleRate;
    channelCount = newChannelCount;
    designed.wetAmount = settings.wetAmount;
    designed.listening = settings.listening;

    bool hasChanged = false;
    const auto needsDesign = [&](Part& part, bool isDifferent) {
        if (!isAllNew && !isDifferent)
            return false;
        part.isKnown = false;
        return hasChanged = true;
    };
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        if (needsDesign(bandParts[band], settings.bands[band] != bands[band])) {
            bands[band] = settings.bands[band];
            bandParts[band].design.Design(settings, band, sampleRate);
        }
    if (needsDesign(
            highPass, settings.highPass != designed.highPass || settings.highPassOrder != designed.highPassOrder))
        highPass.design.DesignHighPass(settings, sampleRate);
    if (needsDesign(lowPass, settings.lowPass != designed.lowPass || settings.lowPassOrder != designed.lowPassOrder))
        lowPass.design.DesignLowPass(settings, sampleRate);
    designed.highPass = settings.highPass;
    designed.highPassOrder = settings.highPassOrder;
    designed.lowPass = settings.lowPass;
    designed.lowPassOrder = settings.lowPassOrder;
    return hasChanged;
}

bool EqualizerResponse::SetGainShifts(const GainShifts& newShifts)
{
    bool hasChanged = false;
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        for (const BandRecord& record : bandParts[band].design.GetRecords())
            if (record.isDynamic && newShifts[band][record.harmonic] != shifts[band][record.harmonic]) {
                bandParts[band].isKnown = false;
                hasChanged = true;
            }
    shifts = newShifts;
    return hasChanged;
}

void EqualizerResponse::SetFrequencies(const Frequencies& wanted)
{
    versines.resize(wanted.count);
    for (int i = 0; i < wanted.count; ++i) {
        const double turns = std::min(std::pow(10, wanted.first + i * wanted.step) / sampleRate, 0.5);
        const double halfSine = std::sin(std::numbers::pi * turns);
        versines[i] = 2 * halfSine * halfSine;
    }
    for (Part& part : bandParts)
        part.isKnown = false;
    highPass.isKnown = lowPass.isKnown = false;
    frequencies = wanted;
}

void EqualizerResponse::Compute(const Frequencies& wanted, std::span<double> decibels)
{
    if (wanted != frequencies)
        SetFrequencies(wanted);
    std::ranges::fill(decibels, 1);
    const auto apply = [&](Part& part, std::span<const float> partShifts) {
        if (!part.isKnown)
            ComputePart(part, partShifts);
        for (std::size_t i = 0; i < part.powers.size(); ++i)
            decibels[i] *= part.powers[i];
    };
    for (int band = 0; band < EqualizerSettings::bandCount; ++band)
        apply(bandParts[band], shifts[band]);
    apply(highPass, {});
    apply(lowPass, {});
    for (double& value : decibels)
        value = 10 * std::log10(value);
}

void EqualizerResponse::ComputePart(Part& part, std::span<const float> partShifts)
{
    const BandDesign& design = part.design;
    std::span records = design.GetRecords();
    // Only in stereo does a dynamic band leave a channel out (see BandProcessor::GetDynamicRange).
    const bool actsOnAll = channelCount != 2 && !records.empty() && records[0].isDynamic;
    if (!actsOnAll && !(channel == 0 ? design.IsLeft() : design.IsRight()))
        records = {};
    part.powers.assign(records.empty() ? 0 : versines.size(), 1);
    for (const BandRecord& record : records) {
        const float shift = record.isDynamic ? partShifts[record.harmonic] : 0;
        if (shift != 0) {
            shifted = record.filter;
            shifted.SetGain(record.gain + shift);
        }
        for (const auto& section : (shift != 0 ? shifted : record.filter).GetSections())
            Multiply(part.powers, section.coefficients);
    }
    part.isKnown = true;
}

void EqualizerResponse::Multiply(std::span<double> powers, const MBiquadCoefficients& section) const
{
    const BiquadPower<double> power(section);
    for (std::size_t i = 0; i < powers.size(); ++i)
        powers[i] *= power.GetAt(versines[i]);

    // The tip of a notch lies between two frequencies, and would be cut off at another height in each. The nearer one
    // gets it.
    const double tip = power.GetTip();
    const auto above = std::ranges::lower_bound(versines, tip);
    if (above == versines.begin() || above == versines.end())
        return;
    const auto nearest = tip - above[-1] < above[0] - tip ? above - 1 : above;
    if (const double known = power.GetAt(*nearest), exact = power.GetAt(tip); exact < known / 1000)
        powers[nearest - versines.begin()] *= exact / known;
}
