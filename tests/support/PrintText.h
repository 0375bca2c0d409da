#pragma once

#include "core/text/UTF8.h"

#include <ostream>

// Lets a failed test show its texts.
inline void PrintTo(const MString& text, std::ostream* out)
{
    *out << '"' << ToUTF8(text) << '"';
}
