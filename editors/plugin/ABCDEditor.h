#pragma once

#include "adapter/MMorph.h"
#include "gui/window/MWindow.h"

// "ABCD morphing": a pad whose corners are the snapshots A to D. The plugin plays the blend under the marker.
class ABCDEditor final : public MWindow {
public:
    ABCDEditor(MControl& owner, MMorph& morph);
};

// Shows the morphing window modally. "Cancel" undoes the blend; "Ok" offers to keep it as E, so that A to D stay as
// they were.
void OnPresetMorph(MControl& editor, MCorvaneAudioEffectPlugin& plugin);
