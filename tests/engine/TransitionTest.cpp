#include "core/Decibels.h"
#include "engine/ValtrixProcessor.h"
#include "values/descriptions/BandWidth.h"

#include <cmath>
#include <functional>
#include <gtest/gtest.h>
#include <numbers>
#include <random>

using ValtrixProcessorFilters::FilterType;
using ValtrixProcessorFilters::filterTypeCount;

namespace {

constexpr double testRate = 48000;
constexpr int changeAt = 8192, length = changeAt + 6144; // samples
constexpr double fadeLength = 0.005 * testRate;

// Each channel has a sound of its own: pink noise at -20 dBFS, and tones.
constexpr double tones[] = { 0, 110, 1300, 7000 };
constexpr int channelCount = std::size(tones);
constexpr double toneLevel = 0.25;
using Sound = std::array<std::vector<float>, channelCount>;

Sound MakeSound()
{
    Sound sound;
    std::minstd_rand random;
    double low = 0, middle = 0, high = 0;
    for (int i = 0; i < length; ++i) {
        const double white = static_cast<double>(random()) / random.max() * 2 - 1;
        low = 0.99765 * low + white * 0.099046;
        middle = 0.963 * middle + white * 0.2965164;
        high = 0.57 * high + white * 1.0526913;
        sound[0].push_back(static_cast<float>(0.058 * (low + middle + high + white * 0.1848)));
        for (int channel = 1; channel < channelCount; ++channel)
            sound[channel].push_back(
                static_cast<float>(toneLevel * std::sin(2 * std::numbers::pi * tones[channel] * i / testRate)));
    }
    return sound;
}

const Sound& GetInput()
{
    static const Sound input = MakeSound();
    return input;
}

// One band at 1 kHz and +6 dB.
struct Settings {
    Settings(FilterType type, double depth)
    {
        band.type = type;
        band.gain = 6;
        band.dynamics.depth = depth;
        band.dynamics.linkChannels = 0;
    }

