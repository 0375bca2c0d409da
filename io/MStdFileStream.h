#pragma once

#include "core/files/MStream.h"
#include "io/MFileReplacement.h"

#include <optional>

// A file. One that is created takes the place of the old file of that name when Close succeeds; when anything fails
// before, or the stream is destroyed without Close, the old file stays whole (see MFileReplacement).
class MStdFileStream : public MStream {
public:
    MStdFileStream() = default;
    // An empty path opens the last one again.
    MStdFileStream(const MString& path, MFileMode mode) { Open(path, mode); }
    ~MStdFileStream() override { Discard(); }

    void Open(const MString& newPath, MFileMode mode);
    void Close(); // raises when not everything has reached the file
    bool IsOpen() const override { return file.IsOpen(); }

    void Write(const void* bytes, int count) override;
    int Read(void* destination, int count) override;
    void Flush() override;
    void Truncate() override;
    void Seek(std::int64_t target, MFileOrigin origin = MFileOrigin::Start) override;
    std::int64_t GetPosition() override;
    std::int64_t GetSize() override;
    bool IsEnd() override { return GetPosition() >= GetSize(); }

private:
    void CheckOpen() const;
    void Check(std::error_code error, const char* message) const;
    void Discard();

    MSystemFile file;
    MString path;
    std::optional<MFileReplacement> replacement; // while a file is created
    std::int64_t position = 0;
    std::int64_t size = 0;
};
