#pragma once

#include "core/MList.h"

// A list of texts. The sorted operations order without regard to ASCII case and accents.
class MStringList : public MList<MString> {
public:
    using MList::MList;

    // Inserts before the first text that is not less; returns the index.
    int AddSorted(MString text);
    // The index of an equal text in a sorted list, or -1.
    int BinarySearch(const MString& text) const;
    void Sort();
    MString GetFirstOrEmpty() const;
    MString Join(const MString& separator) const;
};
