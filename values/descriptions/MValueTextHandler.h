#pragma once

#include "core/text/MString.h"

#include <optional>

// Shows a stored number in the unit that users know, and turns what they type back into the stored number.
// Both directions only compute: hosts ask for texts and for the meaning of texts while sound runs, and nothing that
// they ask may change a setting.
class MValueTextHandler {
public:
    virtual MString GetText(double value) const = 0;
    // Returns the stored number for a typed text; nothing when the text names no possible value.
    virtual std::optional<double> Parse(const MString& text) const = 0;

protected:
    ~MValueTextHandler() = default;
};
