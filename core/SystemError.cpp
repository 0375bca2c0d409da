#include "core/SystemError.h"

#include "core/MException.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "platform/os/MSystemError.h"

MString GetSystemErrorText(std::error_code error)
{
    const std::u16string text = MSystemError::Describe(error);
    return text.empty() ? "No error description available." : MString(text);
}

void RaiseSystemError(const char* message, std::error_code error, const MString& path, const MString& secondPath)
{
    throw MException(Format(Translate(message), path, secondPath) + " " + GetSystemErrorText(error));
}
