#pragma once

class MAudioEffectPluginToAudioPluginAdapter;
class MControl;

// Handles a click on "Set": matches the output gain to the input, or with Ctrl, Alt and Shift that of every preset.
// Progress, questions and errors appear over the editor. It returns when the measurement is over.
//
//     On(set, set.onClick, [&] { OnSetAGC(set, plugin); });
void OnSetAGC(MControl& editor, MAudioEffectPluginToAudioPluginAdapter& plugin);
