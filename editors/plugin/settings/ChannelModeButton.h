#pragma once

#include "plugin/MChannelMode.h"

class MAudioEffectPluginToAudioPluginAdapter;
class MControl;

// Puts the button into the editor's title bar that shows the channel mode, and the menu of all modes when clicked.
void AddChannelModeButton(MControl& editor, MAudioEffectPluginToAudioPluginAdapter& plugin);

// A channel mode's name with its description below, as markup.
MString GetChannelModeText(MChannelMode mode);
