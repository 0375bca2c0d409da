#pragma once

#include <string>
#include <string_view>

// References such as "&lt;" and "&#10;", in XML and in the markup of labels.

// A reference that isn't known stays as it is.
std::u16string DecodeXmlEntities(std::u16string_view text);

// "&amp;" for '&' and so on; empty for a character that stands for itself.
std::u16string_view GetXmlReference(char16_t character);
