#include "platform/os/MSystemError.h"

std::u16string MSystemError::Describe(std::error_code error)
{
    const std::string text = error ? error.message() : std::string();
    return { text.begin(), text.end() };
}
