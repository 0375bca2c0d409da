#pragma once

#include "dsp/MEnvelope.h"
#include "values/descriptions/MSettingOf.h"

#include <array>

// The settings of an ADSR envelope, as plain data. MADSRComputer turns them into a curve.
struct MADSR {
    // The descriptions of the first ten fields, in their order.
    static const std::array<MSettingOf<MADSR>, 10> settings;

    MADSR();
    void Store(const MXMLDocument& document);
    // Draws a short attack and any release at random. The delay stays.
    void Randomize();

    double delay = 0, attack = 0.01, hold = 0, decay = 0.1, release = 0.1; // in units of timeScale
    double sustain = 1;
    double smoothing = 0;
    double attackShape = 0, decayShape = 0, releaseShape = 0; // curvatures
    double timeScale = 1; // set by the owner
    double reserved = 0.5; // a parameter for hosts that has no effect and isn't stored

    // With a custom shape, the two curves below replace all settings but the attack and release times, over which they
    // are stretched.
    bool usesCustomShape = false;
    MEnvelope attackEnvelope, releaseEnvelope;

    bool operator==(const MADSR&) const = default;
};