    BandPoint band, laterBand; // the later one is flat
    double wetAmount = 1, highPass = BandPoint::lowestFrequency, lowPass = BandPoint::highestFrequency;
    int passOrder = 1;
    EqualizerLevels levels;
    BandListening listening;
};

void Send(ValtrixProcessor& processor, const Settings& settings)
{
    std::array<BandPoint, EqualizerSettings::bandCount> bands;
    bands[1] = settings.band;
    bands[3] = settings.laterBand;
    processor.UpdateBands({ bands, settings.wetAmount, settings.highPass, settings.lowPass, settings.passOrder,
        settings.passOrder, settings.listening });
    processor.SetLevels(settings.levels);
}

Sound Render(const Settings& before, const Settings& after, int blockLength)
{
    static const auto processor = std::make_unique<ValtrixProcessor>();
    Sound sound = GetInput();
    processor->Prepare(channelCount, testRate);
    Send(*processor, before);
    for (int start = 0, count = changeAt; start < length; start += count) {
        if (start == changeAt)
            Send(*processor, after);
        // Short blocks only as long as they matter.
        if (start >= changeAt)
            count = start < changeAt + 2000 ? blockLength : length - start;
        float* channels[channelCount];
        for (int channel = 0; channel < channelCount; ++channel)
            channels[channel] = sound[channel].data() + start;
        processor->Process(channels, channels, channels, count);
    }
    return sound;
}

struct Measures {
    double peak = 0;
    double roughness = 0; // how far a sample is from where the tone would have gone on
};

Measures Measure(const Sound& sound, int channel)
{
    const double turn = 2 * std::cos(2 * std::numbers::pi * tones[channel] / testRate);
    const float* const x = sound[channel].data();
    Measures measures;
    for (int i = changeAt; i < length; ++i) {
        measures.peak = std::max<double>(measures.peak, std::abs(x[i]));
        measures.roughness = std::max(measures.roughness, std::abs(x[i] - turn * x[i - 1] + x[i - 2]));
    }
    return measures;
}

// As multiples of what may be: the louder of the steady sounds, and the roughest cross-fade of 5 ms between them.
Measures MeasureChange(const Sound& before, const Sound& change, const Sound& after, int channel)
{
    const Measures from = Measure(before, channel), way = Measure(change, channel), to = Measure(after, channel);
    // Where both take a sound away, what is 20 dB below it startles nobody.
    const double level = std::max({ from.peak, to.peak, toneLevel / 10 });
    const double toneOrLevel = std::max(level, toneLevel);
    const double kink = std::max(1.0, 2 * std::sin(2 * std::numbers::pi * tones[channel] / testRate));
    return { way.peak / level,
        way.roughness / (std::max(from.roughness, to.roughness) + 2 * toneOrLevel * kink / fadeLength) };
}

struct Change {
    const char* what;
    void (*set)(Settings& settings, double value);
    std::vector<std::pair<double, double>> ways; // each is taken in both directions
};

#define SETS(statement) [](Settings& s, double v) { statement; }

// Small ways glide and long ones leap: each setting has both. Those between would be rough if they glided.
const Change bandChanges[] = {
    { "on", SETS(s.band.isEnabled = v != 0), { { 0, 1 } } },
    { "frequency", SETS(s.band.frequency = std::log10(v)),
        { { 63, 8000 }, { 20, 20000 }, { 400, 4000 }, { 1300, 3000 }, { 120, 150 }, { 3000, 3750 } } },
    { "gain", SETS(s.band.gain = v), { { -24, 24 }, { 1e-9, 2 }, { 22, 24 }, { 0, 12 }, { -6, 6 } } },
    { "width", SETS(s.band.width = v), { { 0, 1 }, { 0.44, 0.46 }, { 0.85, 0.87 } } },
    { "width of a high boost", SETS((s.band.gain = 20, s.band.width = v)), { { 0.45, 0.54 } } },
    { "order", SETS(s.band.order = static_cast<int>(v)), { { 0, 10 } } },
    { "right", SETS(s.band.isRight = v != 0), { { 0, 1 } } },
    { "harmonics", SETS(s.band.harmonics.depth = v), { { -1, 1 }, { -0.3, 0.4 }, { 0, 0.04 } } },
    { "semitones", SETS((s.band.harmonics.depth = 0.5, s.band.harmonics.semitones = v)),
        { { 4, 48 }, { 9.2, 10.5 }, { 12, 12.4 } } },
    { "dynamics", SETS(s.band.dynamics.depth = v), { { -24, 24 }, { 0, 2 } } },
    { "dry/wet", SETS((s.levels.outputGain = -24, s.band.gain = 24, s.wetAmount = v)), { { 0, 1 }, { 0.92, 1 } } },
    { "dry/wet alone", SETS((s.band.gain = 24, s.wetAmount = v)), { { 0, 1 }, { 0.1, 0.9 } } },
    { "gain in the bass", SETS((s.band.frequency = 2, s.band.gain = v)), { { -24, 24 }, { -6, 0 } } },
    { "gain and output", SETS((s.band.frequency = 2.05, s.band.gain = v, s.levels.outputGain = -v)),
        { { 1, 24 }, { -12, -1 } } },
    { "solo", SETS(s.listening.soloBand = static_cast<int>(v)), { { -1, 1 } } },
};

const Change dynamicsChanges[] = {
    { "attack", SETS(s.band.dynamics.attack = v), { { 1e-4, 0.02 } } },
    { "release", SETS(s.band.dynamics.release = v), { { 1e-3, 0.03 } } },
    { "threshold", SETS(s.band.dynamics.threshold = v), { { 0, 1 }, { 0.1, 0.14 } } },
    { "mode", SETS(s.band.dynamics.mode = static_cast<MDynamicBandEqMode>(v)), { { 0, 2 } } },
    { "monitor", SETS(s.listening.monitoredBand = static_cast<int>(v)), { { -1, 1 } } },
};

const Change commonChanges[] = {
    { "input gain", SETS(s.levels.inputGain = v), { { -24, 24 } } },
    { "output gain", SETS(s.levels.outputGain = v), { { -24, 24 } } },
    { "both gains", SETS((s.levels = { v, -v })), { { -24, 24 } } },
    { "saturation", SETS(s.levels.softSaturation = v), { { 0, 1 } } },
    { "high-pass", SETS(s.highPass = std::log10(v)), { { 20, 8000 }, { 20, 24 }, { 100, 125 } } },
    { "low-pass", SETS(s.lowPass = std::log10(v)), { { 63, 20000 }, { 17000, 20000 }, { 1200, 1500 } } },
    { "steep high-pass", SETS((s.passOrder = 10, s.highPass = std::log10(v))),
        { { 20, 8000 }, { 5600, 7000 }, { 105, 112 } } },
    { "listening at a frequency", SETS((s.listening.isAtPosition = true, s.listening.frequency = std::log10(v))),
        { { 100, 20000 }, { 1000, 1200 } } },
    { "slopes", SETS((s.highPass = 2, s.lowPass = 3.5, s.passOrder = static_cast<int>(v))), { { 0, 10 } } },
};

// The cases take turns with the lengths of blocks.
void ExpectQuietWays(const testing::Message& what, const Settings& a, const Settings& b)
{
    constexpr int blockLengths[] = { 1, 32, 100, 256, 600, 1024, 4096 };
    static int turn = 0;
    const Sound steadyA = Render(a, a, length - changeAt), steadyB = Render(b, b, length - changeAt);
    for (const bool isBack : { false, true }) {
        const int blockLength = blockLengths[turn++ % std::size(blockLengths)];
        const Sound change = isBack ? Render(b, a, blockLength) : Render(a, b, blockLength);
        for (int channel = 0; channel < channelCount; ++channel) {
            SCOPED_TRACE(testing::Message()
                << what << (isBack ? ", back" : "") << ", blocks of " << blockLength << ", tone " << tones[channel]);
            const auto [peak, roughness] = MeasureChange(steadyA, change, steadyB, channel);
            EXPECT_LT(peak, 1.5);
            EXPECT_LT(tones[channel] > 0 ? roughness : 0, 1.6) << "a step would be over 100";
        }
    }
}

void ExpectQuietWays(std::span<const Change> changes, FilterType type, double depth)
{
    for (const Change& change : changes)
        for (const auto& [from, to] : change.ways) {
            Settings a(type, depth), b(type, depth);
            change.set(a, from);
            change.set(b, to);
            ExpectQuietWays(testing::Message() << change.what << " from " << from << " to " << to << ", type "
                                               << static_cast<int>(type) << ", depth " << depth,
                a, b);
        }
}

// Plays a bass tone in blocks of 256, lets `change` alter the settings before each block from the third second on, and
// gives the gain in dB of each half wave after that moment.
std::vector<double> FollowTone(Settings settings, double tone, const std::function<void(Settings&, int block)>& change)
{
    constexpr int blockLength = 256, settledAfter = 562, blocks = settledAfter + 200;
    const auto processor = std::make_unique<ValtrixProcessor>();
    processor->Prepare(1, testRate);
    std::vector<float> sound(blocks * blockLength);
    for (std::size_t i = 0; i < sound.size(); ++i)
        sound[i] = static_cast<float>(0.01 * std::sin(2 * std::numbers::pi * tone * static_cast<double>(i) / testRate));
    for (int block = 0; block < blocks; ++block) {
        if (block >= settledAfter)
            change(settings, block - settledAfter);
        Send(*processor, settings);
        float* const samples = sound.data() + block * blockLength;
        processor->Process(&samples, &samples, &samples, blockLength);
    }
    std::vector<double> gains;
    const int halfWave = static_cast<int>(std::ceil(testRate / tone / 2));
    for (auto at = sound.begin() + settledAfter * blockLength; sound.end() - at >= halfWave; at += halfWave) {
        const auto [lowest, highest] = std::minmax_element(at, at + halfWave);
        gains.push_back(ToDecibels(std::max({ -*lowest, *highest, 1e-12f }) / 0.01));
    }
    return gains;
}

Settings MakeBassBand(FilterType type, double frequency, double q, double gain)
{
    Settings settings(type, 0);
    settings.band.frequency = std::log10(frequency);
    settings.band.width = GetWidthFromQ(q);
    settings.band.gain = gain;
    return settings;
}

} // namespace

