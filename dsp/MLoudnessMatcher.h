#pragma once

#include <array>
#include <vector>

// Finds the gain at which an effect's output is as loud as its input, from nothing but the powers of both.
//
// It is the ratio of their means over a window. Three things make it fit for music:
// - Pauses don't count. Where the filters take out a hum, a pause would ask for a high gain, and the next note would
//   blast.
// - The gain moves slowly enough to be no click, but for the moment in which a sound begins.
// - Whatever was measured, the output never gets much louder than the input has lately been.
class MLoudnessMatcher {
public:
    struct Powers { // mean squares
        double input = 0, output = 0;
    };
    struct Gains { // at the start and at the end of a piece of sound, which may begin with a jump from the former gain
        double former = 0, first = 0, last = 0;
    };

    void Prepare(double sampleRate, double window);

    // Limits `count` to the length of the next piece, which is 5 ms or shorter.
    int Limit(int count) const { return count < stepLength - clock ? count : stepLength - clock; }
    // Takes a piece's powers, and those in its last 1 ms: a sound that begins will be as loud as by then.
    Gains Match(Powers piece, Powers atEnd, int count);
    // In place of Match, where only a part of the sound is heard: the gain stays, and nothing is measured.
    Gains Keep(int count);

    // The factor that the output lacks to be as loud as the input; 0 while either is silent.
    double GetMeasuredGain() const { return measuredGain; }

    // Call it before a block in which settings are changing: what gets softer by that is no pause.
    void ExpectChange(int blockLength);
    // Call it when the effect gets other settings as a whole: how it sounded before hardly counts any more.
    void Forget() { changing = 12 * stepLength; } // the old filters may sound on for 40 ms and the rest of a block
    // Call it when the effect gets louder by a factor, by which the gain is to get lower.
    void HandOver(double factor);

private:
    void FollowSound(Powers piece, Powers atEnd, double share);
    void FollowInput(int count);
    bool FindPause(int count, double share);
    void Measure(Powers piece, int count);
    void ScaleMeasured(double inputFactor, double outputFactor);

    int stepLength = 1; // 5 ms
    int clock = 0; // samples of the present 5 ms, at whose end a piece ends, too
    std::vector<Powers> steps = std::vector<Powers>(1); // the window: sums of the powers of 5 ms each
    int step = 0, filled = 0; // the present one, and how many samples of it are measured
    Powers earlier; // the sum of all steps but the present one

    Powers latest; // in the last 5 ms
    std::array<double, 6> recentInputs = {}; // the loudest in each of the last half seconds, the present one first
    int halfFilled = 0; // how many samples of it have passed
    Powers sudden; // in the last 2 ms
    Powers held; // the loudest of that in the last 50 ms
    bool begins = false; // a sound, before which the output was 10 dB softer
    // What a pause is compared with: the loudest output, how much of the input that was, and the input that is loud
    // enough to show what other settings make of the sound.
    double loudOutput = 0, loudShare = 1, loudInput = 0;
    int pauseLength = 0; // samples

    int changing = 0, unsettled = 0; // samples that are left after Forget and ExpectChange
    int holdOff = 0; // samples during which the gain may not exceed 1
    double ceiling = 1; // what it may not exceed then and while it glides on from there
    double gain = 0, measuredGain = 0;
    double gainBefore = 0; // before the latest sound began
};
