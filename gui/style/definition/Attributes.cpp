#include "gui/style/definition/Attributes.h"

#include "io/xml/MXMLElement.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int limit = 4096;

} // namespace

int ParseInteger(const MString& text)
{
    return int(std::clamp<std::int64_t>(text.ToInteger(), -limit, limit));
}

int ReadInteger(const MXMLElement& element, const MString& name, int absent)
{
    const MString* text = element.FindAttribute(name);
    return text ? ParseInteger(*text) : absent;
}

double ReadNumber(const MXMLElement& element, const MString& name, double absent)
{
    const MString* text = element.FindAttribute(name);
    const double number = text ? text->ToDouble() : absent;
    return std::isnan(number) ? 0 : std::clamp<double>(number, -limit, limit);
}

std::uint8_t ReadByte(const MXMLElement& element, const MString& name, std::uint8_t absent)
{
    const MString* text = element.FindAttribute(name);
    return text ? std::uint8_t(text->ToInteger()) : absent;
}

bool ReadFlag(const MXMLElement& element, const MString& name, bool absent)
{
    return ReadInteger(element, name, absent) != 0;
}

MColor ReadColor(const MXMLElement& element, const MString& name, MColor absent)
{
    const MString text = element.GetAttribute(name);
    return text.IsEmpty() ? absent : MColor::FromHexString(text);
}

int ReadEnumItem(const MXMLElement& element, const MString& name, const MEnumNames& names, int absent)
{
    const MString text = element.GetAttribute(name);
    return text.IsEmpty() ? absent : names.Parse(text);
}