TEST(Transition, NarrowBandsKeepHoldOfTheirTone)
{
    struct Case {
        const char* what;
        Settings settings;
        void (*set)(Settings&, double);
        double value, lowest, highest; // the tone stays between these gains
    };
    const Settings notch = MakeBassBand(FilterType::Notch, 50, 20, 0);
    for (const Case& c :
        {
            Case{ "dry/wet of a notch", notch, SETS(s.wetAmount = v), 0.9, -300, -120 },
            Case{ "input gain before a notch", notch, SETS(s.levels.inputGain = v), 6, -300, -120 },
            Case{ "input and output gain", notch, SETS((s.levels = { v, -v })), 6, -300, -120 },
            Case{ "input gain and another band", notch,
                SETS((s.levels.inputGain = v, s.laterBand.type = FilterType::HighShelf)), 6, -300, -120 },
            Case{ "a notch has no gain", notch, SETS(s.band.gain = v), 12, -300, -120 },
            Case{ "a notch has no order", notch, SETS(s.band.order = static_cast<int>(v)), 2, -300, -120 },
            Case{ "a notch has no dynamics", notch, SETS(s.band.dynamics.depth = v), 12, -300, -120 },
            Case{ "harmonics of a notch", notch, SETS(s.band.harmonics.depth = v), 1, -300, -120 },
            Case{
                "a deeper cut", MakeBassBand(FilterType::Peak, 50, 20, -21), SETS(s.band.gain = v), -24, -24.1, -20.9 },
            Case{ "a higher boost", MakeBassBand(FilterType::Peak, 55, 10, 12), SETS(s.band.gain = v), 15, 11.9, 15.1 },
            Case{ "dry/wet of a cut", MakeBassBand(FilterType::Peak, 50, 20, -24), SETS(s.wetAmount = v), 0.5, -24.1,
                -11.9 },
        }) {
        const auto gains = FollowTone(
            c.settings, std::pow(10, c.settings.band.frequency), [&](Settings& s, int) { c.set(s, c.value); });
        EXPECT_GT(std::ranges::min(gains), c.lowest) << c.what;
        EXPECT_LT(std::ranges::max(gains), c.highest) << c.what;
    }
}

