#include "dsp/MSignalWindow.h"

#include <cmath>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::FloatNear;

TEST(MSignalWindow, HasItsShape)
{
    const auto near = [](float value) { return FloatNear(value, 1e-5f); };
    struct Case {
        MSignalWindowType type;
        float edge, quarter;
    };
    for (const Case& c : {
             Case{ MSignalWindowType::Rectangular, 1, 1 },
             Case{ MSignalWindowType::Hamming, 0.07672f, 0.53836f },
             Case{ MSignalWindowType::Hann, 0, 0.5f },
             Case{ MSignalWindowType::Blackman, 0, 0.34f },
             Case{ MSignalWindowType::Cosine, 0, 0.7071068f },
             Case{ MSignalWindowType::Lanczos, 0.841471f, 0.958851f },
             Case{ MSignalWindowType::Bartlett, 0, 0.5f },
             Case{ MSignalWindowType::Gauss, 0.0439369f, 0.457833f },
         }) {
        MSignalWindow window;
        window.Create(5, c.type);
        EXPECT_THAT(window.values, ElementsAre(near(c.edge), near(c.quarter), near(1), near(c.quarter), near(c.edge)))
            << static_cast<int>(c.type);
        EXPECT_NEAR(window.sum, 1 + 2 * (c.edge + c.quarter), 1e-5);
        EXPECT_NEAR(window.sumOfSquares, 1 + 2 * (c.edge * c.edge + c.quarter * c.quarter), 1e-5);
    }
}

TEST(MSignalWindow, KaiserDampsAsFarAsAsked)
{
    MSignalWindow window;
    window.attenuation = 170;
    window.Create(512, MSignalWindowType::Kaiser);
    EXPECT_NEAR(window.values[256], 1, 1e-6);
    // 1 / I0(17.77)
    EXPECT_NEAR(window.values[0] * 1e7, 2.0006, 0.001);
}

TEST(MSignalWindow, IsFiniteAtAnyLength)
{
    for (int type = 0; type <= static_cast<int>(MSignalWindowType::Kaiser); ++type)
        for (const int length : { -1, 0, 1, 2, 3 }) {
            MSignalWindow window;
            window.Create(length, static_cast<MSignalWindowType>(type));
            EXPECT_EQ(window.values.size(), static_cast<std::size_t>(std::max(length, 0)));
            EXPECT_TRUE(std::isfinite(window.sum)) << "type " << type << ", length " << length;
        }
}
