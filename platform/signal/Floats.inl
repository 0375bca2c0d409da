// SIMD vectors of `lanes` floats. They are the compiler's own vector types, so the same source compiles to the
// instructions of each target processor.
typedef float Floats __attribute__((vector_size(lanes * sizeof(float))));
typedef int Integers __attribute__((vector_size(lanes * sizeof(int))));

inline Floats Load(const float* source)
{
    Floats values;
    std::memcpy(&values, source, sizeof values);
    return values;
}

inline void Store(float* destination, Floats values)
{
    std::memcpy(destination, &values, sizeof values);
}

// One complex number in each lane.
struct Complexes {
    Floats real, imaginary;
};

inline Complexes operator+(Complexes a, Complexes b)
{
    return { a.real + b.real, a.imaginary + b.imaginary };
}

inline Complexes operator-(Complexes a, Complexes b)
{
    return { a.real - b.real, a.imaginary - b.imaginary };
}

inline Complexes operator*(Complexes a, Complexes b)
{
    return { a.real * b.real - a.imaginary * b.imaginary, a.real * b.imaginary + a.imaginary * b.real };
}

inline Complexes Conjugate(Complexes a)
{
    return { a.real, -a.imaginary };
}

inline Complexes LoadBlock(const float* source, int index)
{
    source += 2 * lanes * index;
    return { Load(source), Load(source + lanes) };
}

inline void StoreBlock(float* destination, int index, Complexes values)
{
    destination += 2 * lanes * index;
    Store(destination, values.real);
    Store(destination + lanes, values.imaginary);
}

// Broadcasts one twiddle to all lanes.
inline Complexes LoadTwiddle(const float* source)
{
    return { Floats{} + source[0], Floats{} + source[1] };
}
