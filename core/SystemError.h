#pragma once

#include "core/text/MString.h"

#include <system_error>

// The system's own sentence for an error, in the user's language.
MString GetSystemErrorText(std::error_code error);

// Raises an error whose text is the message, formatted with the paths, followed by the system's description.
[[noreturn]] void RaiseSystemError(
    const char* message, std::error_code error, const MString& path = {}, const MString& secondPath = {});
