#pragma once

#include "io/MHashStream.h"

#include <array>

// The MD5 digest of everything written to it (RFC 1321). It serves to recognise data, not to protect it.
class MMD5Stream final : public MHashStream {
public:
    MMD5Stream();
    void Init() override;
    void Finish() override;
    int GetDigestSize() const override { return sizeof state; }
    void WriteDigest(MStream& target) const override;

private:
    void ProcessBlock(std::span<const unsigned char> bytes) override;

    std::array<std::uint32_t, 4> state;
    std::uint64_t blockCount;
};
