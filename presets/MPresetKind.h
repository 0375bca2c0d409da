#pragma once

#include "core/text/MString.h"

#include <vector>

class MXMLElement;

// Which kind of settings a preset library holds. All of the maker's products on a machine share the library of a kind.
struct MPresetKind {
    MString typeName; // names the library's file
    // Each preset of the kind has attributes or child elements whose names begin with one of these. A kind without such
    // names takes every preset.
    std::vector<MString> settingNames = {};
    bool hasNames = true; // otherwise presets are told apart by pictures of their contents
    bool isExchanged = false; // presets are exchanged with other users, if the user has enabled that
    bool mayBeEmpty = false; // older versions have stored presets that hold nothing but their name

    // False for a document that would only reset what it is loaded into.
    bool HasSettings(const MXMLElement& contents) const;
    // False for an element of a library that is damaged or has no such settings.
    bool CanLoad(const MXMLElement& preset) const;

    static MPresetKind Plugin(const MString& product) { return { product, { "parameter" }, true, true }; }
    static MPresetKind Controllers(const MString& product) { return { product + "Controllers", { "Controllers" } }; }
    static MPresetKind FrequencyAreas()
    {
        return { .typeName = "MEqualizerAreasEditor",
            .settingNames = { "Item", "RowHeight", "FromTop", "InvertRows", "MaximizeRows", "Alpha" },
            .mayBeEmpty = true };
    }
    static MPresetKind Analyzer() { return { "MSpectralAnalyzer", { "Prefiltering", "Processor" } }; }
    static MPresetKind AnalyzerPrefilter() { return { "MSpectralAnalyzerPrefilter", { "Point", "MinX" } }; }
    static MPresetKind SignalGenerator() { return { "MSignalGenerator", { "Mode", "Operations" } }; }
    static MPresetKind StepSequence() { return { "MStepSequence", { "Count" } }; }
    static MPresetKind Color() { return { "mcolor", { "value" }, false }; }
    static MPresetKind ColorMap() { return { "MValueToColor5", { "Color" }, false }; }
    static MPresetKind Envelope() { return { "menvelope", { "Point", "MinX" }, false }; }
    static MPresetKind Style() { return { "mbasestyleconfiguration", { "value" }, false }; }
};
