/*
 * Compares the biquad kernels with a plain double-precision filter, sample by sample. Each test
 * makes its signal and expected result first, then runs the kernels through WithEachKernels, which
 * may call the lambda twice. State that the kernels change is therefore made or reset inside the
 * lambda. Blocks, stages and the moving variant all hand their past on through MBiquadMemory, so
 * the tests split signals to see that nothing is lost at the seams.
 */
#include "platform/signal/MBiquad.h"
#include "tests/platform/signal/KernelChoice.h"

#include <cfloat>
#include <cmath>
#include <vector>

namespace {

using Channels = std::vector<std::vector<float>>;

// A bell whose frequency, width and gain depend on the index.
MBiquadCoefficients MakeBell(int index)
{
    // The angle repeats after 11 and the gain after 2 indices, so the first 22 bells all differ.
    // That covers the 20 sections used below, and a mixed-up order of coefficients can show.
    const double angle = 0.02 + 0.13 * (index % 11), gain = index % 2 ? 1.3 : 0.8, alpha = std::sin(angle) * 0.4;
    // Everything is divided by a0, so the filter can leave it out and take it as 1.
    const double a0 = 1 + alpha / gain;
    return { (1 + alpha * gain) / a0, -2 * std::cos(angle) / a0, (1 - alpha * gain) / a0, -2 * std::cos(angle) / a0,
        (1 - alpha / gain) / a0 };
}

Channels MakeSignal(int channelCount, int length)
{
    Channels signal(static_cast<std::size_t>(channelCount), std::vector<float>(static_cast<std::size_t>(length)));
    for (int channel = 0; channel < channelCount; ++channel) {
        // The channel is part of the phase, so samples that end up in the wrong channel don't go
        // unnoticed.
        for (int i = 0; i < length; ++i)
            signal[channel][i] = std::sin(0.01f * static_cast<float>((channel + 3) * i * (i % 17)));
    }
    return signal;
}

// The difference equation as it is written in books.
struct Reference {
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;

