// The natural logarithm and the exponential of blocks, with a relative error below 2e-7.

template <Floats (*function)(Floats)>
void ForEach(float* destination, const float* source, int count)
{
    int i = 0;
    for (; i + lanes <= count; i += lanes)
        Store(destination + i, function(Load(source + i)));
    if (i < count) {
        const std::size_t rest = static_cast<std::size_t>(count - i) * sizeof(float);
        Floats values{};
        std::memcpy(&values, source + i, rest);
        values = function(values);
        std::memcpy(destination + i, &values, rest);
    }
}

// ln 2 in two parts; multiples of the first, which has few bits, are exact.
constexpr float ln2High = 0.693359375f, ln2Low = -2.12194440e-4f;

// A number as 2^exponent (1 + f), with 1 + f from sqrt(1/2) to sqrt(2). Near 1 the exponent is 0 and f exact, so that
// a logarithm keeps all its digits while it goes towards 0.
struct Split {
    Floats exponent, f;
};

// Splits a positive normal number, after dividing it by 2^shift.
inline Split SplitNormal(Floats normal, Integers shift)
{
    constexpr int sqrtHalf = 0x3f3504f3;
    const Integers bits = reinterpret_cast<Integers>(normal) - sqrtHalf;
    return { __builtin_convertvector((bits >> 23) - shift, Floats),
        reinterpret_cast<Floats>((bits & 0x7fffff) + sqrtHalf) - 1.0f };
}

inline Floats LogarithmOfNormal(Floats normal, Integers shift)
{
    const auto [exponent, f] = SplitNormal(normal, shift);
    Floats p = f * -0.0763450937f + 0.127615951f;
    p = p * f - 0.131601862f;
    p = p * f + 0.142017559f;
    p = p * f - 0.166233568f;
    p = p * f + 0.200012269f;
    p = p * f - 0.250008211f;
    p = p * f + 0.333333317f;
    const Floats square = f * f;
    const Floats small = p * f * square + exponent * ln2Low - 0.5f * square;
    return f + small + exponent * ln2High;
}

inline Floats LogarithmOf(Floats x)
{
    constexpr float smallestNormal = 1.17549435e-38f, infinity = __builtin_inff();
    const Integers isDenormal = x < smallestNormal;
    const Floats result = LogarithmOfNormal(isDenormal ? x * 0x1p25f : x, isDenormal & 25);

    // 0 gives -infinity; negative numbers and NaN give NaN.
    const Floats special = x == 0.0f ? Floats{} - infinity : (x > 0.0f ? x : Floats{} + __builtin_nanf(""));
    return ((x > 0.0f) & (x < infinity)) ? result : special;
}

inline Floats ExponentialOf(Floats x)
{
    // The input is clamped to where the result overflows to infinity or underflows to 0 anyway.
    x = x > 89.0f ? Floats{} + 89.0f : x;
    x = x < -104.0f ? Floats{} - 104.0f : x;

    // x = exponent ln 2 + r, with r from -ln(2)/2 to ln(2)/2. Adding this constant rounds to a whole number, since it
    // leaves no bits for a fraction.
    constexpr float rounder = 0x1.8p23f;
    const Floats shifted = x * 1.44269504f + rounder;
    const Floats exponent = shifted - rounder;
    const Floats r = (x - exponent * ln2High) - exponent * ln2Low;

    Floats p = r * 0.00138145986f + 0.00836871688f;
    p = p * r + 0.0416683880f;
    p = p * r + 0.166665206f;
    p = p * r + 0.499999934f;
    p = p * (r * r) + r + 1.0f;

    // The power of two is applied as two factors, since a single one can't reach both ends of the range.
    const Integers power = reinterpret_cast<Integers>(shifted) - reinterpret_cast<Integers>(Floats{} + rounder);
    const Integers half = power >> 1;
    return p * reinterpret_cast<Floats>((half + 127) << 23) * reinterpret_cast<Floats>((power - half + 127) << 23);
}

// The logarithm of the square root, within 1e-6 before rounding: enough for levels, at half the work.
inline Floats RoughLogarithmOfRoot(Floats normal)
{
    const auto [exponent, f] = SplitNormal(normal, Integers{});
    Floats p = f * -0.0716008629f + 0.111654053f;
    p = p * f - 0.127362995f;
    p = p * f + 0.166129042f;
    p = p * f - 0.249925215f;
    p = p * f + 0.500006396f;
    return p * f + exponent * ((ln2High + ln2Low) / 2);
}

void Logarithm(float* destination, const float* source, int count)
{
    ForEach<LogarithmOf>(destination, source, count);
}

void LogMagnitude(float* destination, const float* complexes, int count, float floor)
{
    const Floats lowest = Floats{} + floor * floor;
    for (int i = 0; i < count; i += lanes) {
        const auto [real, imaginary] = LoadPairsUnordered(complexes + 2 * i);
        const Floats square = PutInOrder(real * real + imaginary * imaginary);
        Store(destination + i, RoughLogarithmOfRoot(square > lowest ? square : lowest));
    }
}

void Exponential(float* destination, const float* source, int count)
{
    ForEach<ExponentialOf>(destination, source, count);
}
