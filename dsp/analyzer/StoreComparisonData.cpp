#include "dsp/analyzer/StoreComparisonData.h"

#include "core/MException.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLDocument.h"

#include <cmath>

void StoreComparisonData(const MXMLDocument& document, MSpectrum& spectrum)
{
    MXMLElement& element = document.GetElement();
    if (document.IsSaving()) {
        element.SetDataFromBuffer(spectrum.data(), sizeof spectrum, false);
        return;
    }
    MMemoryStream bytes;
    spectrum = {};
    try {
        element.GetData(bytes, false);
    } catch (const MException&) {
        return; // a damaged curve is no reason to lose the settings around it
    }
    if (bytes.GetSize() == sizeof spectrum)
        bytes.ReadRequired(spectrum.data(), sizeof spectrum);
    for (float& magnitude : spectrum)
        if (!std::isfinite(magnitude) || magnitude < 0)
            magnitude = 0;
}
