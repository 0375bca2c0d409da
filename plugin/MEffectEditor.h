#pragma once

#include "core/MObject.h"

// An effect's own part of the editor. Effects know no windows, so a folder above the GUI implements this interface for
// them. Call it on the GUI thread only.
class MEffectEditor : public MObject {
public:
    // CreateEditor adds the effect's controls to the parent control; ForgetEditor is called before they are destroyed.
    virtual void CreateEditor(void* parent) = 0;
    virtual void ForgetEditor() = 0;
    // Like ForgetEditor, while a handler of those controls may be on the stack, waiting for a dialog: that is
    // cancelled, and the controls stay, hidden, until the outermost message is over.
    virtual void ForgetEditorAfterMessage() { ForgetEditor(); }

    // Refreshes the effect's windows from the current settings, for hosts whose own editor doesn't do that.
    virtual void Actualise() { }

    // ProcessUpdate is called periodically while the editor is open, InitProcessingGUI after processing is prepared
    // anew.
    virtual void ProcessUpdate() = 0;
    virtual void InitProcessingGUI() = 0;
};
