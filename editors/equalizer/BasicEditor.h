#pragma once

#include "core/events/MOnItemParams.h"
#include "editors/plugin/MEditorWindow.h"

class MCaptionButton;
class MValueSetting;
struct MSetting;

// The main settings of the five bands and of the whole effect. Each control edits a parameter as hosts know it, so
// automation shows in it and the host records what is done with it.
class BasicEditor final : public MEditorWindow {
public:
    explicit BasicEditor(MAudioEffectPluginToAudioPluginAdapter& plugin);

    void Actualise() override;
    void ProcessUpdate() override;

private:
    void AddBypassButton();
    void AddBand(MControl& panel, int band);
    void AddGeneral(MControl& panel);

    std::unique_ptr<MValueSetting> Bind(const MSetting& setting, int parameter);
    void OnBypass(const MOnItemParams<MCaptionButton*>&);

    MCaptionButton* bypassButton = nullptr;
    bool shownBypass = false;
    std::vector<MControl*> boundControls;
};
