#include "dsp/MLoudnessMatcher.h"

#include "dsp/MFade.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double silence = 1e-10;
constexpr double dither = 1e-9; // a little more than recordings with 16 bits have in their pauses
constexpr double highestGain = 100;

} // namespace

void MLoudnessMatcher::Prepare(double sampleRate, double window)
{
    *this = {};
    stepLength = MFade::GetShortestLength(sampleRate);
    steps.resize(std::max(2L, std::lround(sampleRate * window / stepLength)));
    holdOff = static_cast<int>(2 * sampleRate);
}

void MLoudnessMatcher::ScaleMeasured(double inputFactor, double outputFactor)
{
    for (Powers& sum : steps)
        sum = { sum.input * inputFactor, sum.output * outputFactor };
    earlier = { earlier.input * inputFactor, earlier.output * outputFactor };
}

void MLoudnessMatcher::ExpectChange(int blockLength)
{
    // In a pause, what they make of the sound shows as soon as something is 6 dB louder than the rest of it.
    if (pauseLength > 0)
        loudInput = std::min(loudInput, 8 * latest.input);
    unsettled = blockLength + 20 * stepLength;
}

void MLoudnessMatcher::HandOver(double factor)
{
    // From here on, everything is as if the effect had always had its new gain.
    const double power = factor * factor;
    ScaleMeasured(1, power);
    for (double* output : { &latest.output, &sudden.output, &held.output, &loudOutput, &loudShare })
        *output *= power;
    if (holdOff == 0)
        ceiling /= factor;
    gain /= factor;
    gainBefore /= factor;
    measuredGain /= factor;
}

void MLoudnessMatcher::FollowInput(int count)
{
    recentInputs[0] = std::max(recentInputs[0], latest.input);
    halfFilled += count;
    if (halfFilled < 100 * stepLength)
        return;

    halfFilled = 0;
    for (std::size_t i = recentInputs.size() - 1; i > 0; --i)
        recentInputs[i] = recentInputs[i - 1] * (i > 1 ? 0.7 : 1); // what is longer ago allows a little less
    recentInputs[0] = latest.input;
}

void MLoudnessMatcher::FollowSound(Powers piece, Powers atEnd, double share)
{
    const double rest = std::exp(-share); // pieces of any length find the same
    latest.input = piece.input + (latest.input - piece.input) * rest;
    latest.output = piece.output + (latest.output - piece.output) * rest;
    // What counts as loud fades as fast as notes do, or soft music would wait for its settings until it is loud again.
    loudInput = std::max(latest.input, loudInput * (1 - (pauseLength > 0 ? 0.023 : 0.09) * share));

    // The loudest moments are held, or the gain would follow each wave of a bass.
    sudden.input = piece.input + (sudden.input - piece.input) * rest * rest;
    sudden.output = piece.output + (sudden.output - piece.output) * rest * rest;
    // A sound that begins may take two pieces for it, and will be as loud as it is by now.
    begins = sudden.output > (begins ? 2 : 10) * held.output;
    if (begins)
        sudden = { std::max(sudden.input, atEnd.input), std::max(sudden.output, atEnd.output) };
    const double fading = 1 - 0.1 * share;
    held = { std::max(sudden.input, held.input * fading), std::max(sudden.output, held.output * fading) };
}

bool MLoudnessMatcher::FindPause(int count, double share)
{
    if (latest.input < silence) {
        loudOutput = 0; // after silence, nothing is known of how loud the next sound will be
        return false;
    }
    // What other settings make of the sound shows where the input is loud. In between, it gets softer by itself.
    const bool isLoud = latest.input > 0.5 * loudInput, isUnsettled = unsettled > 0 && isLoud;
    if (isUnsettled) {
        unsettled -= std::min(unsettled, count);
        loudOutput *= 1 - 0.1 * share;
    }
    loudOutput = std::max(loudOutput, 1e-7); // for a hum that nothing has sounded before
    if (isUnsettled || latest.output >= loudOutput) {
        loudOutput = std::max(loudOutput, latest.output);
        loudShare = latest.output / latest.input;
    }

    // In a pause, the output is 10 dB softer than the sound before, and of what comes in the filters leave less than a
    // twentieth as much, as of a hum. It ends with what is 3 dB louder, since a hum goes up and down with each wave.
    // Where they lower a voice by less than 7 dB, no pause begins, however much they raise the kick before it.
    const double left = latest.output / latest.input, margin = pauseLength > 0 ? 2 : 1;
    const bool isPause = latest.output < 0.1 * margin * loudOutput && left < 0.05 * margin * std::min(4.0, loudShare);
    // The more the filters leave, the sooner soft music counts. Of a hum they leave so little that it never does.
    if (isPause)
        loudOutput *= 1 - 0.1 * share * left;
    return isPause;
}

