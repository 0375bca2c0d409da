#pragma once

#include "core/text/FormatPattern.h"

#include <array>

// What MFormat::Scan found, read in the order of the places' numbers into the caller's variables.
// Variables beyond what was found stay as they are, and so do all that follow a place without a number.
class MFormatScanResult {
public:
    MFormatScanResult(const MString& pattern, const MString& input);

    MFormatScanResult& NextInt(std::int32_t& target) { return NextInteger(target); }
    MFormatScanResult& NextShort(std::int16_t& target) { return NextInteger(target); }
    MFormatScanResult& NextByte(std::uint8_t& target) { return NextInteger(target); }
    MFormatScanResult& NextFloat(float& target);
    MFormatScanResult& NextDouble(double& target);
    MFormatScanResult& NextString(MString& target);

    // How many places matched; reading a number from one that holds none leaves only those before it.
    int Count() const { return found; }

private:
    struct Entry {
        MString text;
        bool hexadecimal = false;
    };

    template <typename Integer>
    MFormatScanResult& NextInteger(Integer& target)
    {
        if (next < found)
            target = static_cast<Integer>(ReadInteger());
        return *this;
    }
    std::int64_t ReadInteger();

    std::array<Entry, FormatPlace::maximalCount> entries;
    int found = 0;
    int next = 0;
};
