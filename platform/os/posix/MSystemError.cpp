#include "platform/os/MSystemError.h"

#include <cerrno>

std::error_code MSystemError::GetLast()
{
    return { errno, std::system_category() };
}

std::u16string MSystemError::Describe(std::error_code error)
{
    const std::string text = error ? error.message() : std::string();
    return { text.begin(), text.end() };
}
