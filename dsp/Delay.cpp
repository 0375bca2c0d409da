#include "dsp/Delay.h"

#include "dsp/MResampler.h"

#include "platform/signal/Vector.h"

#include <algorithm>

namespace MAudioFilters {

void Delay::SetDelay(int count)
{
    count = std::max(count, 0);
    if (count == GetDelay())
        return;

    std::rotate(samples.begin(), samples.begin() + oldest, samples.end());
    oldest = 0;
    MResampler::Process(samples, count);
}

void Delay::Clear()
{
    std::fill(samples.begin(), samples.end(), 0.0f);
}

void Delay::Process(const float* in, float* out, int count)
{
    if (samples.empty()) {
        if (in != out)
            VectorCopy(out, in, count);
        return;
    }
    // Work in pieces that fit both before the end of the ring and into `kept`, which is needed because `out` may be
    // `in`.
    float kept[256];
    while (count > 0) {
        const int piece = std::min({ count, GetDelay() - oldest, static_cast<int>(std::size(kept)) });
        float* ring = samples.data() + oldest;
        std::copy_n(ring, piece, kept);
        std::copy_n(in, piece, ring);
        std::copy_n(kept, piece, out);
        oldest = (oldest + piece) % GetDelay();
        in += piece;
        out += piece;
        count -= piece;
    }
}

void Delay::Skip(const float* in, int count)
{
    if (samples.empty())
        return;
    // Only the newest samples will still be there at the end.
    const int outdated = std::max(count - GetDelay(), 0);
    oldest = (oldest + outdated) % GetDelay();
    in += outdated;
    count -= outdated;
    const int piece = std::min(count, GetDelay() - oldest);
    std::copy_n(in, piece, samples.data() + oldest);
    std::copy_n(in + piece, count - piece, samples.data());
    oldest = (oldest + count) % GetDelay();
}

} // namespace MAudioFilters
