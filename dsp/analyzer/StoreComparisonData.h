#pragma once

#include "dsp/analyzer/MSpectrum.h"

class MXMLDocument;

// Stores a spectrum as the element's text. Malformed text, and negative or non-finite values, load as 0.
void StoreComparisonData(const MXMLDocument& document, MSpectrum& spectrum);
