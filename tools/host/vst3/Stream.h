#pragma once

#include "tools/host/vst3/HostObject.h"

#include <vector>

namespace host::vst3 {

// Bytes in memory that a plugin writes its state into or reads it from.
class Stream : public HostObject<Stream, StreamTable> {
public:
    explicit Stream(std::vector<unsigned char> content = {});

    void Rewind() { position = 0; }
    std::vector<unsigned char> TakeBytes() { return std::move(bytes); }

private:
    static Result Read(void* self, void* out, std::int32_t count, std::int32_t* done);
    static Result Write(void* self, const void* source, std::int32_t count, std::int32_t* done);
    static Result Seek(void* self, std::int64_t offset, std::int32_t mode, std::int64_t* reached);
    static Result Tell(void* self, std::int64_t* reached);
    static const StreamTable functions;

    std::vector<unsigned char> bytes;
    std::size_t position = 0;
};

} // namespace host::vst3
