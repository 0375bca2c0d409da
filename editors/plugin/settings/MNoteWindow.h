#pragma once

#include "gui/edits/MEdit.h"
#include "gui/window/MWindow.h"

// The form for a note to the maker. It only collects the text; Support.h sends it.
class MNoteWindow final : public MWindow {
public:
    // An empty title gives the default one. `info`, unless empty, is shown above the fields.
    MNoteWindow(MControl& owner, MString name, const MString& title, const MString& info);

    MString GetEmail() const { return emailEdit->GetText(); }
    MString GetText() const { return textEdit->GetText(); }

    // Adds a text with a notice picture along the top of a window.
    static void AddInfo(MControl& window, const MString& info);

private:
    MEdit* emailEdit = nullptr;
    MEdit* textEdit = nullptr;
};
