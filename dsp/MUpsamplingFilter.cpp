#include "dsp/MUpsamplingFilter.h"

#include "dsp/MSignalWindow.h"

#include <cmath>
#include <numbers>

// Higher rates need longer filters for the same transition band.
static int ChooseBlockSize(int factor, double sampleRate)
{
    return factor * sampleRate > 200000 ? 2048 : 512;
}

static std::vector<float> DesignLowPass(double frequency, double sampleRate, int length)
{
    MSignalWindow window;
    window.attenuation = 170;
    window.Create(length, MSignalWindowType::Kaiser);

    const double cutOff = 2 * frequency / sampleRate;
    const int middle = length / 2;
    std::vector<float> taps(length);
    for (int i = 0; i < length; ++i) {
        const double distance = (i - middle) * std::numbers::pi;
        const double tap = i == middle ? cutOff : std::sin(distance * cutOff) / distance;
        taps[i] = static_cast<float>(tap * window.values[i]);
    }
    return taps;
}

void MUpsamplingFilter::Design(int newFactor, bool highQuality, double sampleRate)
{
    factor = newFactor;
    blockSize = 0;
    if (factor < 2)
        return;
    if (!highQuality) {
        // The cut-off scales with the sample rate; it is 20 kHz at 44,100 Hz.
        cascade.DesignLowPass(sampleRate * 20000 / 44100, sampleRate * factor, maximalButterworthSections);
        return;
    }
    blockSize = ChooseBlockSize(factor, sampleRate);
    const std::vector<float> taps = DesignLowPass(0.49 * sampleRate, sampleRate * factor, blockSize + 1);
    linear.TransformKernel(taps.data(), blockSize + 1, blockSize * 2);
}

int MUpsamplingFilter::GetLatency(int factor, bool highQuality, double sampleRate)
{
    if (factor < 2 || !highQuality)
        return 0;
    // Each direction buffers a full block, and the filter's middle adds half a block.
    const int blockSize = ChooseBlockSize(factor, sampleRate);
    return 2 * (blockSize + blockSize / 2) / factor;
}

void MUpsamplingFilter::ProcessCascade(MIIRCascadeDouble::Memory& memory, float* samples, int count) const
{
    cascade.ProcessBlock(memory, &samples, &samples, 1, count);
}
