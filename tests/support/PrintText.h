#pragma once

#include "core/UTF8.h"

#include <ostream>

// Lets a failed test show its texts.
inline void PrintTo(const MString& text, std::ostream* out)
{
    std::string bytes;
    AppendUTF8(bytes, text);
    *out << '"' << bytes << '"';
}
