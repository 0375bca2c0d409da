#pragma once

#include "presets/MPreset.h"

#include <optional>
#include <vector>

// A folder as it was when its library was read; the root is the library itself. Like MPreset, it may be kept.
class MPresetFolder {
public:
    // The pointer keeps the whole document alive.
    explicit MPresetFolder(std::shared_ptr<const MXMLElement> element)
        : element(std::move(element))
    {
    }

    MString GetName() const;
    std::optional<MPresetFolder> GetParent() const;
    MPresetFolder GetRoot() const;
    std::vector<MPresetFolder> GetFolders() const;
    std::vector<MPreset> GetPresets() const;
    // The folder's own presets, then recursively those of its subfolders. For the root, this is the order of the
    // positions.
    std::vector<MPreset> CollectPresets() const;

    // This folder in a later version of the library; null when it has gone, has another name or can't be told from
    // another folder.
    MXMLElement* FindIn(const MXMLElement& root) const;

    // A pointer to another element of the same document, which keeps the document alive.
    std::shared_ptr<const MXMLElement> Share(const MXMLElement& other) const { return { element, &other }; }
    const MXMLElement& GetElement() const { return *element; }
    bool operator==(const MPresetFolder&) const = default;

private:
    std::shared_ptr<const MXMLElement> element;
};
