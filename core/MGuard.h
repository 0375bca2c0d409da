#pragma once

#include "core/MException.h"

// Receives the text of every foreign exception that an entry point caught. It does nothing; tests replace it.
extern void (*traceHook)(const MString& text);

// Tells the trace hook "SYSTEM EXCEPTION! " and the name of the operation that caught a foreign exception.
void TraceSystemException(const char* operation) noexcept;

// Wraps the body of every operation that is entered from outside (hosts, thread bodies, window messages), so that no
// exception leaves the library: whatever is thrown ends the operation with its neutral result.
//
//     return MGuard("MAudioPlugin::Process", false, [&] { ...; return true; });
template <typename Result, typename Body>
Result MGuard(const char* operation, Result neutral, Body&& body) noexcept
{
    try {
        return body();
    } catch (const MException&) {
    } catch (...) {
        TraceSystemException(operation);
    }
    return neutral;
}

template <typename Body>
void MGuard(const char* operation, Body&& body) noexcept
{
    MGuard(operation, 0, [&] {
        body();
        return 0;
    });
}
