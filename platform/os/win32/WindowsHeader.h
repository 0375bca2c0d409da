#pragma once

// The way to include <windows.h>, without the macros that would rename operations of this system.
#include <winsock2.h>

#include <windows.h>

#undef CreateDirectory
#undef FindResource
#undef GetCurrentDirectory
#undef GetMessage
#undef RemoveDirectory
