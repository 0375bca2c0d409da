#pragma once

#include "core/MObject.h"

// An effect's own share of the editor. Effects know no windows: the folders that do give them one of these. All of it
// is for the window thread.
class MEffectEditor : public MObject {
public:
    // Puts its controls into the given one; they are about to go.
    virtual void CreateEditor(void* parent) = 0;
    virtual void ForgetEditor() = 0;

    // Its windows show the settings as they are now. For hosts whose own editor runs no such pass.
    virtual void Actualise() { }

    // Now and then while the editor is open, and after processing was prepared anew.
    virtual void ProcessUpdate() = 0;
    virtual void InitProcessingGUI() = 0;
};
