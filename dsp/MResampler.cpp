#include "dsp/MResampler.h"

#include <algorithm>

void MResampler::Process(std::vector<float>& values, int count)
{
    std::vector<float> stretched(count);
    Process(values, stretched);
    values = std::move(stretched);
}

void MResampler::Process(std::span<const float> values, std::span<float> stretched)
{
    if (values.empty()) {
        std::ranges::fill(stretched, 0.0f);
        return;
    }
    const int count = static_cast<int>(stretched.size());
    const int last = static_cast<int>(values.size()) - 1;
    const double step = count > 1 ? static_cast<double>(last) / (count - 1) : 0;
    for (int i = 0; i < count; ++i) {
        const double place = i * step;
        const int before = std::min(static_cast<int>(place), last);
        const float part = static_cast<float>(place - before);
        stretched[i] = values[before] + part * (values[std::min(before + 1, last)] - values[before]);
    }
}
