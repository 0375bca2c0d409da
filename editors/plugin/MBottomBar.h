#pragma once

#include "gui/controls/MPanel.h"

#include <functional>

class MButton;
class MContentData;
class MCorvaneAudioEffectPlugin;

// The bar along the editor's lower edge: up-sampling, automatic gain, the snapshots A to H, morphing, copy and paste.
class MBottomBar final : public MPanel {
public:
    MBottomBar(MControl* parent, MString name, MCorvaneAudioEffectPlugin& plugin);

private:
    void AddProcessing();
    void AddSnapshots();
    MButton& AddButton(const char* name, MContentData content, MString help, std::function<void()> run = {});

    void OnABClick();
    void CopySettings();
    void PasteSettings();

    MCorvaneAudioEffectPlugin& plugin;
    MLayout& row;
};
