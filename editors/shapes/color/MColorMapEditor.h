#pragma once

#include "editors/shapes/color/MValueToColor.h"
#include "gui/window/MControl.h"
#include "values/MLive.h"

class MPresetUI;

// A button for each colour of a map, over the gradient that they give. It posts onNotify when the user has changed one
// or loaded a preset.
//
//     panel.AddClient<MColorMapEditor>("Colors",
//     settings.Part(&MAnalyzerSettings::sonogramColors)).CreatePresetBar(panel);
class MColorMapEditor : public MControl {
public:
    MColorMapEditor(MControl* parent, MString name, MLive<MValueToColor> colors);

    // Adds a preset bar with a menu to the caption of the surrounding panel.
    MPresetUI& CreatePresetBar(MControl& panel);

    MSize GetContentSize() override { return { ScaleX(96), ScaleY(24) }; }
    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

protected:
    void Paint(MDrawer& drawer) override;

private:
    const MLive<MValueToColor> colors;
};
