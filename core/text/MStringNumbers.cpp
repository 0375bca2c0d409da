#include "core/text/Characters.h"
#include "core/text/MString.h"

#include <algorithm>
#include <charconv>
#include <limits>

namespace {

constexpr int maximalWidth = 62;

// The width counts digits and fill characters, not the sign that stands before them.
MString WriteInteger(std::uint64_t magnitude, bool negative, int radix, int width, char fill)
{
    char text[maximalWidth + 4]; // 64 digits at most, in radix 2
    char* const end = std::end(text);
    char* start = end;
    do {
        *--start = "0123456789ABCDEF"[magnitude % radix];
        magnitude /= radix;
    } while (magnitude);
    while (end - start < std::min(width, maximalWidth))
        *--start = fill;
    if (negative)
        *--start = '-';
    return MString::FromCStringCopy(std::string_view(start, end - start));
}

// Whether a number that no double can hold is too close to 0, not too large.
bool IsTiny(std::string_view number)
{
    const std::size_t exponent = number.find_first_of("eE");
    return exponent == std::string_view::npos ? number[0] == '0' || number[0] == '.' : number[exponent + 1] == '-';
}

double ReadDouble(std::string_view text, double withoutNumber)
{
    const std::size_t start = text.find_first_not_of(" \t\n\v\f\r");
    if (start == std::string_view::npos)
        return withoutNumber;
    text.remove_prefix(start);
    const bool negative = text[0] == '-';
    if (negative || text[0] == '+')
        text.remove_prefix(1);
    // from_chars would also take a second sign, "inf" and "nan".
    if (text.empty() || !(text[0] == '.' || IsDigit(text[0])))
        return withoutNumber;

    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error == std::errc::invalid_argument)
        return withoutNumber;
    if (error == std::errc::result_out_of_range)
        value = IsTiny(text.substr(0, end - text.data())) ? 0 : std::numeric_limits<double>::max();
    return negative ? -value : value;
}

} // namespace

MString MString::FromInt64(std::int64_t value, int radix, int width, char fill)
{
    const auto bits = static_cast<std::uint64_t>(value);
    return WriteInteger(value < 0 ? 0 - bits : bits, value < 0, radix, width, fill);
}

MString MString::FromUInt64(std::uint64_t value, int radix, int width, char fill)
{
    return WriteInteger(value, false, radix, width, fill);
}

MString MString::FromFloat64(double value, int precision)
{
    char text[512]; // the largest double has 309 digits before the point
    precision = std::clamp(precision, 0, 99);
    const auto format = precision < 10 ? std::chars_format::fixed : std::chars_format::general;
    const auto result = std::to_chars(std::begin(text), std::end(text), value, format, precision);
    return FromCStringCopy(std::string_view(text, result.ptr - text));
}

std::int64_t MString::ToInteger(int radix, int* used) const
{
    const bool negative = length > 0 && (*this)[0] == u'-';
    int at = negative ? 1 : 0;
    // Too many digits wrap around.
    std::uint64_t value = 0;
    for (int digit; at < length && (digit = GetDigitValue((*this)[at])) < radix; ++at)
        value = value * radix + digit;
    if (used)
        *used = at;
    return static_cast<std::int64_t>(negative ? 0 - value : value);
}

double MString::ToDouble(double withoutNumber) const
{
    if (IsLiteral())
        return ReadDouble({ Narrow(), static_cast<std::size_t>(length) }, withoutNumber);
    // Only ASCII characters belong to numbers; any other one ends them.
    std::string narrow(length, ' ');
    std::transform(
        Wide(), Wide() + length, narrow.begin(), [](char16_t c) { return c < 128 ? static_cast<char>(c) : '?'; });
    return ReadDouble(narrow, withoutNumber);
}
