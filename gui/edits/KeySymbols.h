#pragma once

#include "gui/text/MContentData.h"

class MStyle;

enum class MKeySymbol { Keyboard, Backspace, Enter };

// At the size of the style; with a text, left of it.
MContentData GetKeySymbolContent(MKeySymbol symbol, const MStyle& style, const MString& text = {});
