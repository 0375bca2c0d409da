#pragma once

#include "core/text/MString.h"

// Which kind of settings a preset library holds. All of the maker's products on a machine share the library of a kind.
struct MPresetKind {
    MString typeName; // names the library's file
    bool hasNames = true; // otherwise presets are told apart by pictures of their contents
    bool isExchanged = false; // presets are exchanged with other users, if the user has enabled that

    static MPresetKind Plugin(const MString& product) { return { .typeName = product, .isExchanged = true }; }
    static MPresetKind Controllers(const MString& product) { return { product + "Controllers" }; }
    static MPresetKind FrequencyAreas() { return { "MEqualizerAreasEditor" }; }
    static MPresetKind Analyzer() { return { "MSpectralAnalyzer" }; }
    static MPresetKind AnalyzerPrefilter() { return { "MSpectralAnalyzerPrefilter" }; }
    static MPresetKind SignalGenerator() { return { "MSignalGenerator" }; }
    static MPresetKind StepSequence() { return { "MStepSequence" }; }
    static MPresetKind Color() { return { .typeName = "mcolor", .hasNames = false }; }
    static MPresetKind ColorMap() { return { .typeName = "MValueToColor5", .hasNames = false }; }
    static MPresetKind Envelope() { return { .typeName = "menvelope", .hasNames = false }; }
    static MPresetKind Style() { return { .typeName = "mbasestyleconfiguration", .hasNames = false }; }
};
