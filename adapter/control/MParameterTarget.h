#pragma once

#include "io/xml/MXMLDocument.h"

// The parameter of the plugin that something moves. Documents hold its identifier, which outlasts its number.
struct MParameterTarget {
    static constexpr int none = -1; // no parameter has this number, and setting it does nothing

    bool IsNone() const { return index == none; }
    // Loading needs a look-up afterwards, as MControlSettings does it. By an empty name, documents mean the first
    // parameter if `isOn`, else none; a mark tells where that is different.
    void Store(const MXMLDocument& document, bool isOn)
    {
        document.Store("ParameterName", id);
        bool isNone = IsNone();
        document.StoreUnlessDefault("NoParameter", isNone, id.IsEmpty() && !isOn);
        if (document.IsLoading())
            index = isNone ? none : 0;
    }
    bool operator==(const MParameterTarget&) const = default;

    MString id;
    int index = none;
};
