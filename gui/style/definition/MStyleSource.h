#pragma once

#include "gui/raster/MBitmap.h"
#include "gui/style/definition/MStyleScale.h"
#include "io/MResourceTable.h"

#include <array>

using MMainColors = std::array<MColor, 4>;

// A style's resources while they are read, with what the user has set for all of them.
class MStyleSource {
public:
    explicit MStyleSource(const MResourceTable& resources);

    static MString GetMainColorName(int index);

    const MResourceTable& GetResources() const { return resources; }
    const MXMLElement& GetRoot() const { return resources.GetIndex(); }
    const MMainColors& GetMainColors() const { return mainColors; }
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
    MMainColors mainColors;
    MStyleScale scale;
};
