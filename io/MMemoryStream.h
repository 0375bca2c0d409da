#pragma once

#include "core/MData.h"
#include "core/files/MStream.h"

// A stream over bytes in memory, which grow as they are written. Its block can be shared with others, who keep it as it
// was: the stream copies it before the first write.
class MMemoryStream : public MStream {
public:
    MMemoryStream() = default;
    explicit MMemoryStream(MData data) { SetData(std::move(data)); }

    const MData& GetData() const { return data; }
    void SetData(MData newData);
    void Clear() { SetData({}); }
    void ShrinkToFit(); // gives back the room that was taken for growing
    // Makes the stream read and write the caller's buffer in place. Writing beyond its end raises.
    void Attach(void* bytes, int count);

    // The bytes from the current position on.
    const unsigned char* GetCurrentData() const { return data.Bytes() + position; }

    void Write(const void* bytes, int count) override;
    int Read(void* destination, int count) override;
    void Flush() override { }
    void Seek(std::int64_t target, MFileOrigin origin = MFileOrigin::Start) override; // clamped to the data
    std::int64_t GetPosition() override { return position; }
    std::int64_t GetSize() override { return data.Size(); }
    bool IsEnd() override { return position >= data.Size(); }

private:
    MData data;
    int position = 0;
    unsigned char* attached = nullptr;
};
