#include "io/MHexaStream.h"

#include "core/Hexadecimal.h"

#include <algorithm>

void MHexaStream::Write(const void* bytes, int count)
{
    constexpr int most = 4096;
    std::string digits;
    for (auto next = static_cast<const unsigned char*>(bytes); count > 0; next += most, count -= most) {
        digits.clear();
        AppendHexadecimal(digits, std::span(next, std::min(count, most)));
        target.Write(digits.data(), static_cast<int>(digits.size()));
    }
}

int MHexaStream::Read(void* destination, int count)
{
    auto next = static_cast<unsigned char*>(destination);
    char digits[1024];
    int total = 0;
    while (total < count) {
        const int wanted = std::min<int>(count - total, sizeof(digits) / 2);
        const int delivered = target.Read(digits, 2 * wanted) / 2;
        for (int i = 0; i < delivered; ++i)
            *next++ = static_cast<unsigned char>(HexDigitValue(static_cast<unsigned char>(digits[2 * i])) << 4
                | HexDigitValue(static_cast<unsigned char>(digits[2 * i + 1])));
        total += delivered;
        if (delivered < wanted)
            break;
    }
    return total;
}
