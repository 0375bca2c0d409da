/*
 * Sets up an editor's axes for the analyzer's units: X values are decimal logarithms of the
 * frequency, so 3 is labelled as 1 kHz.
 */
#include "editors/analyzer/SetFrequencyAndLevelAxes.h"

#include "core/text/MFormat.h"
#include "gui/graphs/AxisRenderers.h"
#include "gui/graphs/MGraphEditor.h"

void SetFrequencyAndLevelAxes(MGraphEditor& editor)
{
    editor.axisX.range = audibleLogFrequencies;
    editor.axisX.formatter = [](double exponent) { return FormatFrequencyFromLog10(exponent); };
    editor.axisX.renderer = MAxisRendererFrequencyLog();
    // The value is printed as decibels without conversion.
    editor.axisY.formatter = [](double level) { return Format("{+0.2} dB", level); };
    editor.axisY.minorDivisions = 2;
}
