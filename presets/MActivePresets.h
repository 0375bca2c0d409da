#pragma once

#include "io/xml/MXMLDocument.h"

// A short list of ready-made settings, played with a few multiparameters in place of the whole editor. They come with
// the product, in a file beside its library that is only ever read.
class MActivePresets {
public:
    // The user's choice among the active presets, as documents store it.
    struct Choice {
        bool isEditing = true; // the whole editor is shown, not the multiparameters of an active preset
        int current = 0; // may come from a machine with a longer list

        void Store(const MXMLDocument& document);
    };

    // A file that is missing or damaged gives an empty list.
    explicit MActivePresets(const MString& productName);

    int GetCount() const { return entries.Count(); }
    int ClampIndex(int index) const { return std::max(std::min(index, GetCount() - 1), 0); }
    MString GetName(int index) const { return entries[index].name; }
    MXMLElement GetSettings(int index) const; // raises when the settings are damaged

private:
    struct Entry {
        MString name;
        MString settings;
    };
    MList<Entry> entries;
};
