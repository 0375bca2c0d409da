/*
 * Checks that whole names match in any letter case, that others give the fallback 2 and that bad
 * indices give empty text.
 */
#include "values/MEnumNames.h"
#include <gtest/gtest.h>

TEST(MEnumNames, FindsItemsInAnySpelling)
{
    static constexpr const char* items[] = { "On", "Off", "Automatic" };
    const MEnumNames names(items, 2);
    EXPECT_EQ(names.Parse("oFF"), 1);
    EXPECT_EQ(names.Parse("Of"), 2);
    EXPECT_EQ(names.Parse(""), 2);
    EXPECT_TRUE(names.Get(0) == "On");
    EXPECT_TRUE(names.Get(3).IsEmpty());
    EXPECT_TRUE(names.Get(-1).IsEmpty());
}
