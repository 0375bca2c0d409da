#pragma once

#include "gui/text/MContentData.h"
#include "presets/MPreset.h"

class MXMLDocument;

// How lists and menus show the presets of a kind: as pictures of their contents, or without `paint` by their names.
// Both functions get the preset as a document that loads.
struct MPresetPreview {
    MSize size = {}; // at 100 %
    std::function<void(MDrawer& drawer, const MRect& area, const MXMLDocument& preset)> paint = {};
    // An optional filter; without it all presets are shown.
    std::function<bool(const MXMLDocument& preset)> isShown = {};

    // The content of a preset's row; nothing for one that isShown rejects. A picture is painted only when it comes into
    // view, and that of a damaged preset stays empty.
    std::optional<MContentData> MakePresetContent(const MPreset& preset) const;
};
