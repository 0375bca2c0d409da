#include "dsp/files/FileFields.h"

#include "core/files/MStream.h"

std::int64_t GetRemainingSize(MStream& stream)
{
    return stream.GetSize() - stream.GetPosition();
}

void ReadOrRefuse(MStream& stream, void* destination, int count, const char* reason)
{
    if (stream.Read(destination, count) < count)
        ThrowInvalidContents(reason);
}
