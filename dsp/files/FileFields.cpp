#include "dsp/files/FileFields.h"

#include "core/MException.h"
#include "core/files/MStream.h"
#include "core/text/Translate.h"

std::int64_t GetRemainingSize(MStream& stream)
{
    return stream.GetSize() - stream.GetPosition();
}

void ThrowInvalidContents(const char* reason)
{
    throw MException(Translate("Invalid file contents. ") + Translate(reason), MException::InvalidData);
}

void ReadOrRefuse(MStream& stream, void* destination, int count, const char* reason)
{
    if (stream.Read(destination, count) < count)
        ThrowInvalidContents(reason);
}
