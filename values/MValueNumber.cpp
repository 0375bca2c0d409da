#include "values/MValueNumber.h"

#include "core/text/MFormat.h"
#include "io/xml/MXMLElement.h"
#include "values/descriptions/TextCallbacks.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <limits>

namespace {

template <typename T>
constexpr bool isWhole = std::integral<T>;

// Reads a number as documents and descriptions hold it.
template <typename T>
T Read(const MString& text)
{
    if constexpr (isWhole<T>)
        return static_cast<T>(text.ToInteger());
    else
        return static_cast<T>(text.ToDouble());
}

template <typename T>
void ReadAttribute(const MXMLElement& element, const char* name, T& target)
{
    if (const MString* found = element.FindAttribute(name))
        target = Read<T>(*found);
}

bool ShowsHexadecimal(const MString& format)
{
    char16_t character = 0;
    FormatPlace place;
    for (FormatPattern pattern(format); !pattern.AtEnd();)
        if (pattern.Next(character, place))
            return place.hexadecimal;
    return false;
}

// Converts to the type that numbers are computed in. A description may give a value all the range of 64 bits, and what
// lies beyond it counts as its end.
template <typename Wide>
Wide Saturate(double number)
{
    if (isWhole<Wide> && !(std::abs(number) < 0x1p63))
        return number > 0 ? std::numeric_limits<Wide>::max() : std::numeric_limits<Wide>::lowest();
    return static_cast<Wide>(number);
}

template <typename Wide>
Wide AddSaturated(Wide value, double distance)
{
    const double sum = static_cast<double>(value) + distance;
    // A double can't hold every large whole number, so the exact sum is taken wherever it can't overflow.
    const bool isSafe = std::max(std::abs(sum), std::abs(distance)) < 0x1.fffp62;
    return isSafe ? value + static_cast<Wide>(distance) : Saturate<Wide>(sum);
}

} // namespace

template <typename T>
MValueNumber<T>::MValueNumber(MValueStorage<T> storage, T minimum, T maximum, const MValueTextHandler* textHandler)
    : minimum(minimum)
    , maximum(maximum)
    , textHandler(textHandler)
    , storage(storage)
{
    Validate();
    defaultValue = GetValue();
    const T thousandth = static_cast<T>((static_cast<double>(maximum) - minimum) * 0.001);
    step = thousandth > 0 ? thousandth : 1;
    maximalIncrement = 10 * step;
}

template <typename T>
bool MValueNumber<T>::SetValue(Wide value)
{
    if constexpr (!isWhole<T>)
        if (std::isnan(value))
            return false;
    const T old = GetValue();
    const T corrected = static_cast<T>(Correct(value));
    if (corrected == old)
        return false;
    storage.Set(corrected);
    return true;
}

template <typename T>
typename MValueNumber<T>::Wide MValueNumber<T>::Correct(Wide value) const
{
    return std::max<Wide>(minimum, std::min<Wide>(value, maximum));
}

template <typename T>
typename MValueNumber<T>::Wide MValueNumber<T>::ValueAt(double position) const
{
    const double delta = (static_cast<double>(maximum) - minimum) * position;
    return AddSaturated<Wide>(minimum, isWhole<T> ? delta + 0.5 : delta);
}

template <typename T>
MString MValueNumber<T>::TextOf(Wide value) const
{
    if (textHandler)
        return textHandler->GetText(static_cast<double>(value));
    MFormat text(format);
    if constexpr (isWhole<T>)
        text.AddInteger(value);
    else
        text.AddDouble(value);
    return text.GetText();
}

template <typename T>
bool MValueNumber<T>::SetText(const MString& text)
{
    MString typed = textHandler ? text : WithoutPrefix(text);
    typed.TrimLeft();
    if (IsHexadecimal()) {
        int used = 0;
        const std::int64_t number = typed.ToInteger(16, &used);
        return used > 0 && typed[used - 1] != u'-' && SetValue(static_cast<Wide>(number));
    }

    const std::optional<double> number = textHandler ? textHandler->Parse(typed) : ParseNumber(typed);
    if (!number)
        return false;
    // A whole number may have more digits than the double has kept.
    const std::int64_t exact = typed.ToInteger();
    return SetValue(static_cast<double>(exact) == *number ? static_cast<Wide>(exact) : Saturate<Wide>(*number));
}

