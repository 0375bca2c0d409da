#pragma once

#include "core/text/MString.h"

// Most texts that users read pass through here before they are shown or formatted, which is where a translation would
// begin. The system speaks English: the text comes back unchanged.
inline MString Translate(const MString& text, const MString& = {})
{
    return text;
}
