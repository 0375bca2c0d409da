#include "dsp/MPitchDetectorFFT.h"

#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>
#include <numbers>

void MPitchDetectorFFT::Prepare()
{
    MAudioFFTReader::Prepare();
    SetSampleRate(sampleRate);
}

void MPitchDetectorFFT::SetSampleRate(double newSampleRate)
{
    // The rate may be that of any file. Below this one, not even the lowest pitch has a bin.
    sampleRate = std::max(100.0, newSampleRate);
    pitch = candidate = 0;
    countdown = 0;

    const int hop = frameSize - GetKeptSamples();
    hopPart = static_cast<double>(hop) / frameSize;
    confirmations = static_cast<int>(std::lround(stabilityTime * sampleRate / hop));
    maximalStep = 0;
    if (smoothing < 1)
        maximalStep = (std::pow(smoothing, 4) * 20 + 0.01) * hop / sampleRate * std::max(confirmations, 1);

    const int bins = frameSize / 2;
    const auto binOf = [&](double frequency) { return static_cast<int>(frameSize * frequency / sampleRate); };
    minimalBin = std::min(binOf(50), bins - 1);
    maximalBin = std::min(binOf(2000), bins - 1);
    for (std::vector<float>* values : { &magnitudes, &phases, &scratch })
        values->assign(bins, 0);
    binFrequencies.assign(bins, 0);
    previousPhases.assign(bins, 0);
}

void MPitchDetectorFFT::ProcessFrame(const float* spectrum)
{
    AnalysePhases(spectrum);
    const int bins = frameSize / 2;
    if (threshold > 0 && bins * threshold > VectorMaximum(magnitudes.data(), bins))
        return;
    const int bin = FindFundamentalBin();
    if (bin <= 0)
        return;
    const double frequency = binFrequencies[bin];
    if (frequency < minimalFrequency || frequency > maximalFrequency)
        return;

    if (confirmations > 0) {
        const bool same = frequency >= 0.8 * candidate && frequency <= 1.25 * candidate;
        candidate = frequency;
        if (!same) {
            countdown = confirmations;
            return;
        }
        if (--countdown > 0)
            return;
        countdown = confirmations;
    }
    SetPitch(frequency);
}

// A tone between two bins turns their phases faster or more slowly from frame to frame: that tells its frequency far
// more exactly than the bins' width.
void MPitchDetectorFFT::AnalysePhases(const float* spectrum)
{
    constexpr double turn = 2 * std::numbers::pi;
    const int bins = frameSize / 2;
    VectorMagnitude(magnitudes.data(), spectrum, bins);
    VectorPhase(phases.data(), spectrum, bins);
    for (int bin = minimalBin; bin < maximalBin; ++bin) {
        const double expected = bin * turn * hopPart;
        const double ahead = std::remainder(phases[bin] - previousPhases[bin] - expected, turn);
        previousPhases[bin] = phases[bin];
        binFrequencies[bin] = (bin + ahead / (turn * hopPart)) * sampleRate / frameSize;
    }
}

int MPitchDetectorFFT::FindFundamentalBin()
{
    const int bins = frameSize / 2;
    const auto loudest = [this](int from, int to) {
        return from >= to
            ? from
            : static_cast<int>(std::max_element(scratch.begin() + from, scratch.begin() + to) - scratch.begin());
    };
    if (VectorMaximum(magnitudes.data(), bins) < 1)
        return -1;

    // Keep only the local maxima.
    std::fill(scratch.begin(), scratch.end(), VectorMinimum(magnitudes.data(), bins));
    for (int bin = 1; bin < bins - 1; ++bin)
        if (magnitudes[bin] > magnitudes[bin - 1] && magnitudes[bin] > magnitudes[bin + 1])
            scratch[bin] = magnitudes[bin];

    // When there are peaks below the highest one, that may be an overtone. Where a tone and its overtones are all loud,
    // the product of them is largest.
    int first = minimalBin;
    const int highest = loudest(minimalBin, maximalBin);
    const float audible = 0.01f * scratch[highest];
    if (highest > minimalBin + 1 && scratch[loudest(minimalBin, highest - 1)] >= audible) {
        scratch = magnitudes;
        while (first < highest && scratch[first] < audible)
            ++first;
        for (int bin = first; bin < highest; ++bin)
            if (scratch[bin] < audible)
                scratch[bin] = 0;
        for (int bin = first; bin < bins; ++bin)
            scratch[bin] *= 4 * bin < bins ? magnitudes[2 * bin] * magnitudes[3 * bin] * magnitudes[4 * bin] : 0;
    }
    const int found = loudest(first, maximalBin);

    // Prefer the octave below if it has a notable level too.
    if (found >= 2 * minimalBin)
        for (const int lower : { found / 2, found / 2 + 1, found / 2 - 1 })
            if (lower >= 0 && scratch[lower] >= 0.1f * scratch[found])
                return lower;
    return found;
}

void MPitchDetectorFFT::SetPitch(double frequency)
{
    if (maximalStep == 0 || pitch < 1) {
        pitch = frequency;
        return;
    }
    const double present = std::log10(pitch);
    pitch = std::pow(10, std::clamp(std::log10(frequency), present - maximalStep, present + maximalStep));
}
