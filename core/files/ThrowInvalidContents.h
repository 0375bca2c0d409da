#pragma once

#include "core/MException.h"
#include "core/text/Translate.h"

// Raises the "Invalid file contents." error with the given reason, for files of any format.
[[noreturn]] inline void ThrowInvalidContents(const char* reason)
{
    throw MException(Translate("Invalid file contents. ") + Translate(reason), MException::InvalidData);
}