// Bass filters ring for longer than any fade lasts, so a gain that makes up for them must not arrive before they do.
TEST(Transition, GainsThatMakeUpForBassBandsDontBlast)
{
    const auto both = [](const Settings& first, const Settings& later, EqualizerLevels levels = {}) {
        Settings settings = first;
        settings.laterBand = later.band;
        settings.levels = levels;
        return settings;
    };
    const auto peak
        = [](double frequency, double q, double gain) { return MakeBassBand(FilterType::Peak, frequency, q, gain); };
    const Settings flat = peak(1000, 1, 0), highPass = MakeBassBand(FilterType::HighPass, 1600, 1, 0);
    Settings octaves = MakeBassBand(FilterType::Notch, 25, 10, 0); // its first harmonic takes the tone away
    octaves.band.harmonics.depth = 1;
    Settings fifths = octaves;
    fifths.band.harmonics.semitones = 7;
    const struct {
        const char* what;
        Settings before, after;
    } cases[] = {
        { "input gain for a cut", both(peak(50, 2, 4), flat), both(peak(50, 2, -17), flat, { 21, 0 }) },
        { "input gain for a boost", both(peak(50, 8, 18), flat), both(peak(50, 8, 0.5), flat, { 18, 0 }) },
        { "a wide band for a narrow one", both(peak(50, 8, 20), peak(50, 0.5, -20)),
            both(peak(50, 8, 1), peak(50, 0.5, -1)) },
        { "a boost behind a filter that takes its tone away", both(flat, peak(50, 4, 20), { 0, -20 }),
            both(highPass, peak(50, 4, 20), { 0, 16 }) },
        { "a cut behind a boost", both(peak(50, 2, 20), MakeBassBand(FilterType::Notch, 43, 4, 0)),
            both(peak(50, 2, -1), MakeBassBand(FilterType::Notch, 43, 4, 0), { 20, 0 }) },
        { "a gain that passes just beside 0 dB", both(peak(50, 0.87, 6), flat), both(peak(50, 0.87, -5.99), flat) },
        { "a notch's harmonic that moves to a boost", both(octaves, peak(37.5, 10, 24)),
            both(fifths, peak(37.5, 10, 24)) },
    };
    for (const auto& c : cases) {
        const auto gains = FollowTone(c.before, 50, [&](Settings& s, int block) {
            if (block == 5)
                s = c.after;
        });
        EXPECT_LT(std::ranges::max(gains), std::max(gains.front(), gains.back()) + 3.5) << c.what;
    }
}

