#include "io/MHashStream.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "io/MMemoryStream.h"

#include <algorithm>

MHashStream::MHashStream(int blockSize)
    : block(std::max(blockSize, 0))
{
}

void MHashStream::Write(const void* bytes, int count)
{
    if (block.empty())
        throw MException(Translate("Cryptographic hash stream has not been initialized."));
    auto next = static_cast<const unsigned char*>(bytes);
    while (count > 0) {
        const int taken = std::min(count, static_cast<int>(block.size()) - filled);
        std::copy_n(next, taken, &block[filled]);
        next += taken;
        count -= taken;
        filled += taken;
        if (filled == std::ssize(block)) {
            ProcessBlock(block);
            filled = 0;
        }
    }
}

void MHashStream::Finish()
{
    if (filled == 0)
        return;
    std::fill(block.begin() + filled, block.end(), 0);
    ProcessBlock(block);
    filled = 0;
}

MString MHashStream::GetDigestHex() const
{
    MMemoryStream digest;
    WriteDigest(digest);
    return digest.ReadAsHex(true);
}
