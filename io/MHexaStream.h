#pragma once

#include "core/files/MStream.h"

// Writes bytes as upper-case hexadecimal digits into another stream, two for each byte, and reads them back.
class MHexaStream : public MStream {
public:
    explicit MHexaStream(MStream& target)
        : target(target)
    {
    }

    MStream& GetSubStream() override { return target; }
    void Write(const void* bytes, int count) override;
    int Read(void* destination, int count) override; // a lone last digit is dropped
    void Flush() override { target.Flush(); }
    void Seek(std::int64_t digit, MFileOrigin origin = MFileOrigin::Start) override { target.Seek(digit, origin); }
    std::int64_t GetPosition() override { return target.GetPosition() / 2; }
    std::int64_t GetSize() override { return target.GetSize() / 2; }
    bool IsEnd() override { return target.IsEnd(); }

private:
    MStream& target;
};
