#pragma once

#include "core/MException.h"
#include "core/text/Translate.h"

// Refuses a file, of whatever format, for that reason.
[[noreturn]] inline void ThrowInvalidContents(const char* reason)
{
    throw MException(Translate("Invalid file contents. ") + Translate(reason), MException::InvalidData);
}
