#include "values/descriptions/MSetting.h"

#include "core/DecimalRounding.h"
#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"
#include "io/xml/MXMLDocument.h"
#include "values/descriptions/TextCallbacks.h"

using Kind = MSetting::Kind;

namespace {

void Write(const MSetting& setting, MXMLElement& element, double value)
{
    if (setting.storedText)
        element.SetAttribute(setting.storedName, setting.storedText->GetText(value));
    else if (setting.kind == Kind::Enumeration)
        element.SetAttribute(setting.storedName, setting.items().Get(static_cast<int>(value)));
    else
        element.SetDoubleAttribute(setting.storedName, value);
}

std::optional<double> Read(const MSetting& setting, const MString& stored)
{
    if (setting.storedText)
        return setting.storedText->Parse(stored);
    if (setting.kind == Kind::Enumeration)
        return setting.items().Parse(stored);
    if (setting.kind == Kind::Switch)
        return stored.ToInteger() != 0;
    const std::optional<double> number = ParseNumber(stored);
    return number && setting.kind == Kind::Integer ? std::trunc(*number) : number;
}

} // namespace

MRange MSetting::GetRange() const
{
    return kind == Kind::Enumeration ? MRange{ 0, items().Count() - 1.0 } : range;
}

double MSetting::Clamp(double value) const
{
    if (std::isnan(value))
        return defaultValue;
    value = GetRange().Clamp(value);
    return kind == Kind::Real ? value : RoundHalfUp(value);
}

MString MSetting::GetText(double value) const
{
    value = Clamp(value);
    if (text)
        return text->GetText(value);
    const char* const pattern = format ? format : "{0}";
    switch (kind) {
    case Kind::Integer:
        return Format(pattern, static_cast<int>(value));
    case Kind::Enumeration:
        return items().Get(static_cast<int>(value));
    case Kind::Switch:
        return SwitchTextCallback.GetText(value);
    default:
        return Format(pattern, value);
    }
}

std::optional<double> MSetting::Parse(const MString& typed) const
{
    if (text)
        return text->Parse(typed);
    if (kind == Kind::Switch)
        return SwitchTextCallback.Parse(typed);
    if (kind != Kind::Enumeration)
        return HasOtherUnit(typed, GetText(range.maximum)) ? std::nullopt : ParseNumber(typed);
    return items().Find(typed);
}

std::optional<double> MSetting::StoreValue(const MXMLDocument& document, double value) const
{
    MXMLElement& element = document.GetElement();
    const bool isAlwaysWritten = written == Written::Always;
    const double unwritten = missing.value_or(isAlwaysWritten ? value : defaultValue);
    if (document.IsSaving()) {
        if (isAlwaysWritten || value != unwritten)
            Write(*this, element, value);
        else
            element.RemoveAttribute(storedName);
        return std::nullopt;
    }
    const MString* stored = element.FindAttribute(storedName);
    if (stored == nullptr)
        return unwritten;
    return Clamp(Read(*this, *stored).value_or(isAlwaysWritten ? value : unwritten));
}

double MSetting::RoundAsStored(double value) const
{
    if (written != Written::Always && value == missing.value_or(defaultValue))
        return value;
    return Clamp(RoundToDigits(value, MXMLElement::storedDigits));
}
