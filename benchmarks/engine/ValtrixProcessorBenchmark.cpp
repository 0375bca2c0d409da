/*
 * Measures the equalizer's processor on stereo blocks of 256 samples with five bands, and the
 * design of a single band. FiveBands runs the processor in turns with ten bare biquad sections and
 * reports the ratio of the two times, which depends less on the machine than the time itself.
 * Small functions such as Dynamic set up the bands, some of them building on one another.
 */
#include "engine/ValtrixProcessor.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <cmath>

namespace {

constexpr int blockLength = 256;
constexpr int bandCount = EqualizerSettings::bandCount;

struct Stereo {
    Stereo()
    {
        for (int i = 0; i < blockLength; ++i) {
            left[i] = 0.3f * std::sin(0.05f * static_cast<float>(i));
            right[i] = 0.2f * std::sin(0.21f * static_cast<float>(i));
        }
    }

    std::array<float, blockLength> left, right;
    std::array<float*, 2> channels{ left.data(), right.data() };
};

// The yardstick for the equalizer: five sections for each channel, written in the simplest way.
class TenSections {
public:
    explicit TenSections(const MBiquadCoefficients& coefficients)
        : coefficients(coefficients)
    {
    }

    void Process(const Stereo& stereo)
    {
        // Even memories belong to the left channel and odd ones to the right, so each channel
        // passes through five sections in a row.
        for (std::size_t i = 0; i < memories.size(); ++i) {
            // The state is copied to locals for the loop and written back after it, so that it
            // carries over to the next block.
            auto [s1, s2] = memories[i];
            const auto [b0, b1, b2, a1, a2] = coefficients;
            float* const samples = stereo.channels[i % 2];
            for (int j = 0; j < blockLength; ++j) {
                // A biquad in transposed direct form II, which needs two state values. s1 must be
                // updated before s2, as it takes the old s2.
                const double x = samples[j], y = b0 * x + s1;
                s1 = b1 * x - a1 * y + s2;
                s2 = b2 * x - a2 * y;
                samples[j] = static_cast<float>(y);
            }
            memories[i] = { s1, s2 };
        }
    }

private:
    MBiquadCoefficients coefficients;
    std::array<MBiquadMemory, 2 * bandCount> memories;
};

// The counter "sections" is the time as a multiple of that of ten bare sections, measured in turns with them.
void FiveBands(benchmark::State& state, void (*change)(BandPoint&))
{
    std::array<BandPoint, bandCount> bands;
    for (int i = 0; i < bandCount; ++i) {
        bands[i].frequency = 1.8 + 0.5 * i;
        bands[i].gain = i % 2 == 0 ? 3 : -3;
        // Comes last, so that the change can override the frequency and gain set above.
        change(bands[i]);
    }
    ValtrixProcessor processor;
    // The channel count and the sample rate are set before the bands are passed on.
    processor.Prepare(2, 48000);
    processor.UpdateBands({ .bands = bands });
    ValtrixProcessorFilters::Filter peak;
    peak.Set(ValtrixProcessorFilters::SectionType::Peak, 3, 1000, 48000, 0.7);
    TenSections sections(peak.coefficients);

    const Stereo input;
    Stereo output, bare;
    using Clock = std::chrono::steady_clock;
    Clock::duration sectionTime{}, bandTime{};
    for (auto _ : state) {
        bare = input;
        const auto start = Clock::now();
        sections.Process(bare);
        const auto middle = Clock::now();
        processor.Process(input.channels.data(), input.channels.data(), output.channels.data(), blockLength);
        const auto end = Clock::now();
        benchmark::DoNotOptimize(bare);
        benchmark::DoNotOptimize(output);
        sectionTime += middle - start;
        bandTime += end - middle;
        // Only the processor's share counts as the benchmark's time; the bare sections show up in
        // the counter alone.
        state.SetIterationTime(std::chrono::duration<double>(end - middle).count());
    }
    // Sums over all passes: 30 ms for the bands and 20 ms for the sections make 1.5.
    state.counters["sections"] = static_cast<double>(bandTime.count()) / static_cast<double>(sectionTime.count());
}

// Leaves the band as FiveBands set it up, with its gain fixed.
void Static(BandPoint&) { }

void Dynamic(BandPoint& band)
{
    band.dynamics.depth = -6;
}

void Unlinked(BandPoint& band)
{
    Dynamic(band);
    band.dynamics.linkChannels = 0.5;
}

void DynamicShelves(BandPoint& band)
{
    Dynamic(band);
    band.type = ValtrixProcessorFilters::FilterType::BandShelfHO;
}

void Harmonics(BandPoint& band)
{
    DynamicShelves(band);
    // The lowest frequency leaves the most room above the band for its harmonics.
    band.frequency = BandPoint::lowestFrequency;
    band.harmonics.depth = 1;
    band.harmonics.semitones = 1;
}

// How long it takes to design a band.
void Design(benchmark::State& state, void (*change)(BandPoint&))
{
    std::array<BandPoint, bandCount> bands;
    // Only the band at index 0 is changed, and it is the one that the loop designs.
    change(bands[0]);
    BandDesign design;
    for (auto _ : state)
        design.Design({ .bands = bands }, 0, 48000);
}

BENCHMARK_CAPTURE(FiveBands, Static, Static)->UseManualTime();
BENCHMARK_CAPTURE(FiveBands, Dynamic, Dynamic)->UseManualTime();
BENCHMARK_CAPTURE(FiveBands, DynamicUnlinked, Unlinked)->UseManualTime();
BENCHMARK_CAPTURE(FiveBands, DynamicBandShelves, DynamicShelves)->UseManualTime();
BENCHMARK_CAPTURE(Design, Dynamic, Dynamic);
BENCHMARK_CAPTURE(Design, AllHarmonics, Harmonics);

} // namespace