void MLoudnessMatcher::Measure(Powers piece, int count)
{
    steps[step].input += piece.input * count;
    steps[step].output += piece.output * count;
    filled += count;
    if (filled < stepLength)
        return;

    filled = 0;
    step = (step + 1) % static_cast<int>(steps.size());
    steps[step] = earlier = {};
    for (const Powers& sum : steps)
        earlier = { earlier.input + sum.input, earlier.output + sum.output };
}

MLoudnessMatcher::Gains MLoudnessMatcher::Match(Powers piece, Powers atEnd, int count)
{
    const double share = static_cast<double>(count) / stepLength;
    // Until the former settings have faded out, their sound goes on coming in.
    if (changing > 0 && changing / stepLength != (changing - count) / stepLength)
        ScaleMeasured(0.25, 0.25);
    const bool isChanging = changing > 0;
    changing -= std::min(changing, count);

    const int window = stepLength * static_cast<int>(steps.size());
    FollowSound(piece, atEnd, share);
    FollowInput(count);
    const bool isRinging = latest.input < dither; // only the filters sound on, which tells nothing of the next sound
    if (FindPause(count, share)) {
        pauseLength = std::min(pauseLength, window) + count; // a host may run for days
    } else {
        if (pauseLength > window) // what follows may need another gain
            ScaleMeasured(0.1, 0.1);
        pauseLength = 0;
        Measure(isRinging ? Powers{} : piece, count);
    }
    const Powers mean{ (earlier.input + steps[step].input) / window, (earlier.output + steps[step].output) / window };
    // In silence the gain stays, since the next sound's first samples are too few to tell another one.
    double wanted = gain > 0 ? gain : 1;
    if (!isRinging && mean.output >= silence)
        wanted = measuredGain = std::clamp(std::sqrt(mean.input / mean.output), 0.01, highestGain);
    if (mean.input < silence || mean.output < silence)
        measuredGain = 0;

    wanted = std::min(wanted, ceiling);
    if (holdOff > 0)
        holdOff -= std::min(holdOff, count);
    else if (ceiling < highestGain)
        ceiling *= 1 + 0.0175 * share; // 6 dB in a fifth of a second, where it would jump
    // Within a sound, the gain moves by 1 dB up or 9 dB down in 5 ms at most.
    if (gain > 0 && !begins && !isChanging)
        wanted = std::clamp(wanted, gain * std::exp(-share), gain * (1 + 0.15 * share));
    // Whatever was measured: nothing gets more than 6 dB louder than what has lately come in. It aims at 3.5 dB, since
    // the first samples of a sound don't tell yet how loud it is.
    const double recentInput = std::max(held.input, *std::max_element(recentInputs.begin(), recentInputs.end()));
    if (held.output > silence)
        wanted = std::min(wanted, 1.5 * std::sqrt(std::max(recentInput, silence) / held.output));

    // A sound that begins would blast until the gain has come down. It hides the jump. The filters of up-sampling ring
    // softly before it, which may lower the gain: then the sound itself brings it back at once.
    const Gains gains{ gain, begins ? std::min(std::max(gain, gainBefore), wanted) : gain, wanted };
    gain = wanted;
    if (!begins)
        gainBefore = gain;
    clock = (clock + count) % stepLength;
    return gains;
}

MLoudnessMatcher::Gains MLoudnessMatcher::Keep(int count)
{
    clock = (clock + count) % stepLength;
    const double first = gain;
    if (gain == 0)
        gain = 1;
    return { first, first, gain };
}
