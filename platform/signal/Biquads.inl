// Two channels side by side.
typedef double Pair __attribute__((vector_size(16)));

// Two channels that share a SIMD register. An odd last channel is paired with itself, to fill the second lane.
struct ChannelPair {
    int first, second;
};

ChannelPair PairFrom(int channel, int channelCount)
{
    return { channel, std::min(channel + 1, channelCount - 1) };
}

// How many sections run in one loop. Each depends on its own previous result, so one alone leaves the processor idle
// most of the time; with several, their latencies overlap. More than this many don't fit into the registers.
constexpr int maximalStages = 6;

// One sample of a section that runs alone. The state is updated without going through the output, which halves the
// dependency chain.
template <typename Coefficient>
inline Pair StepAlone(
    Coefficient b0, Coefficient b1, Coefficient b2, Coefficient a1, Coefficient a2, Pair& s1, Pair& s2, Pair x)
{
    const Pair direct = b0 * x, last = s1;
    s1 = ((b1 * x - a1 * direct) + s2) - a1 * last;
    s2 = (b2 * x - a2 * direct) - a2 * last;
    return direct + last;
}

template <int stageCount>
void ProcessPair(const MBiquadStage* stages, ChannelPair pair, const float* const* in, float* const* out, int count)
{
    Pair b0[stageCount], b1[stageCount], b2[stageCount], a1[stageCount], a2[stageCount], s1[stageCount], s2[stageCount];
    for (int s = 0; s < stageCount; ++s) {
        const MBiquadCoefficients& coefficients = *stages[s].coefficients;
        b0[s] = Pair{ coefficients.b0, coefficients.b0 };
        b1[s] = Pair{ coefficients.b1, coefficients.b1 };
        b2[s] = Pair{ coefficients.b2, coefficients.b2 };
        a1[s] = Pair{ coefficients.a1, coefficients.a1 };
        a2[s] = Pair{ coefficients.a2, coefficients.a2 };
        const MBiquadMemory &first = stages[s].memory[pair.first], &second = stages[s].memory[pair.second];
        s1[s] = Pair{ first.s1, second.s1 };
        s2[s] = Pair{ first.s2, second.s2 };
    }

    const float *firstIn = in[pair.first], *secondIn = in[pair.second];
    float *firstOut = out[pair.first], *secondOut = out[pair.second];
    for (int i = 0; i < count; ++i) {
        Pair x = { firstIn[i], secondIn[i] };
#pragma GCC unroll 8
        for (int s = 0; s < stageCount; ++s) {
            if constexpr (stageCount == 1) {
                x = StepAlone(b0[s], b1[s], b2[s], a1[s], a2[s], s1[s], s2[s], x);
                continue;
            }
            const Pair y = b0[s] * x + s1[s];
            s1[s] = (b1[s] * x + s2[s]) - a1[s] * y;
            s2[s] = b2[s] * x - a2[s] * y;
            x = y;
        }
        firstOut[i] = static_cast<float>(x[0]);
        secondOut[i] = static_cast<float>(x[1]);
    }

    for (int s = 0; s < stageCount; ++s) {
        stages[s].memory[pair.first] = { s1[s][0], s2[s][0] };
        stages[s].memory[pair.second] = { s1[s][1], s2[s][1] };
    }
}

// Four doubles. With AVX registers, an operation on them costs as much as on one Pair.
typedef double TwoPairs __attribute__((vector_size(32)));

