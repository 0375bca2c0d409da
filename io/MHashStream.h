#pragma once

#include "core/files/MStream.h"

#include <span>
#include <vector>

// Digests everything that is written to it, in blocks of one size.
class MHashStream : public MStream {
public:
    virtual void Init() { filled = 0; } // starts a new digest
    void Write(const void* bytes, int count) final;
    // Completes the digest, which can be read afterwards. A block that has been begun is filled with zeros.
    virtual void Finish();

    virtual int GetDigestSize() const = 0;
    virtual void WriteDigest(MStream& target) const = 0;
    MString GetDigestHex() const;

protected:
    explicit MHashStream(int blockSize);
    virtual void ProcessBlock(std::span<const unsigned char> bytes) = 0;
    int GetWaitingCount() const { return filled; }

private:
    std::vector<unsigned char> block;
    int filled = 0;
};
