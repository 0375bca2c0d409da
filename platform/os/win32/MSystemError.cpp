#include "platform/os/MSystemError.h"

#include "platform/os/win32/WindowsHeader.h"

std::u16string MSystemError::Describe(std::error_code error)
{
    if (!error)
        return {};
    if (error.category() != std::system_category()) {
        const std::string text = error.message();
        return { text.begin(), text.end() };
    }
    wchar_t* text = nullptr;
    const DWORD length
        = FormatMessageW(FORMAT_MESSAGE_ALLOCATE_BUFFER | FORMAT_MESSAGE_FROM_SYSTEM | FORMAT_MESSAGE_IGNORE_INSERTS,
            nullptr, static_cast<DWORD>(error.value()), 0, reinterpret_cast<wchar_t*>(&text), 0, nullptr);
    std::u16string description(text, text + length);
    LocalFree(text);
    while (!description.empty() && description.back() <= u' ') // the system ends its sentences with a new line
        description.pop_back();
    // Some sentences have a place for a file's name, which our own message has already given.
    if (const std::size_t place = description.find(u"%1"); place != std::u16string::npos)
        description.replace(place, 2, u"...");
    return description;
}
