#include "engine/ValtrixProcessor.h"
#include "tests/support/AllocationCounter.h"
#include "values/descriptions/BandWidth.h"

#include <cmath>
#include <functional>
#include <gtest/gtest.h>
#include <limits>
#include <numbers>

using ValtrixProcessorFilters::FilterType;
using ValtrixProcessorFilters::filterTypeCount;

namespace {

constexpr double sampleRate = 48000;
constexpr double dc = std::numbers::sqrt2 / 2; // two such channels have the power of a full sine

using Signal = std::function<double(double seconds)>;

Signal Sine(double frequency, double amplitude = 0.1)
{
    return [=](double t) { return amplitude * std::sin(2 * std::numbers::pi * frequency * t); };
}

Signal Constant(double level)
{
    return [=](double) { return level; };
}

// An equalizer of flat bands, with the sound that runs through it.
struct Equalizer {
    Equalizer()
    {
        for (BandPoint& band : bands)
            band.isEnabled = false;
    }

    // A dynamic peak at 1 kHz that reacts to the level of the side chain.
    BandPoint& AddKeyedBand(double depth, MDynamicBandEqShape shape = MDynamicBandEqShape::Linear)
    {
        BandPoint& band = bands[bandCount++];
        band.isEnabled = true;
        band.dynamics.depth = depth;
        band.dynamics.mode = MDynamicBandEqMode::EntireSpectrum;
        band.dynamics.shape = shape;
        band.dynamics.usesSideChain = true;
        return band;
    }

    void Start(int newChannelCount = 2)
    {
        channelCount = newChannelCount;
        processor.Prepare(channelCount, sampleRate);
        Update();
    }
    void Update()
    {
        settings.bands = bands;
        processor.UpdateBands(settings);
    }

    // Returns the last tenth of a second.
    std::vector<std::vector<float>> Run(
        double seconds, const Signal& sound, std::vector<Signal> keys = {}, int blockLength = 480)
    {
        keys.resize(static_cast<std::size_t>(channelCount), Constant(0));
        std::vector<std::vector<float>> input(channelCount), key(channelCount), output(channelCount);
        const int count = static_cast<int>(seconds * sampleRate);
        for (int start = 0; start < count; start += blockLength) {
            const int length = std::min(blockLength, count - start);
            const float *inputs[8], *sideChains[8];
            float* outputs[8];
            for (int channel = 0; channel < channelCount; ++channel) {
                input[channel].resize(length);
                key[channel].resize(length);
                for (int i = 0; i < length; ++i) {
                    const double t = (time + i) / sampleRate;
                    input[channel][i] = static_cast<float>(sound(t));
                    key[channel][i] = static_cast<float>(keys[channel](t));
                }
                output[channel].resize(output[channel].size() + length);
                inputs[channel] = input[channel].data();
                sideChains[channel] = key[channel].data();
                outputs[channel] = output[channel].data() + output[channel].size() - length;
            }
            processor.Process(inputs, sideChains, outputs, length);
            time += length;
        }
        for (auto& channel : output)
            channel.erase(channel.begin(), channel.end() - std::min<std::ptrdiff_t>(channel.size(), 4800));
        return output;
    }

    // The gain in dB that a steady tone has in the end, for each channel.
    std::vector<double> MeasureGain(double frequency, const std::vector<Signal>& keys = {}, double seconds = 2)
    {
        std::vector<double> result;
        const auto output = Run(seconds, Sine(frequency), keys);
        for (const auto& channel : output) {
            double power = 0;
            for (const float sample : channel)
                power += sample * sample;
            result.push_back(10 * std::log10(power / static_cast<double>(channel.size()) / (0.1 * 0.1 / 2)));
        }
        return result;
    }

    std::array<BandPoint, 5> bands;
    EqualizerSettings settings{ .bands = bands };
    ValtrixProcessor processor;
    int bandCount = 0;
    int channelCount = 2;
    long time = 0;
};

float MaximumOf(const std::vector<float>& samples)
{
    return *std::max_element(samples.begin(), samples.end());
}

} // namespace

