// The Fourier transform of `size` real numbers, computed as that of half as many complex ones.
//
// Each lane transforms every `lanes`-th complex number by itself, in passes of radix 8, 4 or 2 that go back and forth
// between the caller's block and the work memory and put everything in order on the way. The lane step joins the lanes,
// and the split step takes the result apart into the spectrum of the real block. The inverse runs the other way round:
// a forward transform with real and imaginary parts exchanged is an inverse one.

inline Complexes Reverse(Complexes values)
{
    return { Reverse(values.real), Reverse(values.imaginary) };
}

inline void TransformFew(Complexes (&x)[2])
{
    const Complexes difference = x[0] - x[1];
    x[0] = x[0] + x[1];
    x[1] = difference;
}

inline void TransformFew(Complexes (&x)[4])
{
    const Complexes a = x[0] + x[2], b = x[0] - x[2], c = x[1] + x[3], d = x[1] - x[3];
    x[0] = a + c;
    x[1] = { b.real + d.imaginary, b.imaginary - d.real };
    x[2] = a - c;
    x[3] = { b.real - d.imaginary, b.imaginary + d.real };
}

inline void TransformFew(Complexes (&x)[8])
{
    constexpr float sqrtHalf = 0.707106781f;
    Complexes even[4] = { x[0], x[2], x[4], x[6] }, odd[4] = { x[1], x[3], x[5], x[7] };
    TransformFew(even);
    TransformFew(odd);
    const Complexes a = odd[1], b = odd[2], c = odd[3];
    odd[1] = { (a.real + a.imaginary) * sqrtHalf, (a.imaginary - a.real) * sqrtHalf };
    odd[2] = { b.imaginary, -b.real };
    odd[3] = { (c.imaginary - c.real) * sqrtHalf, (c.real + c.imaginary) * -sqrtHalf };
    for (int i = 0; i < 4; ++i) {
        x[i] = even[i] + odd[i];
        x[i + 4] = even[i] - odd[i];
    }
}

// One pass over transforms of `length` points each, `stride` of them interleaved.
template <int radix, bool isLast, typename Source>
inline const float* Pass(Source source, float* destination, const float* twiddles, int length, int stride)
{
    const int step = length / radix;
    for (int p = 0; p < step; ++p) {
        Complexes twiddle[radix];
        if constexpr (!isLast) {
            for (int j = 1; j < radix; ++j, twiddles += 2)
                twiddle[j] = LoadTwiddle(twiddles);
        }
        for (int q = 0; q < stride; ++q) {
            Complexes x[radix];
            for (int j = 0; j < radix; ++j)
                x[j] = source(q + stride * (p + step * j));
            TransformFew(x);
            StoreBlock(destination, q + stride * radix * p, x[0]);
            for (int j = 1; j < radix; ++j)
                StoreBlock(destination, q + stride * (radix * p + j), isLast ? x[j] : x[j] * twiddle[j]);
        }
    }
    return twiddles;
}

template <bool isLast, typename Source>
inline const float* Pass(int radixLog, Source source, float* destination, const float* twiddles, int length, int stride)
{
    switch (radixLog) {
    case 1:
        return Pass<2, isLast>(source, destination, twiddles, length, stride);
    case 2:
        return Pass<4, isLast>(source, destination, twiddles, length, stride);
    default:
        return Pass<8, isLast>(source, destination, twiddles, length, stride);
    }
}

// Runs all passes over the lanes: from `source`, then back and forth between `first` and `second`, ending in `second`.
template <typename Source>
void TransformLanes(const MFourierPlan& plan, Source source, float* first, float* second)
{
    int length = plan.size / 2 / lanes, stride = 1;
    const float* twiddles = Pass<false>(plan.passes[0], source, first, plan.passTwiddles, length, stride);
    for (int i = 1; i < plan.passCount; ++i) {
        length >>= plan.passes[i - 1];
        stride <<= plan.passes[i - 1];
        const auto load = [first](int index) { return LoadBlock(first, index); };
        if (i < plan.passCount - 1)
            twiddles = Pass<false>(plan.passes[i], load, second, twiddles, length, stride);
        else
            Pass<true>(plan.passes[i], load, second, twiddles, length, stride);
        std::swap(first, second);
    }
}