TEST(Transition, ACutAndAnOutputGainComeAtOnce)
{
    const auto cut
        = FollowTone(MakeBassBand(FilterType::Peak, 80, 2, 0), 80, [](Settings& s, int) { s.band.gain = -6; });
    EXPECT_LT(cut[2], -4) << "in the third half wave, as fast as such a filter can";

    const auto output = FollowTone(MakeBassBand(FilterType::Peak, 80, 2, 1), 4000, [](Settings& s, int) {
        s.band.gain = -6;
        s.levels.outputGain = -6;
    });
    EXPECT_NEAR(output[44], -6, 0.3) << "after 5.5 ms";
}

TEST(Transition, AnOutputGainThatMakesUpForAnotherFilterComesWithIt)
{
    const auto gains = FollowTone(MakeBassBand(FilterType::Peak, 80, 2, 1), 4000, [](Settings& s, int) {
        s.band.type = FilterType::HighShelf;
        s.band.gain = 3;
        s.levels.outputGain = -3;
    });
    EXPECT_GT(std::ranges::min(gains), -0.5);
    EXPECT_LT(std::ranges::max(gains), 0.5);

    const auto boosted = FollowTone(MakeBassBand(FilterType::Peak, 1000, 1, 1), 1000, [](Settings& s, int) {
        s.band.gain = 20;
        s.levels.outputGain = -19;
    });
    EXPECT_GT(std::ranges::min(boosted), 0) << "the gain falls before the band has risen";

    const auto started = FollowTone(MakeBassBand(FilterType::Peak, 1000, 1, 0), 1000, [](Settings& s, int) {
        s.band.gain = 6;
        s.levels.outputGain = -6;
    });
    EXPECT_GT(std::ranges::min(started), -0.5) << "the gain falls while the band leaves 0 dB";
}

TEST(Transition, AFadeStaysSmoothWhileBandsLeap)
{
    for (const double perBlock : { -0.6, 0.6 }) {
        const auto gains = FollowTone(MakeBassBand(FilterType::Peak, 50, 20, 3), 4000, [&](Settings& s, int block) {
            s.band.frequency = block / 4 % 2 ? 1.7 : 1.4;
            s.levels.outputGain = perBlock * std::min(block, 40);
        });
        for (int block = 1; block < 40; ++block)
            EXPECT_NEAR(gains[block * 256 / 6], perBlock * (block - 1), 0.7) << "block " << block;
    }
}

