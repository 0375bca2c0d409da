#include "engine/FilterType.h"
#include "engine/DynamicBand.h"

#include <gtest/gtest.h>

using namespace ValtrixProcessorFilters;

TEST(FilterType, IsDescribedWithItsSlope)
{
    struct Case {
        FilterType type;
        const char* text;
    };
    for (const Case& c : {
             Case{ FilterType::Peak, "Peak" },
             Case{ FilterType::LowShelfHO, "Low-shelf" },
             Case{ FilterType::BandShelfOrderHO, "Band-shelf B (72 dB/oct)" },
             Case{ FilterType::LowShelf, "Low-shelf (resonant)" },
             Case{ FilterType::LowPass, "Low-pass (72 dB/oct, resonant)" },
             Case{ FilterType::AllPass, "All-pass (resonant)" },
         })
        EXPECT_TRUE(GetFilterTypeDescription(c.type, 6, " ") == c.text) << c.text;
}

TEST(FilterType, IsStoredByName)
{
    EXPECT_TRUE(GetEnumName(FilterType::BandShelfOrderHO) == "BandShelfOrderHO");
    EXPECT_EQ(ParseEnumName<FilterType>("nOTCH"), FilterType::Notch);
    EXPECT_EQ(ParseEnumName<FilterType>("bell"), FilterType::Peak);
    EXPECT_EQ(ParseEnumName<MDynamicBandEqMode>(""), MDynamicBandEqMode::FilteredCompensated);
    EXPECT_EQ(ParseEnumName<MDynamicBandEqShape>(""), MDynamicBandEqShape::Squared);
}
