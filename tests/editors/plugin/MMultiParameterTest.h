#pragma once

#include "core/text/MFormat.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/lists/MMenu.h"
#include "tests/support/gui/MEditorTest.h"

// A fixture with the editor open, and helpers that reach its multiparameters and their menus.
class MMultiParameterTest : public MEditorTest {
protected:
    MMultiParameter Read(int index = 0) const { return plugin.control.GetSettings().multiParameters[index]; }
    void Change(const std::function<void(MMultiParameter&)>& change)
    {
        plugin.control.Change([&](MControlSettings& settings) { change(settings.multiParameters[0]); });
        Wait(100);
    }
    MParameterTarget Target(const MString& id) const { return { id, session.FindParameter(id) }; }

    template <typename Control>
    Control& In(const MString& parent, const MString& name) const
    {
        return dynamic_cast<Control&>(*Find(parent).FindControl(name));
    }
    static MString TextOf(MControl& control) { return dynamic_cast<MControlContent&>(control).GetContent().GetText(); }
    static Spot RowOf(const MListControl& list, int row) { return { list, list.GetItemRectangle(row).Center() }; }
    static MButton& CaptionButton(const MControl& owner, const MString& name)
    {
        const auto buttons = owner.GetOwnedObjects<MCaptionButton>();
        return *(*std::ranges::find(buttons, name, &MCaptionButton::GetName))->GetShownButton();
    }

    void ChooseFromMenu(int row)
    {
        for (MControl* window : GetWindows().GetWindows())
            if (auto* menu = dynamic_cast<MMenu*>(window); menu != nullptr && menu->GetTopLevel().IsOpen())
                return Click(RowOf(*menu, row));
        ADD_FAILURE() << "no menu is open";
    }
    void ChooseFromLearnMenu(int multiParameter, int row)
    {
        RightClick(Find(Format("multiparam{0}", multiParameter)));
        ChooseFromMenu(row);
    }
};
