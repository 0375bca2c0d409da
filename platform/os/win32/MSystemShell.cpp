#include "platform/os/MSystemShell.h"

#include "platform/os/MFileSystem.h"
#include "platform/os/win32/WindowsError.h"
#include "platform/os/win32/WindowsPath.h"

#include <objbase.h>
#include <shellapi.h>

namespace {

std::u16string GetModulePath(HMODULE module)
{
    std::wstring path(MAX_PATH, L'\0');
    for (;;) {
        const DWORD length = GetModuleFileNameW(module, path.data(), static_cast<DWORD>(path.size()));
        if (length < path.size())
            return FromWindowsPath({ path.data(), length });
        path.resize(path.size() * 2);
    }
}

// Quotes an argument by the rules with which Windows programs split their command line.
void AddArgument(std::wstring& line, std::u16string_view argument)
{
    if (!line.empty())
        line += L' ';
    const bool isPlain = !argument.empty() && argument.find_first_of(u" \t\"") == argument.npos;
    if (isPlain) {
        line.append(argument.begin(), argument.end());
        return;
    }
    line += L'"';
    std::size_t backslashes = 0; // they only count in front of a quotation mark
    for (const char16_t c : argument) {
        if (c == u'"')
            line.append(backslashes + 1, L'\\');
        backslashes = c == u'\\' ? backslashes + 1 : 0;
        line += static_cast<wchar_t>(c);
    }
    line.append(backslashes, L'\\');
    line += L'"';
}

// Programs that documents are opened with may need COM, which a host's thread has or hasn't started.
class ComScope {
public:
    ComScope() { started = SUCCEEDED(CoInitializeEx(nullptr, COINIT_APARTMENTTHREADED | COINIT_DISABLE_OLE1DDE)); }
    ~ComScope()
    {
        if (started)
            CoUninitialize();
    }

private:
    bool started;
};

} // namespace

std::error_code MSystemShell::Open(
    std::u16string_view target, std::span<const std::u16string> arguments, std::u16string_view folder, int* exitCode)
{
    // Slashes belong to an address and must stay there.
    const std::wstring file
        = MFileSystem::GetAttributes(target) ? ToBackslashes(target) : std::wstring(target.begin(), target.end());
    std::wstring line;
    for (const std::u16string& argument : arguments)
        AddArgument(line, argument);
    const std::wstring place = ToBackslashes(folder);

    const ComScope com;
    SHELLEXECUTEINFOW request = {};
    request.cbSize = sizeof(request);
    request.fMask = SEE_MASK_NOCLOSEPROCESS | SEE_MASK_FLAG_NO_UI | SEE_MASK_NOASYNC;
    request.lpVerb = L"open";
    request.lpFile = file.c_str();
    request.lpParameters = line.c_str();
    request.lpDirectory = place.empty() ? nullptr : place.c_str();
    request.nShow = SW_SHOWNORMAL;
    if (!ShellExecuteExW(&request))
        return WindowsResult(false);

    // There is no process when a program that already ran took the document.
    DWORD result = 0;
    if (request.hProcess != nullptr) {
        if (exitCode != nullptr && WaitForSingleObject(request.hProcess, INFINITE) == WAIT_OBJECT_0)
            GetExitCodeProcess(request.hProcess, &result);
        CloseHandle(request.hProcess);
    }
    if (exitCode != nullptr)
        *exitCode = static_cast<int>(result);
    return {};
}

std::u16string MSystemShell::GetLibraryPath()
{
    HMODULE module = nullptr;
    GetModuleHandleExW(GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS | GET_MODULE_HANDLE_EX_FLAG_UNCHANGED_REFCOUNT,
        reinterpret_cast<const wchar_t*>(&GetModulePath), &module);
    return GetModulePath(module);
}

std::u16string MSystemShell::GetProgramPath()
{
    return GetModulePath(nullptr);
}
