#pragma once

#include "editors/presets/MPresetFolderTree.h"
#include "editors/presets/MPresetList.h"
#include "editors/presets/MPresetUI.h"
#include "gui/controls/MButton.h"
#include "tests/gui/dialogs/MDialogTest.h"
#include "tests/presets/Support.h"

// A window with a preset bar for a live text. `other` uses the same library, as another plugin would.
class MPresetWindowTest : public MDialogTest {
protected:
    MPresetWindowTest() { GetWindows().stateFolder = MString(user / u"states"); }
    ~MPresetWindowTest() override { editor.reset(); }

    void AddBar(const MPresetBarOptions& options = {})
    {
        const auto store = [](MString& text, const MXMLDocument& preset) { preset.Store("value", text); };
        presets = &AddPresetBar(*editor, { other.manager.kind, value, store }, options);
        editor->SetSize({ 1000, 100 }); // room for the whole caption
        Settle();
    }
    void Fill(const std::string& children) { WriteFile(path, "<presets>" + children + "</presets>"); }

    void ClickBar(const char* name, MInputState modifiers = {})
    {
        Wait(1000); // avoids a double click, and the pause for clicks after a window has closed
        editor->Activate();
        for (MCaptionButton* button : editor->GetOwnedObjects<MCaptionButton>())
            if (button->GetName() == name)
                return Click(*button->GetShownButton(), modifiers);
        ADD_FAILURE() << name;
    }
    bool IsWindowOpen() { return editor->GetTopLevel().OwnsShownDialog(); }
    MPresetFolderTree& Tree() { return Find<MPresetFolderTree>("tree"); }
    MPresetList& List() { return Find<MPresetList>("listbox"); }
    void ClickIn(MControl& pane, const char* button)
    {
        Wait(1000);
        Click(*pane.FindControl(button));
    }
    Spot Row(MRowsControl& pane, int row)
    {
        Wait(1000);
        return { pane, pane.GetItemRectangle(row).Center() };
    }
    void Enter(const MString& text)
    {
        InModalLoop([=, this] {
            Type(text);
            Press(MKey::Enter);
        });
    }

    // Describes the window as "F: A [B]": the selected folder, then its rows with the current one in brackets.
    MString DescribeWindow()
    {
        MString text = Tree().GetCurrentFolder().GetName() + ":";
        for (int row = 0; row < List().GetItemCount(); ++row) {
            const MString name = List().GetItem(row).GetText();
            text += row == List().GetCurrent() ? " [" + name + "]" : " " + name;
        }
        return text;
    }

    const MTestUserData user;
    Instance other;
    const MString path = other.library.GetPath();
    const MLive<MString> value = MLive<MString>::Local("own");
    MPresetUI* presets = nullptr;
};
