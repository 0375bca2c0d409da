/*
 * Compares the block operations on float arrays with the same arithmetic done value by value. A
 * table pairs each elementwise operation with its reference, and one test runs the table over many
 * lengths, with separate buffers and in place. The other tests cover reductions to one value, the
 * accuracy and limits of logarithm and exponential, complex pairs, overlapping copies and integer
 * conversion. Much of this runs in callbacks given to WithEachKernels.
 */
#include "platform/signal/Vector.h"
#include "tests/platform/signal/KernelChoice.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <vector>

namespace {

// The guard is a whole number that a float holds exactly, so it can be compared for equality.
constexpr float infinity = std::numeric_limits<float>::infinity(), guard = 12345;

// Positive and negative, none of them 0.
std::vector<float> MakeValues(int count, float step)
{
    std::vector<float> values;
    // As 7 and 31 share no factor, 31 different magnitudes come before one repeats, from 0.3 to
    // 0.3 + 30 * step. For i = 5 and step 0.04, 35 % 31 = 4 gives -0.46.
    for (int i = 0; i < count; ++i)
        values.push_back((i % 2 ? -1.0f : 1.0f) * (0.3f + step * static_cast<float>((i * 7) % 31)));
    return values;
}

// Each operation on single values, beside the operation on blocks, which gets its destination, two sources and a count.
struct Case {
    const char* name;
    // Works in double, so that its own rounding hardly counts against the tolerance.
    std::function<double(double a, double b)> single;
    std::function<void(float* destination, const float* a, const float* b, int count)> block;
};

// Operations on one buffer get it filled with the first source.
auto OnBuffer(std::function<void(float* buffer, int count)> operation)
{
    // In the in-place run destination and a are the same pointer, and the copy goes onto itself.
    return [=](float* destination, const float* a, const float*, int count) {
        VectorCopy(destination, a, count);
        operation(destination, count);
    };
}

// The first source reaches from about -1.5 to 1.5, so the bounds -0.5 and 1 in clamp, raise and
// limit each change some values and leave others alone.
const Case cases[] = {
    { "fill", [](double, double) { return 3; },
        [](float* d, const float*, const float*, int n) { VectorFill(d, n, 3); } },
    { "add", [](double a, double b) { return a + b; },
        [](float* d, const float* a, const float* b, int n) { VectorAdd(d, a, b, n); } },
    { "subtract", [](double a, double b) { return a - b; }, VectorSubtract },
    { "multiply", [](double a, double b) { return a * b; },
        [](float* d, const float* a, const float* b, int n) { VectorMultiply(d, a, b, n); } },
    { "add constant", [](double a, double) { return a + 0.5; },
        OnBuffer([](float* x, int n) { VectorAdd(x, n, 0.5f); }) },
    { "multiply constant", [](double a, double) { return a * 0.5; },
        OnBuffer([](float* x, int n) { VectorMultiply(x, n, 0.5f); }) },
    { "scale copy", [](double a, double) { return a * 0.5; },
        [](float* d, const float* a, const float*, int n) { VectorScaleCopy(d, a, n, 0.5f); } },
    { "larger", [](double a, double b) { return std::max(a, b); },
        [](float* d, const float* a, const float* b, int n) { VectorMaximum(d, a, b, n); } },
    { "smaller", [](double a, double b) { return std::min(a, b); },
        [](float* d, const float* a, const float* b, int n) { VectorMinimum(d, a, b, n); } },
    { "clamp", [](double a, double) { return std::clamp(a, -0.5, 1.0); },
        OnBuffer([](float* x, int n) { VectorClamp(x, n, -0.5f, 1.0f); }) },
    { "raise", [](double a, double) { return std::max(a, -0.5); },
        OnBuffer([](float* x, int n) { VectorRaiseTo(x, n, -0.5f); }) },
    { "limit", [](double a, double) { return std::min(a, 1.0); },
        OnBuffer([](float* x, int n) { VectorLimitTo(x, n, 1.0f); }) },
    { "square", [](double a, double) { return a * a; },
        [](float* d, const float* a, const float*, int n) { VectorSquare(d, a, n); } },
    { "square root", [](double a, double) { return std::sqrt(a * a); }, OnBuffer([](float* x, int n) {
         // Squared first because every second value is negative and has no real root. The
         // logarithm and the power below do the same.
         VectorSquare(x, x, n);
         VectorSquareRoot(x, x, n);
     }) },
    { "exponential", [](double a, double) { return std::exp(a); },
        [](float* d, const float* a, const float*, int n) { VectorExponential(d, a, n); } },
    { "logarithm", [](double a, double) { return std::log(a * a); }, OnBuffer([](float* x, int n) {
         VectorSquare(x, x, n);
         VectorLogarithm(x, x, n);
     }) },
    { "power", [](double a, double) { return std::pow(a * a, 1.5); }, OnBuffer([](float* x, int n) {
         // Squaring and then raising to 1.5 gives the cube of the magnitude: -0.5 becomes 0.25 and
         // then 0.125.
         VectorSquare(x, x, n);
         VectorPower(x, x, n, 1.5f);
     }) },
};

TEST(Vector, ComputesEveryValueAndNoneBesides)
{
    WithEachKernels([] {
        for (const Case& c : cases) {
            // The lengths cover the empty block, blocks shorter than a vector register, full
            // multiples and the remainders between. With registers of 8 floats, 39 is four full
            // ones and 7 single values.
            for (int count = 0; count < 40; ++count) {
                const std::vector<float> a = MakeValues(count, 0.04f), b = MakeValues(count, 0.09f);
                // One guard lies on each side of the destination, which starts one float into the
                // buffer. A write just before or behind the block changes a guard.
                std::vector<float> apart(a.size() + 2, guard);
                c.block(apart.data() + 1, a.data(), b.data(), count);
                std::vector<float> inPlace = a;
                c.block(inPlace.data(), inPlace.data(), b.data(), count);

                EXPECT_EQ(apart.front(), guard) << c.name;
                EXPECT_EQ(apart.back(), guard) << c.name;
                for (int i = 0; i < count; ++i) {
                    const double expected = c.single(a[i], b[i]);
                    // The fixed share of 1e-7 is for results near 0, as when a sum cancels out,
                    // where a relative tolerance alone would allow almost nothing.
                    ASSERT_NEAR(apart[i + 1], expected, 1e-6 * std::abs(expected) + 1e-7)
                        << c.name << " " << i << " of " << count;
                    // Exact equality: neither the shared buffer nor its different alignment may
                    // change even the last bit.
                    ASSERT_EQ(inPlace[i], apart[i + 1]) << c.name << " in place";
                }
            }
        }
    });
}

TEST(Vector, AddsScaledValues)
{
    std::vector<float> sum{ 1, 2, 3 };
    // The destination is also the source, so each value becomes 1.5 times itself. These numbers
    // are exact in binary and need no tolerance.
    VectorAddScaled(sum.data(), sum.data(), 3, 0.5f);
    EXPECT_EQ(sum, (std::vector<float>{ 1.5f, 3, 4.5f }));
}

TEST(Vector, CombinesABlockIntoOneValue)
{
    for (int count = 0; count < 40; ++count) {
        const std::vector<float> a = MakeValues(count, 0.04f), b = MakeValues(count, 0.09f);
        // An empty block is expected to give 0 for all five. Otherwise the search starts from the
        // first value, because starting from 0 would be wrong for a block of one sign.
        double sum = 0, product = 0, largest = count ? a[0] : 0, smallest = largest, magnitude = 0;
        for (int i = 0; i < count; ++i) {
            sum += a[i];
            product += static_cast<double>(a[i]) * b[i];
            largest = std::max<double>(largest, a[i]);
            smallest = std::min<double>(smallest, a[i]);
            magnitude = std::max<double>(magnitude, std::abs(a[i]));
        }
        // Sums may be added up in another order and so round differently. The extremes below are
        // values picked from the block and must match exactly.
        EXPECT_NEAR(VectorSum(a.data(), count), sum, 1e-5);
        EXPECT_NEAR(VectorDotProduct(a.data(), b.data(), count), product, 1e-4);
        EXPECT_EQ(VectorMaximum(a.data(), count), largest);
        EXPECT_EQ(VectorMinimum(a.data(), count), smallest);
        EXPECT_EQ(VectorMaxAbs(a.data(), count), magnitude);
    }
}

TEST(Vector, LogarithmAndExponentialAreExactToTheLastDigits)
{
    WithEachKernels([] {
        // The range starts among the subnormal floats. The loop counts in double because 1e-44 as
        // a float is 7 of the smallest steps, and 7 * 1.0137 rounds back to 7, so it would never
        // grow.
        std::vector<float> values, logarithms, exponentials;
        // All sizes of numbers, and densely around 1, where the logarithm goes through 0.
        for (double value = 1e-44; value < 1e38; value *= 1.0137)
            values.push_back(static_cast<float>(value));
        for (float value = 0.9f; value < 1.1f; value += 0.00013f)
            values.push_back(value);
        logarithms.resize(values.size());
        VectorLogarithm(logarithms.data(), values.data(), static_cast<int>(values.size()));
        for (std::size_t i = 0; i < values.size(); ++i) {
            // The tolerance is purely relative, so it shrinks towards 1: at 1.001 the logarithm is
            // about 0.001 and may be off by only 2e-10.
            const double expected = std::log(static_cast<double>(values[i]));
            ASSERT_NEAR(logarithms[i], expected, 2e-7 * std::abs(expected)) << values[i];
        }
        exponentials.resize(values.size());
        VectorExponential(exponentials.data(), logarithms.data(), static_cast<int>(values.size()));
        for (std::size_t i = 0; i < values.size(); ++i) {
            // Starts from the rounded logarithm rather than the original value, so the error of
            // the first step is not charged to the second. The extra 2e-45 allows one step of the
            // smallest subnormal float.
            const double expected = std::exp(static_cast<double>(logarithms[i]));
            ASSERT_NEAR(exponentials[i], expected, 2e-7 * expected + 2e-45) << logarithms[i];
        }
    });
}

TEST(Vector, LogarithmOfMagnitudesIsCloseAndInOrder)
{
    WithEachKernels([] {
        std::vector<float> complexes, levels(4000);
        // Since 0.6 and 0.8 are the sides of a right triangle with hypotenuse 1, each pair has the
        // magnitude size, and dividing its real part by 0.6 gives that back. Sizes start at 1e-12,
        // so about the first 340 levels are held at the floor of 1e-10.
        for (float size = 1e-12f; complexes.size() < 2 * levels.size(); size *= 1.0137f)
            complexes.insert(complexes.end(), { 0.6f * size, -0.8f * size });
        VectorLogMagnitude(levels.data(), complexes.data(), static_cast<int>(levels.size()), 1e-10f);
        for (std::size_t i = 0; i < levels.size(); ++i)
            ASSERT_NEAR(levels[i], std::log(std::max(complexes[2 * i] / 0.6, 1e-10)), 1e-5) << i;
    });
}

TEST(Vector, FindsWhatIsNotFiniteAtEveryPlace)
{
    WithEachKernels([] {
        constexpr int count = 43;
        for (const float bad : { infinity, -infinity, std::nanf("") })
            for (int place = 0; place < count; ++place) {
                // Two such values already add up to -infinity, so a check that summed the block
                // would call finite values infinite.
                std::vector<float> values(count, -3e38f);
                values[place] = bad;
                EXPECT_FALSE(VectorIsFinite(values.data(), count)) << place;
                // The count ends just before the bad value, which must not be read into the
                // answer. At place 0 this also says that an empty block is finite.
                EXPECT_TRUE(VectorIsFinite(values.data(), place)) << place;
            }
    });
}

TEST(Vector, LogarithmAndExponentialKnowTheEndsOfTheirRange)
{
    WithEachKernels([] {
        // The exponential of 100 is about 2.7e43, above the largest float, and that of -200 lies
        // below the smallest, so they end as infinity and 0.
        float logarithms[] = { 0, infinity, -1 }, exponentials[] = { -infinity, infinity, 100, -200, std::nanf("") };
        VectorLogarithm(logarithms, logarithms, 3);
        EXPECT_EQ(logarithms[0], -infinity);
        EXPECT_EQ(logarithms[1], infinity);
        EXPECT_TRUE(std::isnan(logarithms[2]));
        VectorExponential(exponentials, exponentials, 5);
        EXPECT_EQ(exponentials[0], 0);
        EXPECT_EQ(exponentials[1], infinity);
        EXPECT_EQ(exponentials[2], infinity);
        EXPECT_EQ(exponentials[3], 0);
        EXPECT_TRUE(std::isnan(exponentials[4]));
    });
}

TEST(Vector, WorksOnComplexNumbersInPlace)
{
    constexpr int count = 21;
    const std::vector<float> a = MakeValues(2 * count, 0.04f), b = MakeValues(2 * count, 0.09f);
    std::vector<float> product = a, magnitudes = a, phases = a;
    VectorComplexMultiply(product.data(), product.data(), b.data(), count);
    // Two floats become one in the same buffer: result i goes to slot i, never past the pair at 2
    // * i it came from. Only the first 21 of the 42 floats are results.
    VectorMagnitude(magnitudes.data(), magnitudes.data(), count);
    VectorPhase(phases.data(), phases.data(), count);
    for (int i = 0; i < count; ++i) {
        EXPECT_NEAR(product[2 * i], a[2 * i] * b[2 * i] - a[2 * i + 1] * b[2 * i + 1], 1e-5) << i;
        EXPECT_NEAR(product[2 * i + 1], a[2 * i] * b[2 * i + 1] + a[2 * i + 1] * b[2 * i], 1e-5) << i;
        EXPECT_FLOAT_EQ(magnitudes[i], std::hypot(a[2 * i], a[2 * i + 1])) << i;
        EXPECT_FLOAT_EQ(phases[i], std::atan2(a[2 * i + 1], a[2 * i])) << i;
    }
}

TEST(Vector, MovesOverlappingValuesAndConvertsIntegers)
{
    std::vector<float> values{ 1, 2, 3, 4 };
    // A plain loop from the front would read what it had just written and give 1, 1, 1, 1.
    VectorCopy(values.data() + 1, values.data(), 3);
    EXPECT_EQ(values, (std::vector<float>{ 1, 1, 2, 3 }));
    const std::int32_t integers[] = { -3, 0, 2147483647 };
    VectorFromIntegers(values.data(), integers, 3);
    // A float has 24 significant bits, so 2147483647 rounds up to 2147483648. The last 3 is left
    // from the copy above, as only three integers were converted.
    EXPECT_EQ(values, (std::vector<float>{ -3, 0, 2147483648.0f, 3 }));
    float sine = 0, angle = 0.5f;
    // The cosine replaces the angle it comes from, so the angle must be read before either result
    // is stored.
    VectorSineCosine(&sine, &angle, &angle, 1);
    EXPECT_FLOAT_EQ(sine, std::sin(0.5f));
    EXPECT_FLOAT_EQ(angle, std::cos(0.5f));
}

} // namespace
