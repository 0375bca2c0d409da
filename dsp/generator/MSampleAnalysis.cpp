#include "dsp/generator/MSampleAnalysis.h"

#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "dsp/MPitchDetectorFFT.h"
#include "dsp/MResampler.h"
#include "platform/signal/Vector.h"
#include "values/descriptions/MRange.h"

namespace {

// Returns 0 when no pitch is found. The sound must have at least waveLength samples.
double DetectPitch(std::span<const float> sound, double sampleRate)
{
    if (!(sampleRate >= 100))
        return 0;
    MPitchDetectorFFT detector;
    detector.minimalFrequency = 20;
    detector.SetSampleRate(sampleRate);
    const double count = std::clamp<double>(RoundHalfUp(sampleRate), waveLength, static_cast<double>(sound.size()));
    detector.Feed(sound.data(), static_cast<int>(count));
    return detector.GetPitch();
}

// The last sample below zero before the sound rises through it. The search ends after waveLength samples or with the
// sound, and that end is the result when there is none.
int FindRisingCrossing(std::span<const float> sound, int from)
{
    const int last = std::min(waveLength - 1, static_cast<int>(sound.size()) - 2);
    for (int i = std::max(from, 0); i < last; ++i)
        if (sound[i] < 0 && sound[i + 1] >= 0)
            return i;
    return last;
}

} // namespace

MSampleAnalysis::MSampleAnalysis(const MAudioFileInfo& sample, double position)
{
    const int frames = sample.GetFrameCount();
    if (frames < waveLength) {
        text = Translate("Sample not loaded or too short.");
        return;
    }
    const int start = std::min(static_cast<int>(frames * MRange::ClampPosition(position)), frames - 2 * waveLength);
    std::span<const float> sound = std::span(sample.channels[0]).subspan(std::max(start, 0));

    const double pitch = DetectPitch(sound, sample.sampleRate);
    sound = sound.subspan(FindRisingCrossing(sound, 0));
    const int expected = pitch > 10 ? static_cast<int>(std::min<double>(sample.sampleRate / pitch, waveLength)) : 0;
    const int length = FindRisingCrossing(sound, expected - 2) + 1;
    // Files of floats can hold anything, and the transform would overflow.
    if (expected == 0 || !VectorIsFinite(&sound[1], length) || VectorMaxAbs(&sound[1], length) > 1e10f) {
        text = Translate("Unable to detect sample pitch.");
        return;
    }

    MResampler::Process(sound.subspan(1, length), period);
    harmonics = MHarmonicSeries::FromPeriod(period);
    text = Format(Translate("Sample analyzed successfully.\nDetected pitch {0}Hz, length of a period {1} samples"),
        pitch, length);
}
