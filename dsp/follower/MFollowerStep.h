#pragma once

#include "dsp/MEnvelopeComputer.h"

#include <optional>

// How a followed level moves towards a new one, in one direction: the attack, or the release.
class MFollowerStep {
public:
    // Creates the neutral shape, whose value is 1 for every distance from 0 to 4.
    static MEnvelope CreateFlatShape();

    struct Settings {
        double time; // seconds
        bool isLogarithmic; // the level moves linearly in decibels, not in amplitude
        // A curve over the distance to the new level. The step is multiplied by the square of its value.
        std::optional<MEnvelope> shape = {};
    };
    void SetSettings(const Settings& settings); // allocates when there is a shape

    // Returns the level one sample on. Both levels are above 0; `factor` is the part of the distance that would remain
    // without a shape.
    double Move(double level, double target, double factor);

private:
    bool isLogarithmic = false;
    bool hasShape = false;
    MEnvelopeComputer shape;
};