template <typename T>
bool MValueNumber<T>::IsHexadecimal() const
{
    return isWhole<T> && !textHandler && ShowsHexadecimal(format);
}

// Text that the format puts before the number may be typed or left out.
template <typename T>
MString MValueNumber<T>::WithoutPrefix(const MString& text) const
{
    const int prefix = std::max(0, format.Find(u'{'));
    return MString::CompareNoCase(text, format, prefix) == 0 ? text.Mid(prefix) : text;
}

template <typename T>
void MValueNumber<T>::Validate()
{
    const T value = GetValue();
    const bool isNumber = value == value;
    SetValue(isNumber ? value : minimum);
}

template <typename T>
const MCharFilter& MValueNumber<T>::GetCharFilter() const
{
    // Units and names such as "kHz", "left" and "C#5" may be typed too.
    if (textHandler)
        return MCharFilter::AllFilter;
    if (IsHexadecimal())
        return MCharFilter::IntegerHexaFilter;
    return isWhole<T> ? MCharFilter::IntegerFilter : MCharFilter::FloatFilter;
}

template <typename T>
double MValueNumber<T>::GetNormalized() const
{
    const double range = static_cast<double>(maximum) - minimum;
    return range == 0 ? 0 : std::clamp((static_cast<double>(GetValue()) - minimum) / range, 0.0, 1.0);
}

template <typename T>
bool MValueNumber<T>::Step(int count)
{
    // Controls send several counts for each pixel; a whole number moves by one for every four of them, and by at least
    // one.
    if constexpr (isWhole<T>)
        count = count > 0 ? std::max(count / 4, 1) : std::min(count / 4, count ? -1 : 0);
    return SetValue(AddSaturated<Wide>(GetValue(), static_cast<double>(step) * count));
}

template <typename T>
bool MValueNumber<T>::Increment(int count, int acceleration)
{
    const double unit
        = std::min(std::ldexp(static_cast<double>(step), acceleration), static_cast<double>(maximalIncrement));
    return SetValue(AddSaturated<Wide>(GetValue(), unit * count));
}

template <typename T>
int MValueNumber<T>::GetItemCount() const
{
    const double count = static_cast<double>(maximum) - minimum + 1;
    return isWhole<T> ? static_cast<int>(std::clamp<double>(count, 1, INT_MAX)) : 0;
}

template <typename T>
void MValueNumber<T>::SetSteps(double newStep, double newMaximalIncrement)
{
    const double hundredth = (static_cast<double>(maximum) - minimum) * 0.01;
    step = static_cast<T>(std::min(newStep, hundredth));
    maximalIncrement = static_cast<T>(newStep > hundredth ? hundredth * 10 : newMaximalIncrement);
}

template <typename T>
void MValueNumber<T>::Save(MXMLElement& element) const
{
    if constexpr (isWhole<T>)
        element.SetInt64Attribute(id, GetValue());
    else if constexpr (std::same_as<T, float>)
        element.SetAttribute(id, MString::FromFloat64(GetValue(), 6));
    else
        element.SetDoubleAttribute(id, GetValue());
}

template <typename T>
void MValueNumber<T>::Load(const MXMLElement& element)
{
    const MString* stored = element.FindAttribute(id);
    if (stored == nullptr)
        ResetToDefault();
    else if (ParseNumber(*stored))
        SetValue(Read<Wide>(*stored));
}

template <typename T>
void MValueNumber<T>::LoadDefinition(const MXMLElement& element)
{
    MValue::LoadDefinition(element);
    ReadAttribute(element, "min", minimum);
    ReadAttribute(element, "max", maximum);

    // The attributes "value" and "default" stand in for each other when one is missing.
    T value = GetValue();
    ReadAttribute(element, "value", value);
    if (element.HasAttribute("value"))
        defaultValue = value;
    ReadAttribute(element, "default", defaultValue);
    if (element.HasAttribute("default") && !element.HasAttribute("value"))
        value = defaultValue;
    SetValue(value);

    ReadAttribute(element, "inc", step);
    maximalIncrement = std::max(maximalIncrement, step);
    ReadAttribute(element, "maxinc", maximalIncrement);
    format = element.GetAttribute("format", format);
}

template class MValueNumber<double>;
template class MValueNumber<float>;
template class MValueNumber<int>;
template class MValueNumber<short>;
template class MValueNumber<long long>;