TEST(ValtrixProcessor, FollowsTheLevelOfItsKey)
{
    struct Case {
        const char* why;
        MDynamicBandEqShape shape;
        double depth, threshold, link;
        double leftKey, rightKey;
        double left, right; // dB
    };
    for (const Case& c : {
             Case{ "linear", MDynamicBandEqShape::Linear, -6, 0.5, 1, dc, dc, -4.5, -4.5 },
             Case{ "squared", MDynamicBandEqShape::Squared, -6, 0.5, 1, dc, dc, -3, -3 },
             Case{ "logarithmic, halfway from the threshold", MDynamicBandEqShape::Logarithmic, 12, 0.1, 1, dc / 10,
                 dc / 10, 6, 6 },
             Case{ "silence", MDynamicBandEqShape::Linear, -6, 0, 1, 0, 0, 0, 0 },
             Case{ "no more than the depth", MDynamicBandEqShape::Linear, -6, 0, 1, 3, 3, -6, -6 },
             Case{ "half linked", MDynamicBandEqShape::Linear, -12, 0, 0.5, 0.5, 0, -7.348, -4.243 },
             Case{ "not linked", MDynamicBandEqShape::Linear, -12, 0, 0, dc, 0, -12, 0 },
         }) {
        Equalizer equalizer;
        BandPoint& band = equalizer.AddKeyedBand(c.depth, c.shape);
        band.dynamics.threshold = c.threshold;
        band.dynamics.linkChannels = c.link;
        equalizer.Start();
        const auto gains = equalizer.MeasureGain(1000, { Constant(c.leftKey), Constant(c.rightKey) });
        EXPECT_NEAR(gains[0], c.left, 0.001) << c.why;
        EXPECT_NEAR(gains[1], c.right, 0.001) << c.why;
    }
}

TEST(ValtrixProcessor, FollowsItsKeyInTimesThatSuitTheBand)
{
    struct Case {
        const char* why;
        FilterType type;
        double frequency;
        double attack; // seconds
        double released; // the level half as long after the key has gone silent
    };
    for (const Case& c : {
             Case{ "a period of its frequency", FilterType::Peak, 100, 0.01, 0.0126 },
             Case{ "a low shelf acts below its frequency", FilterType::LowShelf, 100, 0.02, 0.0159 },
             Case{ "no band is slower", FilterType::Peak, 20, 0.025, 0.0164 },
             Case{ "no band is faster", FilterType::Peak, 5000, 0.001, 0 },
         }) {
        Equalizer equalizer;
        BandPoint& band = equalizer.AddKeyedBand(-6);
        band.type = c.type;
        band.frequency = std::log10(c.frequency);
        equalizer.settings.listening.meteredBand = 0;
        equalizer.Start();
        const auto follow = [&](double seconds, double key) {
            equalizer.processor.meters.level.Take(0);
            equalizer.Run(seconds, Constant(0), { Constant(key), Constant(key) });
            return equalizer.processor.meters.level.Take(0);
        };
        EXPECT_NEAR(follow(c.attack, dc), 1 - 1 / std::numbers::e, 0.001) << c.why;
        follow(1, dc);
        follow(c.attack / 2, 0);
        EXPECT_NEAR(follow(0.001, 0), c.released, 0.0005) << c.why;
    }
}

TEST(ValtrixProcessor, DynamicShelvesAddUpToWhatABandCanHave)
{
    Equalizer equalizer;
    BandPoint& band = equalizer.AddKeyedBand(12);
    band.type = FilterType::LowShelf;
    band.harmonics.depth = 1;
    equalizer.Start();
    EXPECT_NEAR(equalizer.MeasureGain(50, { Constant(3), Constant(3) })[0], 24, 0.4);
}

TEST(ValtrixProcessor, BendsTheLevelByTheGainShape)
{
    Equalizer equalizer;
    auto& shape = equalizer.AddKeyedBand(-6).dynamics.gainShape;
    shape.isEnabled = true;
    shape.curve.points.clear();
    shape.curve.AddEndPoints(1, 0);
    shape.shift = 0.25;
    shape.scale = 0.5;
    equalizer.Start();
    EXPECT_NEAR(equalizer.MeasureGain(1000, { Constant(0), Constant(0) })[0], -3.75, 0.001);
    EXPECT_NEAR(equalizer.MeasureGain(1000, { Constant(dc), Constant(dc) })[0], -0.75, 0.001);

    shape.shift = -1;
    shape.scale = 4;
    equalizer.Update();
    EXPECT_NEAR(equalizer.MeasureGain(1000, { Constant(dc), Constant(dc) })[0], 6, 0.001)
        << "no more than the depth, on the other side of 0 dB as well";
}

