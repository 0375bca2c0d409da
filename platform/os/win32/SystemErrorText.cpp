#include "platform/os/win32/SystemErrorText.h"

#include <algorithm>

namespace {

std::u16string FindErrorText(DWORD error, DWORD language)
{
    wchar_t* text = nullptr;
    const DWORD length
        = FormatMessageW(FORMAT_MESSAGE_ALLOCATE_BUFFER | FORMAT_MESSAGE_FROM_SYSTEM | FORMAT_MESSAGE_IGNORE_INSERTS,
            nullptr, error, language, reinterpret_cast<wchar_t*>(&text), 0, nullptr);
    const std::u16string found(text, text + length);
    LocalFree(text);
    return found;
}

// The ranges are those of letters and punctuation in tools/make-fonts.
bool HasOurFontsLetters(const std::u16string& text)
{
    constexpr std::pair<char16_t, char16_t> ranges[]
        = { { 0, 0x17F }, { 0x1A0, 0x1B0 }, { 0x218, 0x21B }, { 0x384, 0x3CE }, { 0x400, 0x45F }, { 0x490, 0x491 },
              { 0x1EA0, 0x1EF9 }, { 0x2010, 0x2027 }, { 0x2030, 0x203A } };
    return std::ranges::all_of(text, [&](char16_t c) {
        return std::ranges::any_of(ranges, [=](const auto& range) { return c >= range.first && c <= range.second; });
    });
}

} // namespace

std::u16string GetLegibleErrorText(DWORD error, DWORD language)
{
    if (const std::u16string text = FindErrorText(error, language); HasOurFontsLetters(text))
        return text;
    if (const std::u16string text = FindErrorText(error, MAKELANGID(LANG_ENGLISH, SUBLANG_ENGLISH_US)); !text.empty())
        return text;
    const std::string number = "Windows error " + std::to_string(error) + '.'; // many systems have one language only
    return { number.begin(), number.end() };
}
