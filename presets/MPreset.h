#pragma once

#include "io/xml/MXMLElement.h"

#include <memory>

class MPresetFolder;

// A preset as it was when its library was read. It is cheap to copy, and stays valid and the same whatever happens to
// the file, so lists and menus may keep it.
class MPreset {
public:
    // The pointer shares the whole document.
    explicit MPreset(std::shared_ptr<const MXMLElement> element)
        : element(std::move(element))
    {
    }

    bool HasName() const;
    MString GetName() const; // as lists show it
    MXMLElement GetContents() const; // plain; raises when they are damaged
    MPresetFolder GetFolder() const;
    int GetPosition() const; // among all presets of the library

    // This preset in a later version of the library; null when it has gone. One that was replaced meanwhile is another
    // one, or else counts while no other in its folder has its name.
    enum class Replaced { IsAnother, Counts };
    MXMLElement* FindIn(const MXMLElement& root, Replaced replaced) const;

    const MXMLElement& GetElement() const { return *element; }
    bool operator==(const MPreset&) const = default;

private:
    std::shared_ptr<const MXMLElement> element;
};