TEST(ValtrixProcessor, BandsListenThroughFiltersOfTheirOwn)
{
    const auto filterKey = [](BandPoint& band, double highPass) {
        band.dynamics.filters.isEnabled = true;
        band.dynamics.filters.highPass = std::log10(highPass);
    };
    // A quarter of a period apart, so that their power is steady.
    const std::vector<Signal> keys{ Sine(300, 0.5), [](double t) { return Sine(300, 0.5)(t + 1 / 1200.0); } };
    double alone[2], together;
    for (int i = 0; i < 2; ++i) {
        Equalizer equalizer;
        filterKey(equalizer.AddKeyedBand(-12), i == 0 ? 100 : 600);
        equalizer.Start();
        alone[i] = equalizer.MeasureGain(1000, keys)[0];
    }
    Equalizer equalizer;
    filterKey(equalizer.AddKeyedBand(-12), 100);
    filterKey(equalizer.AddKeyedBand(-12), 600);
    equalizer.Start();
    together = equalizer.MeasureGain(1000, keys)[0];
    EXPECT_LT(alone[0], alone[1] - 1);
    EXPECT_NEAR(together, alone[0] + alone[1], 0.001);
}

TEST(ValtrixProcessor, MakesUpForWhatFiltersTakeFromTheKey)
{
    using Change = std::function<void(BandPoint::Dynamics&)>;
    // A quarter of a period apart, so that their power is steady.
    const std::vector<Signal> keys{ Sine(1000, 0.3), [](double t) { return Sine(1000, 0.3)(t + 1 / 4000.0); } };
    const auto measure = [&](FilterType type, const Change& change) {
        Equalizer equalizer;
        BandPoint& band = equalizer.AddKeyedBand(-6);
        band.type = type;
        band.dynamics.mode = MDynamicBandEqMode::Filtered;
        change(band.dynamics);
        equalizer.settings.listening.meteredBand = 0;
        equalizer.Start();
        equalizer.Run(1, Constant(0), keys);
        equalizer.processor.meters.attenuation.Take(0); // what the start of the tone has caused
        equalizer.Run(0.1, Constant(0), keys);
        return equalizer.processor.meters.attenuation.Take(0);
    };
    const Change compensate = [](auto& dynamics) { dynamics.mode = MDynamicBandEqMode::FilteredCompensated; };
    const auto filterKey = [](auto cutOff, double frequency) -> Change {
        return [=](auto& dynamics) {
            dynamics.filters.isEnabled = true;
            dynamics.filters.*cutOff = std::log10(frequency);
        };
    };
    struct Case {
        const char* why;
        FilterType type;
        Change change;
        double factor;
    };
    for (const Case& c : {
             Case{ "a peak", FilterType::Peak, compensate, 1.682 },
             Case{ "a low shelf", FilterType::LowShelf, compensate, 1.390 },
             Case{ "a high shelf", FilterType::HighShelf, compensate, 1.765 },
             Case{ "a band-shelf", FilterType::BandShelfHO, compensate, 1 },
             Case{ "a high-pass", FilterType::Peak, filterKey(&BandPoint::DetectorFilters::highPass, 100), 1.315 },
             Case{ "a low-pass", FilterType::Peak, filterKey(&BandPoint::DetectorFilters::lowPass, 10000), 1.090 },
         })
        EXPECT_NEAR(measure(c.type, c.change) / measure(c.type, [](auto&) {}), c.factor, 0.001) << c.why;
}

