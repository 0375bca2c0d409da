#include "core/SystemError.h"

#include "core/MException.h"
#include "core/MFormat.h"
#include "core/Translate.h"
#include "platform/os/MSystemError.h"

MString GetSystemErrorText(std::error_code error)
{
    const std::u16string text = MSystemError::Describe(error);
    return text.empty() ? "No error description available." : MString(text);
}

void RaiseSystemError(const char* message, std::error_code error, const MString& path, const MString& secondPath)
{
    throw MException(
        MFormat(Translate(message)).AddString(path).AddString(secondPath).GetText() + " " + GetSystemErrorText(error));
}
