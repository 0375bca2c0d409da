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
    // The title bar and the side panel. The result is where the body goes.
    MControl& CreateTopPanel();
    void CreateBody(MControl& body);
    // The rest of the title bar, and the bottom bar.
    void CreateEditorHeader();

    MCorvaneAudioEffectPlugin& product;
};
