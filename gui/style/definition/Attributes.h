#pragma once

#include "values/descriptions/MEnumNames.h"
#include "values/geometry/MColor.h"

class MXMLElement;

// Readers for the attributes of a style definition. A missing attribute gives the default, and text that isn't a number
// gives 0. Definitions are foreign data, so numbers are clamped to where sums and products of a few of them can't
// overflow.
int ParseInteger(const MString& text);
int ReadInteger(const MXMLElement& element, const MString& name, int absent = 0);
double ReadNumber(const MXMLElement& element, const MString& name, double absent = 0);
std::uint8_t ReadByte(const MXMLElement& element, const MString& name, std::uint8_t absent = 0); // the low 8 bits
bool ReadFlag(const MXMLElement& element, const MString& name, bool absent = false);

// For these an empty attribute counts as missing.
MColor ReadColor(const MXMLElement& element, const MString& name, MColor absent);
int ReadEnumItem(const MXMLElement& element, const MString& name, const MEnumNames& names, int absent);

template <typename Enum>
Enum ReadEnum(const MXMLElement& element, const MString& name, Enum absent)
{
    return Enum(ReadEnumItem(element, name, GetEnumNames<Enum>(), int(absent)));
}
