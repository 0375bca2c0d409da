#pragma once

#include "dsp/analyzer/MAnalyzerGraphSettings.h"
#include "values/MLive.h"

class MControl;
class MLayout;

// Adds the column of one curve to a row of such columns: its switch, and below that a panel with its options, which are
// disabled while it is off. Returns that panel, named after the caption.
MControl& CreateGraphSettingsPanel(
    MLayout& columns, const char* caption, const MLive<MAnalyzerGraphSettings>& graph, bool hasHelp);
