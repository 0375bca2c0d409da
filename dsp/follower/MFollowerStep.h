#pragma once

#include "dsp/MEnvelopeComputer.h"

#include <optional>

// How a followed level moves towards a new one, in one direction: the attack, or the release.
class MFollowerStep {
public:
    // A shape that changes nothing: 1 for every distance from 0 to 4.
    static MEnvelope CreateFlatShape();

    struct Settings {
        double time; // seconds
        bool isLogarithmic; // it moves by equal decibels, not in a straight proportion
        // Over the distance to the new level: the step is multiplied by its square.
        std::optional<MEnvelope> shape = {};
    };
    void SetSettings(const Settings& settings); // a shape takes memory

    // Both levels are above 0. `factor` is the part of the distance that remains without a shape.
    double Move(double level, double target, double factor);

private:
    bool isLogarithmic = false;
    bool hasShape = false;
    MEnvelopeComputer shape;
};
