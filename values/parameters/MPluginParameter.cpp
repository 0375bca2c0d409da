/*
 * Converts a parameter's value between the number kept in the record, the position from 0 to 1
 * that hosts use, its text and its stored attribute. The setting does the conversions, so a record
 * without one has position 0 and ignores new positions. Positions come in through ValueAt, and
 * loaded or randomised numbers are clamped by the setting. A ramp keeps its own number beside the
 * value, which goes on holding the target.
 */
#include "values/parameters/MPluginParameter.h"

#include "core/RoundHalfUp.h"
#include "core/SharedRandom.h"
#include "core/text/Characters.h"
#include "io/xml/MXMLElement.h"

#include <algorithm>
#include <cmath>

// "parameterGain 3" is "parameterGain" in compact form.
static MString GetAttributeName(const MString& identifier, bool compact)
{
    MString name = "parameter" + identifier;
    int length = name.Length();
    // The prefix ends in a letter, so the loop stops there even if the identifier is nothing but
    // digits. Identifiers that differ only in their final number get the same compact name.
    while (compact && (IsBlank(name[length - 1]) || IsDigit(name[length - 1])))
        --length;
    return name.Mid(0, length);
}

MPluginParameter::MPluginParameter(const MSetting& setting, Kind kind)
    : kind(kind)
    , setting(&setting)
    , value(setting.defaultValue)
    , name(setting.hostName)
    , identifier(setting.storedName)
    , help(setting.help)
{
}

double MPluginParameter::GetPosition() const
{
    return setting ? setting->PositionOf(value) : 0;
}

double MPluginParameter::GetDefaultPosition() const
{
    return setting ? setting->PositionOf(setting->defaultValue) : 0;
}

void MPluginParameter::SetPosition(double position)
{
    if (setting)
        value = ValueAt(position);
}

double MPluginParameter::ValueAt(double position) const
{
    if (setting->kind != MSetting::Kind::Enumeration)
        return setting->ValueAt(position);
    // Each item gets an equal part of the range from 0 to 1, whereas the items' own positions include both ends.
    return setting->Clamp(std::floor(setting->items().Count() * MRange::ClampPosition(position)));
}

double MPluginParameter::GetProcessingValue() const
{
    return isInterpolating ? rampValue : value;
}

void MPluginParameter::SetInterpolating(bool on)
{
    // Has to come before the flag changes: a ramp then starts from the value heard so far, whereas
    // with the flag set first it would start from what the last ramp left behind.
    rampValue = GetProcessingValue();
    isInterpolating = on;
}

void MPluginParameter::SetRampPosition(double position)
{
    // Leaves the value alone, so GetPosition and Save still give the target during a ramp.
    rampValue = ValueAt(position);
}

void MPluginParameter::Randomize(double amount, bool force)
{
    if (!setting || (!randomizable && !force))
        return;
    switch (setting->kind) {
    case MSetting::Kind::Real: {
        const double drawn = setting->ValueAt(SharedRandom::MovePosition(GetPosition(), amount));
        // Clamped last, because rounding can step beyond an end of the range.
        value = setting->Clamp(wholeNumbers ? RoundHalfUp(drawn) : drawn);
        break;
    }
    case MSetting::Kind::Switch:
        // A switch changes only from an amount of 0.5 on.
        if (amount >= 0.5)
            value = SharedRandom::DrawSwitch();
        break;
    default:
        if (amount >= 1) {
            // Goes through ValueAt, which gives the items of a choice equal shares of the draw.
            SetPosition(SharedRandom::DrawPosition());
        } else {
            // A choice moves by a share of its items, so that one of two can change as well.
            const MRange range = setting->GetRange();
            const bool isChoice = setting->kind == MSetting::Kind::Enumeration;
            // With two items and an amount of 0.3, delta is 0.6, which can round to a step of 1.
            // Without the added one it would be 0.3, and the choice would never move.
            const double delta = (range.maximum - range.minimum + isChoice) * amount;
            value = setting->Clamp(value + RoundHalfUp((2 * SharedRandom::DrawPosition() - 1) * delta));
        }
    }
}

void MPluginParameter::ClampValue()
{
    if (setting)
        value = setting->Clamp(value);
}

// The flags, the appearance, the group panel and the state of a ramp stay as they are in this
// record.
void MPluginParameter::CopyValue(const MPluginParameter& source)
{
    kind = source.kind;
    setting = source.setting;
    name = source.name;
    identifier = source.identifier;
    value = source.value;
    text = source.text;
}

MString MPluginParameter::GetValueText() const
{
    return setting ? TextOf(value) : text;
}

MString MPluginParameter::GetValueTextAt(double position) const
{
    return setting ? TextOf(ValueAt(position)) : text;
}

MString MPluginParameter::TextOf(double number) const
{
    // Hosts see six decimals of a number that has no format.
    const bool isPlain = setting->kind == MSetting::Kind::Real && !setting->text && !setting->format;
    return isPlain ? MString::FromFloat64(number, 6) : setting->GetText(number);
}

std::optional<double> MPluginParameter::ParseText(const MString& typed) const
{
    const std::optional<double> number = setting ? setting->Parse(typed) : std::nullopt;
    // The position leads back to the same item through ValueAt: item 1 of three lies at 0.5, and 3
    // * 0.5 rounds down to 1.
    return number ? std::optional(setting->PositionOf(*number)) : std::nullopt;
}

// A choice is stored by the name of its item under a longer attribute name, so Load can tell it
// from a plain number.
void MPluginParameter::Save(MXMLElement& element, bool compactName) const
{
    const MString attribute = GetAttributeName(identifier, compactName);
    if (kind == Kind::Text)
        element.SetAttribute(attribute, text);
    else if (setting && setting->kind == MSetting::Kind::Enumeration)
        element.SetAttribute(attribute + "Enum", setting->items().Get(static_cast<int>(value)));
    else if (setting)
        element.SetDoubleAttribute(attribute, value);
}

void MPluginParameter::Load(const MXMLElement& element, bool compactName)
{
    const MString attribute = GetAttributeName(identifier, compactName);
    const MString stored = element.GetAttribute(attribute);
    if (kind == Kind::Text)
        text = stored;
    if (!setting)
        return;
    // Older documents hold the number of an item instead of its name.
    const MString* item
        = setting->kind == MSetting::Kind::Enumeration ? element.FindAttribute(attribute + "Enum") : nullptr;
    // An item name that isn't found gives the default, as does a missing number.
    const double loaded
        = item ? setting->items().Find(*item).value_or(setting->defaultValue) : stored.ToDouble(setting->defaultValue);
    // Kinds other than Real hold whole numbers, so a stored 2.7 becomes 2 before it is clamped.
    value = setting->Clamp(setting->kind == MSetting::Kind::Real ? loaded : std::trunc(loaded));
}
