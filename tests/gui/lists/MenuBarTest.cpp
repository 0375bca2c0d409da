#include "gui/lists/MMenuBar.h"

#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

class MenuBar : public MWindowTest {
protected:
    enum Title { File, Edit, Quit, Print };

    MenuBar()
    {
        file.AddItem("Open", {}, 1);
        file.AddItem("Save", {}, 2);
        edit.AddItem("Copy", {}, 3);
        bar->AddItem(MContentData::FromText("Quit")).tag = 4;
        bar->AddItem(MContentData::FromText("Print")).enabled = false;
        On(window, bar->onMenu, [this](const MMenuBar::MOnMenuParams& choice) {
            chosen.push_back(choice.item != nullptr ? choice.item->id : choice.title->tag);
        });
        window.layout.minimalClientSize = { 400, 200 };
        Open(window);
    }

    Spot At(Title title) const { return { *bar, bar->GetItemRect(title).Center() }; }
    static bool IsOpen(const MMenu& menu) { return menu.GetTopLevel().IsVisible(); }
    void ClickSlowly(Spot spot)
    {
        Wait(1000);
        Click(spot);
    }

    MWindow window;
    MMenuBar* bar = &window.AddLayout<MLayoutTop>().Add<MMenuBar>();
    MMenu& file = bar->AddMenu(MContentData::FromText("File"));
    MMenu& edit = bar->AddMenu(MContentData::FromText("Edit"));
    std::vector<std::int64_t> chosen;
};

TEST_F(MenuBar, MenusFollowTheMouseAfterAClick)
{
    MoveTo(At(Edit));
    EXPECT_FALSE(IsOpen(edit));
    Click(At(File));
    EXPECT_TRUE(IsOpen(file));
    MoveTo(At(Edit));
    ASSERT_TRUE(IsOpen(edit) && !IsOpen(file));
    EXPECT_EQ(edit.GetScreenOrigin(),
        bar->GetScreenOrigin() + (MPoint{ bar->GetItemRect(Edit).left, bar->GetSize().height }));

    ClickSlowly({ edit, edit.GetItemRectangle(0).Center() });
    EXPECT_FALSE(IsOpen(edit));
    EXPECT_EQ(bar->GetCurrentItem(), -1);
    ClickSlowly(At(Quit));
    ClickSlowly(At(Print));
    EXPECT_EQ(chosen, (std::vector<std::int64_t>{ 3, 4 })) << "a disabled command does nothing";
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(MenuBar, IsUsedWithKeys)
{
    bar->SetFocus();
    for (const MKey key : { MKey::Left, MKey::Enter, MKey::Right })
        Press(key);
    EXPECT_TRUE(IsOpen(edit) && !IsOpen(file));
    Press(MKey::Escape);
    EXPECT_FALSE(IsOpen(edit));
    EXPECT_EQ(bar->GetCurrentItem(), Edit);
    for (const MKey key : { MKey::Left, MKey::Enter, MKey::End, MKey::Enter })
        Press(key);
    EXPECT_EQ(chosen, std::vector<std::int64_t>{ 2 });

    for (const MKey key : { MKey::Left, MKey::Enter, MKey::Right, MKey::Right, MKey::Escape, MKey::Left })
        Press(key);
    EXPECT_TRUE(window.GetTopLevel().IsVisible() && !IsOpen(edit)) << "on a command, Escape ends only the menu mode";
}

TEST_F(MenuBar, LeavesNoMenuBehind)
{
    MWindow other;
    for (const auto& [why, end] : std::initializer_list<std::pair<const char*, std::function<void()>>>{
             { "a second click", [&] { ClickSlowly(At(File)); } },
             { "the second press of a double click",
                 [&] {
                     ClickSlowly(At(File));
                     DoubleClick(At(File));
                 } },
             { "a click beside it",
                 [&] {
                     ClickSlowly({ window, { 350, 150 } });
                 } },
             { "hiding the bar", [&] { bar->SetVisible(false); } },
             { "another window", [&] { Open(other); } },
         }) {
        bar->SetVisible(true);
        ClickSlowly(At(File));
        ASSERT_TRUE(IsOpen(file)) << why;
        end();
        Settle();
        EXPECT_FALSE(IsOpen(file)) << why;
    }
    other.Close(MModalValue::Cancel);
    ClickSlowly(At(File));
    delete bar;
    ClickSlowly(window);
}

} // namespace
