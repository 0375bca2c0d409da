#pragma once

#include "core/text/FormatPattern.h"
#include "core/text/MFormatScanResult.h"
#include "core/text/MString.h"

#include <array>
#include <concepts>

// Builds a text from a pattern with numbered places. Callers use Format, below: Format("{0;.2} dB", level).
//
// A place is "{number options}". The arguments are added in the order of their numbers, wherever these stand in the
// pattern. The options are ' ' or '0' and a width (fill an integer), '.' and a precision (see MString::FromFloat64;
// 4 without it), '+' (a sign before positive numbers) and 'x' (hexadecimal); every other character separates them.
// "{{" stands for "{", "}}" for "}".
class MFormat {
public:
    explicit MFormat(const MString& pattern);

    MFormat& AddInteger(std::int64_t value);
    MFormat& AddUnsigned(std::uint64_t value);
    MFormat& AddDouble(double value);
    MFormat& AddString(const MString& argument);

    MFormat& Add(std::signed_integral auto value) { return AddInteger(value); }
    MFormat& Add(std::unsigned_integral auto value) { return AddUnsigned(value); }
    MFormat& Add(std::floating_point auto value) { return AddDouble(value); }
    MFormat& Add(const MString& argument) { return AddString(argument); }

    const MString& GetText() const { return text; }

    // The reverse of formatting: extracts the text at each placeholder from the input, as far as it matches the
    // pattern.
    static MFormatScanResult Scan(const MString& pattern, const MString& input);

private:
    struct Slot {
        FormatPlace place;
        int position = -1; // in the text; -1 when the pattern has no such place
        std::int16_t order = 0; // how many other places stand before it at the same position
    };

    const FormatPlace& NextPlace() const;
    MFormat& Insert(const MString& argument, bool plus = false);

    MString text;
    std::array<Slot, FormatPlace::maximalCount> slots;
    int count = 0;
    int next = 0;
};

template <typename... Arguments>
MString Format(const MString& pattern, const Arguments&... arguments)
{
    MFormat format(pattern);
    (format.Add(arguments), ...);
    return format.GetText();
}
