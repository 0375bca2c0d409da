#pragma once

#include "adapter/control/MBankTools.h"
#include "gui/controls/MPanel.h"
#include "gui/lists/MMenu.h"
#include "values/MLive.h"

class MScroller;

// "Bank control": the tools for all banks of a multiparameter, and a column for each bank with its commands and the
// values of the links.
class MBankPanel final : public MPanel {
public:
    // `links` is the list of links, whose current row the banks are sorted by.
    MBankPanel(MControl* parent, MAudioEffectPluginToAudioPluginAdapter& plugin, int index,
        MLive<MMultiParameter> multiParameter, const MListControl& links);

private:
    void AddTools(MLayout& row, const MListControl& links);
    void RebuildColumns(MScroller& scroller, int bankCount, int linkCount);
    void AddIndicator(MLayout& column, int bank);
    void AddCommands(MLayout& column, int bank);
    void AddValue(MLayout& column, int bank, const MLive<MMultiParameterLink>& link);
    void ShowBankMenu(int bank);

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    const MBankTools tools;
    const MLive<MMultiParameter> multiParameter;
    MMenu bankMenu{ "PresetProcessMenu" };
    int bankOfMenu = 0;
};
