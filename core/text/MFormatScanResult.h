#pragma once

#include "core/text/FormatPattern.h"

#include <array>

// The result of MFormat::Scan. Each Next... call stores the next placeholder's text, by placeholder number, in a
// variable. The variable stays unchanged when nothing is left, and from the first text on that should be a number and
// isn't.
class MFormatScanResult {
public:
    MFormatScanResult(const MString& pattern, const MString& input);

    MFormatScanResult& NextInt64(std::int64_t& target) { return NextInteger(target); }
    MFormatScanResult& NextInt(std::int32_t& target) { return NextInteger(target); }
    MFormatScanResult& NextShort(std::int16_t& target) { return NextInteger(target); }
    MFormatScanResult& NextByte(std::uint8_t& target) { return NextInteger(target); }
    MFormatScanResult& NextFloat(float& target);
    MFormatScanResult& NextDouble(double& target);
    MFormatScanResult& NextString(MString& target);

    // How many placeholders matched. Reading a number from one that holds none lowers the count to those before it.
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
