#pragma once

#include "io/xml/MXMLElement.h"

#include <memory>

class MPresetFolder;

// A preset as it was when its library was read. It is cheap to copy, and stays valid and the same whatever happens to
// the file, so lists and menus may keep it.
class MPreset {
public:
    // The pointer keeps the whole document alive.
    explicit MPreset(std::shared_ptr<const MXMLElement> element)
        : element(std::move(element))
    {
    }

    bool HasName() const;
    MString GetName() const; // as lists show it
    MXMLElement GetContents() const; // decompressed; raises when the contents are damaged
    MPresetFolder GetFolder() const;
    int GetPosition() const; // among all presets of the library

    // FindIn finds this preset in a later version of the library; null when it is gone. With Replaced::Counts, a preset
    // whose contents were replaced is still found, provided that its name is unique in its folder.
    enum class Replaced { IsAnother, Counts };
    MXMLElement* FindIn(const MXMLElement& root, Replaced replaced) const;

    const MXMLElement& GetElement() const { return *element; }
    bool operator==(const MPreset&) const = default;

private:
    std::shared_ptr<const MXMLElement> element;
};
