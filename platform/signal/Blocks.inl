// Plain loops that every block of sound or every frame of an analysis runs through.

bool AreFinite(const float* source, int count)
{
    // x - x is 0 for every finite x, and NaN for infinities and NaN. The sign of that 0 is ignored.
    Integers bits{};
    int i = 0;
#pragma GCC unroll 4
    for (; i + lanes <= count; i += lanes) {
        const Floats values = Load(source + i);
        bits |= reinterpret_cast<Integers>(values - values);
    }
    int all = 0;
    for (int lane = 0; lane < lanes; ++lane)
        all |= bits[lane];
    for (; i < count; ++i)
        all |= __builtin_bit_cast(int, source[i] - source[i]);
    return (all & 0x7fffffff) == 0;
}

void Multiply(float* destination, const float* a, const float* b, int count)
{
    int i = 0;
    for (; i + lanes <= count; i += lanes)
        Store(destination + i, Load(a + i) * Load(b + i));
    for (; i < count; ++i)
        destination[i] = a[i] * b[i];
}
