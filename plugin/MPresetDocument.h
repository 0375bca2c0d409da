#pragma once

#include "io/xml/MXMLElement.h"

#include <optional>
#include <vector>

// The top-level presets of a plugin's library as a plain list, from the library's file or else from the resource
// "mpresets". They are read on first use, so that a large library doesn't slow down every new instance. Use it from one
// thread at a time, while the module exists.
class MPresetDocument {
public:
    // Sets the library's path. The next GetPresets reads that file if it exists.
    void SetPath(MString newPath);

    // The root's children that are named "preset". Raises when the file is damaged; a damaged resource has no presets.
    std::vector<const MXMLElement*> GetPresets();

private:
    MXMLElement Read() const;

    MString path;
    std::optional<MXMLElement> document;
};