TEST(ValtrixProcessor, SoundsAsItsSettings)
{
    struct Case {
        const char* why;
        std::function<void(Equalizer&)> change;
        double frequency;
        double left, right;
    };
    const auto getPeak = [](Equalizer& e) -> BandPoint& {
        e.bands[0].isEnabled = true;
        e.bands[0].gain = 6;
        return e.bands[0];
    };
    for (const Case& c : {
             Case{ "a flat band", [&](Equalizer& e) { getPeak(e).gain = 0; }, 1000, 0, 0 },
             Case{ "a peak", [&](Equalizer& e) { getPeak(e); }, 1000, 6, 6 },
             Case{ "half wet", [&](Equalizer& e) { getPeak(e), e.settings.wetAmount = 0.5; }, 1000, 3, 3 },
             Case{ "dry", [&](Equalizer& e) { getPeak(e), e.settings.wetAmount = 0; }, 1000, 0, 0 },
             Case{ "right only", [&](Equalizer& e) { getPeak(e).isLeft = false; }, 1000, 0, 6 },
             Case{ "an octave above",
                 [&](Equalizer& e) { getPeak(e).width = GetWidthFromQ(10), e.bands[0].harmonics.depth = 0.5; }, 2000, 3,
                 3 },
             Case{ "the third multiple",
                 [&](Equalizer& e) {
                     getPeak(e).width = GetWidthFromQ(19);
                     e.bands[0].harmonics.depth = 1;
                     e.bands[0].harmonics.isLinear = true;
                     e.bands[0].harmonics.areOn[2] = false;
                 },
                 3000, 6, 6 },
             Case{ "a harmonic that is off",
                 [&](Equalizer& e) {
                     getPeak(e).width = GetWidthFromQ(19);
                     e.bands[0].harmonics.depth = 1;
                     e.bands[0].harmonics.areOn[0] = false;
                 },
                 2000, 0, 0 },
             Case{ "the high-pass of 12 dB/oct", [&](Equalizer& e) { e.settings.highPass = 3; }, 1000, -3.01, -3.01 },
             Case{ "the low-pass of 12 dB/oct", [&](Equalizer& e) { e.settings.lowPass = 3; }, 1000, -3.01, -3.01 },
             Case{ "only what a solo band changes",
                 [&](Equalizer& e) { getPeak(e), e.settings.listening.soloBand = 0; }, 1000, 6, 6 },
         }) {
        Equalizer equalizer;
        c.change(equalizer);
        equalizer.Start();
        const auto gains = equalizer.MeasureGain(c.frequency, {}, 0.5);
        EXPECT_NEAR(gains[0], c.left, 0.1) << c.why;
        EXPECT_NEAR(gains[1], c.right, 0.1) << c.why;
    }
}

TEST(ValtrixProcessor, MonitorsAndMetersTheBandThatWasAskedFor)
{
    Equalizer equalizer;
    equalizer.bands[0].isEnabled = true; // but flat
    equalizer.AddKeyedBand(0);
    equalizer.AddKeyedBand(-6);
    equalizer.AddKeyedBand(-12).dynamics.usesSideChain = false;
    equalizer.settings.listening.meteredBand = 1;
    equalizer.Start();
    const std::vector<Signal> keys{ Constant(dc / 2), Constant(dc / 2) };
    equalizer.Run(1, Constant(0), keys);
    // A block's peaks are still there after quieter ones.
    equalizer.Run(1, Constant(0), { Constant(0), Constant(0) });
    auto& meters = equalizer.processor.meters;
    EXPECT_NEAR(meters.level.Take(0), 0.5, 0.001);
    EXPECT_NEAR(meters.attenuation.Take(0), 3, 0.01);
    EXPECT_NEAR(meters.level.TakeSeconds(), 2, 0.02);
    const auto lookAtLevel = [&] {
        meters.level.Take(0);
        equalizer.Run(0.01, Constant(0), keys);
        return meters.level.Take(0);
    };

    // Nobody sees the level of another band because this one is off.
    equalizer.bands[1].isEnabled = false;
    equalizer.Update();
    equalizer.Run(0.1, Constant(0), keys);
    EXPECT_EQ(lookAtLevel(), 0);

    // Its detector can be heard all the same.
    equalizer.settings.listening.monitoredBand = 1;
    equalizer.Update();
    EXPECT_NEAR(MaximumOf(equalizer.Run(1, Constant(0), keys)[1]), dc / 2, 0.001);
    EXPECT_NEAR(lookAtLevel(), dc / 2, 0.001);
    equalizer.settings.listening.meteredBand = 2;
    equalizer.Update();
    equalizer.Run(0.1, Constant(0), keys);
    EXPECT_EQ(lookAtLevel(), 0);
}

TEST(ValtrixProcessor, SoundsTheSameInBlocksOfAnySize)
{
    const auto render = [](int blockLength) {
        Equalizer equalizer;
        equalizer.bands[0].isEnabled = true;
        equalizer.bands[0].dynamics.depth = 12;
        equalizer.bands[1].isEnabled = true;
        equalizer.bands[1].gain = -9;
        equalizer.settings.highPass = 2;
        equalizer.Start();
        return equalizer.Run(0.2, Sine(700, 0.5), {}, blockLength)[0];
    };
    const auto expected = render(256);
    for (const int blockLength : { 1, 100, 9600 }) {
        const auto output = render(blockLength);
        for (std::size_t i = 0; i < output.size(); ++i)
            ASSERT_NEAR(output[i], expected[i], 1e-6) << "blocks of " << blockLength << ", sample " << i;
    }
}

