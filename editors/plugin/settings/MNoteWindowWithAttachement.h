#pragma once

#include "gui/edits/MEdit.h"
#include "gui/window/MWindow.h"
#include "presets/MNote.h"

// The form for what the author of a preset tells about it. It only collects the text; Support.h sends it.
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
