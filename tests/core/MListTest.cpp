/*
 * Checks how lists move, insert, delete and search. Move and Insert take a target past the end as
 * the end, while Delete throws for a wrong index.
 */
#include "core/text/MStringList.h"

#include "tests/support/PrintText.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(MList, MovesItemsAndRefusesWrongIndices)
{
    MList<int> list = { 0, 1, 2, 3 };
    list.Move(0, 99);
    EXPECT_THAT(list, ElementsAre(1, 2, 3, 0));
    list.Move(2, 0);
    EXPECT_THAT(list, ElementsAre(3, 1, 2, 0));
    list.Insert(99, 4);
    EXPECT_EQ(list.Take(0), 3);
    EXPECT_THROW(list.Delete(-1), MException);
    EXPECT_THROW(list.Delete(4), MException);
    EXPECT_THAT(list, ElementsAre(1, 2, 0, 4));

    MList<int> other = { 9 };
    // Taking over another list replaces the 9 and empties the source.
    other.Move(list);
    EXPECT_THAT(other, ElementsAre(1, 2, 0, 4));
    EXPECT_TRUE(list.IsEmpty());
}

TEST(MStringList, SortsWithoutCase)
{
    MStringList list = { "a", "B", "c" };
    EXPECT_EQ(list.AddSorted("b"), 1) << "before an equal one";
    EXPECT_EQ(list.Join(","), "a,b,B,c");
    EXPECT_EQ(list.BinarySearch("C"), 3);
    EXPECT_EQ(list.BinarySearch("d"), -1);
    // É sorts as a plain e, between b and F.
    list = { "b", u"É", "a", "F" };
    list.Sort();
    EXPECT_THAT(list, ElementsAre("a", "b", u"É", "F"));
    EXPECT_EQ(MStringList().GetFirstOrEmpty(), "");
}
