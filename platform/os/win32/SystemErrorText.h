#pragma once

#include "platform/os/win32/WindowsHeader.h"

#include <string>

// The system's sentence for an error in this language, 0 being the user's. Where the built-in fonts lack its letters,
// it is English, or else the error's number. Empty when the system has no sentence.
std::u16string GetLegibleErrorText(DWORD error, DWORD language = 0);
