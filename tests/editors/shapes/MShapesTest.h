#pragma once

#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/dialogs/InstallDialogs.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MWindowTest.h"
#include "values/MLive.h"

// A fixture for a window that edits a record; it also holds the owner's original of that record.
template <typename Record>
class MShapesTest : public MTestUserData, public MWindowTest {
protected:
    MShapesTest()
        : MWindowTest(LoadBuiltInStyle())
    {
        MCaptionPanel::Install(GetWindows());
        InstallDialogs(GetWindows());
    }

    // Replaces the record as a host's load does, without telling the windows.
    void Load(const Record& loaded)
    {
        record = loaded;
        MLiveRound::NoteChange();
        Settle();
    }

    void ClickCaptionButton(MControl& owner, const MString& name)
    {
        for (MCaptionButton* button : owner.GetOwnedObjects<MCaptionButton>())
            if (button->GetName() == name)
                return Click(*button->GetShownButton());
        ADD_FAILURE() << "no such button";
    }

    Record record = {};
    const MLive<Record> live{ { .read = [this](Record& copy) { copy = record; },
        .change = [this](const auto& edit) { edit(record); } } };
    MWindow window{ {}, { .size = { 600, 400 } } };
};
