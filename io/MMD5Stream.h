#pragma once

#include "core/files/MStream.h"

#include <array>

// The MD5 digest of everything written to it (RFC 1321). It serves to recognise data, not to protect it.
class MMD5Stream : public MStream {
public:
    MMD5Stream() { Init(); }
    void Init(); // starts anew
    void Write(const void* bytes, int count) override;
    // Completes the digest, which can be read afterwards.
    void Finish();
    static constexpr int GetDigestSize() { return 16; }
    void WriteDigest(MStream& target) const;
    MString GetDigestHex() const;

private:
    void ProcessBlock();

    std::array<std::uint32_t, 4> state;
    std::array<unsigned char, 64> block;
    std::uint64_t length; // in bytes
};