TEST(ValtrixProcessor, RecoversFromWhatIsNoSound)
{
    constexpr double infinity = std::numeric_limits<double>::infinity();
    for (const double damage : { std::nan(""), infinity, -1e30 }) {
        Equalizer equalizer;
        equalizer.AddKeyedBand(-6).dynamics.mode = MDynamicBandEqMode::FilteredCompensated;
        equalizer.AddKeyedBand(-6).dynamics.usesSideChain = false;
        BandPoint& shelf = equalizer.AddKeyedBand(0);
        shelf.type = FilterType::LowShelf;
        shelf.gain = 24;
        shelf.harmonics.depth = 1;
        equalizer.settings.highPass = 2;
        equalizer.Start();
        const double expected = equalizer.MeasureGain(1000, { Sine(1000), Sine(1000) })[0];
        equalizer.Run(0.001, Constant(damage), { Constant(damage), Constant(damage) });
        EXPECT_NEAR(equalizer.MeasureGain(1000, { Sine(1000), Sine(1000) }, 10)[0], expected, 0.01) << damage;
    }
}

TEST(ValtrixProcessor, KnowsHowLongItSoundsOn)
{
    struct Case {
        const char* what;
        FilterType type;
        double frequency, q;
        int bandCount;
    };
    for (const Case& c : {
             Case{ "a narrow peak in the bass", FilterType::Peak, 60, 10, 1 },
             Case{ "a wide peak", FilterType::Peak, 1000, 0.7, 1 },
             Case{ "alike bands prolong each other", FilterType::Peak, 200, 5, 5 },
             Case{ "a resonance of several sections", FilterType::HighPass, 50, 4, 1 },
             Case{ "a shelf", FilterType::LowShelf, 100, 0.7, 1 },
         }) {
        Equalizer equalizer;
        for (BandPoint& band : std::span(equalizer.bands).first(c.bandCount)) {
            band.isEnabled = true;
            band.type = c.type;
            band.frequency = std::log10(c.frequency);
            band.width = GetWidthFromQ(c.q);
            band.gain = 12;
            band.order = 2;
        }
        equalizer.Start(1);
        const double loudest = MaximumOf(equalizer.Run(2, Sine(c.frequency))[0]);
        const int tail = equalizer.processor.ComputeTail(equalizer.settings);
        int last = 0;
        for (int block = 1; block <= 300; ++block)
            if (MaximumOf(equalizer.Run(0.01, Constant(0))[0]) > loudest / 1000)
                last = block * 480;
        EXPECT_GT(tail, last - 480) << c.what;
        EXPECT_LT(tail, 1.5 * last + 480) << c.what;
    }
}

TEST(ValtrixProcessor, SaturatesSoftly)
{
    struct Case {
        double amount, input, output;
    };
    for (const Case& c : {
             Case{ 1, 0.5, 0.728553 },
             Case{ 1, -0.5, -0.685660 },
             Case{ 0.5, 0.5, 0.614277 },
             Case{ 1, 1, 1 },
             Case{ 1, 2, 1.5 },
             Case{ 1, 8, 1.5 },
             Case{ 1, -8, -0.5 },
         }) {
        Equalizer equalizer;
        equalizer.processor.SetLevels({ .softSaturation = c.amount });
        equalizer.Start();
        EXPECT_NEAR(equalizer.Run(0.1, Constant(c.input))[0].back(), c.output, 1e-6);
    }
}

TEST(ValtrixProcessor, MovesItsGainsEvenlyThroughABlock)
{
    Equalizer equalizer;
    equalizer.settings.wetAmount = 0.5;
    equalizer.Start();
    equalizer.Run(0.1, Constant(1));
    equalizer.processor.SetLevels({ .outputGain = 24 });
    const auto output = equalizer.Run(0.1, Constant(1), {}, 2400)[0];
    const double gain = std::pow(10, 12 / 20.0);
    for (std::size_t i = 0; i < output.size(); ++i)
        ASSERT_NEAR(output[i], 1 + (gain - 1) * std::min(1.0, i / 2400.0), 1e-5) << i;
}

