// How values move between the lanes of a vector of 4 floats.

// De-interleaves pairs. The lanes come out in the order that is cheapest to shuffle, `laneOrder`.
inline Complexes LoadPairsUnordered(const float* source)
{
    const Floats a = Load(source), b = Load(source + 4);
    return { __builtin_shufflevector(a, b, 0, 2, 4, 6), __builtin_shufflevector(a, b, 1, 3, 5, 7) };
}

constexpr int laneOrder[] = { 0, 1, 2, 3 };

inline Floats PutInOrder(Floats values)
{
    return values;
}

inline Complexes LoadPairs(const float* source)
{
    return LoadPairsUnordered(source);
}

inline void StorePairs(float* destination, Complexes values)
{
    const auto [a, b] = values;
    Store(destination, __builtin_shufflevector(a, b, 0, 4, 1, 5));
    Store(destination + 4, __builtin_shufflevector(a, b, 2, 6, 3, 7));
}

inline Floats Reverse(Floats values)
{
    return __builtin_shufflevector(values, values, 3, 2, 1, 0);
}

inline void Transpose(Floats (&rows)[4])
{
    const auto [a, b, c, d] = rows;
    const Floats lowAB = __builtin_shufflevector(a, b, 0, 4, 1, 5), highAB = __builtin_shufflevector(a, b, 2, 6, 3, 7);
    const Floats lowCD = __builtin_shufflevector(c, d, 0, 4, 1, 5), highCD = __builtin_shufflevector(c, d, 2, 6, 3, 7);
    rows[0] = __builtin_shufflevector(lowAB, lowCD, 0, 1, 4, 5);
    rows[1] = __builtin_shufflevector(lowAB, lowCD, 2, 3, 6, 7);
    rows[2] = __builtin_shufflevector(highAB, highCD, 0, 1, 4, 5);
    rows[3] = __builtin_shufflevector(highAB, highCD, 2, 3, 6, 7);
}
