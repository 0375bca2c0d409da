#pragma once

#include "core/MData.h"
#include "gui/draw/MFontDescriptor.h"
#include "gui/draw/MFontGlyph.h"
#include "gui/draw/MTextUnit.h"

#include <array>
#include <optional>
#include <unordered_map>

class MFontFace;

// A face at one size, with the glyphs that were asked of it so far. Load it, then set a size; until then all its
// metrics are 0 and it draws nothing. Moving a font into another one refills that in place. For the GUI thread only.
class MFont {
public:
    MFont();
    MFont(MFont&&) noexcept;
    MFont& operator=(MFont&&) noexcept;
    ~MFont();

    // These raise for data that is no font, and leave this font released. The font keeps a reference to `data`.
    void LoadFromMemory(MData data);
    void LoadFromFile(const MString& path);
    // CreateByName loads an installed font. The first call in a process opens every file in the system's fonts folder.
    enum class Match { ExactStyle, AnyStyle };
    void CreateByName(const MString& faceName, MFontStyle style, Match match = Match::AnyStyle);
    void Release();

    // Imitates what the face lacks: bold by widening, italic by slanting.
    void ApplyStyles(MFontStyle style);
    // Sets the size in pixels, with fractions; negative sizes mean whole pixels. A height or width of 0 follows the
    // other. Raises when the face refuses the size.
    void SetSize(double height, double width = 0);
    void SetSpacing(int betweenCharacters);

    const MFontDescriptor& GetDescriptor() const { return descriptor; }
    int GetAscent() const { return ascent; }
    int GetDescent() const { return descent; }
    int GetLineHeight() const { return lineHeight; }
    int GetSpacing() const { return spacing; }

    // The reference is valid until the face, the styles or the size change.
    const MFontGlyph& GetGlyph(char16_t character) const
    {
        return character < latinGlyphs.size() && latinGlyphs[character] ? *latinGlyphs[character]
                                                                        : FindOrRenderGlyph(character);
    }
    // The glyph's advance plus the font's spacing.
    int GetAdvance(char16_t character) const { return GetGlyph(character).advance + spacing; }
    MTextUnit GetUnit(char16_t character) const
    {
        return { character, IsShownCharacter(character) ? GetAdvance(character) : 0, ascent, lineHeight };
    }

    // The following measure for text editors, which keep their own lines; everything else uses TextLayout.h.
    struct Fit {
        int count = 0;
        int width = 0;
    };
    // The width of a part of a text, control characters included.
    int GetTextWidth(const MString& text, int start = 0, int count = INT32_MAX) const;
    // The characters from `start` on that fit into a width, up to the first line feed.
    Fit CountFittingChars(const MString& text, int width, int start = 0) const;
    // Like CountFittingChars, but ends at the last blank or line feed that fits, which is counted but has no width. The
    // count is 0 when not even one character fits.
    Fit FindWrapPoint(const MString& text, int width, int start = 0) const;

private:
    void Adopt(std::unique_ptr<MFontFace> loaded, const MString& path);
    void ClearGlyphCache();
    const MFontGlyph& FindOrRenderGlyph(char16_t character) const;

    std::unique_ptr<MFontFace> face;
    MFontDescriptor descriptor;
    int ascent = 0;
    int descent = 0;
    int lineHeight = 0;
    int spacing = 0;
    mutable std::array<std::optional<MFontGlyph>, 256> latinGlyphs;
    mutable std::unordered_map<char16_t, MFontGlyph> otherGlyphs;
};
