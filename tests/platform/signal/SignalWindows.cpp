/*
 * Applies window functions to blocks of twos and compares the result with twice the expected
 * shape, down to blocks of two values and none.
 */
#include "platform/signal/SignalWindows.h"
#include <gmock/gmock.h>
#include <vector>

namespace {

using testing::FloatNear;
using testing::Pointwise;

TEST(SignalWindows, MultiplyABlock)
{
    struct Case {
        const char* why;
        void (*apply)(float*, int);
        std::vector<float> shape;
    };
    for (const Case& c : {
             // Both ends are 0: Hann over four values gives 0.5 - 0.5 * cos(120 degrees) = 0.75 at
             // the second.
             Case{ "Hann", ApplyHannWindow, { 0, 0.5f, 1, 0.5f, 0 } },
             Case{ "Hann without a middle", ApplyHannWindow, { 0, 0.75f, 0.75f, 0 } },
             Case{ "Blackman", ApplyBlackmanWindow, { 0, 0.34f, 1, 0.34f, 0 } },
             Case{ "Bartlett", ApplyBartlettWindow, { 0, 0.5f, 1, 0.5f, 0 } },
             Case{ "too short for a window", ApplyHannWindow, { 1, 1 } },
             Case{ "empty", ApplyHannWindow, {} },
         }) {
        // With ones, a function that stored the window instead of multiplying by it would pass
        // unnoticed.
        std::vector<float> block(c.shape.size(), 2.0f), expected = c.shape;
        for (float& value : expected)
            value *= 2;
        c.apply(block.data(), static_cast<int>(block.size()));
        EXPECT_THAT(block, Pointwise(FloatNear(1e-6f), expected)) << c.why;
    }
}

} // namespace
