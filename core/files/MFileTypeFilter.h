#pragma once

#include "core/text/MStringList.h"

// One kind of files that a list or dialog offers: its name, and the extensions without dots; no extensions means all
// files.
struct MFileTypeFilter {
    // `extensions` is a list such as "wav;mp3".
    MFileTypeFilter(const MString& description, const MString& extensions);

    bool Accepts(const MString& fileName) const;

    MString description;
    MStringList extensions; // sorted
};

// A list without filters accepts every file.
class MFileTypeFilters : public MList<MFileTypeFilter> {
public:
    using MList::MList;

    bool Accepts(const MString& fileName) const;
    // Empty unless all files that pass have the same extension.
    MString GetOnlyExtension() const;
};
