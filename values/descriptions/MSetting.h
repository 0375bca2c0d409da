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

    const char* storedName = nullptr; // the attribute's name in documents; never changes
    const char* label = nullptr; // shown beside the setting's control
    const char* hostName = nullptr; // the parameter's name for hosts and links; null if it is no parameter

    Kind kind = Kind::Real;
    MRange range = {}; // ignored for an enumeration, whose items give the range
    double defaultValue = 0;
    const MEnumNames& (*items)() = nullptr; // of an enumeration

    // Formats and parses the value. Without a handler, `format` shows it as a number.
    const MValueTextHandler* text = nullptr;
    const char* format = nullptr; // "{0}" if it is null
    // If set, documents hold this handler's text instead of the plain number or the item's name.
    const MValueTextHandler* storedText = nullptr;

    Written written = Written::UnlessDefault;
    // The value to load when the attribute is missing. If unset, that is the default, or the current value for a
    // setting that is always written.
    std::optional<double> missing = {};

    const char* help = ""; // styled text

    // These three give a valid value or position for any input.
    double Clamp(double value) const;
    double ValueAt(double position) const { return Clamp(GetRange().ValueAt(position)); }
    double PositionOf(double value) const { return GetRange().PositionOf(value); }
    MRange GetRange() const;
    bool IsChoice() const { return kind == Kind::Enumeration || kind == Kind::Switch; }

    MString GetText(double value) const;
    // Understands what GetText shows. Nothing when the text names no value.
    std::optional<double> Parse(const MString& typed) const;

    // When saving, writes `value` and returns nothing. When loading, returns the stored value, clamped to the range.
    std::optional<double> StoreValue(const MXMLDocument& document, double value) const;
    // The value as it is after saving and loading, for a setting that is stored as a plain number.
    double RoundAsStored(double value) const;
};
