#include "tools/host/Machine.h"

#include <windows.h>

#include <psapi.h>
#include <shellapi.h>

#include <cstdio>

namespace host::machine {

static std::string ToUtf8(const wchar_t* text)
{
    const int size = WideCharToMultiByte(CP_UTF8, 0, text, -1, nullptr, 0, nullptr, nullptr);
    std::string result(size, '\0');
    WideCharToMultiByte(CP_UTF8, 0, text, -1, result.data(), size, nullptr, nullptr);
    result.resize(size - 1);
    return result;
}

std::vector<std::string> Words(int, char**)
{
    int count = 0;
    wchar_t** words = CommandLineToArgvW(GetCommandLineW(), &count);
    std::vector<std::string> result;
    for (int i = 1; i < count; ++i)
        result.push_back(ToUtf8(words[i]));
    LocalFree(words);
    return result;
}

std::filesystem::path ProgramFolder()
{
    wchar_t path[MAX_PATH];
    const DWORD length = GetModuleFileNameW(nullptr, path, MAX_PATH);
    return std::filesystem::path(path, path + length).parent_path();
}

std::size_t MemoryInUse()
{
    PROCESS_MEMORY_COUNTERS counters{};
    K32GetProcessMemoryInfo(GetCurrentProcess(), &counters, sizeof(counters));
    return counters.PagefileUsage;
}

void ServeWindows()
{
    MSG message;
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) {
        TranslateMessage(&message);
        DispatchMessageW(&message);
    }
}

static LONG WINAPI ReportCrash(EXCEPTION_POINTERS* crash)
{
    const auto address = static_cast<char*>(crash->ExceptionRecord->ExceptionAddress);
    HMODULE module = nullptr;
    char name[MAX_PATH] = "unknown code";
    if (GetModuleHandleExW(GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS | GET_MODULE_HANDLE_EX_FLAG_UNCHANGED_REFCOUNT,
            reinterpret_cast<const wchar_t*>(address), &module))
        GetModuleFileNameA(module, name, MAX_PATH);
    std::fprintf(stderr, "Crash %08lX in %s at offset %llX.\n", crash->ExceptionRecord->ExceptionCode, name,
        static_cast<unsigned long long>(address - reinterpret_cast<char*>(module)));
    std::fflush(stderr);
    TerminateProcess(GetCurrentProcess(), 3);
    return EXCEPTION_EXECUTE_HANDLER;
}

void ReportCrashes()
{
    SetUnhandledExceptionFilter(ReportCrash);
}

} // namespace host::machine
