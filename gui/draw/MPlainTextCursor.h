#pragma once

#include "gui/draw/MFont.h"

// The Cursor of MLineBreaker for a text in one font. Font and text must outlive it.
class MPlainTextCursor {
public:
    MPlainTextCursor(const MFont& font, const MString& text)
        : font(&font)
        , text(&text)
    {
    }

    bool IsEnd() const { return position >= text->Length(); }
    void Next() { ++position; }
    char16_t GetCharacter() const { return (*text)[position]; }
    MTextUnit Get() const { return font->GetUnit(GetCharacter()); }

private:
    const MFont* font;
    const MString* text;
    int position = 0;
};
