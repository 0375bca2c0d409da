#pragma once

#include "editors/equalizer/bands/BandWindows.h"
#include "engine/MEqualizerBase.h"
#include "gui/controls/MPanel.h"
#include "values/MLive.h"

class EqShapeGraph;
class MAnalyzerGraphEditor;
class ValtrixAudioEffectPlugin;

// All that the user sees of the equalizer: the graph with its toolbar, and the panel "Bands" below it.
class EqualizerContent final : public MPanel {
public:
    EqualizerContent(MControl* parent, ValtrixAudioEffectPlugin& effect);
    ~EqualizerContent() override;

    // Called periodically while the editor is open.
    void ProcessUpdate();

    MSize GetContentSize() override;

private:
    void CreateShapeGraphEditor();
    void AttachPassFilterLines();
    void CreateFilterTypeButtons();
    void CreateToolbar();
    void UpdateCurves();

    bool OnEvent(const MSystemEvent& event) override;
    void OnTimer() override;

    ValtrixAudioEffectPlugin& effect;
    const MLive<MEqualizerBase> model;
    MAnalyzerGraphEditor& graphEditor;
    std::array<EqShapeGraph*, 2> curves = {};
    BandWindows bandWindows{ *this, effect };

    unsigned blockCount; // the effect's block count at the last update
    bool isSoundRunning = false;
    bool isAnalyzerShown = false;
};
