/*
 * Gives the host program its Windows side: command line, program folder, resource counts, thread
 * priority, message handling and crash reports. CountUse gathers its figures from the counters
 * here; each call looks afresh, so two results can be compared to see what was left behind in
 * between. The window count and ServeWindows cover just the calling thread, so both belong on the
 * thread that owns the windows.
 */
#include "tools/host/Machine.h"

#include <windows.h>

#include <psapi.h>
#include <shellapi.h>
#include <tlhelp32.h>

#include <cstdio>

namespace host::machine {

// The first conversion just measures. With -1 as length the size includes the closing zero, so
// "ab" gives 3, and the last resize cuts the string to 2.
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
    // The words come from the wide command line, so characters outside the ANSI code page survive.
    // Word 0 is the program, hence the start at 1.
    wchar_t** words = CommandLineToArgvW(GetCommandLineW(), &count);
    std::vector<std::string> result;
    for (int i = 1; i < count; ++i)
        result.push_back(ToUtf8(words[i]));
    // The array and its strings are one block, freed by a single call.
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
    // This is committed memory, which doesn't fall when Windows merely trims the working set.
    return counters.PagefileUsage;
}

// Wine answers 0 when it is asked for these counts, but its handles are small numbers that can be tried one by one.
template <typename Handle, typename IsValid>
static int CountHandles(DWORD reported, std::uintptr_t step, IsValid isValid)
{
    int count = 0;
    // Runs only if the reported count is 0. Step 4 tries 4, 8 and so on up to 32764.
    for (std::uintptr_t number = step; reported == 0 && number < 8192 * step; number += step)
        count += isValid(reinterpret_cast<Handle>(number)) ? 1 : 0;
    return count + static_cast<int>(reported);
}

static int CountWindows(HWND parent)
{
    int count = 0;
    // Each found window is the starting point for the next search. Windows of other threads are
    // skipped together with their children.
    for (HWND each = nullptr; (each = FindWindowExW(parent, each, nullptr, nullptr)) != nullptr;)
        if (GetWindowThreadProcessId(each, nullptr) == GetCurrentThreadId())
            count += 1 + CountWindows(each);
    return count;
}

static int CountThreads()
{
    int count = 0;
    // A thread snapshot covers the whole system whatever process is named, so the owner is
    // compared below. Thread32First fails unless dwSize is set.
    const HANDLE all = CreateToolhelp32Snapshot(TH32CS_SNAPTHREAD, 0);
    THREADENTRY32 thread{};
    thread.dwSize = sizeof(thread);
    for (BOOL found = Thread32First(all, &thread); found; found = Thread32Next(all, &thread))
        count += thread.th32OwnerProcessID == GetCurrentProcessId();
    CloseHandle(all);
    return count;
}

Use CountUse()
{
    const HANDLE process = GetCurrentProcess();
    DWORD handles = 0, flags = 0;
    GetProcessHandleCount(process, &handles);
    // An icon or cursor is recognised by copying it. The copy is destroyed at once, or the count
    // itself would use up objects.
    const auto isUserObject = [](HICON object) {
        const HICON copy = CopyIcon(object);
        return (copy && (DestroyIcon(copy), true)) || IsMenu(reinterpret_cast<HMENU>(object));
    };
    return { .memory = MemoryInUse(),
        .windows = CountWindows(nullptr) + CountWindows(HWND_MESSAGE),
        .userObjects = CountHandles<HICON>(GetGuiResources(process, GR_USEROBJECTS), 2, isUserObject),
        .gdiObjects = CountHandles<HGDIOBJ>(GetGuiResources(process, GR_GDIOBJECTS), 1, GetObjectType),
        .handles = CountHandles<HANDLE>(handles, 4, [&](HANDLE each) { return GetHandleInformation(each, &flags); }),
        .threads = CountThreads() };
}

void MakeThreadUrgent()
{
    SetThreadPriority(GetCurrentThread(), THREAD_PRIORITY_TIME_CRITICAL);
}

void ServeWindows()
{
    MSG message;
    // Returns as soon as the queue is empty, without waiting for messages.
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
    // The offset from the module's start stays the same wherever the module is loaded. Outside any
    // module the base is null, and the full address is printed.
    std::fprintf(stderr, "Crash %08lX in %s at offset %llX.\n", crash->ExceptionRecord->ExceptionCode, name,
        static_cast<unsigned long long>(address - reinterpret_cast<char*>(module)));
    // TerminateProcess doesn't flush C streams, so the text has to leave before it.
    std::fflush(stderr);
    TerminateProcess(GetCurrentProcess(), 3);
    return EXCEPTION_EXECUTE_HANDLER;
}

void ReportCrashes()
{
    SetUnhandledExceptionFilter(ReportCrash);
}

} // namespace host::machine
