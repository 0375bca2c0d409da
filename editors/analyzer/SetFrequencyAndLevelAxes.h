#pragma once

class MGraphEditor;

// 20 Hz to 20 kHz along the bottom, and decibels as the texts of the left axis.
void SetFrequencyAndLevelAxes(MGraphEditor& editor);
