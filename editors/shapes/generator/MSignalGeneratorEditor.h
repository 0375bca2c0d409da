#pragma once

#include "dsp/generator/MSignalGenerator.h"
#include "gui/window/MWindowSlot.h"
#include "values/MLive.h"

class MPresetManager;
class MPresetUI;
class MSignalGeneratorViewer;

// Edits a live signal generator in either of its modes, and owns the windows for its details. It posts onNotify when
// the user has changed the generator here or in one of those.
class MSignalGeneratorEditor : public MControl {
public:
    struct Setup {
        MPresetManager* presets = nullptr; // the generator's, if its owner keeps one
        std::optional<bool> isWide = {}; // two values in a row; by default where the user prefers buttons
    };

    MSignalGeneratorEditor(
        MControl* parent, MString name, const MLive<MSignalGenerator>& generator, const Setup& setup);
    // Makes an editor with a generator of its own.
    explicit MSignalGeneratorEditor(MControl* parent, MString name = {});

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    const MLive<MSignalGenerator> generator; // changes through this handle post onNotify

private:
    void CreateModeButtons();
    void CreateShapePanel(MControl& panel, std::optional<bool> isWide);
    void CreateHarmonicsPanel(MControl& panel);
    void CreateHarmonicsGraph(MLayout& column, const char* graphName, const char* help,
        std::array<float, MHarmonicSeries::maximalCount> MHarmonicSeries::*values);

    void ShowSignalTypeMenu();
    void OnEditCustomShape();
    void OnStepSequencerEdit();
    void OnRandomize();

    const MLive<MSignalGenerator> silent; // the same generator, for changes that aren't the user's
    MPresetUI* presets;
    MSignalGeneratorViewer* viewer = nullptr;
    MWindowSlot advancedWindow, stepsWindow, harmonicsWindow;
};
