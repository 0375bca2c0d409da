/*
 * Declares the byte stream through which a host saves and loads a plugin's state.
 */
#pragma once

#include "platform/vst3/FUnknown.h"

namespace Steinberg {

class IBStream : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0xC3BF6EA2, 0x30994752, 0x9B6BF990, 0x1EE33E9B);

    // Says what the offset of seek counts from: the start, the current position or the end.
    enum SeekMode : std::int32_t { kIBSeekSet, kIBSeekCur, kIBSeekEnd };

    // The pointers for the counts and the position may be null.
    virtual Result read(void* bytes, std::int32_t size, std::int32_t* bytesRead) = 0;
    // Fewer bytes than asked for may be moved, so compare the count with the size.
    virtual Result write(const void* bytes, std::int32_t size, std::int32_t* bytesWritten) = 0;
    virtual Result seek(std::int64_t offset, std::int32_t mode, std::int64_t* position) = 0;
    virtual Result tell(std::int64_t* position) = 0;

protected:
    ~IBStream() = default;
};

} // namespace Steinberg
