#include "gui/lists/MMenu.h"
#include "tests/gui/lists/MRowsTest.h"

namespace {

class Menu : public MRowsTest {
protected:
    enum Row { Plain, Separator, Folder, Disabled, Last };

    Menu()
    {
        menu->AddItem("Plain", MStdIcon::Add, 1);
        menu->AddSeparator();
        folder = &menu->AddSubmenu("Folder");
        menu->AddItem("Disabled", {}, 2).enabled = false;
        menu->AddItem("Close", {}, MMenuItem::noId);
        inner = &folder->AddSubmenu("Inner");
        folder->AddItem("In the folder", {}, 10);
        inner->AddItem("Innermost", {}, 20);

        OpenWithHeight(100);
        MoveTo(MPoint{ 300, 300 });
    }

    void FillWithCaptions(int count)
    {
        MContentData caption = MContentData::FromImage(MBitmap(MSize{ 80, 18 }));
        caption.borders = MSize{};
        menu->ClearItems();
        for (int index = 0; index < count; ++index)
            menu->AddNewItem(caption, index);
    }

    void Show()
    {
        menu->ShowModeless(&window);
        Wait(MClicks::closingTime);
    }

    int CountWindowsOnScreen()
    {
        return int(std::ranges::count_if(
            GetWindows().GetWindows(), [](const MControl* each) { return each->GetTopLevel().IsVisible(); }));
    }

