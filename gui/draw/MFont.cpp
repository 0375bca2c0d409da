/*
 * Keeps one font face together with the glyphs rendered from it and measures text by adding up
 * their advances. Loading releases the old face and adopts the new one; SetSize must follow,
 * because glyphs stay empty while the line height is 0. Whatever changes the look of the glyphs
 * clears the cache first, and GetGlyph fills it again on demand.
 */
#include "gui/draw/MFont.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "gui/draw/MFontFace.h"
#include "gui/draw/MSystemFonts.h"
#include "gui/draw/TextLayout.h"

#include <algorithm>

// These are defined here because the unique_ptr needs the complete MFontFace to destroy it.
MFont::MFont() = default;
MFont::MFont(MFont&&) noexcept = default;
MFont& MFont::operator=(MFont&&) noexcept = default;
MFont::~MFont() = default;

void MFont::LoadFromMemory(MData data)
{
    Release();
    Adopt(std::make_unique<MFontFace>(std::move(data)), {});
}

void MFont::LoadFromFile(const MString& path)
{
    const MString kept = path; // it may be the one of the descriptor
    Release();
    Adopt(std::make_unique<MFontFace>(kept), kept);
}

void MFont::CreateByName(const MString& faceName, MFontStyle style, Match match)
{
    LoadFromFile(MSystemFonts::GetInstalled().Find(faceName, style, match).path);
    // The face that was found may lack the wanted style, which is then imitated.
    ApplyStyles(style);
}

void MFont::Adopt(std::unique_ptr<MFontFace> loaded, const MString& path)
{
    // The descriptor is filled first, since `loaded` is empty after the move.
    descriptor = { path, loaded->GetName(), loaded->GetStyle() };
    face = std::move(loaded);
}

void MFont::Release()
{
    ClearGlyphCache();
    face.reset();
    descriptor = {};
    // The spacing isn't reset and also applies to the next face.
    ascent = descent = lineHeight = 0;
}

void MFont::ApplyStyles(MFontStyle style)
{
    if (!face)
        return;
    ClearGlyphCache();
    face->Imitate(style);
    descriptor.style = face->GetStyle();
}

void MFont::SetSize(double height, double width)
{
    ClearGlyphCache();
    const auto metrics = face ? face->SetSize(height, width) : std::nullopt;
    if (!metrics)
        throw MException(Translate("Unable to accept required font size."));
    ascent = metrics->ascent;
    descent = metrics->descent;
    lineHeight = metrics->lineHeight;
}

void MFont::SetSpacing(int betweenCharacters)
{
    spacing = std::clamp<int>(betweenCharacters, INT8_MIN, INT8_MAX); // more is nonsense, and widths could overflow
}

void MFont::ClearGlyphCache()
{
    latinGlyphs.fill({});
    otherGlyphs.clear();
}

const MFontGlyph& MFont::FindOrRenderGlyph(char16_t character) const
{
    const auto render = [&] { return face && lineHeight > 0 ? face->RenderGlyph(character) : MFontGlyph{}; };
    if (character < latinGlyphs.size())
        return latinGlyphs[character].emplace(render());
    const auto found = otherGlyphs.find(character);
    // Empty glyphs are stored too, so a character that can't be rendered is tried only once.
    // Growing the map doesn't move its elements, which keeps references to earlier glyphs valid.
    return found != otherGlyphs.end() ? found->second : otherGlyphs.emplace(character, render()).first->second;
}

int MFont::GetTextWidth(const MString& text, int start, int count) const
{
    start = std::clamp(start, 0, text.Length());
    // Limiting the count before adding avoids an overflow: with the default count, a start of 4 in
    // a text of 10 gives 4 + 6.
    const int end = start + std::min(count, text.Length() - start);
    std::int64_t width = 0;
    for (int i = start; i < end; ++i)
        width += GetAdvance(text[i]);
    return static_cast<int>(std::clamp<std::int64_t>(width, -unlimitedExtent, unlimitedExtent));
}

MFont::Fit MFont::CountFittingChars(const MString& text, int width, int start) const
{
    Fit fit;
    for (int i = std::max(start, 0); i < text.Length() && text[i] != u'\n'; ++i) {
        const int advance = IsShownCharacter(text[i]) ? GetAdvance(text[i]) : 0;
        // A character without an advance fits even when the width is used up.
        if (advance != 0 && fit.width + advance > width)
            break;
        fit = { fit.count + 1, fit.width + advance };
    }
    return fit;
}

MFont::Fit MFont::FindWrapPoint(const MString& text, int width, int start) const
{
    start = std::max(start, 0);
    const Fit fit = CountFittingChars(text, width, start);
    // Past this test, text[start + fit.count] exists.
    if (start + fit.count >= text.Length())
        return fit;

    // The character that doesn't fit any more may be the blank itself.
    int widthBefore = fit.width;
    // Walks back to the last break. If each character of "ab cd" is 10 wide, a width of 40 fits 4;
    // taking off "c" and the blank returns a count of 3 and a width of 20. Without any break the
    // word is cut where it stops fitting.
    for (int count = fit.count; count >= 0; --count) {
        const char16_t character = text[start + count];
        if (count < fit.count && IsShownCharacter(character))
            widthBefore -= GetAdvance(character);
        if (IsBreakCharacter(character))
            return { count + 1, widthBefore };
    }
    return fit;
}
