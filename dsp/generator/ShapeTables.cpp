#include "dsp/generator/ShapeTables.h"

#include "values/descriptions/SignalGeneratorShapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

using std::numbers::pi;

// The first quarter of the period, for x from 0 to 1, is mirrored into the other three.
void FillFromQuarter(MWave& wave, auto quarter)
{
    constexpr int half = waveLength / 2;
    for (int i = 1; i <= half / 2; ++i) {
        wave[i] = wave[half - i] = static_cast<float>(quarter(2.0 * i / half));
        wave[half + i] = wave[waveLength - i] = -wave[i];
    }
}

void FillWithSinePower(MWave& wave, double exponent)
{
    FillFromQuarter(wave, [=](double x) { return std::pow(std::sin(x * pi / 2), exponent); });
}

void FillByIndex(std::span<float> table, auto valueAt)
{
    for (int i = 0; i < std::ssize(table); ++i)
        table[i] = static_cast<float>(valueAt(i));
}

struct SignalShapeTable {
    SignalShapeTable()
    {
        const auto sine = [](double harmonic, int i) { return std::sin(harmonic * 2 * pi * i / waveLength); };

        FillFromQuarter(shapes[0], [](double x) { return std::pow(x, 4); });
        FillFromQuarter(shapes[1], [](double x) { return x; });
        for (const auto& [index, exponent] :
            { std::pair(2, 8.0), { 3, 4 }, { 4, 2 }, { 5, 1 }, { 9, 0.5 }, { 10, 0.2 } })
            FillWithSinePower(shapes[index], exponent);
        FillByIndex(shapes[6], [&](int i) { return 0.5 * sine(1, i) + 0.3 * sine(2, i) + 0.1 * sine(4, i); });
        FillByIndex(shapes[7], [&](int i) { return shapes[6][i] + 0.05 * sine(8, i) + 0.02 * sine(16, i); });
        // These partials don't fit into the period, so both of its ends are faded.
        FillByIndex(shapes[8], [&](int i) {
            const double fade = std::min({ i, waveLength - 1 - i, 1023 }) / 1023.0;
            return fade * (0.3 * sine(1, i) + 0.2 * (sine(1.1, i) + sine(1.2, i) + sine(1.3, i)) + 0.1 * sine(1.4, i));
        });
        FillByIndex(shapes[11], [](int i) {
            constexpr int half = waveLength / 2;
            const double edge = std::min({ i % half, half - 1 - i % half, 15 }) / 15.0;
            return i < half ? edge : -edge;
        });
        FillByIndex(shapes[12], [](int i) { return 1 - 1.0 * i / waveLength; });
        FillByIndex(shapes[13], [](int i) { return 1 - 2.0 * i / waveLength; });
        FillByIndex(shapes[14], [random = 0u](int) mutable {
            random = random * 214013 + 2531011;
            return (random >> 16 & 32767) * 2.0 / 32767 - 1;
        });
        FillByIndex(shapes[15], [](unsigned i) { return ((i * 1111917978u) ^ 0xCCDD1122u) % 1000000 * 0.000002 - 1; });
    }

    std::array<MWave, lastSignalGeneratorShape + 1> shapes = {};
};

struct StepShapeTable {
    StepShapeTable()
    {
        Add([](double) { return 1; });
        for (const double exponent : { 1.0, 2.0, 4.0, 0.5, 0.25 })
            AddWithMirror([=](double x) { return std::pow(x, exponent); });
        AddWithMirror([](double x) { return 0.5 - 0.5 * std::cos(pi * x); });
        AddWithMirror([](double x) { return std::pow(0.5 + 0.5 * std::sin(pi * x), 8); });
        AddWithMirror([](double x) { return x > 0.5; });
        Add([](double x) { return 1 - std::abs(2 * x - 1); });
        Add([](double x) { return std::abs(2 * x - 1); });
        Add([](double x) { return 0.5 - 0.5 * std::cos(2 * pi * x); });
        Add([](double x) { return 0.5 + 0.5 * std::cos(2 * pi * x); });

        const int firstWobble = count;
        for (const double exponent : { 1.6, 0.625 }) {
            Add([=](double x) { return std::pow(x, exponent); });
            for (const int repeats : { 2, 3, 4 })
                Add([=](double x) { return std::pow(std::fmod(repeats * x, 1), exponent) * (0.8 + 0.2 * x); });
        }
        for (int wobble = firstWobble; count < MStepSequence::typeCount; ++wobble)
            AddMirrorOf(wobble);
    }

    void Add(auto curve)
    {
        FillByIndex(shapes[count++], [&](int i) { return curve(i / (stepShapeLength - 1.0)); });
    }
    void AddMirrorOf(int type) { std::ranges::reverse_copy(shapes[type], shapes[count++].begin()); }
    void AddWithMirror(auto curve)
    {
        Add(curve);
        AddMirrorOf(count - 1);
    }

    std::array<MStepShape, MStepSequence::typeCount> shapes = {};
    int count = 0;
};

int ClampStepType(int type)
{
    return std::clamp(type, 0, MStepSequence::typeCount - 1);
}

} // namespace

const MWave& GetSignalShape(int index)
{
    static const SignalShapeTable table;
    return table.shapes[std::clamp(index, 0, lastSignalGeneratorShape)];
}

const MStepShape& GetStepShape(int type)
{
    static const StepShapeTable table;
    return table.shapes[ClampStepType(type)];
}

const char* GetStepShapeName(int type)
{
    static constexpr const char* names[MStepSequence::typeCount] = { "Default", "Linear up", "Linear down", "Sqr up",
        "Sqr down", "4th up", "4th down", "SqrRoot up", "SqrRoot down", "1/4th up", "1/4th down", "Sine up",
        "Sine down", "Step left smooth", "Step right smooth", "Step left", "Step right", "Saw", "Saw down", "Sine saw",
        "Sine saw down", "Wobble 1", "Wobble 2", "Wobble 3", "Wobble 4", "Wobble 1", "Wobble 2", "Wobble 3", "Wobble 4",
        "Wobble 1 mirror", "Wobble 2 mirror", "Wobble 3 mirror", "Wobble 4 mirror", "Wobble 1 mirror",
        "Wobble 2 mirror", "Wobble 3 mirror", "Wobble 4 mirror" };
    return names[ClampStepType(type)];
}

void RenderSteps(const MStepSequence& steps, std::span<float> period, double scale)
{
    const int count = std::min(steps.count, MStepSequence::maximalCount);
    const double base = steps.isBaseLowest ? -1 : 0;
    for (int step = 0; step < count; ++step) {
        const std::size_t start = period.size() * step / count;
        const std::span<float> run = period.subspan(start, period.size() * (step + 1) / count - start);
        const double height = steps.values[step] * scale - base;
        const MStepShape& shape = GetStepShape(steps.types[step]);
        FillByIndex(run, [&](int i) { return base + height * shape[i * stepShapeLength / int(run.size())]; });
    }
}