// Joins the lanes' transforms and delivers the result in vectors of consecutive bins: `store` gets the first bin's
// index and the values.
template <bool isOrdered, typename Destination>
void JoinLanes(const MFourierPlan& plan, const float* source, Destination store)
{
    const int length = plan.size / 2 / lanes;
    const float* twiddles = plan.laneTwiddles;
    for (int k = 0; k < length; k += lanes) {
        Floats real[lanes], imaginary[lanes];
        for (int i = 0; i < lanes; ++i) {
            real[i] = Load(source + 2 * lanes * (k + i));
            imaginary[i] = Load(source + 2 * lanes * (k + i) + lanes);
        }
        Transpose(real);
        Transpose(imaginary);
        Complexes x[lanes];
        for (int i = 0; i < lanes; ++i)
            x[isOrdered ? i : laneOrder[i]] = { real[i], imaginary[i] };
        for (int i = 1; i < lanes; ++i, twiddles += 2 * lanes)
            x[i] = x[i] * LoadBlock(twiddles, 0);
        TransformFew(x);
        for (int i = 0; i < lanes; ++i)
            store(k + length * i, x[i]);
    }
}

void ForwardFourier(const MFourierPlan& plan, float* data, float* work)
{
    const int half = plan.size / 2;
    TransformLanes(
        plan, [data](int index) { return LoadPairsUnordered(data + 2 * lanes * index); }, work, data);
    float *real = work, *imaginary = work + half;
    JoinLanes<false>(plan, data, [=](int index, Complexes values) {
        Store(real + index, values.real);
        Store(imaginary + index, values.imaginary);
    });

    data[0] = real[0] + imaginary[0];
    data[1] = real[0] - imaginary[0];
    for (int k = 1, block = 0; k <= half / 2; k += lanes, ++block) {
        const int mirrored = half - k - lanes + 1;
        const Complexes a{ Load(real + k), Load(imaginary + k) };
        const Complexes b = Conjugate(Reverse(Complexes{ Load(real + mirrored), Load(imaginary + mirrored) }));
        const Complexes sum = a + b, difference = a - b;
        const Complexes even{ 0.5f * sum.real, 0.5f * sum.imaginary };
        const Complexes odd
            = Complexes{ 0.5f * difference.real, 0.5f * difference.imaginary } * LoadBlock(plan.splitTwiddles, block);
        StorePairs(data + 2 * k, even + odd);
        StorePairs(data + 2 * mirrored, Reverse(Conjugate(even - odd)));
    }
}

void InverseFourier(const MFourierPlan& plan, float* data, float* work, float scale)
{
    const int half = plan.size / 2;
    float *real = work, *imaginary = work + half;
    real[0] = data[0] + data[1];
    imaginary[0] = data[0] - data[1];
    for (int k = 1, block = 0; k <= half / 2; k += lanes, ++block) {
        const int mirrored = half - k - lanes + 1;
        const Complexes a = LoadPairs(data + 2 * k), b = Conjugate(Reverse(LoadPairs(data + 2 * mirrored)));
        const Complexes even = a + b, odd = (a - b) * Conjugate(LoadBlock(plan.splitTwiddles, block));
        const Complexes low = even + odd, high = Reverse(Conjugate(even - odd));
        Store(real + k, low.real);
        Store(imaginary + k, low.imaginary);
        Store(real + mirrored, high.real);
        Store(imaginary + mirrored, high.imaginary);
    }

    const auto exchanged = [=](int index) {
        return Complexes{ Load(imaginary + lanes * index), Load(real + lanes * index) };
    };
    TransformLanes(plan, exchanged, data, work);
    JoinLanes<true>(plan, work, [=](int index, Complexes values) {
        StorePairs(data + 2 * index, { values.imaginary * scale, values.real * scale });
    });
}
