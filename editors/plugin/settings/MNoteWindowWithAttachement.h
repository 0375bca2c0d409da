#pragma once

#include "gui/edits/MEdit.h"
#include "gui/window/MWindow.h"
#include "presets/MNote.h"

// The form in which the author of a submitted preset enters name and addresses. It only collects the texts; Support.h
// sends them.
class MNoteWindowWithAttachement final : public MWindow {
public:
    // An empty title gives the default one.
    MNoteWindowWithAttachement(MControl& owner, MString name, const MString& title = {});

    MNote::Author GetAuthor() const;
    // Writes the author's fields into the element, leaving out the empty ones.
    void StoreAuthor(MXMLElement& element) const;

private:
    MEdit* AddField(const char* name, const char* label);

    MEdit* nameEdit = nullptr;
    MEdit* emailEdit = nullptr;
    MEdit* websiteEdit = nullptr;
    MEdit* notesEdit = nullptr;
};
