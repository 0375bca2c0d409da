#include "core/text/MFormat.h"

#include <algorithm>
#include <span>

MFormat::MFormat(const MString& pattern)
{
    text.Reserve(pattern.Length() + 16);
    char16_t character = 0;
    FormatPlace place;
    for (FormatPattern reader(pattern); !reader.AtEnd();) {
        if (!reader.Next(character, place)) {
            text += character;
            continue;
        }
        if (place.number < 0 || place.number >= FormatPlace::maximalCount)
            continue;
        count = std::max(count, place.number + 1);
        Slot& slot = slots[place.number];
        slot.position = -1;
        const auto before = std::count_if(slots.begin(), slots.begin() + count,
            [this](const Slot& other) { return other.position == text.Length(); });
        slot = { place, text.Length(), static_cast<std::int16_t>(before) };
    }
}

MFormat& MFormat::AddInteger(std::int64_t value)
{
    const FormatPlace& place = NextPlace();
    return Insert(MString::FromInt64(value, place.hexadecimal ? 16 : 10, place.width, place.fill), value > 0);
}

MFormat& MFormat::AddUnsigned(std::uint64_t value)
{
    const FormatPlace& place = NextPlace();
    return Insert(MString::FromUInt64(value, place.hexadecimal ? 16 : 10, place.width, place.fill), value > 0);
}

MFormat& MFormat::AddDouble(double value)
{
    return Insert(MString::FromFloat64(value, NextPlace().precision), value > 1e-20);
}

MFormat& MFormat::AddString(const MString& argument)
{
    return Insert(argument);
}

const FormatPlace& MFormat::NextPlace() const
{
    return slots[std::min(next, FormatPlace::maximalCount - 1)].place;
}

MFormat& MFormat::Insert(const MString& argument, bool plus)
{
    // An argument without a place in the pattern leaves no trace.
    if (next >= count)
        return *this;
    const Slot& slot = slots[next++];
    if (slot.position < 0)
        return *this;

    plus = plus && slot.place.sign;
    text.Insert(slot.position, argument);
    if (plus)
        text.Insert(slot.position, "+");
    for (Slot& later : std::span(slots).subspan(next, count - next))
        if (later.position > slot.position || (later.position == slot.position && later.order > slot.order))
            later.position += argument.Length() + plus;
    return *this;
}
