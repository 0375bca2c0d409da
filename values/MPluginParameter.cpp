#include "values/MPluginParameter.h"

#include "core/MException.h"
#include "core/SharedRandom.h"
#include "io/MXMLElement.h"

#include <algorithm>
#include <cmath>

using Kind = MPluginParameter::Kind;
using Scale = MPluginParameter::Scale;

static double RoundHalfUp(double value)
{
    return std::floor(value + 0.5);
}

// The part of the range that belongs to a position, and back.
static double Bend(double position, Scale scale)
{
    if (scale == Scale::Linear)
        return position;
    const double square = position * position;
    return scale == Scale::Square ? square : square * square;
}

static double Unbend(double part, Scale scale)
{
    if (scale == Scale::Linear)
        return part;
    const double root = std::sqrt(part);
    return scale == Scale::Square ? root : std::sqrt(root);
}

static double PartOf(double value, double minimum, double maximum)
{
    return maximum == minimum ? 0 : std::clamp((value - minimum) / (maximum - minimum), 0.0, 1.0);
}

static double PositionOf(const MPluginParameter::RealValue& real, double value)
{
    return Unbend(PartOf(value, real.minimum, real.maximum), real.scale);
}

static double ValueAt(const MPluginParameter::RealValue& real, double position)
{
    return real.minimum + (real.maximum - real.minimum) * Bend(position, real.scale);
}

static int ValueAt(const MPluginParameter::IntegerValue& integer, double position)
{
    const double range = static_cast<double>(integer.maximum) - integer.minimum;
    return static_cast<int>(RoundHalfUp(integer.minimum + range * position));
}

static int LastItem(const MPluginParameter::EnumerationValue& enumeration)
{
    return static_cast<int>(enumeration.items.size()) - 1;
}

// Every item owns an equal part of the way, while item positions reach from 0 to 1.
static int ItemAt(const MPluginParameter::EnumerationValue& enumeration, double position)
{
    const int last = LastItem(enumeration);
    return std::max(0, std::min(last, static_cast<int>((last + 1) * position)));
}

void MPluginParameter::SetReal(double minimum, double maximum, double defaultValue, Scale scale)
{
    kind = Kind::Real;
    real = { minimum, maximum, defaultValue, scale, defaultValue, defaultValue, defaultValue };
}

void MPluginParameter::SetInteger(int minimum, int maximum, int defaultValue)
{
    kind = Kind::Integer;
    integer = { minimum, maximum, defaultValue, defaultValue, defaultValue };
}

void MPluginParameter::SetEnumeration(std::span<const char* const> items, int defaultItem)
{
    kind = Kind::Enumeration;
    enumeration = { items, defaultItem, defaultItem };
}

void MPluginParameter::SetSwitch(bool on)
{
    kind = Kind::Switch;
    toggle = { on, on };
}

double MPluginParameter::GetPosition() const
{
    switch (kind) {
    case Kind::Real:
        return PositionOf(real, real.value);
    case Kind::Integer:
        return PartOf(integer.value, integer.minimum, integer.maximum);
    case Kind::Enumeration:
        return PartOf(enumeration.value, 0, LastItem(enumeration));
    case Kind::Switch:
        return toggle.value;
    case Kind::Group:
        return group.value && *group.value;
    default:
        return 0;
    }
}

double MPluginParameter::GetDefaultPosition() const
{
    switch (kind) {
    case Kind::Real:
        return PositionOf(real, real.defaultValue);
    case Kind::Integer:
        return PartOf(integer.defaultValue, integer.minimum, integer.maximum);
    case Kind::Enumeration:
        return PartOf(enumeration.defaultValue, 0, LastItem(enumeration));
    case Kind::Switch:
        return toggle.defaultValue;
    case Kind::Group:
        return group.defaultValue;
    default:
        return 0;
    }
}

void MPluginParameter::SetPosition(double position)
{
    switch (kind) {
    case Kind::Real:
        (interpolating ? real.processingValue : real.value) = ValueAt(real, position);
        break;
    case Kind::Integer:
        (interpolating ? integer.processingValue : integer.value) = ValueAt(integer, position);
        break;
    case Kind::Enumeration:
        enumeration.value = ItemAt(enumeration, position);
        break;
    case Kind::Switch:
        toggle.value = position >= 0.5;
        break;
    case Kind::Group:
        if (group.value)
            *group.value = position >= 0.5;
        break;
    default:
        break;
    }
}

void MPluginParameter::SetInterpolating(bool on)
{
    real.processingValue = real.value;
    integer.processingValue = integer.value;
    interpolating = on;
}

void MPluginParameter::Randomize(double amount, bool force)
{
    if (!randomizable && !force)
        return;

    constexpr double rounding = 1e-50;
    const bool full = std::abs(amount - 1) < rounding;
    // Moves a whole number by up to `amount` of its range to both sides.
    const auto move = [&](int value, double range) {
        const double way = range * amount;
        return value + static_cast<int>(RoundHalfUp(SharedRandom::DrawPosition() * 2 * way - way));
    };

    switch (kind) {
    case Kind::Real: {
        const double drawn = SharedRandom::DrawPosition();
        const double position = full ? drawn : std::clamp(GetPosition() + (drawn * 2 - 1) * amount, 0.0, 1.0);
        const double value = ValueAt(real, position);
        real.value = wholeNumbers ? RoundHalfUp(value) : value;
        break;
    }
    case Kind::Integer:
        integer.value = full ? ValueAt(integer, SharedRandom::DrawPosition())
                             : move(integer.value, static_cast<double>(integer.maximum) - integer.minimum);
        break;
    case Kind::Enumeration:
        enumeration.value = full ? ItemAt(enumeration, SharedRandom::DrawPosition())
                                 : move(enumeration.value, static_cast<double>(enumeration.items.size()));
        break;
    case Kind::Switch:
    case Kind::Group:
        // Half a move is needed before a switch may change at all.
        if (amount + rounding >= 0.5 && (kind == Kind::Switch || group.value))
            SetPosition(SharedRandom::DrawSwitch());
        break;
    default:
        break;
    }
    ClampValue();
    real.appliedValue = real.value;
}

void MPluginParameter::ClampValue()
{
    real.value = std::min(std::max<double>(real.value, real.minimum), real.maximum);
    integer.value = std::min(std::max<int>(integer.value, integer.minimum), integer.maximum);
    enumeration.value = std::max(0, std::min<int>(enumeration.value, LastItem(enumeration)));
}

void MPluginParameter::CopyValue(const MPluginParameter& source)
{
    kind = source.kind;
    name = source.name;
    identifier = source.identifier;
    textFunction = source.textFunction;
    displayFormat = source.displayFormat;
    real.value = source.real.value;
    integer.value = source.integer.value;
    enumeration.value = source.enumeration.value;
    toggle.value = source.toggle.value;
    if (group.value && source.group.value)
        *group.value = *source.group.value;
    text = source.text;
}
