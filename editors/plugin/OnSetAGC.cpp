#include "editors/plugin/OnSetAGC.h"

#include "adapter/MOutputGainMatcher.h"
#include "editors/presets/MPresetDialogWindows.h"
#include "gui/window/MWaitCursor.h"

void OnSetAGC(MControl& editor, MAudioEffectPluginToAudioPluginAdapter& plugin)
{
    MPresetDialogWindows dialogs(editor);
    MOutputGainMatcher matcher(plugin, dialogs);
    if (const MInputState input = MWindows::Get().GetInputState(); input.control && input.alt && input.shift)
        return matcher.ProcessPresets();
    const MWaitCursor waiting;
    matcher.ComputeOptimalOutputGain();
}
