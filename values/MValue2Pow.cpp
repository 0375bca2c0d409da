#include "values/MValue2Pow.h"

#include "values/descriptions/TextCallbacks.h"

#include <algorithm>
#include <cmath>

MString MValue2Pow::TextOf(long long exponent) const
{
    const long long power = 1LL << std::clamp(exponent, 0LL, 62LL);
    return format.IsEmpty() && !textHandler ? MString::FromInt64(power) : MValueNumber::TextOf(power);
}

bool MValue2Pow::SetText(const MString& text)
{
    // The largest power that is not above the number.
    const std::optional<double> number = ParseNumber(text);
    return number && SetValue(*number < 2 ? 0 : std::ilogb(*number));
}
