#include "dsp/Delay.h"

#include "platform/signal/Vector.h"

#include <algorithm>

namespace MAudioFilters {

void Delay::SetDelay(int count)
{
    count = std::max(count, 0);
    if (count == GetDelay())
        return;

    std::vector<float> stretched(count);
    if (!samples.empty() && count > 0) {
        // Both ends stay where they are.
        const int last = GetDelay() - 1;
        const double step = count > 1 ? static_cast<double>(last) / (count - 1) : 0;
        const auto at = [this](int place) { return samples[(oldest + place) % samples.size()]; };
        for (int i = 0; i < count; ++i) {
            const double place = i * step;
            const int before = std::min(static_cast<int>(place), last);
            const float part = static_cast<float>(place - before);
            stretched[i] = at(before) + part * (at(std::min(before + 1, last)) - at(before));
        }
    }
    samples = std::move(stretched);
    oldest = 0;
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
    // Pieces that neither run over the end of the ring nor over the buffer that keeps them while `out` is `in`.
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
