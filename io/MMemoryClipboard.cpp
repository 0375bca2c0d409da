#include "io/MMemoryClipboard.h"

#include "core/MException.h"
#include "core/text/Translate.h"

namespace {

[[noreturn]] void RaiseNoData()
{
    throw MException(Translate("No data present in clipboard. "));
}

} // namespace

void MMemoryClipboard::SetText(const MString& newText)
{
    text = newText;
    bytes = {};
}

MString MMemoryClipboard::GetText()
{
    if (!text)
        RaiseNoData();
    return *text;
}

void MMemoryClipboard::SetData(const MString& newFormat, const MData& newBytes)
{
    if (newBytes.Size() == 0)
        return;
    bytes = MData::Copy(newBytes.Bytes(), newBytes.Size());
    format = newFormat;
    text.reset();
}

MData MMemoryClipboard::GetData(const MString& wantedFormat)
{
    if (bytes.Size() == 0 || !format.EqualsNoCase(wantedFormat))
        RaiseNoData();
    return bytes;
}
