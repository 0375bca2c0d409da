#pragma once

#include "core/MException.h"

// For an operation that only some classes of a family have.
[[noreturn]] inline void ThrowNotImplemented(const char* service)
{
    throw MException(MString("Service \"") + service + "\" is not implemented.", MException::NotImplemented);
}
