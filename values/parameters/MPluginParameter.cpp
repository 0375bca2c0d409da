#include "values/parameters/MPluginParameter.h"

#include "core/RoundHalfUp.h"
#include "core/SharedRandom.h"
#include "core/text/Characters.h"
#include "core/text/MFormat.h"
#include "io/xml/MXMLElement.h"
#include "values/descriptions/TextCallbacks.h"

#include <algorithm>
#include <climits>
#include <cmath>

using Kind = MPluginParameter::Kind;

namespace {

double PartOf(double value, double minimum, double maximum)
{
    return MRange{ minimum, maximum }.PositionOf(value);
}

int ValueAt(const MPluginParameter::IntegerValue& integer, double position)
{
    const double range = static_cast<double>(integer.maximum) - integer.minimum;
    return static_cast<int>(RoundHalfUp(integer.minimum + range * position));
}

int LastItem(const MPluginParameter::EnumerationValue& enumeration)
{
    return static_cast<int>(enumeration.items.size()) - 1;
}

// The item at a position. Each item gets an equal part of the range from 0 to 1, whereas the items' own positions
// include both ends.
int ItemAt(const MPluginParameter::EnumerationValue& enumeration, double position)
{
    const int last = LastItem(enumeration);
    return std::max(0, std::min(last, static_cast<int>((last + 1) * position)));
}

MString ItemName(const MPluginParameter::EnumerationValue& enumeration, int item)
{
    if (item < 0 || item > LastItem(enumeration) || !enumeration.items[item])
        return {};
    return enumeration.items[item];
}

int FindItem(const MPluginParameter::EnumerationValue& enumeration, const MString& name)
{
    for (int item = 0; item <= LastItem(enumeration); ++item)
        if (ItemName(enumeration, item).EqualsNoCase(name))
            return item;
    return -1;
}

// "parameterGain 3" is "parameterGain" in compact form.
MString AttributeName(const MString& identifier, bool compact)
{
    MString name = "parameter" + identifier;
    int length = name.Length();
    while (compact && (IsBlank(name[length - 1]) || IsDigit(name[length - 1])))
        --length;
    return name.Mid(0, length);
}

} // namespace

MPluginParameter::MPluginParameter(const MSetting& setting)
    : name(setting.hostName)
    , identifier(setting.storedName)
    , help(setting.help)
    , textHandler(setting.text)
    , displayFormat(setting.format)
{
    if (setting.kind == MSetting::Kind::Switch)
        SetSwitch(setting.defaultValue);
    else
        SetReal(setting.range.minimum, setting.range.maximum, setting.defaultValue, setting.range.scale);
}

void MPluginParameter::SetReal(double minimum, double maximum, double defaultValue, MScale scale)
{
    kind = Kind::Real;
    real = { { minimum, maximum, scale }, defaultValue, defaultValue };
}

