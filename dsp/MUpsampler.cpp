#include "dsp/MUpsampler.h"

#include "platform/signal/Vector.h"

#include <algorithm>
#include <cmath>

void MUpsampler::Reset(const MUpsamplingFilter& filter)
{
    const int blockSize = filter.GetBlockSize();
    block.assign(2 * blockSize, 0);
    ready.assign(blockSize, 0);
    tail.assign(blockSize, 0);
    place = 0;
    memory = {};
}

void MUpsampler::Upsample(MUpsamplingFilter& filter, const float* in, float* out, int count)
{
    ExpandSamples(out, in, count, filter.GetFactor());
    Process(filter, out, count * filter.GetFactor());
}

void MUpsampler::Downsample(MUpsamplingFilter& filter, float* in, float* out, int count)
{
    const int factor = filter.GetFactor();
    Process(filter, in, count * factor);
    for (int i = 0; i < count; ++i)
        out[i] = in[i * factor];
}

void MUpsampler::Process(MUpsamplingFilter& filter, float* samples, int count)
{
    if (!filter.IsHighQuality()) {
        filter.ProcessCascade(memory, samples, count);
        // A NaN would stay in a recursive filter's state for ever.
        if (count > 0 && !std::isfinite(samples[count - 1]))
            memory = {};
        return;
    }
    const int blockSize = filter.GetBlockSize();
    while (count > 0) {
        const int piece = std::min(count, blockSize - place);
        std::copy_n(samples, piece, block.data() + place);
        std::copy_n(ready.data() + place, piece, samples);
        samples += piece;
        count -= piece;
        place += piece;
        if (place == blockSize) {
            FilterBlock(filter);
            place = 0;
        }
    }
}

void MUpsampler::FilterBlock(MUpsamplingFilter& filter)
{
    const int half = filter.GetBlockSize();
    std::fill_n(block.data() + half, half, 0.0f);
    filter.ProcessBlock(block.data());
    // Overlap-add. The kernel is centred, so the result reaches half a block to both sides, and the part before the
    // block has wrapped around to the buffer's end. What reaches into the next block is kept in `tail`.
    const int reach = half / 2;
    VectorAdd(ready.data(), tail.data(), block.data() + 2 * half - reach, reach);
    VectorAdd(ready.data() + reach, tail.data() + reach, block.data(), half - reach);
    std::copy_n(block.data() + half - reach, half, tail.data());
}

void ExpandSamples(float* destination, const float* source, int count, int factor)
{
    VectorFill(destination, count * factor, 0);
    for (int i = 0; i < count; ++i)
        destination[i * factor] = source[i] * static_cast<float>(factor);
}
