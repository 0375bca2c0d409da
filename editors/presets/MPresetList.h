#pragma once

#include "editors/presets/MPresetPreview.h"
#include "gui/lists/MListBoxItem.h"
#include "gui/lists/MListBoxT.h"
#include "presets/MPresetFolder.h"

// The presets of one folder, in as many columns as fit.
class MPresetList : public MListBoxT<MListBoxItem> {
public:
    MPresetList(MControl* parent, MString name, MPresetPreview preview);

    // Shows a folder's presets. The current row keeps its index if the folder has such a row, and is the first one
    // otherwise.
    void ShowFolder(const MPresetFolder& newFolder);

    std::optional<MPreset> GetCurrentPreset() const; // nothing in an empty list
    // Selects a preset, of any version of the library. Nothing happens when it has no row.
    void SetCurrentPreset(const MPreset& preset);

protected:
    void UpdateClientRectangle() override;

private:
    void MeasureColumns();

    const MPresetPreview preview;
    std::optional<MPresetFolder> folder;
    std::vector<MPreset> presets; // one for each row
    int measuredScale = 0; // the style's scale when the columns were measured
};
