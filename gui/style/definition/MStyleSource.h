#pragma once

#include "gui/raster/MBitmap.h"
#include "gui/style/definition/MStyleScale.h"
#include "io/MResourceTable.h"

#include <array>

using MMainColors = std::array<MColor, 4>;
// The colours that tint pictures: the four main ones, and three that the user can't change.
using MTintColors = std::array<MColor, 7>;

// A style's resources while they are read, with what the user has set for all of them.
class MStyleSource {
public:
    explicit MStyleSource(const MResourceTable& resources);

    static MString GetTintColorName(int index); // "maincolor0" to "maincolor3", "fixedcolor0" to "fixedcolor2"

    const MResourceTable& GetResources() const { return resources; }
    const MXMLElement& GetRoot() const { return resources.GetIndex(); }
    const MTintColors& GetTintColors() const { return tintColors; }
    const MStyleScale& GetScale() const { return scale; }

    // These load a picture scaled by its rule in MStyleScale. A name that the resources lack gives one transparent
    // pixel.
    MBitmap LoadIcon(const MString& id) const;
    MBitmap LoadPicture(const MString& id) const;
    MBitmap LoadFrame(const MString& id) const;

    // Reads a measure in pixels that scales along with the pictures.
    int ReadMeasure(const MXMLElement& element, const MString& name, int absent = 0) const;

private:
    MBitmap Load(const MString& id, double zoomX, double zoomY) const;

    const MResourceTable& resources;
    MTintColors tintColors;
    MStyleScale scale;
};
