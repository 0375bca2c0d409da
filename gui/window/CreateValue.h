#pragma once

#include "values/MValue.h"

#include <memory>

// Creates the value that a control description names ("frequency", "percents", "stdfont") and lets it read the rest of
// the description. Null for a name that no value has.
std::unique_ptr<MValue> CreateValue(const MString& kind, const MXMLElement& definition);