// Runs the first and the second half of the stages side by side in one register. The second half works on what the
// first put out `lag` samples earlier, so it never waits for it.
template <int stageCount>
void ProcessHalves(const MBiquadStage* stages, ChannelPair pair, const float* const* in, float* const* out, int count)
{
    constexpr int half = (stageCount + 1) / 2, lag = 4;
    const MBiquadCoefficients neutral;
    TwoPairs b0[half], b1[half], b2[half], a1[half], a2[half], s1[half], s2[half];
    for (int s = 0; s < half; ++s) {
        const MBiquadCoefficients &front = *stages[s].coefficients,
                                  &back = half + s < stageCount ? *stages[half + s].coefficients : neutral;
        b0[s] = TwoPairs{ front.b0, front.b0, back.b0, back.b0 };
        b1[s] = TwoPairs{ front.b1, front.b1, back.b1, back.b1 };
        b2[s] = TwoPairs{ front.b2, front.b2, back.b2, back.b2 };
        a1[s] = TwoPairs{ front.a1, front.a1, back.a1, back.a1 };
        a2[s] = TwoPairs{ front.a2, front.a2, back.a2, back.a2 };
        const MBiquadMemory &first = stages[s].memory[pair.first], &second = stages[s].memory[pair.second];
        s1[s] = TwoPairs{ first.s1, second.s1 };
        s2[s] = TwoPairs{ first.s2, second.s2 };
    }
    const float *firstIn = in[pair.first], *secondIn = in[pair.second];
    float *firstOut = out[pair.first], *secondOut = out[pair.second];
    Pair between[lag] = {};
    const auto step = [&](int i, Pair input) {
        TwoPairs x = __builtin_shufflevector(input, between[i % lag], 0, 1, 2, 3);
#pragma GCC unroll 8
        for (int s = 0; s < half; ++s) {
            const TwoPairs y = b0[s] * x + s1[s];
            s1[s] = (b1[s] * x + s2[s]) - a1[s] * y;
            s2[s] = b2[s] * x - a2[s] * y;
            x = y;
        }
        between[i % lag] = Pair{ x[0], x[1] };
        if (i >= lag) {
            firstOut[i - lag] = static_cast<float>(x[2]);
            secondOut[i - lag] = static_cast<float>(x[3]);
        }
    };

    // The second half's state is loaded when the first sample reaches it, and the first half's state is saved after the
    // last input sample.
    for (int i = 0; i < lag; ++i)
        step(i, Pair{ firstIn[i], secondIn[i] });
    for (int s = 0; half + s < stageCount; ++s) {
        const MBiquadMemory &first = stages[half + s].memory[pair.first],
                            &second = stages[half + s].memory[pair.second];
        s1[s] = TwoPairs{ s1[s][0], s1[s][1], first.s1, second.s1 };
        s2[s] = TwoPairs{ s2[s][0], s2[s][1], first.s2, second.s2 };
    }
    for (int i = lag; i < count; ++i)
        step(i, Pair{ firstIn[i], secondIn[i] });
    for (int s = 0; s < half; ++s) {
        stages[s].memory[pair.first] = { s1[s][0], s2[s][0] };
        stages[s].memory[pair.second] = { s1[s][1], s2[s][1] };
    }
    for (int i = count; i < count + lag; ++i)
        step(i, Pair{});
    for (int s = 0; half + s < stageCount; ++s) {
        stages[half + s].memory[pair.first] = { s1[s][2], s2[s][2] };
        stages[half + s].memory[pair.second] = { s1[s][3], s2[s][3] };
    }
}

// ProcessHalves is faster only with wide registers, and in blocks that are much longer than its lag.
template <int stageCount>
void ProcessMany(const MBiquadStage* stages, ChannelPair pair, const float* const* in, float* const* out, int count)
{
    if (sizeof(Floats) >= sizeof(TwoPairs) && count >= 16)
        ProcessHalves<stageCount>(stages, pair, in, out, count);
    else
        ProcessPair<stageCount>(stages, pair, in, out, count);
}

// Splits the stages into passes of about equal length: a short last pass would leave the processor idle, as a single
// section does.
template <typename Process>
void ForEachPass(std::span<const MBiquadStage> stages, int channelCount, Process process)
{
    const MFlushDenormals flush;
    const int stageCount = static_cast<int>(stages.size()),
              passes = std::max(1, (stageCount + maximalStages - 1) / maximalStages);
    for (int channel = 0; channel < channelCount; channel += 2)
        for (int pass = 0; pass < passes; ++pass) {
            const int from = stageCount * pass / passes, to = stageCount * (pass + 1) / passes;
            process(stages.data() + from, to - from, PairFrom(channel, channelCount));
        }
}

void Biquads(
    std::span<const MBiquadStage> stages, const float* const* in, float* const* out, int channelCount, int count)
{
    static constexpr std::array processors{ ProcessPair<0>, ProcessPair<1>, ProcessPair<2>, ProcessPair<3>,
        ProcessMany<4>, ProcessMany<5>, ProcessMany<maximalStages> };
    ForEachPass(stages, channelCount, [&](const MBiquadStage* first, int stageCount, ChannelPair pair) {
        processors[stageCount](first, pair, first == stages.data() ? in : out, out, count);
    });
}

