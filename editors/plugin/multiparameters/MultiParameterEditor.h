#pragma once

#include "adapter/control/MMultiParameter.h"
#include "editors/plugin/targets/MTargetList.h"
#include "gui/window/MWindow.h"
#include "gui/window/MWindowSlot.h"

class MAudioEffectPluginToAudioPluginAdapter;

// The window of one multiparameter: its own settings at the top, and below them its links, with the range and shape of
// the current one or with the banks. In the mode Banks it stays open beside the editor, where the user sets up each
// bank.
class MultiParameterEditor final : public MWindow {
public:
    MultiParameterEditor(MControl& owner, MAudioEffectPluginToAudioPluginAdapter& plugin, int index);

private:
    using Links = std::vector<MMultiParameterLink>;

    void AddGlobalSettings(MControl& container);
    void AddTextRow(MControl& container, const char* label, const char* help, MString MMultiParameter::*field);
    void AddList(MControl& panel);
    void AddRangePage(MControl& page, const MLive<MMultiParameterLink>& link);
    void AddShape(MControl& page, const MLive<MMultiParameterLink>& link);
    void AddBankPage(MControl& page, const MLive<MMultiParameterLink>& link);

    void OnEditInformation();
    void OnAddParameter();
    void OnRemoveParameter();

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    const int index;
    const MLive<MMultiParameter> multiParameter;
    MTargetList<Links>* list = nullptr;
    MWindowSlot infoDialog;
};
