/*
 * Builds a key's content from a built-in picture, whose alpha serves as a mask to be coloured, and
 * an optional text.
 */
#include "gui/edits/KeySymbols.h"

#include "gui/raster/MAlphaMask.h"
#include "gui/style/ScaledPictures.h"

MContentData GetKeySymbolContent(MKeySymbol symbol, const MStyle& style, const MString& text)
{
    // Indexed by the value of MKeySymbol, so both must keep the same order.
    static constexpr const char* pictures[] = { "keykeyboard", "keybackspace", "keyenter" };
    MContentData content = text.IsEmpty() ? MContentData() : MContentData::FromItemText(text);
    content.SetMask(
        std::make_shared<MAlphaMask>(MAlphaMask::FromAlphaOf(LoadBuiltInPicture(pictures[int(symbol)], style))));
    content.maskColor = text.IsEmpty() ? MStdColor::Light : MStdColor::Text;
    return content;
}
