#include "core/MGuard.h"

void (*traceHook)(const MString& text) = [](const MString&) {};

void TraceSystemException(const char* operation) noexcept
{
    try {
        traceHook(MString("SYSTEM EXCEPTION! ") + MString(operation));
    } catch (...) {
        // Nothing may leave an entry point, not even a failing trace.
    }
}
