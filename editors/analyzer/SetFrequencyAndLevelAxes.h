#pragma once

class MGraphEditor;

// Sets an editor's axes to 20 Hz to 20 kHz along the bottom, and to labels in decibels on the left.
void SetFrequencyAndLevelAxes(MGraphEditor& editor);
