#pragma once

#include "values/descriptions/MEnumNames.h"
#include "values/descriptions/MRange.h"
#include "values/descriptions/MValueTextHandler.h"

#include <optional>

class MXMLDocument;

// The one description of a setting: documents, hosts, controls and help all ask it, and nobody repeats what it says.
// It is a constant and holds no value. The value is a field of a record (MSettingOf), or lives in an MPluginParameter
// that was made from the description. Whatever its kind, it is handled as a number here: a switch is 0 or 1, an
// enumeration the number of its item.
struct MSetting {
    enum class Kind { Real, Integer, Enumeration, Switch };
    enum class Written { UnlessDefault, Always };

    const char* storedName = nullptr; // of the attribute; never changes
    const char* label = nullptr; // beside its control
    const char* hostName = nullptr; // null: hosts don't know it. Documents refer to parameters by it.

    Kind kind = Kind::Real;
    MRange range = {}; // an enumeration has that of its items
    double defaultValue = 0;
    const MEnumNames& (*items)() = nullptr; // of an enumeration

    // Shows and reads the value. Without one, the format shows a number.
    const MValueTextHandler* text = nullptr;
    const char* format = "{0}";
    // What documents hold instead of the plain number or the item's name.
    const MValueTextHandler* storedText = nullptr;

    Written written = Written::UnlessDefault;
    // What a document without the attribute means, if that is something else than the default or, for a setting that
    // is always written, than "as it is".
    std::optional<double> missing = {};

    const char* help = ""; // styled text

    // Each gives a possible value or position, whatever it is given.
    double Clamp(double value) const;
    double ValueAt(double position) const { return Clamp(GetRange().ValueAt(position)); }
    double PositionOf(double value) const { return GetRange().PositionOf(value); }
    MRange GetRange() const;
    bool IsChoice() const { return kind == Kind::Enumeration || kind == Kind::Switch; }

    MString GetText(double value) const;
    // Understands what GetText shows. Nothing when the text names no value.
    std::optional<double> Parse(const MString& typed) const;

    // Saves the value and gives nothing, or gives the one that it has loaded, which is in its range.
    std::optional<double> StoreValue(const MXMLDocument& document, double value) const;
};