void MPluginParameter::SetInteger(int minimum, int maximum, int defaultValue)
{
    kind = Kind::Integer;
    integer = { minimum, maximum, defaultValue, defaultValue };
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
        return real.PositionOf(real.value);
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
        return real.PositionOf(real.defaultValue);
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
        real.value = real.ValueAt(position);
        break;
    case Kind::Integer:
        integer.value = ValueAt(integer, position);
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

double MPluginParameter::GetProcessingValue() const
{
    if (isInterpolating)
        return rampValue;
    return kind == Kind::Integer ? static_cast<double>(integer.value) : static_cast<double>(real.value);
}

void MPluginParameter::SetInterpolating(bool on)
{
    rampValue = GetProcessingValue();
    isInterpolating = on;
}

void MPluginParameter::SetRampPosition(double position)
{
    rampValue = kind == Kind::Integer ? ValueAt(integer, position) : real.ValueAt(position);
}

void MPluginParameter::Randomize(double amount, bool force)
{
    if (!randomizable && !force)
        return;

    const bool full = amount >= 1;
    // Moves a whole number by up to `amount` of its range to both sides.
    const auto move = [&](int value, double range) {
        const double delta = range * amount;
        const double moved = value + RoundHalfUp(SharedRandom::DrawPosition() * 2 * delta - delta);
        return static_cast<int>(std::clamp<double>(moved, INT_MIN, INT_MAX));
    };

    switch (kind) {
    case Kind::Real: {
        const double position = std::clamp(SharedRandom::MovePosition(GetPosition(), amount), 0.0, 1.0);
        const double value = real.ValueAt(position);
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
        // A switch changes only from an amount of 0.5 on.
        if (amount >= 0.5 && (kind == Kind::Switch || group.value))
            SetPosition(SharedRandom::DrawSwitch());
        break;
    default:
        break;
    }
    ClampValue();
}

void MPluginParameter::ClampValue()
{
    real.value = real.Clamp(real.value);
    integer.value = std::min(std::max<int>(integer.value, integer.minimum), integer.maximum);
    enumeration.value = std::max(0, std::min<int>(enumeration.value, LastItem(enumeration)));
}

void MPluginParameter::CopyValue(const MPluginParameter& source)
{
    kind = source.kind;
    name = source.name;
    identifier = source.identifier;
    textHandler = source.textHandler;
    displayFormat = source.displayFormat;
    real.value = source.real.value;
    integer.value = source.integer.value;
    enumeration.value = source.enumeration.value;
    toggle.value = source.toggle.value;
    if (group.value && source.group.value)
        *group.value = *source.group.value;
    text = source.text;
}

MString MPluginParameter::GetValueText() const
{
    switch (kind) {
    case Kind::Real:
        return TextOf(real.value);
    case Kind::Integer:
        return TextOf(integer.value);
    case Kind::Enumeration:
        return TextOf(enumeration.value);
    case Kind::Text:
        return text;
    default:
        return TextOf(GetPosition());
    }
}

MString MPluginParameter::GetValueTextAt(double position) const
{
    position = MRange::ClampPosition(position);
    switch (kind) {
    case Kind::Real:
        return TextOf(real.ValueAt(position));
    case Kind::Integer:
        return TextOf(ValueAt(integer, position));
    case Kind::Enumeration:
        return TextOf(ItemAt(enumeration, position));
    case Kind::Text:
        return text;
    default:
        return TextOf(position >= 0.5);
    }
}

MString MPluginParameter::TextOf(double number) const
{
    if (textHandler)
        return textHandler->GetText(number);
    switch (kind) {
    case Kind::Real:
        return displayFormat.IsEmpty() ? MString::FromFloat64(number, 6) : Format(displayFormat, number);
    case Kind::Integer:
        return Format(displayFormat.IsEmpty() ? "{0}" : displayFormat, static_cast<std::int64_t>(number));
    case Kind::Enumeration:
        return ItemName(enumeration, static_cast<int>(number));
    case Kind::Switch:
    case Kind::Group:
        return SwitchTextCallback.GetText(number);
    default:
        return {};
    }
}

std::optional<double> MPluginParameter::ParseText(const MString& typed) const
{
    if (kind == Kind::Enumeration && !textHandler) {
        const int item = FindItem(enumeration, typed);
        return item < 0 ? std::nullopt : std::optional(PartOf(item, 0, LastItem(enumeration)));
    }

    const bool isSwitch = kind == Kind::Switch || kind == Kind::Group;
    const MValueTextHandler* handler = isSwitch ? &SwitchTextCallback : textHandler;
    const std::optional<double> number = handler ? handler->Parse(typed) : ParseNumber(typed);
    if (!number)
        return std::nullopt;
    switch (kind) {
    case Kind::Real:
        return real.PositionOf(*number);
    case Kind::Integer:
        return PartOf(*number, integer.minimum, integer.maximum);
    case Kind::Enumeration:
        return PartOf(*number, 0, LastItem(enumeration));
    default:
        return std::clamp(*number, 0.0, 1.0);
    }
}

void MPluginParameter::Save(MXMLElement& element, bool compactName) const
{
    const MString attribute = AttributeName(identifier, compactName);
    switch (kind) {
    case Kind::Real:
        element.SetDoubleAttribute(attribute, real.value);
        break;
    case Kind::Integer:
        element.SetInt64Attribute(attribute, integer.value);
        break;
    case Kind::Enumeration:
        element.SetAttribute(attribute + "Enum", ItemName(enumeration, enumeration.value));
        break;
    case Kind::Switch:
        element.SetInt64Attribute(attribute, toggle.value);
        break;
    case Kind::Group:
        if (group.value)
            element.SetInt64Attribute(attribute, *group.value);
        break;
    case Kind::Text:
        element.SetAttribute(attribute, text);
        break;
    default:
        break;
    }
}

void MPluginParameter::Load(const MXMLElement& element, bool compactName)
{
    const MString attribute = AttributeName(identifier, compactName);
    const bool isStored = element.HasAttribute(attribute);
    const MString stored = element.GetAttribute(attribute);
    const auto storedInteger = [&](int defaultValue) {
        return isStored ? static_cast<int>(std::clamp<std::int64_t>(stored.ToInteger(), INT_MIN, INT_MAX))
                        : defaultValue;
    };

    switch (kind) {
    case Kind::Real:
        real.value = stored.ToDouble(real.defaultValue);
        break;
    case Kind::Integer:
        integer.value = storedInteger(integer.defaultValue);
        break;
    case Kind::Enumeration:
        // Older documents hold the number of the item instead of its name.
        enumeration.isLoadedByName = element.HasAttribute(attribute + "Enum");
        if (enumeration.isLoadedByName) {
            const int item = FindItem(enumeration, element.GetAttribute(attribute + "Enum"));
            enumeration.value = item < 0 ? enumeration.defaultValue : item;
        } else {
            enumeration.value = storedInteger(enumeration.defaultValue);
        }
        break;
    case Kind::Switch:
        toggle.value = storedInteger(toggle.defaultValue) != 0;
        break;
    case Kind::Group:
        if (group.value)
            *group.value = storedInteger(group.defaultValue) != 0;
        break;
    case Kind::Text:
        text = stored;
        break;
    default:
        break;
    }
    ClampValue();
}
