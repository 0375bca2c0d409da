#pragma once

#include "editors/plugin/MEditorWindow.h"

class MCorvaneAudioEffectPlugin;

// The editor that all of this maker's products have. From top to bottom: the title bar, the parameter panel with the
// effect's own controls in it, the multiparameters, the bottom bar.
class MCustomEditor final : public MEditorWindow {
public:
    explicit MCustomEditor(MCorvaneAudioEffectPlugin& plugin);

private:
    void CreateEditorContents() override;
    // Creates the title bar and the side panel, and returns the container for the body.
    MControl& CreateTopPanel();
    void CreateBody(MControl& body);
    // Creates the rest of the title bar, and the bottom bar.
    void CreateEditorHeader();

    MCorvaneAudioEffectPlugin& product;
};
