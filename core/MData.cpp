#include "core/MData.h"

#include <algorithm>
#include <cstring>

MData::MData(int size)
{
    Resize(size);
}

MData MData::Copy(const void* bytes, int size)
{
    MData data(size);
    if (data.Size() > 0)
        std::memcpy(data.MakeWritable(), bytes, data.Size());
    return data;
}

MData MData::Refer(const void* bytes, int size)
{
    MData data;
    data.block = std::make_shared<Block>();
    data.block->bytes = static_cast<const unsigned char*>(bytes);
    data.block->size = size;
    return data;
}

unsigned char* MData::MakeWritable()
{
    Resize(Size());
    return block->owned.data();
}

void MData::Resize(int size)
{
    size = std::max(size, 0);
    const bool isPrivate = block && block.use_count() == 1 && block->bytes == block->owned.data();
    if (!isPrivate) {
        auto copy = std::make_shared<Block>();
        copy->owned.reserve(size);
        copy->owned.assign(Bytes(), Bytes() + std::min(Size(), size));
        block = std::move(copy);
    }
    block->owned.resize(size);
    block->bytes = block->owned.data();
    block->size = size;
}
