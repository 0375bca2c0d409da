#include "gui/window/win32/MWin32Clipboard.h"

#include "core/MException.h"
#include "core/SystemError.h"
#include "core/text/Translate.h"
#include "gui/window/win32/Win32Values.h"
#include "platform/os/win32/WindowsError.h"

#include <cstring>

namespace {

constexpr const char* noAccess = "Error accessing clipboard. ";
constexpr const char* noMemory = "System memory error occurred. ";

[[noreturn]] void Raise(const char* message)
{
    const std::error_code error = WindowsResult(false);
    throw MException(Translate(message) + GetSystemErrorText(error));
}

class OpenedClipboard {
public:
    OpenedClipboard(HWND owner, const char* failure)
    {
        // Programs that watch the clipboard open it for a moment after every change.
        constexpr int attempts = 10, pause = 10;
        for (int attempt = 1; !OpenClipboard(owner); ++attempt) {
            if (attempt == attempts)
                Raise(failure);
            Sleep(pause);
        }
    }
    ~OpenedClipboard() { CloseClipboard(); }
    OpenedClipboard(const OpenedClipboard&) = delete;
    OpenedClipboard& operator=(const OpenedClipboard&) = delete;
};

struct LockedBlock {
    explicit LockedBlock(HGLOBAL block)
        : block(block)
        , bytes(block != nullptr ? GlobalLock(block) : nullptr)
    {
        if (bytes == nullptr)
            Raise(noMemory);
    }
    ~LockedBlock() { GlobalUnlock(block); }
    LockedBlock(const LockedBlock&) = delete;
    LockedBlock& operator=(const LockedBlock&) = delete;

    const HGLOBAL block;
    void* const bytes;
};

UINT RegisterFormat(const MString& name)
{
    return RegisterClipboardFormatW(ToWide(name).c_str());
}

void Put(HWND owner, UINT format, const void* bytes, std::size_t size)
{
    std::unique_ptr<void, decltype(&GlobalFree)> block(GlobalAlloc(GMEM_MOVEABLE | GMEM_ZEROINIT, size), GlobalFree);
    std::memcpy(LockedBlock(block.get()).bytes, bytes, size);

    const OpenedClipboard opened(owner, "Error opening system clipboard. ");
    if (!EmptyClipboard() || SetClipboardData(format, block.get()) == nullptr)
        Raise(noAccess);
    block.release(); // the system owns the block now
}

MData Take(HWND owner, UINT format)
{
    const OpenedClipboard opened(owner, noAccess);
    const HGLOBAL block = GetClipboardData(format);
    if (block == nullptr)
        Raise("No data present in clipboard. ");
    const LockedBlock locked(block);
    return MData::Copy(locked.bytes, static_cast<int>(std::min<SIZE_T>(GlobalSize(block), INT_MAX)));
}

} // namespace

void MWin32Clipboard::SetText(const MString& text)
{
    const std::wstring units = ToWide(text);
    Put(owner, CF_UNICODETEXT, units.c_str(), (units.size() + 1) * sizeof(wchar_t));
}

// Windows offers every 8-bit text in this format too.
MString MWin32Clipboard::GetText()
{
    const MData bytes = Take(owner, CF_UNICODETEXT);
    const std::u16string_view units(reinterpret_cast<const char16_t*>(bytes.Bytes()), bytes.Size() / sizeof(char16_t));
    return MString(units.substr(0, units.find(u'\0')));
}

void MWin32Clipboard::SetData(const MString& format, const MData& bytes)
{
    if (bytes.Size() > 0)
        Put(owner, RegisterFormat(format), bytes.Bytes(), bytes.Size());
}

MData MWin32Clipboard::GetData(const MString& format)
{
    return Take(owner, RegisterFormat(format));
}
