#include "gui/lists/MTreeControl.h"
#include "tests/gui/lists/MRowsTest.h"

namespace {

class Tree : public MRowsTest {
protected:
    Tree()
    {
        tree.LoadFromXml(Parse(R"(<tree showroot="0" itemchecks="1"><item text="root">
            <item text="A" selected="1"><item text="a"/><item text="b"><item text="c"/></item></item>
            <item text="B" selected="1" enabled="0"/>
            <item text="C" open="0" hascheckbox="0"><item text="d"/><item text="e"/><item text="f"/><item text="g"/></item>
            <item text="D"/>
        </item></tree>)"));
        OpenWithHeight(60);
        tree.SetFocus();
    }

    // Those in view in brackets, the current one with a star.
    MString Rows() const
    {
        MString rows;
        for (int row = 0; row < tree.CountItems(); ++row) {
            rows += row == tree.GetFirstVisibleRow() ? "[" : "";
            rows += tree.GetItem(row).GetText() + (&tree.GetItem(row) == tree.GetCurrentItem() ? "*" : "");
            rows += row == tree.GetFirstVisibleRow() + tree.GetRows().GetVisibleCount() - 1 ? "]" : "";
        }
        return rows;
    }

    MTreeControl& tree = window.AddClient<MTreeControl>("tree");
};

TEST_F(Tree, IsWalkedAndOpenedWithKeys)
{
    struct Step {
        const char* why;
        MKey key;
        const char* rows;
    };
    for (const Step& step : {
             Step{ "the last one that is marked is the current one", MKey::None, "Aa[bcB*]CD" },
             { "up leads to the deepest item before", MKey::Up, "Aa[bc*B]CD" },
             { "a page ends at the top", MKey::PageUp, "[A*ab]cBCD" },
             { "the hidden root is never reached", MKey::Up, "[A*ab]cBCD" },
             { "closing", MKey::Enter, "[A*BC]D" },
             { "the end", MKey::End, "A[BCD*]" },
             { "up", MKey::Up, "A[BC*D]" },
             { "space opens what has no box; the item wins over its last child", MKey::Space, "AB[C*de]fgD" },
             { "a page down", MKey::PageDown, "ABC[def*]gD" },
             { "home", MKey::Home, "[A*BC]defgD" },
         }) {
        Press(step.key);
        EXPECT_EQ(Rows(), step.rows) << step.why;
        EXPECT_TRUE(IsUpToDate(window)) << step.why;
    }
    for (const MKey key : { MKey::Delete, MKey::Backspace, MKey('S') })
        EXPECT_TRUE(GetSystem().OnKey(&window, MSystemEvent::KeyDown, key)) << "the host would change its project";
}

TEST_F(Tree, ClosingLeavesNothingInsideInViewOrCurrent)
{
    Click(At(tree, 3));
    MEventSpy changes(tree.onSelectionChange);
    MEventSpy opens(tree.onItemOpen);
    tree.ToggleOpen(tree.GetItem(0));
    Settle();
    EXPECT_EQ(Rows(), "[A*BC]D");
    EXPECT_EQ(changes.Count(), 1);
    EXPECT_EQ(opens.Count(), 1);
}

TEST_F(Tree, HasThreeZonesForTheMouse)
{
    Wheel(tree, 5);
    MEventSpy checks(tree.onItemCheck);
    Click({ tree, { 20, 10 } });
    EXPECT_TRUE(tree.GetItem(0).IsChecked());
    Click({ tree, { 22, 50 } });
    EXPECT_EQ(Rows(), "[Aab]B*CD") << "neither a box nor a mark selects";
    DoubleClick(At(tree, 0));
    EXPECT_EQ(Rows(), "[A*BC]D");
    Click({ tree, { 20, 30 } });
    EXPECT_EQ(checks.Count(), 1) << "B is disabled";

    tree.SetFirstVisibleRow(1);
    DoubleClick({ tree, { 8, 30 } });
    EXPECT_EQ(Rows(), "A*B[Cde]fgD") << "the second press hits none of the items that have scrolled there";
    OpenWithHeight(200);
    tree.ToggleOpen(tree.GetItem(2));
    Click({ tree, { 100, 150 } });
    EXPECT_EQ(Rows(), "[A*BCD]") << "below the rows there is nothing";
}

TEST_F(Tree, ComesBackAsItWasSaved)
{
    MTreeItem& hidden = *tree.GetItem(5).FindChildById("E");
    tree.ToggleCheck(hidden);
    Click(At(tree, 3));
    MXMLElement state;
    ASSERT_TRUE(tree.SaveState(state));

    tree.ToggleCheck(hidden);
    tree.ToggleCheck(tree.GetItem(0));
    tree.ToggleOpen(tree.GetItem(0));
    tree.EnsureItemVisible(&hidden);
    EXPECT_EQ(Rows(), "A*B[Cde]fgD");

    tree.LoadState(state);
    EXPECT_EQ(Rows(), "Aa[bc*B]CD");
    EXPECT_TRUE(hidden.IsChecked());
    EXPECT_FALSE(tree.GetItem(0).IsChecked());

    tree.LoadState(Parse(R"(<tree><selected><item id="gone"/></selected></tree>)"));
    EXPECT_EQ(Rows(), "[A*BC]D");
}

TEST_F(Tree, LetsGoOfDeletedItemsAtOnce)
{
    MEventSpy checks(tree.onItemCheck);
    MEventSpy opens(tree.onItemOpen);
    Click(At(tree, 3));
    tree.ToggleCheck(tree.GetItem(3));
    tree.ToggleOpen(tree.GetItem(2));
    tree.GetRoot()->RemoveChild(tree.GetItem(0));
    Settle();
    EXPECT_EQ(Rows(), "[BCD]");
    EXPECT_EQ(checks.Count() + opens.Count(), 0);

    tree.ToggleCheck(tree.GetItem(2));
    tree.ResetRoot();
    Press(MKey::End);
    Click(tree);
    EXPECT_EQ(Rows(), "");
    EXPECT_EQ(checks.Count(), 0);
}

// Has two children as long as it is open, and so have they.
class MEndlessItem : public MTreeControlItem {
public:
    using MTreeControlItem::MTreeControlItem;

    bool IsEmpty() const override { return false; }
    bool AreChildrenLoaded() const override { return loaded; }
    void SetOpen(bool open) override
    {
        MTreeItem::SetOpen(open);
        if (!open && std::exchange(loaded, false))
            ClearChildren();
    }

private:
    void LoadChildren() override
    {
        loaded = true;
        for (const char* text : { "x", "y" })
            AddChild(std::make_unique<MEndlessItem>(text)).SetOpen(false);
    }

    bool loaded = false;
};

TEST_F(Tree, LoadsOnlyWhatIsOpened)
{
    tree.SetRoot(std::make_unique<MEndlessItem>());
    for (const MKey key : { MKey::Down, MKey::Enter, MKey::Down, MKey::Enter, MKey::Down })
        Press(key);
    EXPECT_EQ(Rows(), "xy[xx*y]y");
    MXMLElement state;
    tree.SaveState(state);
    tree.ToggleOpen(tree.GetItem(1));
    EXPECT_EQ(Rows(), "[xy*]");
    tree.LoadState(state);
    EXPECT_EQ(Rows(), "xy[xx*y]y");
}

} // namespace
