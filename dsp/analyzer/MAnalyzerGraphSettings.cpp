#include "dsp/analyzer/MAnalyzerGraphSettings.h"

#include "io/xml/MXMLDocument.h"
#include "values/geometry/StoreColor.h"

void MAnalyzerGraphSettings::StoreLook(const MXMLDocument& document)
{
    document.Store("Fill", isFilled, isFilled);
    document.Store("Peaks", showsPeaks, showsPeaks);
    document.Store("ShowColorValues", showsColorValues, showsColorValues);
    document.Store("ShowColorValuesFill", fillsWithColorValues, fillsWithColorValues);
    document.Store("OverrideColor", overridesColor, overridesColor);
    StoreColor(document, "Color", color);
}
