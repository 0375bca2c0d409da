#pragma once

// Include this instead of <windows.h>: it removes the macros that would rename our own operations.
#include <winsock2.h>

#include <windows.h>

#undef CreateDirectory
#undef FindResource
#undef GetCurrentDirectory
#undef GetMessage
#undef RemoveDirectory