TEST(ValtrixProcessor, ArrivesAtWhatWasSetLast)
{
    const auto setUp = [](Equalizer& equalizer) {
        equalizer.AddKeyedBand(-6).harmonics.depth = 0.5;
        equalizer.AddKeyedBand(0).isLeft = false;
        equalizer.Start();
    };
    const auto move = [](Equalizer& equalizer, int step) {
        equalizer.bands[0].gain = step % 12;
        equalizer.bands[1].gain = 6;
        equalizer.bands[1].frequency = 2.5 + 0.004 * step;
        equalizer.bands[1].type = step % 50 == 7 ? FilterType::LowPass : FilterType::BandShelfHO;
        equalizer.settings.wetAmount = 1 - 0.001 * step;
        equalizer.Update();
    };
    constexpr int steps = 100;
    Equalizer moved, set;
    setUp(moved);
    for (int step = 0; step <= steps; ++step) {
        move(moved, step);
        moved.Run((1 + step * 37 % 1500) / sampleRate, Sine(1000), {}, 1500);
    }
    setUp(set);
    move(set, steps);
    const auto gains = moved.MeasureGain(1000, {}, 0.5), expected = set.MeasureGain(1000, {}, 0.5);
    EXPECT_NEAR(gains[0], expected[0], 1e-4);
    EXPECT_NEAR(gains[1], expected[1], 1e-4);
}

TEST(ValtrixProcessor, TakesNoMemoryWhileBandsMove)
{
    Equalizer equalizer;
    equalizer.AddKeyedBand(-6);
    BandPoint::GainShape& shape = equalizer.AddKeyedBand(0).dynamics.gainShape;
    for (int i = 1; i < 100; ++i)
        shape.curve.points.insert(shape.curve.points.end() - 1, { .x = i / 100.0, .y = i % 2 * 0.5, .smoothX1 = 0.5 });
    equalizer.Start();
    std::vector<float> samples(1000);
    float* const channels[] = { samples.data(), samples.data() };
    const long before = CountAllocations();
    for (int i = 0; i < filterTypeCount; ++i) {
        equalizer.processor.Process(channels, channels, channels, 1000);
        // Hosts change parameters on their audio thread.
        shape.isEnabled = true;
        equalizer.bands[1].dynamics.depth = i;
        equalizer.bands[0].harmonics.depth = 1;
        equalizer.bands[0].type = static_cast<FilterType>(i);
        equalizer.Update();
    }
    EXPECT_EQ(CountAllocations(), before);
}

TEST(ValtrixProcessor, ContinuesWhileBandsMove)
{
    Equalizer equalizer;
    equalizer.bands[0].isEnabled = equalizer.bands[1].isEnabled = true;
    equalizer.bands[0].frequency = 2;
    equalizer.bands[0].gain = 0.1;
    equalizer.bands[1].frequency = 2;
    equalizer.bands[1].gain = 12;
    equalizer.bands[1].dynamics.depth = -1;
    equalizer.Start();
    // A slow tone hardly moves from sample to sample; a filter that lost its memory would jump.
    const auto sound = Sine(50, 0.2);
    equalizer.Run(1, sound);
    for (int step = 0; step < 20; ++step) {
        const float last = equalizer.Run(0.0123, sound)[0].back();
        equalizer.bands[0].isEnabled = step % 2 != 0; // must not take the memory of the other band along
        equalizer.bands[1].gain += step % 4 < 2 ? -0.1 : 0.1;
        equalizer.bands[1].dynamics.isEnabled = step % 3 != 0;
        equalizer.Update();
        const float next = equalizer.Run(1 / sampleRate, sound)[0].front();
        ASSERT_LT(std::abs(next - last), 0.02) << step;
    }
}

TEST(ValtrixProcessor, ContinuesWithMoreOrFewerSections)
{
    struct Case {
        const char* why;
        FilterType type;
        std::function<void(BandPoint&)> change;
    };
    for (const Case& c : {
             Case{ "a slope that gets one shelf more", FilterType::LowSlope, [](BandPoint& b) { b.frequency = 3.11; } },
             Case{ "a steeper shelf", FilterType::LowShelfHO, [](BandPoint& b) { b.width = 0.3; } },
         }) {
        Equalizer equalizer;
        BandPoint& band = equalizer.AddKeyedBand(-6);
        band.type = c.type;
        band.frequency = 3.1;
        band.gain = 12;
        equalizer.Start();
        const auto sound = Sine(50, 0.2);
        std::vector<float> output = equalizer.Run(1, sound, { Constant(dc), Constant(dc) })[0];
        c.change(band);
        equalizer.Update();
        const auto next = equalizer.Run(0.1, sound, { Constant(dc), Constant(dc) })[0];
        output.insert(output.end(), next.begin(), next.end());
        // A slow tone is nearly straight from sample to sample.
        for (std::size_t i = 2; i < output.size(); ++i)
            ASSERT_LT(std::abs(output[i] - 2 * output[i - 1] + output[i - 2]), 0.005) << c.why << ", sample " << i;
    }
}
