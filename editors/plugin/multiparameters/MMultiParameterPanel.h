#pragma once

#include "adapter/control/MMultiParameter.h"
#include "gui/controls/MPanel.h"
#include "values/MLive.h"

class MAudioEffectPluginToAudioPluginAdapter;

// The controls of an active preset: a knob or a button for each multiparameter that has a name, in the order of the
// names and in panels for their groups. A name that begins with "*" is hidden. It rebuilds itself when they change.
class MMultiParameterPanel final : public MPanel {
public:
    MMultiParameterPanel(MControl* parent, MString name, MAudioEffectPluginToAudioPluginAdapter& plugin);

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

private:
    struct Named {
        bool operator==(const Named&) const = default;

        int index;
        MString name, group, info;
        bool isButton;
    };

    std::vector<Named> CollectNamed() const;
    void CreateMultiParameterPanel(const std::vector<Named>& named);
    void AddRows(const std::vector<Named>& named);
    void AddControl(MControl& cell, const Named& named);

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    std::vector<MLive<MMultiParameter>> multiParameters;
};