TEST(Transition, AFadeStaysSmoothWhileBandsLeave0dBInTurn)
{
    Settings settings = MakeBassBand(FilterType::Peak, 50, 1, 0);
    settings.laterBand = settings.band;
    const auto gains = FollowTone(settings, 4000, [](Settings& s, int block) {
        (block % 2 ? s.band : s.laterBand).gain = 0.5;
        (block % 2 ? s.laterBand : s.band).gain = 0;
        s.levels.outputGain = -0.6 * std::min(block, 30);
    });
    for (int block = 1; block < 30; ++block)
        EXPECT_NEAR(gains[block * 256 / 6], -0.6 * (block - 1), 0.9) << "block " << block;
}

TEST(Transition, IsNoLouderOrRougherThanACrossFade)
{
    ExpectQuietWays(commonChanges, FilterType::Peak, 0);
    for (const FilterType type : { FilterType::Peak, FilterType::LowShelfHO }) {
        ExpectQuietWays(bandChanges, type, 12);
        ExpectQuietWays(dynamicsChanges, type, 12);
    }
    for (int index = 0; index < filterTypeCount; ++index) {
        const auto type = static_cast<FilterType>(index),
                   other = static_cast<FilterType>((index + 10) % filterTypeCount);
        ExpectQuietWays(bandChanges, type, 0);
        ExpectQuietWays(testing::Message() << "another type than " << index, { type, 0 }, { other, 0 });
    }
}

// Bass masks nothing above it, so the least click is heard beside it.
TEST(Transition, ChangesDontClickBesideABassTone)
{
    Settings band(FilterType::Peak, 0);
    band.band.frequency = 3.5;
    Settings flat = band, louder = band, other = band, highPass = band;
    flat.band.gain = 0;
    louder.band.gain = 9;
    other.band.type = FilterType::HighShelf;
    highPass.highPass = std::log10(23);
    const auto roughness = [](const Settings& from, const Settings& to) {
        return Measure(Render(from, to, 256), 1).roughness / toneLevel;
    };
    EXPECT_LT(roughness(band, louder), 1e-4) << "a gain that glides";
    EXPECT_LT(roughness(MakeBassBand(FilterType::Peak, 1500, 12, 3), MakeBassBand(FilterType::Peak, 1500, 12, 6)), 1e-4)
        << "a narrow band, which rings for half a fade";
    EXPECT_LT(roughness(flat, band), 2e-4) << "a gain that leaves 0 dB";
    EXPECT_LT(roughness(band, other), 1e-5) << "another type";
    EXPECT_LT(roughness(band, highPass), 5e-5) << "the high-pass, dragged in from its end";
    EXPECT_LT(roughness(highPass, band), 5e-5) << "and back";
}

// Each step is small, but what they leave in the filters must not add up.
TEST(Transition, SweepsAreNoLouderThanWhatTheyPass)
{
    constexpr int blockLength = 240, blocks = 25;
    for (int type = 0; type < filterTypeCount; ++type)
        for (const auto& [from, to] : { std::pair(3.0, 1.3), { 1.9, 4.3 } }) {
            Settings settings(static_cast<FilterType>(type), 0);
            settings.band.gain = 18;
            // Resonances as narrow as they can be, and shelves that blend two slopes.
            settings.band.width = GetTraits(GetTraits(settings.band.type).kind).hasWidthInPercent ? 0.3 : 0;
            const auto moveTo = [&, from = from, to = to](
                                    int block) { settings.band.frequency = from + (to - from) * block / blocks; };
            double loudest = 0;
            for (int block = 0; block <= blocks; block += 5) {
                moveTo(block);
                loudest = std::max(loudest, Measure(Render(settings, settings, length - changeAt), 0).peak);
            }

            const auto processor = std::make_unique<ValtrixProcessor>();
            processor->Prepare(1, testRate);
            Sound sound = GetInput();
            for (int start = 0; start < length; start += blockLength) {
                moveTo(std::clamp((start - changeAt) / blockLength, 0, blocks));
                Send(*processor, settings);
                float* const noise = sound[0].data() + start;
                processor->Process(&noise, &noise, &noise, std::min(blockLength, length - start));
            }
            EXPECT_LT(Measure(sound, 0).peak, 1.5 * loudest) << "type " << type << " from " << from;
        }
}
