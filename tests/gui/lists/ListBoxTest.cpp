#include "gui/lists/MListBox.h"
#include "gui/lists/MStringListBox.h"
#include "tests/gui/lists/MRowsTest.h"

namespace {

class ListBox : public MRowsTest {
protected:
    // Named A, B, C...
    void Fill(int count, int height)
    {
        for (int index = 0; index < count; ++index)
            list.AddNewItem(MString(char16_t(u'A' + index)));
        OpenWithHeight(height);
        list.SetFocus();
    }

    template <typename Condition>
    MString Those(Condition&& condition) const
    {
        MString texts;
        for (int index = 0; index < list.GetItemCount(); ++index)
            if (condition(list.GetItem(index)))
                texts += list.GetItem(index).text;
        return texts;
    }
    MString All() const
    {
        return Those([](const MListItem&) { return true; });
    }
    MString Selected() const
    {
        return Those([](const MListItem& item) { return item.selected; });
    }
    MString Checked() const
    {
        return Those([](const MListItem& item) { return item.IsChecked(); });
    }

    Spot Row(int row) const { return At(list, row); }
    Spot Box(int row) const { return { list, list.GetItemCheckRectangle(row).Center() }; }

    MStringListBox& list = window.AddClient<MStringListBox>("list");
};

TEST_F(ListBox, KeepsRowsWholeInColumns)
{
    list.listOptions.columnCount = 2;
    Fill(20, 60);
    Wheel(list, -1);
    EXPECT_EQ(list.GetFirstVisibleRow(), 2) << "every notch scrolls";
    EXPECT_EQ(list.GetCurrent(), 0);
    Press(MKey::End);
    EXPECT_EQ(list.GetFirstVisibleRow(), 14);
    OpenWithHeight(80);
    EXPECT_EQ(list.GetFirstVisibleRow(), 12);
    EXPECT_EQ(list.GetItemRectangle(19), (MRect{ 100, 60, 100, 20 }));
    list.SetFirstVisibleRow(5);
    EXPECT_EQ(list.GetFirstVisibleRow(), 4);

    OpenWithHeight(200);
    EXPECT_TRUE(list.GetScrollBar().IsShown());
    EXPECT_FALSE(list.GetScrollBar().IsEnabled()) << "all of it fits";
}

TEST_F(ListBox, HasNothingBelowItsLastRow)
{
    list.listOptions.itemMovable = true;
    MEventSpy clicks(list.onClick), doubleClicks(list.onDoubleClick);
    MEventSpy selections(list.onSelectionChange);
    Fill(3, 100);
    const Spot below = { list, { 50, 80 } };
    Click(below);
    DoubleClick(below);
    EXPECT_EQ(clicks.Count() + doubleClicks.Count() + selections.Count(), 0);
    Drag(below, { 0, -70 });
    EXPECT_EQ(All(), "ABC");
    DoubleClick(Row(2));
    EXPECT_EQ(doubleClicks.Count(), 1);
}

TEST_F(ListBox, LeavesACutOffRowUnderTheMouseUntilThatHasLeft)
{
    list.listOptions.itemMovable = true;
    Fill(5, 70);
    MEventSpy doubleClicks(list.onDoubleClick);
    const Spot cutOff = { list, { 50, 65 } }, outside = MPoint();
    for (const int row : { 3, 4 }) {
        for (int clicks = 0; clicks < 2; ++clicks) {
            DoubleClick(cutOff);
            EXPECT_EQ(list.GetCurrent(), row);
            Wait(1000);
        }
        MoveTo(outside);
        Wait(1000);
        EXPECT_EQ(list.GetFirstVisibleRow(), row - 2);
    }
    EXPECT_EQ(doubleClicks.Count(), 4);

    list.SetFirstVisibleRow(0);
    MouseDown(cutOff);
    Wait(1000);
    MoveBy({ 1, 1 });
    EXPECT_EQ(All(), "ABCDE") << "the row that was pressed is still the one under the mouse";
    MouseUp();
    MoveTo(outside);
    Wait(1000);
    EXPECT_EQ(list.GetFirstVisibleRow(), 1);

    MouseDown(Row(1));
    Press(MKey::Home);
    EXPECT_EQ(list.GetFirstVisibleRow(), 0) << "a row out of sight isn't under the mouse";
    MouseUp();
}

TEST_F(ListBox, RepaintsOnlyWhatANewItemChanges)
{
    Fill(0, 100);
    for (int index = 0; index < 500; ++index) {
        list.AddNewItem("row");
        ASSERT_TRUE(index > 20 || IsUpToDate(window)) << index;
    }
    Settle();
    list.GetItem(0).text = "changed without a word";
    list.AddNewItem("row");
    EXPECT_FALSE(IsUpToDate(window)) << "an item out of view has had the first row painted";
}

TEST_F(ListBox, FollowsASelectionThatKeysExtend)
{
    list.listOptions.multiSelect = true;
    Fill(20, 60);
    Press(MKey::End, { .shift = true });
    EXPECT_EQ(list.GetFirstVisibleRow(), 17);
}

TEST_F(ListBox, IsWalkedWithKeys)
{
    list.listOptions.columnCount = 2;
    Fill(20, 70);
    struct Step {
        MKey key;
        int current, first;
    };
    for (const auto [key, current, first] : { Step{ MKey::Up, 0, 0 }, { MKey::Right, 1, 0 }, { MKey::Down, 3, 0 },
             { MKey::PageDown, 11, 6 }, { MKey::Left, 10, 6 }, { MKey::PageUp, 2, 2 }, { MKey::PageUp, 0, 0 },
             { MKey::End, 19, 14 }, { MKey::Home, 0, 0 } }) {
        Press(key);
        EXPECT_EQ(list.GetCurrent(), current) << "key " << int(key);
        EXPECT_EQ(list.GetFirstVisibleRow(), first) << "key " << int(key);
        EXPECT_TRUE(IsUpToDate(window));
    }
}

TEST_F(ListBox, ShowsACurrentItemThatWasSetBeforeItHadASize)
{
    for (int index = 0; index < 20; ++index)
        list.AddNewItem("item");
    list.SetCurrent(15);
    window.SetSize({ 224, 60 });
    Open(window);
    EXPECT_EQ(list.GetFirstVisibleRow(), 13);
}

TEST_F(ListBox, SelectsRangesFromItsAnchor)
{
    list.listOptions.multiSelect = true;
    Fill(8, 160);
    MEventSpy changes(list.onSelectionChange);
    Click(Row(2));
    Click(Row(5), { .shift = true });
    EXPECT_EQ(Selected(), "CDEF");
    Click(Row(1), { .shift = true });
    Click(Row(2), { .control = true });
    EXPECT_EQ(Selected(), "B");
    EXPECT_EQ(changes.Count(), 4);
    EXPECT_TRUE(IsUpToDate(window));

    Press(MKey('A'), { .control = true });
    Press(MKey::Enter);
    EXPECT_EQ(Selected(), "ABDEFGH");
}

TEST_F(ListBox, DragsItsSelection)
{
    list.listOptions = { .multiSelect = true, .itemMovable = true };
    Fill(8, 160);
    MEventSpy ends(list.onItemMoveEnd);
    Click(Row(1));
    Click(Row(4), { .control = true });
    Click(Row(3), { .control = true });
    MouseDown(Row(3));
    MoveTo(Row(5));
    EXPECT_EQ(All(), "ACFBGDEH");
    MoveTo({ list, { 50, -500 } });
    EXPECT_EQ(All(), "BDEACFGH") << "they pile up in their order";
    EXPECT_EQ(ends.Count(), 0);
    MouseUp();
    MoveTo(Row(6));
    EXPECT_EQ(All(), "BDEACFGH");
    EXPECT_EQ(ends.Count(), 1);
}

TEST_F(ListBox, ChecksWithoutSelectingOrMoving)
{
    list.listOptions = { .itemChecks = true, .itemMovable = true };
    Fill(4, 160);
    list.GetItem(3).enabled = false;
    list.Actualise();
    MEventSpy checks(list.onItemCheck);
    Drag(Box(2), { 2, 1 });
    Click(Box(3));
    Press(MKey::Space);
    EXPECT_EQ(All(), "ABCD");
    EXPECT_EQ(Checked(), "AC");
    ASSERT_EQ(checks.Count(), 2);
    EXPECT_EQ(checks.received[0].item, &list.GetItem(2));
    EXPECT_TRUE(IsUpToDate(window));

    list.listOptions.multiSelect = true;
    list.SetAllSelected(true);
    Click(Box(1));
    EXPECT_EQ(Checked(), "ABC") << "the selection follows the box that was clicked";
}

TEST_F(ListBox, TellsNobodyOfDeletedItems)
{
    Fill(3, 60);
    MEventSpy checks(list.onItemCheck);
    list.SetCurrent(2);
    list.ToggleItemCheck(2, MNotify::Yes);
    list.ToggleItemCheck(0, MNotify::Yes);
    list.RemoveItem(2);
    Settle();
    ASSERT_EQ(checks.Count(), 1);
    EXPECT_EQ(checks.received[0].item, &list.GetItem(0));
    EXPECT_EQ(list.GetCurrent(), 1);

    list.ToggleItemCheck(0, MNotify::Yes);
    list.ClearItems();
    Click(list);
    Press(MKey::Space);
    EXPECT_EQ(checks.Count(), 1);
    EXPECT_EQ(list.GetCurrentItem(), nullptr);
}

TEST_F(ListBox, UsesDeleteAlwaysAndEnterOnlyWhenSomebodyListens)
{
    Fill(2, 60);
    for (const MKey key : { MKey::Delete, MKey::Backspace })
        EXPECT_TRUE(GetSystem().OnKey(&window, MSystemEvent::KeyDown, key)) << "the host would delete its own";
    const MSystemEvent enter = { .type = MSystemEvent::KeyDown, .key = MKey::Enter };
    EXPECT_FALSE(window.ProcessSystemEvent(enter));
    MEventSpy entered(list.onEnter);
    Press(MKey::Enter);
    EXPECT_EQ(entered.Count(), 1);
}

TEST_F(ListBox, KeepsFromTheHostWhatPeopleTypeToFindARow)
{
    Fill(0, 60); // an empty list too
    struct Case {
        const char* why;
        MSystemEvent event;
        bool isKept;
    };
    for (const Case& c : {
             Case{ "a letter", { .type = MSystemEvent::KeyDown, .key = MKey('S') }, true },
             { "its release", { .type = MSystemEvent::KeyUp, .key = MKey('S') }, true },
             { "a German letter", { .type = MSystemEvent::KeyDown, .key = MKey(0xC0) }, true },
             { "a Russian one from a host that asks first", { .type = MSystemEvent::Character, .character = 0x44B },
                 true },
             { "Ctrl+S", { .type = MSystemEvent::KeyDown, .input = { .control = true }, .key = MKey('S') }, false },
             { "its release, after that of Ctrl", { .type = MSystemEvent::KeyUp, .key = MKey('S') }, false },
             { "playback", { .type = MSystemEvent::KeyDown, .key = MKey::Space }, false },
             { "playback by the number pad", { .type = MSystemEvent::KeyDown, .key = MKey(0x60) }, false },
             { "its character from a host that asks first",
                 { .type = MSystemEvent::Character, .key = MKey(0x60), .character = u'0' }, false },
         }) {
        Hold(c.event.input);
        EXPECT_EQ(GetSystem().OnKey(&window, c.event.type, c.event.key, c.event.character), c.isKept) << c.why;
    }
}

TEST_F(ListBox, FindsItsStateAgainByTexts)
{
    list.listOptions = { .multiSelect = true, .itemChecks = true };
    Fill(4, 160);
    Click(Row(1));
    Click(Row(3), { .control = true });
    list.SetItemCheck(2, MCheckBoxState::Grayed);
    MXMLElement state;
    ASSERT_TRUE(list.SaveState(state));

    list.ClearItems();
    for (const char* text : { "x", "d", "c", "b" })
        list.AddNewItem(text).SetCheckState(MCheckBoxState::On);
    list.LoadState(state);
    EXPECT_EQ(Selected(), "db");
    EXPECT_EQ(Checked(), "c");
    EXPECT_EQ(list.GetItem(2).GetCheckState(), MCheckBoxState::Grayed);
    EXPECT_EQ(list.GetCurrent(), 1);
}

TEST_F(ListBox, IsBuiltFromADescription)
{
    auto& described = window.Add<MListBox>();
    described.LoadFromXml(Parse(R"(<list multiselect="1" itemchecks="1" columncount="0" selected="1">
        <item text="a" check="5"/><Item text="b" enabled="0" hascheckbox="0"/><other/><item check="3" selected="1"/>
    </list>)"));
    ASSERT_EQ(described.GetItemCount(), 3);
    EXPECT_EQ(described.GetCurrentItem()->GetText(), "b");
    EXPECT_FALSE(described.GetItem(1).enabled || described.GetItem(1).hasCheckBox);
    EXPECT_EQ(described.GetItem(0).GetCheckState(), MCheckBoxState::On);
    EXPECT_EQ(described.GetItem(2).GetCheckState(), MCheckBoxState::On);
    EXPECT_EQ(described.GetFirstSelected(), 2);
}

// Is painted in a red of its number, and is twice as high while it is the current one.
class MTallItem : public MListItem {
public:
    MTallItem(int number, int height, int& asked)
        : number(number)
        , height(height)
        , asked(asked)
    {
    }

    MContentData GetContent(bool current) const override
    {
        ++asked;
        MBitmap block(MSize{ 20, height * (current ? 2 : 1) });
        block.Fill(MColor::FromRGB(number % 40 * 6 << 16));
        MContentData content = MContentData::FromImage(std::move(block));
        content.borders = MSize{};
        return content;
    }

private:
    int number, height;
    int& asked;
};

class OwnHeights : public MRowsTest {
protected:
    void Fill(int count, int columns)
    {
        list.listOptions = { .itemHeight = MListOptions::ownHeights, .columnCount = columns };
        for (int index = 0; index < count; ++index)
            list.AddNewItem(index, 10 + index * 7 % 23, asked);
        OpenWithHeight(97);
        list.SetFocus();
    }

    bool IsWhole(int index) const
    {
        const MRect cell = list.GetItemRectangle(index);
        return !cell.IsEmpty() && list.GetClientRect().Contains(cell);
    }

    static constexpr int padding = 4;
    int asked = 0;
    MListBoxT<MTallItem>& list = window.AddClient<MListBoxT<MTallItem>>("list");
};

TEST_F(OwnHeights, WhatIsPaintedUnderThePointerIsHit)
{
    Fill(40, 2);
    for (int first = 0; first < 40; ++first) {
        list.SetFirstVisibleRow(first);
        const MBitmap picture = TakePicture(list);
        for (const int x : { 50, 150 })
            for (int y = 1; y < 96; ++y)
                if (const MColor pixel = picture.At(x, y); pixel.green == 0) {
                    ASSERT_EQ(list.HitTestItem({ x, y }), (pixel.red + 3) / 6) << x << ", " << y << " from " << first;
                }
        ASSERT_EQ(picture.At(150, 1 + padding / 2).green, 0) << "both columns are used, up to the end";
    }
    EXPECT_TRUE(IsWhole(39));
}

TEST_F(OwnHeights, KeysKeepTheGrownCurrentItemInView)
{
    Fill(40, 2);
    for (int index = 1; index < 40; ++index) {
        Press(MKey::Down);
        ASSERT_TRUE(IsWhole(index)) << index;
        ASSERT_EQ(list.GetItemRectangle(index).height, 2 * (10 + index * 7 % 23) + padding);
    }
    EXPECT_TRUE(IsUpToDate(window));
    Press(MKey::Left);
    EXPECT_LT(list.GetCurrent(), 38) << "an item of the other column";
}

TEST_F(OwnHeights, OnlyWhatComesIntoViewIsMeasuredAndOnlyOnce)
{
    Fill(1000, 1);
    Press(MKey::End);
    EXPECT_TRUE(IsWhole(999));
    EXPECT_LT(asked, 100);

    asked = 0;
    for (int y = 0; y < 97; ++y)
        list.HitTestItem({ 10, y });
    list.SetFirstVisibleRow(0);
    list.SetFirstVisibleRow(999);
    EXPECT_LE(asked, 2) << "the one that was current, and one that it has made room for";
}

} // namespace
