#include "io/MMemoryStream.h"

#include "core/MException.h"

#include <algorithm>
#include <cstring>

void MMemoryStream::SetData(MData newData)
{
    data = std::move(newData);
    position = 0;
    attached = nullptr;
}

void MMemoryStream::Attach(void* bytes, int count)
{
    SetData(MData::Refer(bytes, count));
    attached = static_cast<unsigned char*>(bytes);
}

void MMemoryStream::Write(const void* bytes, int count)
{
    if (count <= 0)
        return;
    const std::int64_t end = std::int64_t(position) + count;
    if (end > (attached ? data.Size() : INT32_MAX))
        throw MException("The memory block is full.", MException::InvalidData);
    unsigned char* writable = attached;
    if (!attached) {
        data.Resize(std::max(data.Size(), static_cast<int>(end)));
        writable = data.MakeWritable();
    }
    std::memcpy(writable + position, bytes, count);
    position = static_cast<int>(end);
}

int MMemoryStream::Read(void* destination, int count)
{
    count = std::min(count, data.Size() - position);
    if (count <= 0)
        return 0;
    std::memcpy(destination, GetCurrentData(), count);
    position += count;
    return count;
}

void MMemoryStream::Seek(std::int64_t target, MFileOrigin origin)
{
    if (origin == MFileOrigin::Current)
        target += position;
    else if (origin == MFileOrigin::End)
        target += data.Size();
    position = static_cast<int>(std::clamp<std::int64_t>(target, 0, data.Size()));
}

void MMemoryStream::ShrinkToFit()
{
    if (attached == nullptr)
        data = MData::Copy(data.Bytes(), data.Size());
}
