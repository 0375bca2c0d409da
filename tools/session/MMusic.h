#pragma once

#include <random>

// Sound that looks like music on an analyzer: a bass line, a melody with vibrato, a hi-hat and a bed of noise. It is
// the same every time.
class MMusic {
public:
    explicit MMusic(double sampleRate)
        : sampleRate(sampleRate)
    {
    }

    // The next sample.
    float operator()();

private:
    double sampleRate;
    long long position = 0;
    std::minstd_rand random;
    double lastNoise = 0, lowNoise = 0, middleNoise = 0;
};
