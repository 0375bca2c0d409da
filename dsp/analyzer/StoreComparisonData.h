#pragma once

#include "dsp/analyzer/MSpectrum.h"

class MXMLDocument;

// A spectrum as the element's text. Any other text, and values that are no magnitudes, load as 0.
void StoreComparisonData(const MXMLDocument& document, MSpectrum& spectrum);
