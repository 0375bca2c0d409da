#pragma once

#include "gui/edits/MEdit.h"
#include "gui/window/MWindow.h"

// The form for a note to the maker. It only collects the text; Support.h sends it.
class MNoteWindow final : public MWindow {
public:
    // An empty title is the usual one. The information stands above the fields, unless it is empty.
    MNoteWindow(MControl& owner, MString name, const MString& title, const MString& info);

    MString GetEmail() const { return emailEdit->GetText(); }
    MString GetText() const { return textEdit->GetText(); }

    // A text beside the picture of a notice, along the top of a window.
    static void AddInfo(MControl& window, const MString& info);

private:
    MEdit* emailEdit = nullptr;
    MEdit* textEdit = nullptr;
};
