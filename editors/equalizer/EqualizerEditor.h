#pragma once

#include "gui/window/MControlRef.h"
#include "plugin/MEffectEditor.h"

class ValtrixAudioEffectPlugin;

// The equalizer's share of whatever editor it is shown in. The editor's frame knows it only as an MEffectEditor.
class EqualizerEditor final : public MEffectEditor {
public:
    explicit EqualizerEditor(ValtrixAudioEffectPlugin& effect);
    ~EqualizerEditor() override;

    // The parent is an MControl, which the contents fill. Raises when it isn't in one of this library's windows.
    void CreateEditor(void* parent) override;
    void ForgetEditor() override;
    void ForgetEditorAfterMessage() override;
    void Actualise() override;
    void ProcessUpdate() override;
    void InitProcessingGUI() override { ProcessUpdate(); }

private:
    ValtrixAudioEffectPlugin& effect;
    MControlRef content;
};
