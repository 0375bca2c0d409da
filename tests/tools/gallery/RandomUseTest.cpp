#include "gui/controls/MCaptionPanel.h"
#include "gui/edits/MEdit.h"
#include "gui/lists/MMenu.h"
#include "gui/lists/MStringListBox.h"
#include "gui/lists/MTreeControl.h"
#include "gui/style/MTexturedStyle.h"
#include "gui/values/MControlValue.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/SpoilDocument.h"
#include "tests/support/gui/MWindowTest.h"
#include "tools/gallery/MGalleryWindow.h"
#include "values/MValueNumber.h"

#include <random>

// Somebody clicks and types blindly in the gallery and in all that opens from it, while the program changes and deletes
// what they are holding. The sanitizers do most of the judging.
namespace {

class RandomUse : public MWindowTest {
protected:
    RandomUse()
        : MWindowTest(LoadBuiltInStyle())
    {
        MCaptionPanel::Install(GetWindows());
        GetSystem().workAreas = { { 0, 0, 1920, 1600 } };
    }

    void OpenGallery()
    {
        gallery = std::make_unique<MGalleryWindow>();
        gallery->GetTopLevel().options.closeOnEscape = false;
        Open(*gallery);
    }

    void Act()
    {
        constexpr MKey keys[] = { MKey::Enter, MKey::Escape, MKey::Tab, MKey::Space, MKey::Up, MKey::Down, MKey::Left,
            MKey::Right, MKey::PageUp, MKey::PageDown, MKey::Home, MKey::End, MKey::Backspace, MKey('A'), MKey('V') };
        const MInputState modifiers = { .control = Below(6) == 0, .alt = Below(9) == 0, .shift = Below(4) == 0 };
        const int kind = Below(10);
        if (kind < 3)
            Press(keys[Below(std::size(keys))], modifiers);
        else if (kind == 3)
            Type("1,5");
        else if (kind == 4)
            MoveBy({ Below(81) - 40, Below(81) - 40 });
        else if (std::exchange(holding, false))
            MouseUp();
        else
            UseMouse(PickSpot(), modifiers);
    }

    void Disturb()
    {
        MControl& control = last ? *last.Get() : *gallery;
        if (auto* valued = dynamic_cast<MControlValue*>(&control))
            valued->SetValue(
                Below(4) > 0 ? MValueHandle(std::make_unique<MValueNumber<int>>(0, 0, Below(40))) : MValueHandle());
        else if (auto* edit = dynamic_cast<MEdit*>(&control))
            edit->SetText(edit->GetText().Mid(0, Below(5)));
        else if (auto* list = dynamic_cast<MListControl*>(&control))
            Below(4) > 0 ? list->RemoveItem(list->GetCurrent()) : list->ClearItems();
        else if (auto* tree = dynamic_cast<MTreeControl*>(&control))
            tree->GetRoot()->ClearChildren();
        else if (!control.IsWindow())
            control.SetEnabled(false);
        Settle();
    }

    // The control that is in use, or the whole gallery with what is open.
    void DeleteOwner()
    {
        if (user && Below(5) > 0)
            delete user.Get();
        else
            OpenGallery();
        gallery->Repaint();
        Settle();
    }

    void ResizeStyle(double factor)
    {
        MXMLElement settings;
        for (const char* name : { "ResizeX", "ResizeY" })
            settings.SetDoubleAttribute(name, factor);
        auto& style = dynamic_cast<MTexturedStyle&>(GetWindows().GetStyle());
        style.LoadColorsAndSize(settings);
        style.LoadDefinition();
        GetWindows().RepaintWindowsOfStyle(style);
        Settle();
    }

    void LoadSpoiledState()
    {
        MXMLElement state("state");
        gallery->SaveState(state);
        for (MXMLElement& child : state)
            SpoilDocument(child, 2, [&](int limit) { return Below(limit); });
        gallery->LoadState(state);
        gallery->Repaint();
        Settle();
    }

    // Dialogs wait in loops of their own, and are used from there.
    void UseDialogs()
    {
        InModalLoop([this] {
            if (gallery != nullptr) {
                UseDialogs();
                Act();
            }
            if (MControl* dialog = GetSystem().GetInnermostModal())
                dialog->Close(MModalValue::Cancel);
        });
    }

    int Below(int limit) { return static_cast<int>(random() % limit); }

    std::unique_ptr<MGalleryWindow> gallery;
    std::mt19937 random; // the same in every run: give it other seeds to search further

private:
    static void Collect(MControl& control, std::vector<MControl*>& found)
    {
        if (!control.IsShown() || control.GetName() == "CaptionPanel") // whose buttons would end it early
            return;
        if (control.options.tabStop || control.options.useParentHelp || control.IsWindow())
            found.push_back(&control);
        for (MControl* child : control.GetSubcontrols())
            Collect(*child, found);
    }

    Spot PickSpot()
    {
        MControl* front = GetSystem().GetForegroundControl();
        std::vector<MControl*> found = { gallery.get() };
        Collect(front != nullptr && Below(4) > 0 ? *front : *gallery, found);
        MControl& picked = *found[found.size() > 1 ? 1 + Below(found.size() - 1) : 0];
        last = &picked;
        if (&picked.GetWindow() == gallery.get() && !picked.IsWindow() && !picked.options.useParentHelp)
            user = &picked;
        return { picked, { Below(picked.GetSize().width + 1), Below(picked.GetSize().height + 1) } };
    }

    void UseMouse(Spot spot, MInputState modifiers)
    {
        switch (Below(7)) {
        case 0:
            return RightClick(spot, modifiers);
        case 1:
            return DoubleClick(spot, modifiers);
        case 2:
            return Wheel(spot, Below(9) - 4, modifiers);
        case 3:
            holding = true;
            MouseDown(spot);
            return Wait(250);
        default:
            return Click(spot, modifiers);
        }
    }

    MControlRef last; // that the mouse went to
    MControlRef user; // the last such one in the gallery itself
    bool holding = false;
};

TEST_F(RandomUse, NothingBreaksAndNoWindowIsLeftBehind)
{
    OpenGallery();
    UseDialogs();
    for (int step = 1; step <= 200; ++step) {
        Act();
        if (step % 7 == 0)
            Disturb();
        if (step % 17 == 0)
            DeleteOwner();
        if (step % 61 == 0)
            LoadSpoiledState();
        if (step % 131 == 0)
            ResizeStyle(0.8 + 0.1 * Below(6));
    }
    gallery.reset();
    MWindow().ShowModal(nullptr); // the last dialog
    Settle();
    EXPECT_TRUE(GetWindows().GetWindows().empty());
}

} // namespace
