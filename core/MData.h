#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <vector>

// A shared handle to a block of bytes, copied before the first write while others share it.
// A block may also only refer to bytes that live elsewhere; these are read, never written, resized or freed.
class MData {
public:
    MData() = default;
    explicit MData(int size);
    static MData Copy(const void* bytes, int size);
    // The caller keeps the bytes alive and unchanged for as long as a handle refers to them.
    static MData Refer(const void* bytes, int size);

    const unsigned char* Bytes() const { return block ? block->bytes : nullptr; }
    int Size() const { return block ? block->size : 0; }
    std::span<const unsigned char> Span() const { return { Bytes(), static_cast<std::size_t>(Size()) }; }

    // Copies the bytes if they are shared or not owned, and returns them for changing in place.
    unsigned char* MakeWritable();
    // Keeps the first bytes; new ones are 0.
    void Resize(int size);

private:
    struct Block {
        std::vector<unsigned char> owned;
        const unsigned char* bytes = nullptr;
        int size = 0;
    };

    std::shared_ptr<Block> block;
};