    double Step(const MBiquadCoefficients& coefficients, double x)
    {
        const double y = coefficients.b0 * x + coefficients.b1 * x1 + coefficients.b2 * x2 - coefficients.a1 * y1
            - coefficients.a2 * y2;
        // The history moves on only after y is calculated. Each exchange stores the new value and
        // passes the old one to the second place.
        x2 = std::exchange(x1, x);
        y2 = std::exchange(y1, y);
        return y;
    }
};

void ExpectNear(const Channels& signal, const Channels& expected, float tolerance)
{
    for (std::size_t channel = 0; channel < signal.size(); ++channel) {
        for (std::size_t i = 0; i < signal[channel].size(); ++i)
            ASSERT_NEAR(signal[channel][i], expected[channel][i], tolerance)
                << "channel " << channel << " sample " << i;
    }
}

TEST(ProcessBiquads, FiltersAnyNumberOfChannelsAndSectionsInBlocksOfAnyLength)
{
    constexpr int length = 500;
    // With 0 sections the expected result is the source itself, so the kernels must still copy the
    // input to the output.
    for (const auto& [channelCount, stageCount] :
        { std::pair{ 1, 1 }, { 2, 1 }, { 2, 0 }, { 1, 20 }, { 2, 20 }, { 3, 7 }, { 8, 5 } }) {
        SCOPED_TRACE(testing::Message() << channelCount << " channels, " << stageCount << " sections");
        const Channels source = MakeSignal(channelCount, length);
        Channels expected = source;
        for (std::vector<float>& channel : expected) {
            std::vector<Reference> sections(static_cast<std::size_t>(stageCount));
            for (float& value : channel) {
                double x = value;
                for (int s = 0; s < stageCount; ++s)
                    x = sections[s].Step(MakeBell(s), x);
                value = static_cast<float>(x);
            }
        }

        WithEachKernels([&] {
            std::vector<MBiquadCoefficients> coefficients;
            for (int s = 0; s < stageCount; ++s)
                coefficients.push_back(MakeBell(s));
            // One row for each section, with one memory for each channel. The stages below point
            // into these vectors, which must not grow afterwards.
            std::vector<std::vector<MBiquadMemory>> memories(
                coefficients.size(), std::vector<MBiquadMemory>(source.size()));
            std::vector<MBiquadStage> stages;
            for (std::size_t s = 0; s < coefficients.size(); ++s)
                stages.push_back({ &coefficients[s], memories[s].data() });

            Channels separate(source.size(), std::vector<float>(length)), inPlace = source;
            for (const bool isInPlace : { false, true }) {
                // The second pass starts again at sample 0, so what the first one left in the
                // memories has to go.
                for (auto& memory : memories)
                    std::fill(memory.begin(), memory.end(), MBiquadMemory{});
                // The blocks have 0, 1, 3, 7, 15, 31, 63, 127 and 253 samples, 500 in all. The
                // empty one must change nothing, and the odd lengths leave remainders for kernels
                // that take several samples at once.
                for (int start = 0, count = 0; start < length;
                     start += count, count = std::min(2 * count + 1, length - start)) {
                    std::vector<const float*> in;
                    std::vector<float*> out;
                    for (std::size_t channel = 0; channel < source.size(); ++channel) {
                        out.push_back((isInPlace ? inPlace : separate)[channel].data() + start);
                        in.push_back(isInPlace ? out.back() : source[channel].data() + start);
                    }
                    ProcessBiquads(stages, in.data(), out.data(), channelCount, count);
                }
            }
            ExpectNear(separate, expected, 2e-6f);
            ExpectNear(inPlace, expected, 2e-6f);
        });
    }
}

TEST(ProcessMovingBiquad, TakesOverFromFixedCoefficientsWithoutAStep)
{
    constexpr int length = 300, half = length / 2;
    for (const int channelCount : { 1, 2, 3 }) {
        const Channels source = MakeSignal(channelCount, length);
        const MBiquadCoefficients fixed = MakeBell(3);
        // All 150 moving coefficients equal the fixed ones, so any difference comes from the
        // change of routine.
        std::vector<MBiquadCoefficients> moving(half, fixed);
        Channels expected = source;
        for (std::vector<float>& channel : expected) {
            Reference section;
            for (float& value : channel)
                value = static_cast<float>(section.Step(fixed, value));
        }
        WithEachKernels([&] {
            Channels signal = source;
            std::vector<MBiquadMemory> memory(source.size());
            const MBiquadStage stage{ &fixed, memory.data() };
            std::vector<float*> first, second;
            for (std::vector<float>& channel : signal) {
                first.push_back(channel.data());
                second.push_back(channel.data() + half);
            }
            ProcessBiquads({ &stage, 1 }, first.data(), first.data(), channelCount, half);
            // Goes on with the memory that ProcessBiquads left after the first half. Both routines
            // must therefore give its fields the same meaning.
            ProcessMovingBiquad(moving.data(), memory.data(), second.data(), second.data(), channelCount, half);
            ExpectNear(signal, expected, 1e-6f);
        });
    }
}

TEST(ProcessMovingBiquad, UsesTheCoefficientsOfEachSample)
{
    // Only b0 is set, so that the coefficients are gains.
    std::vector<MBiquadCoefficients> gains;
    for (int i = 0; i < 10; ++i)
        gains.push_back({ .b0 = static_cast<double>(i) });
    WithEachKernels([&] {
        std::vector<float> ones(10, 1.0f);
        float* channel = ones.data();
        MBiquadMemory memory;
        ProcessMovingBiquad(gains.data(), &memory, &channel, &channel, 1, 10);
        // Sample 3 must be exactly 3, for instance. A set of coefficients used one sample early or
        // late would be off by 1.
        for (int i = 0; i < 10; ++i)
            EXPECT_EQ(ones[i], static_cast<float>(i));
    });
}

TEST(MBiquad, KeepsItsMemoryWhenCoefficientsAreReplacedAndRingsOutToSilence)
{
    const MBiquadCoefficients resonance{ 1, 0, 0, -1.5, 0.9 };
    MBiquad section;
    section.SetCoefficients(resonance);
    std::vector<float> signal(64);
    signal[0] = 1;
    section.Process(signal.data(), signal.data(), 2);
    // The impulse gives 1 first, then 1.5 * 1 from the feedback.
    EXPECT_FLOAT_EQ(signal[1], 1.5f);
    section.SetCoefficients({ 1, 0, 0, 0, 0.5 });
    section.Process(signal.data() + 2, signal.data() + 2, 1);
    // The input is 0 here, so any sound can only come from the memory that SetCoefficients left
    // alone.
    EXPECT_NE(signal[2], 0) << "the ringing ended with the change";

    WithEachKernels([&] {
        MBiquadMemory memory{ 1, 1 };
        const MBiquadStage stage{ &resonance, &memory };
        float* channel = signal.data();
        // The ringing shrinks by the square root of 0.9, about 0.949, with each sample. It reaches
        // the denormal range after some 13,400 samples, or 210 blocks, so the other blocks show
        // what happens there.
        for (int block = 0; block < 1000; ++block) {
            // The output of the last block is in the same buffer and would otherwise be fed in
            // again.
            std::fill(signal.begin(), signal.end(), 0.0f);
            ProcessBiquads({ &stage, 1 }, &channel, &channel, 1, 64);
            ASSERT_TRUE(memory.s1 == 0 || std::abs(memory.s1) >= DBL_MIN) << "denormal numbers stay in the memory";
        }
        // Rounding can hold a tiny value in the feedback for ever, so the kernels have to reach a
        // true zero.
        EXPECT_EQ(memory.s1, 0);
    });
}

} // namespace
