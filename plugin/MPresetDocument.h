#pragma once

#include "io/xml/MXMLElement.h"

#include <optional>
#include <vector>

// The presets at the top of a plugin's library, as a plain list: those of its file, or else of the resource "mpresets".
// It is read when it is first asked, so that a large library doesn't slow down every new instance. For one thread at a
// time, while the module is there.
class MPresetDocument {
public:
    // Counts if a file exists there when the presets are next asked for.
    void SetPath(MString newPath);

    // The root's children that are named "preset". Raises when the file is damaged; a damaged resource has no presets.
    std::vector<const MXMLElement*> GetPresets();

private:
    MXMLElement Read() const;

    MString path;
    std::optional<MXMLElement> document;
};