    std::unique_ptr<MMenu> menu = std::make_unique<MMenu>();
    MMenu* folder;
    MMenu* inner;
};

TEST_F(Menu, FollowsTheMouseIntoSubmenusAndKeepsTheChoiceInItsRoot)
{
    MEventSpy chosen(inner->GetItem(0).onChoose, [&] { EXPECT_EQ(CountWindowsOnScreen(), 1); });
    InModalLoop([&] {
        MoveTo(At(*menu, Folder));
        ASSERT_EQ(menu->GetOpenSubmenu(), folder);
        EXPECT_EQ(folder->GetScreenOrigin(),
            menu->GetScreenOrigin() + menu->GetItemRectangle(Folder).Position() + MPoint({ menu->GetSize().width, 0 }));
        MoveTo(At(*menu, Separator));
        EXPECT_EQ(menu->GetCurrent(), Folder);
        MoveTo(At(*folder, 0));
        EXPECT_EQ(CountWindowsOnScreen(), 4) << "the first item opens its submenu too";
        MoveTo(At(*inner, 0));
        MoveTo(At(*menu, Plain));
        EXPECT_EQ(CountWindowsOnScreen(), 2);

        Wait(MClicks::closingTime);
        Click(At(*menu, Disabled));
        Click(At(*menu, Folder));
        MoveTo(At(*folder, 0));
        Click(At(*inner, 0));
    });
    EXPECT_EQ(menu->ShowModal(&window), MModalValue::OK);
    EXPECT_EQ(menu->GetChosenId(), 20);
    EXPECT_EQ(menu->GetChosenItem(), &inner->GetItem(0));
    EXPECT_EQ(chosen.Count(), 1);
    EXPECT_TRUE(window.GetTopLevel().IsActive());
    inner->ClearItems();
    EXPECT_EQ(menu->GetChosenItem(), nullptr);
}

TEST_F(Menu, IsWalkedWithKeys)
{
    using enum MKey;
    struct Case {
        const char* why;
        std::vector<MKey> keys;
        int id;
    };
    for (const Case& c : {
             Case{ "the current item is ready", { Enter }, 1 },
             { "the keys stay out of a submenu that has only opened", { Down, Up, Space }, 1 },
             { "separators are skipped, and right leads in", { Down, Right, Down, Enter }, 10 },
             { "left leads out again", { Down, Right, Home, Right, Left, Left, Left, Up, Enter }, 1 },
             { "escape ends the whole chain", { Down, Right, Home, Right, Escape }, -1 },
             { "disabled items are skipped, and one without an id cancels", { Down, Down, Enter }, -1 },
         }) {
        menu->SetCurrent(Plain);
        InModalLoop([&] {
            for (const MKey key : c.keys)
                Press(key);
        });
        EXPECT_EQ(menu->ShowModal(&window), c.id >= 0 ? MModalValue::OK : MModalValue::Cancel) << c.why;
        EXPECT_EQ(menu->GetChosenId(), c.id) << c.why;
        EXPECT_EQ(CountWindowsOnScreen(), 1) << c.why;
    }
}

TEST_F(Menu, KeepsTheKeysWhenAWindowManagerFocusesASubmenu)
{
    menu->SetCurrent(Plain);
    Show();
    Press(MKey::Down);
    folder->Activate();
    Settle();
    EXPECT_TRUE(menu->GetTopLevel().IsActive() && menu->GetOpenSubmenu() == folder);
}

TEST_F(Menu, HighlightsNothingUntilItIsEnteredAtOneOfItsEnds)
{
    for (const auto& [key, row] : { std::pair(MKey::Down, 0), { MKey::Up, 2 } }) {
        FillWithCaptions(3);
        menu->ShowModeless(&window);
        menu->GetTopLevel().SetPosition({ 400, 300 }); // from under the pointer
        Press(MKey::Enter);
        EXPECT_EQ(menu->GetCurrent(), -1);
        Press(key);
        Press(MKey::Enter);
        EXPECT_EQ(menu->GetChosenId(), row);
    }
}

TEST_F(Menu, IsCancelledByAClickElsewhere)
{
    GetSystem().AddForeignWindow("Host", { 1000, 0, 100, 100 });
    MWindow popup("", { .position = { 600, 600 }, .closeOnDeactivate = true });
    popup.GetTopLevel().options.moveToScreenCenter = false;
    for (const Spot& elsewhere : { Spot(window), Spot(MPoint{ 1050, 50 }) }) {
        InModalLoop([&] {
            MoveTo(At(*menu, Folder));
            MoveTo(At(*folder, 0));
            Click(elsewhere);
        });
        popup.ShowModeless(&window);
        MoveTo(MPoint{ 300, 300 });
        EXPECT_EQ(menu->ShowModal(&popup), MModalValue::Cancel);
        EXPECT_EQ(CountWindowsOnScreen(), 1) << "the popup that it belongs to stayed open";
    }
}

TEST_F(Menu, MayBeDestroyedWhenItCloses)
{
    const std::function<void()> ends[] = {
        [&] { Click(At(*folder, 1)); },
        [&] { Press(MKey::Escape); },
        [&] { Click(window); },
        [&] { window.GetTopLevel().Close(); },
    };
    for (const std::function<void()>& end : ends) {
        menu = std::make_unique<MMenu>();
        folder = &menu->AddSubmenu("Folder");
        folder->AddItem("One", {}, 1);
        folder->AddItem("Two", {}, 2);
        MEventSpy closed(menu->onClose, [&] { menu.reset(); });
        MoveTo(MPoint{ 300, 300 });
        Show();
        Press(MKey::Right);
        end();
        EXPECT_EQ(closed.Count(), 1);
        EXPECT_EQ(GetWindows().GetWindows().size(), 1u);
    }
}

TEST_F(Menu, SubmenusOpenToTheLeftAtTheEdgeOfTheScreen)
{
    MoveTo(MPoint{ GetSystem().GetWorkArea().Right(), 300 });
    Show();
    for (const MKey key : { MKey::Down, MKey::Right, MKey::Right })
        Press(key);
    EXPECT_EQ(folder->GetScreenOrigin().x + folder->GetSize().width, menu->GetScreenOrigin().x);
    EXPECT_EQ(inner->GetScreenOrigin().x + inner->GetSize().width, folder->GetScreenOrigin().x);
}

TEST_F(Menu, MayBeEmptiedOrDestroyedWhileASubmenuIsOpen)
{
    Show();
    for (const MKey key : { MKey::Down, MKey::Right, MKey::Right })
        Press(key);
    folder->ClearItems();
    Press(MKey::Enter);
    EXPECT_EQ(CountWindowsOnScreen(), 3);
    menu.reset();
    Settle();
    EXPECT_TRUE(window.GetTopLevel().IsActive());
}

TEST_F(Menu, GrowsColumnsForTheMonitorThatItOpensOn)
{
    GetSystem().workAreas.push_back({ 1920, 0, 1000, 400 });
    FillWithCaptions(100);
    MoveTo(MPoint{ 2900, 390 });
    Show();
    EXPECT_EQ(menu->GetTopLevel().GetRectangle(), (MRect{ 2500, 0, 5 * 84, 400 }));
    menu->Cancel();

    MoveTo(MPoint{ 300, 300 });
    Show();
    EXPECT_EQ(menu->GetTopLevel().GetRectangle(), (MRect{ 300, 40, 168, 1000 }));
    EXPECT_FALSE(menu->GetScrollBar().IsVisible());
    Press(MKey::Home);
    Press(MKey::Down);
    EXPECT_EQ(menu->GetCurrent(), 2);
}

TEST_F(Menu, StaysInOneColumnWhereThinSeparatorsLeaveRoom)
{
    GetSystem().workAreas = { { 0, 0, 600, 250 } };
    menu->ClearItems();
    for (int id = 0; id < 9; ++id) {
        menu->AddItem("Caption", {}, id);
        if (id % 2 == 1)
            menu->AddSeparator();
    }
    Show();
    EXPECT_EQ(menu->GetItemRectangle(12).left, menu->GetItemRectangle(0).left);
    EXPECT_LT(menu->GetItemRectangle(2).height, menu->GetItemRectangle(0).height);
    EXPECT_FALSE(menu->GetScrollBar().IsVisible());
}

TEST_F(Menu, ScrollsWhenEvenColumnsDontHelp)
{
    GetSystem().workAreas = { { 0, 0, 340, 410 } };
    FillWithCaptions(100);
    Show();
    EXPECT_EQ(menu->GetSize(), (MSize{ 3 * 84 + 24, 400 }));
    Wheel(At(*menu, 0), -100);
    Click(At(*menu, 99));
    EXPECT_EQ(menu->GetChosenId(), 99);
}

TEST_F(Menu, LeavesItsEndToAChainOwner)
{
    struct MBar : MControl {
        using MControl::MControl;
        bool OnEvent(const MSystemEvent& event) override
        {
            if (event.type == MSystemEvent::KeyDown || event.type == MSystemEvent::PopupClosed)
                heard.push_back(event);
            return true;
        }
        std::vector<MSystemEvent> heard;
    };
    MBar& bar = window.Add<MBar>();
    menu->ShowForChainOwner(bar, { 10, 20 });
    for (const MKey key : { MKey::Left, MKey::Down, MKey::Right, MKey::Down, MKey::Right, MKey::Enter })
        Press(key);
    ASSERT_EQ(bar.heard.size(), 3u);
    EXPECT_EQ(bar.heard[1].key, MKey::Right);
    EXPECT_EQ(bar.heard[2].other, menu.get());
    EXPECT_EQ(bar.heard[2].popupResult, MModalValue::OK);
    EXPECT_EQ(CountWindowsOnScreen(), 2) << "the root is the owner's to close";
}

TEST_F(Menu, IsBuiltFromADescription)
{
    MMenu described;
    described.LoadFromXml(Parse(R"(<menu><item text="a" id="7" icon="nonsense"/><item text="a"/>
        <ITEM text="a" icon="Left"><item text="c" id="-3"/></ITEM></menu>)"));
    ASSERT_EQ(described.GetItemCount(), 3);
    EXPECT_EQ(described.GetItem(0).id, 7);
    EXPECT_EQ(described.GetItem(1).submenu, nullptr);
    EXPECT_EQ(described.GetItem(2).submenu->GetItem(0).id, -3);

    described.ShowModeless(&window);
    const MBitmap picture = TakePicture(described);
    const auto showsIcon = [&](int row) {
        const MColor pixel = picture.At(10, described.GetItemRectangle(row).Center().y);
        return std::abs(pixel.red - MFlatStyle::frameColor.red) + std::abs(pixel.blue - MFlatStyle::frameColor.blue)
            < 8;
    };
    EXPECT_FALSE(showsIcon(0));
    EXPECT_TRUE(showsIcon(2));
}

} // namespace
