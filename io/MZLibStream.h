#pragma once

#include "core/files/MStream.h"

#include <memory>

// Compresses what is written to it into another stream, or decompresses what is read from it out of another one, in the
// zlib format. Compressed data is complete only after Finish.
class MZLibStream : public MStream {
public:
    enum class Mode { Compress, Decompress };

    // A few kilobytes can inflate to gigabytes. Reading more plain bytes than this raises.
    static constexpr int maximalInflatedBytes = 32 << 20;

    // The default constructor leaves the stream closed. `quality`, 1 to 100, maps to zlib's levels 0 to 9.
    MZLibStream();
    MZLibStream(MStream& target, Mode mode, int quality = 100);
    ~MZLibStream() override;

    void Open(MStream& newTarget, Mode mode, int quality = 100);
    void Finish();
    // Raises when a compression hasn't been finished. Destroying the stream ends an unfinished compression quietly.
    void Close();
    bool IsOpen() const override { return target != nullptr; }

    MStream& GetSubStream() override;
    void Write(const void* bytes, int count) override;
    int Read(void* destination, int count) override;
    void Flush() override { GetSubStream().Flush(); }
    std::int64_t GetPosition() override { return total; } // in uncompressed bytes
    bool IsEnd() override;

private:
    struct State;

    void Deflate(const void* bytes, int count, int flush);

    std::unique_ptr<State> state; // null once the data has ended
    MStream* target = nullptr;
    Mode mode = Mode::Decompress;
    std::int64_t total = 0;
};
