#pragma once

#include "core/text/MString.h"

// Every text that users read passes through here before it is shown or formatted, so that a translation has one place.
// The system speaks English: the text comes back unchanged.
inline MString Translate(const MString& text, const MString& = {})
{
    return text;
}
