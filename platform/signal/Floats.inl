// Vectors of `lanes` floats. The compiler's own vector types serve as numbers: the same text becomes the instructions
// of whatever processor it is compiled for.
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

// As many complex numbers as there are lanes.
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

// The same twiddle for all lanes.
inline Complexes LoadTwiddle(const float* source)
{
    return { Floats{} + source[0], Floats{} + source[1] };
}
