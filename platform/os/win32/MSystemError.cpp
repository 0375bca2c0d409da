#include "platform/os/MSystemError.h"

#include "platform/os/win32/SystemErrorText.h"

std::u16string MSystemError::Describe(std::error_code error)
{
    if (!error)
        return {};
    if (error.category() != std::system_category()) {
        const std::string text = error.message();
        return { text.begin(), text.end() };
    }
    std::u16string description = GetLegibleErrorText(static_cast<DWORD>(error.value()));
    while (!description.empty() && description.back() <= u' ') // the system ends its sentences with a new line
        description.pop_back();
    // Some sentences have a place for a file's name, which our own message has already given.
    if (const std::size_t place = description.find(u"%1"); place != std::u16string::npos)
        description.replace(place, 2, u"...");
    return description;
}
