#pragma once

#include "editors/presets/MPresetPreview.h"
#include "gui/lists/MListBoxItem.h"
#include "gui/lists/MListBoxT.h"
#include "presets/MPresetFolder.h"

// The presets of one folder, in as many columns as fit. No row is selected until the user or the window chooses one.
class MPresetList : public MListBoxT<MListBoxItem> {
public:
    MPresetList(MControl* parent, MString name, MPresetPreview preview);

    // Shows a folder's presets. The selected one stays selected if the folder holds it.
    void ShowFolder(const MPresetFolder& newFolder);

    std::optional<MPreset> GetCurrentPreset() const;
    void SelectBesideCurrent(); // the next row, or after the last one the row before it
    // False after SelectBesideCurrent until the user clicks a row or moves the selection.
    bool IsChosenByUser() const { return isChosenByUser; }
    // Selects a preset, of any version of the library. Nothing happens when it has no row.
    void SetCurrentPreset(const MPreset& preset);

protected:
    void UpdateClientRectangle() override;
    void ClickItem(const MSystemEvent& event, int index) override;

private:
    void MeasureColumns();

    const MPresetPreview preview;
    std::optional<MPresetFolder> folder;
    std::vector<MPreset> presets; // one for each row
    bool isChosenByUser = true;
    int measuredScale = 0; // the style's scale when the columns were measured
};
