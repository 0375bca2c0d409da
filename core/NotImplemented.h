#pragma once

#include "core/MException.h"

// Raises the error for a virtual operation that this subclass doesn't support.
[[noreturn]] inline void ThrowNotImplemented(const char* service)
{
    throw MException(MString("Service \"") + service + "\" is not implemented.", MException::NotImplemented);
}
