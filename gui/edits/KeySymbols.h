#pragma once

#include "gui/text/MContentData.h"

class MStyle;

enum class MKeySymbol { Keyboard, Backspace, Enter };

// A key's symbol at the style's size. With a text, the symbol stands left of it.
MContentData GetKeySymbolContent(MKeySymbol symbol, const MStyle& style, const MString& text = {});
