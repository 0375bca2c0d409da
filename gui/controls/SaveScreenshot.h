#pragma once

#include "core/text/MString.h"

class MControl;

// Writes a picture of a window as "Valtrix00.png", under the first number that is free. Raises when there is none, or
// the file can't be written.
void SaveScreenshot(MControl& window, const MString& folder, MString productName);