// Cross-fades one pair of channels, running the new section beside the old one.
template <int stageCount>
void FadePair(const MBiquadStage* stages, ChannelPair pair, MRamp share, float* const* sound, int count)
{
    TwoPairs b0[stageCount], b1[stageCount], b2[stageCount], a1[stageCount], a2[stageCount], s1[stageCount],
        s2[stageCount];
    bool fades[stageCount];
    for (int s = 0; s < stageCount; ++s) {
        fades[s] = stages[s].oldCoefficients != nullptr;
        const MBiquadCoefficients &coefficients = *stages[s].coefficients,
                                  &oldCoefficients = fades[s] ? *stages[s].oldCoefficients : coefficients;
        b0[s] = TwoPairs{ coefficients.b0, coefficients.b0, oldCoefficients.b0, oldCoefficients.b0 };
        b1[s] = TwoPairs{ coefficients.b1, coefficients.b1, oldCoefficients.b1, oldCoefficients.b1 };
        b2[s] = TwoPairs{ coefficients.b2, coefficients.b2, oldCoefficients.b2, oldCoefficients.b2 };
        a1[s] = TwoPairs{ coefficients.a1, coefficients.a1, oldCoefficients.a1, oldCoefficients.a1 };
        a2[s] = TwoPairs{ coefficients.a2, coefficients.a2, oldCoefficients.a2, oldCoefficients.a2 };
        const MBiquadMemory *memory = stages[s].memory, *old = fades[s] ? stages[s].oldMemory : memory;
        s1[s] = TwoPairs{ memory[pair.first].s1, memory[pair.second].s1, old[pair.first].s1, old[pair.second].s1 };
        s2[s] = TwoPairs{ memory[pair.first].s2, memory[pair.second].s2, old[pair.first].s2, old[pair.second].s2 };
    }

    // The old and the new output are each blended towards the other, so that both halves of the register hold the mix.
    const double start = share.start, step = share.step;
    TwoPairs otherShare = { 1 - start, 1 - start, start, start };
    const TwoPairs otherStep = { -step, -step, step, step };
    float *first = sound[pair.first], *second = sound[pair.second];
    for (int i = 0; i < count; ++i) {
        const Pair input = { first[i], second[i] };
        TwoPairs x = __builtin_shufflevector(input, input, 0, 1, 0, 1);
#pragma GCC unroll 8
        for (int s = 0; s < stageCount; ++s) {
            const TwoPairs y = b0[s] * x + s1[s];
            s1[s] = (b1[s] * x + s2[s]) - a1[s] * y;
            s2[s] = b2[s] * x - a2[s] * y;
            x = y;
            if (fades[s])
                x += (__builtin_shufflevector(y, y, 2, 3, 0, 1) - y) * otherShare;
        }
        otherShare += otherStep;
        first[i] = static_cast<float>(x[0]);
        second[i] = static_cast<float>(x[1]);
    }

    for (int s = 0; s < stageCount; ++s) {
        stages[s].memory[pair.first] = { s1[s][0], s2[s][0] };
        stages[s].memory[pair.second] = { s1[s][1], s2[s][1] };
        if (fades[s]) {
            stages[s].oldMemory[pair.first] = { s1[s][2], s2[s][2] };
            stages[s].oldMemory[pair.second] = { s1[s][3], s2[s][3] };
        }
    }
}

void FadingBiquads(std::span<const MBiquadStage> stages, MRamp share, float* const* sound, int channelCount, int count)
{
    static constexpr std::array processors{ FadePair<1>, FadePair<2>, FadePair<3>, FadePair<4>, FadePair<5>,
        FadePair<maximalStages> };
    ForEachPass(stages, channelCount, [&](const MBiquadStage* first, int stageCount, ChannelPair pair) {
        if (stageCount > 0)
            processors[stageCount - 1](first, pair, share, sound, count);
    });
}

void MovingBiquad(const MBiquadCoefficients* coefficients, MBiquadMemory* memory, const float* const* in,
    float* const* out, int channelCount, int count)
{
    const MFlushDenormals flush;
    for (int channel = 0; channel < channelCount; channel += 2) {
        const auto [first, second] = PairFrom(channel, channelCount);
        const float *firstIn = in[first], *secondIn = in[second];
        float *firstOut = out[first], *secondOut = out[second];
        Pair s1 = { memory[first].s1, memory[second].s1 }, s2 = { memory[first].s2, memory[second].s2 };
        for (int i = 0; i < count; ++i) {
            const auto [b0, b1, b2, a1, a2] = coefficients[i];
            const Pair x = { firstIn[i], secondIn[i] };
            const Pair y = StepAlone(b0, b1, b2, a1, a2, s1, s2, x);
            firstOut[i] = static_cast<float>(y[0]);
            secondOut[i] = static_cast<float>(y[1]);
        }
        memory[first] = { s1[0], s2[0] };
        memory[second] = { s1[1], s2[1] };
    }
}
