#pragma once

#include "core/text/MString.h"

#include <system_error>

// The system's own sentence for an error, in the user's language.
MString GetSystemErrorText(std::error_code error);

// Raises the message, filled with the paths, and the system's sentence behind it.
[[noreturn]] void RaiseSystemError(
    const char* message, std::error_code error, const MString& path = {}, const MString& secondPath = {});
