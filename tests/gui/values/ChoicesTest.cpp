#include "core/text/MFormat.h"
#include "gui/values/MSelector.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MValueButton.h"
#include "gui/values/MValueColumnMenu.h"
#include "io/xml/MXMLElement.h"
#include "tests/gui/values/MValueControlTest.h"
#include "values/MValueList.h"

namespace {

constexpr const char* names[] = { "Low", "I <3 you", "High" };

class ValueChoices : public MValueControlTest {
protected:
    // Families of that many items each.
    static MStringList MakeItems(std::initializer_list<std::pair<const char*, int>> families, int singleWords)
    {
        MStringList items;
        for (const auto& [family, count] : families)
            for (int member = 1; member <= count; ++member)
                items.Add(Format(u"{0} {1}", MString(family), member));
        for (int word = 0; word < singleWords; ++word)
            items.Add(Format(u"Word{0}", word));
        return items;
    }

    MValueList choice{ 1, names };
};

TEST_F(ValueChoices, MenuOpensAtTheCurrentItem)
{
    MValueButton& button = Show<MValueButton>(choice);
    Click(button);
    Press(MKey::Escape);
    EXPECT_EQ(notified->Count(), 0);

    Wait(200);
    Click(button);
    Press(MKey::Down);
    Press(MKey::Enter);
    EXPECT_EQ(Shown(button), "High");
    EXPECT_EQ(notified->Count(), 1);
}

TEST_F(ValueChoices, AValueMayAskForColumns)
{
    struct InTwoColumns final : MValueNumber<int> {
        using MValueNumber::MValueNumber;
        int GetMenuHint() const override { return 2; }
    } number(0, 0, 5);
    Click(Show<MValueButton>(number));
    Press(MKey::Down);
    Press(MKey::Enter);
    EXPECT_EQ(number.GetItemIndex(), 2);
}

TEST_F(ValueChoices, TooManyItemsGetNoMenu)
{
    MValueNumber<int> twenty(0, 0, 19), million(0, 0, 1000000);
    Click(Show<MValueButton>(twenty));
    EXPECT_EQ(GetWindows().GetWindows().size(), 1u);
    Click({ Show<MSwitcher>(million), { 10, 10 } });
    EXPECT_EQ(GetWindows().GetWindows().size(), 1u);
}

TEST_F(ValueChoices, FamiliesGetColumns)
{
    for (const MStringList& items : { MakeItems({ { "Sine", 5 } }, 14), MakeItems({ { "Sine", 4 }, { "Saw", 4 } }, 17),
             MakeItems({ { "1", 25 } }, 0) })
        EXPECT_FALSE(MValueColumnMenu::Suits(MValueList(0, items)));

    const MStringList items = MakeItems({ { "Sine", 5 }, { "Saw", 5 } }, 15);
    MValueList shape(7, items);
    const Spot text(Show<MSwitcher>(shape), { 10, 10 });
    InModalLoop([&] {
        std::vector<std::size_t> heights;
        for (const auto& column : Find("controlMenu").GetLayouts())
            heights.push_back(column->GetControls().size());
        EXPECT_EQ(heights, (std::vector<std::size_t>{ 5, 5, 15 }));
        Press(MKey::Escape);
    });
    Click(text);
    EXPECT_EQ(shape.GetIndex(), 7);

    Wait(200);
    InModalLoop([&] { Click(Find("0")); });
    Click(text);
    EXPECT_EQ(shape.GetIndex(), 0);
}

TEST_F(ValueChoices, CyclingGoesRoundHoweverFast)
{
    MValueButton& button = Show<MValueButton>(choice);
    button.cycleMode = true;
    DoubleClick(button);
    EXPECT_EQ(choice.GetIndex(), 0);
    RightClick(button);
    EXPECT_EQ(choice.GetIndex(), 2);
    RightClick(button, { .control = true });
    EXPECT_EQ(choice.GetIndex(), 1);
}

TEST_F(ValueChoices, SwitcherStepsByArrowsKeysAndWheel)
{
    MValueNumber<int> count(0, 0, 100);
    Show<MSwitcher>(count);
    MouseDown(Find("Up"));
    Wait(1000);
    MouseUp();
    const int reached = count.GetValue();
    EXPECT_GT(reached, 4);
    EXPECT_EQ(notified->Count(), reached);

    Click(Find("Down"));
    Press(MKey::Down);
    Wheel(Find("Up"), -1);
    EXPECT_EQ(count.GetValue(), reached - 3);
    EXPECT_TRUE(IsUpToDate(*window));
}

TEST_F(ValueChoices, SelectorFollowsMouseKeysAndValue)
{
    MSelector& selector = Show<MSelector>(choice);
    EXPECT_EQ(selector.GetCellRectangle(0), (MRect{ 0, 0, 66, 20 }));
    EXPECT_EQ(selector.GetCellRectangle(2), (MRect{ 133, 0, 67, 20 }));
    Click({ selector, { 65, 10 } });
    Press(MKey::Left);
    EXPECT_EQ(choice.GetIndex(), 0);
    EXPECT_EQ(notified->Count(), 1);

    choice.SetItemIndex(2);
    selector.Actualise();
    MoveBy({ 0, 50 });
    EXPECT_EQ(selector.GetSelection(), 2);
    EXPECT_EQ(notified->Count(), 1);
    EXPECT_TRUE(IsUpToDate(*window));
}

TEST_F(ValueChoices, SelectorKeepsItsOwnersFieldInRange)
{
    MSelector& selector = Show<MSelector>();
    Click(selector);
    for (const char* name : names)
        selector.AddItem(MString(name));
    int field = -4;
    selector.SetSelectionVariable(&field);
    EXPECT_EQ(field, 0);

    MXMLElement state("control");
    state.SetAttribute("selected", "4294967296");
    selector.LoadState(state);
    Settle();
    EXPECT_EQ(field, 2);
    EXPECT_EQ(notified->Count(), 0);
}

} // namespace
