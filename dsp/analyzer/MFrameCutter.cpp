#include "dsp/analyzer/MFrameCutter.h"

#include <algorithm>

MFrameCutter::MFrameCutter(int frameSize, int hop)
    : frameSize(frameSize)
    , hop(hop)
    , buffer(2 * frameSize)
    , missing(frameSize)
{
}

const float* MFrameCutter::TakeFrame(std::span<const float>& samples)
{
    if (filled + missing > std::ssize(buffer)) {
        const int kept = frameSize - missing;
        std::copy_n(buffer.data() + filled - kept, kept, buffer.data());
        filled = kept;
    }
    const int count = std::min(missing, static_cast<int>(samples.size()));
    std::copy_n(samples.data(), count, buffer.data() + filled);
    samples = samples.subspan(count);
    filled += count;
    missing -= count;
    if (missing > 0)
        return nullptr;
    missing = hop;
    return buffer.data() + filled - frameSize;
}
