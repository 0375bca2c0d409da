#pragma once

#include "values/geometry/MColor.h"

class MXMLDocument;

// Whether and how one curve of the analyzer is drawn.
struct MAnalyzerGraphSettings {
    // Stores everything but isEnabled, which each kind of curve keeps in its own place in documents.
    void StoreLook(const MXMLDocument& document);

    bool isEnabled = false;
    bool isFilled = false;
    bool showsPeaks = false;
    bool showsColorValues = false; // a strip coloured by level
    bool fillsWithColorValues = false; // the level colours fill the whole height
    bool overridesColor = true; // use `color` instead of the style's colour
    MColor color;
};
