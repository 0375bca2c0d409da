// How values move between the lanes of a vector of 8 floats. Movement within its halves costs less than across them.

// De-interleaves pairs. The lanes come out in the order that is cheapest to shuffle, `laneOrder`.
inline Complexes LoadPairsUnordered(const float* source)
{
    const Floats a = Load(source), b = Load(source + 8);
    return { __builtin_shufflevector(a, b, 0, 2, 8, 10, 4, 6, 12, 14),
        __builtin_shufflevector(a, b, 1, 3, 9, 11, 5, 7, 13, 15) };
}

constexpr int laneOrder[] = { 0, 1, 4, 5, 2, 3, 6, 7 };

inline Floats PutInOrder(Floats values)
{
    return __builtin_shufflevector(values, values, 0, 1, 4, 5, 2, 3, 6, 7);
}

inline Complexes LoadPairs(const float* source)
{
    const auto [a, b] = LoadPairsUnordered(source);
    return { PutInOrder(a), PutInOrder(b) };
}

// Interleaves two vectors within each half: a0 b0 a1 b1, a4 b4 a5 b5.
inline Floats MixLow(Floats a, Floats b)
{
    return __builtin_shufflevector(a, b, 0, 8, 1, 9, 4, 12, 5, 13);
}

inline Floats MixHigh(Floats a, Floats b)
{
    return __builtin_shufflevector(a, b, 2, 10, 3, 11, 6, 14, 7, 15);
}

inline Floats JoinLow(Floats a, Floats b)
{
    return __builtin_shufflevector(a, b, 0, 1, 2, 3, 8, 9, 10, 11);
}

inline Floats JoinHigh(Floats a, Floats b)
{
    return __builtin_shufflevector(a, b, 4, 5, 6, 7, 12, 13, 14, 15);
}

inline void StorePairs(float* destination, Complexes values)
{
    const Floats low = MixLow(values.real, values.imaginary), high = MixHigh(values.real, values.imaginary);
    Store(destination, JoinLow(low, high));
    Store(destination + 8, JoinHigh(low, high));
}

inline Floats Reverse(Floats values)
{
    return __builtin_shufflevector(values, values, 7, 6, 5, 4, 3, 2, 1, 0);
}

inline void Transpose(Floats (&rows)[8])
{
    Floats pairs[8], fours[8];
    for (int i = 0; i < 8; i += 2) {
        pairs[i] = MixLow(rows[i], rows[i + 1]);
        pairs[i + 1] = MixHigh(rows[i], rows[i + 1]);
    }
    for (int i = 0; i < 8; i += 4) {
        for (int j = 0; j < 2; ++j) {
            const Floats a = pairs[i + j], b = pairs[i + j + 2];
            fours[i + 2 * j] = __builtin_shufflevector(a, b, 0, 1, 8, 9, 4, 5, 12, 13);
            fours[i + 2 * j + 1] = __builtin_shufflevector(a, b, 2, 3, 10, 11, 6, 7, 14, 15);
        }
    }
    for (int i = 0; i < 4; ++i) {
        rows[i] = JoinLow(fours[i], fours[i + 4]);
        rows[i + 4] = JoinHigh(fours[i], fours[i + 4]);
    }
}
