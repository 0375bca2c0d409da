/*
 * Computes one sample per call from a running position, a seeded random generator and noise
 * filters that carry over, so the sound depends on the number of calls so far.
 */
#include "tools/session/MMusic.h"

#include <algorithm>
#include <cmath>
#include <numbers>

float MMusic::operator()()
{
    constexpr double turn = 2 * std::numbers::pi;
    constexpr double bass[] = { 110, 82.41, 87.31, 98 },
                     melody[] = { 440, 523.25, 659.26, 587.33, 880, 784, 659.26, 493.88 };
    // The tune repeats every 8 seconds, with a melody note per second and a bass note per two:
    // 5.25 s plays 784 over 87.31 Hz.
    const double time = std::fmod(static_cast<double>(position++) / sampleRate, 8), inNote = std::fmod(time, 1);
    // Fades each note in over 20 ms and out over its last 50 ms, which avoids clicks where the
    // pitch jumps.
    const double swell = std::min({ 1.0, 50 * inNote, 20 * (1 - inNote) });
    const double voice = melody[static_cast<int>(time)] * (inNote + 0.0003 * std::sin(turn * 5 * time));
    double sample = 0;
    for (int harmonic = 1; harmonic <= 6; ++harmonic)
        sample += 0.25 / (harmonic * harmonic) * std::sin(turn * harmonic * bass[static_cast<int>(time / 2)] * time)
            + 0.06 / harmonic * swell * std::sin(turn * harmonic * voice);

    const double noise = std::uniform_real_distribution(-1.0, 1.0)(random);
    lowNoise += 0.01 * (noise - lowNoise);
    middleNoise += 0.15 * (noise - middleNoise);
    sample += 0.9 * lowNoise + 0.2 * middleNoise + 0.15 * std::exp(-25 * std::fmod(time, 0.5)) * (noise - lastNoise);
    lastNoise = noise;
    return static_cast<float>(sample);
}
