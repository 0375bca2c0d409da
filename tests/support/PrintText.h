#pragma once

#include "core/UTF8.h"

#include <ostream>

// Lets a failed test show its texts.
inline void PrintTo(const MString& text, std::ostream* out)
{
    *out << '"' << ToUTF8(text) << '"';
}
