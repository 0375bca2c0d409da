#pragma once

#include "gui/text/MContentData.h"
#include "presets/MPreset.h"

class MXMLDocument;

// How lists and menus show the presets of a kind: as pictures of their contents, or without `paint` by their names.
// Both functions get the preset as a document that loads.
struct MPresetPreview {
    MSize size = {}; // at 100 %
    std::function<void(MDrawer& drawer, const MRect& area, const MXMLDocument& preset)> paint = {};
    std::function<bool(const MXMLDocument& preset)> isShown = {}; // without it all are

    // Nothing for a preset that is left out. A picture is painted only when it comes into view, and that of a damaged
    // preset stays empty.
    std::optional<MContentData> MakePresetContent(const MPreset& preset) const;
};
