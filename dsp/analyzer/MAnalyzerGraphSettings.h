#pragma once

#include "values/geometry/MColor.h"

class MXMLDocument;

// Whether and how one curve of the analyzer is drawn.
struct MAnalyzerGraphSettings {
    // All but isEnabled, for which each kind of curve has its own place in documents.
    void StoreLook(const MXMLDocument& document);

    bool isEnabled = false;
    bool isFilled = false;
    bool showsPeaks = false;
    bool showsColorValues = false; // a strip coloured by level
    bool fillsWithColorValues = false; // the same over the whole height
    bool overridesColor = true; // else the style chooses
    MColor color;
};
