#pragma once

#include "dsp/FilterSlope.h"
#include "engine/BandListening.h"
#include "engine/BandPoint.h"
#include "engine/EqualizerSettings.h"
#include "engine/FrequencyAreas.h"
#include "values/descriptions/MSettingOf.h"

// The equalizer as data: what the user has set beside the effect's parameters.
struct MEqualizerBase {
    static constexpr int bandCount = EqualizerSettings::bandCount;

    static const MSettingOf<MEqualizerBase> highPassSetting, lowPassSetting, autoListenSetting;

    MEqualizerBase();

    // Resets the bands to five flat peaks spread over the spectrum; only the middle one is on.
    void ResetBands();
    // Moves every band at random by up to 3 decades, 24 dB and the whole range of widths, times `amount`. From 0.5 on
    // it also draws new types, and which bands are on.
    void RandomizeBands(double amount);
    // Bands that a loaded document lacks are switched off.
    void Store(const MXMLDocument& document);

    std::array<BandPoint, bandCount> bands;
    FrequencyAreas areas;

    // The slopes of the global high-pass and low-pass, whose frequencies are parameters of the effect.
    MAudioFilters::HighPassType highPassType{};
    MAudioFilters::LowPassType lowPassType{};

    bool autoListens{}; // a band that is moved is heard alone
    BandListening listening;
};
