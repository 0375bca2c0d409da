#pragma once

#include "dsp/MEnvelope.h"
#include "values/descriptions/MSettingOf.h"

#include <array>

// How the level of a note rises and falls: plain data, which MADSRComputer makes a curve of.
struct MADSR {
    // The first ten fields, in their order.
    static const std::array<MSettingOf<MADSR>, 10> settings;

    MADSR();
    void Store(const MXMLDocument& document);
    // A short attack and any release. The delay stays.
    void Randomize();

    double delay = 0, attack = 0.01, hold = 0, decay = 0.1, release = 0.1; // in units of timeScale
    double sustain = 1;
    double smoothing = 0;
    double attackShape = 0, decayShape = 0, releaseShape = 0; // curvatures
    double timeScale = 1; // the owner's
    double reserved = 0.5; // hosts know it; it does nothing and isn't stored

    // In place of all but the attack time and the release time, over which the two curves are stretched.
    bool usesCustomShape = false;
    MEnvelope attackEnvelope, releaseEnvelope;

    bool operator==(const MADSR&) const = default;
};
