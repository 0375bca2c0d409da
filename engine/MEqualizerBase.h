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

    // Five flat peaks over the spectrum; only the middle one is on.
    void ResetBands();
    // Moves every band by up to 3 decades, 24 dB and the whole range of widths, times the amount. From a half on it
    // also draws new types, and which bands are on.
    void RandomizeBands(double amount);
    // What the document lacks of the bands is off afterwards.
    void Store(const MXMLDocument& document);

    std::array<BandPoint, bandCount> bands;
    FrequencyAreas areas;

    // Of the filters for the whole sound, whose frequencies are parameters.
    MAudioFilters::HighPassType highPassType{};
    MAudioFilters::LowPassType lowPassType{};

    bool autoListens{}; // a band that is moved is heard alone
    BandListening listening;
};
