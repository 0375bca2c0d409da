#include "io/MHexaStream.h"

#include "core/MException.h"
#include "core/text/Characters.h"
#include "core/text/Hexadecimal.h"

#include <algorithm>

namespace {

int ReadDigit(char digit)
{
    const int value = GetDigitValue(Widen(digit));
    if (value > 15)
        throw MException("Invalid character to be converted to a number.");
    return value;
}

} // namespace

void MHexaStream::Write(const void* bytes, int count)
{
    constexpr int chunkSize = 4096;
    std::string digits;
    for (auto next = static_cast<const unsigned char*>(bytes); count > 0; next += chunkSize, count -= chunkSize) {
        digits.clear();
        AppendHexadecimal(digits, std::span(next, std::min(count, chunkSize)));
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
            *next++ = static_cast<unsigned char>(ReadDigit(digits[2 * i]) << 4 | ReadDigit(digits[2 * i + 1]));
        total += delivered;
        if (delivered < wanted)
            break;
    }
    return total;
}
