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

    // What is no font raises and leaves this one released. The font holds on to the block.
    void LoadFromMemory(MData data);
    void LoadFromFile(const MString& path);
    // An installed font. The first call in a process opens every file in the system's fonts folder.
    enum class Match { ExactStyle, AnyStyle };
    void CreateByName(const MString& faceName, MFontStyle style, Match match = Match::AnyStyle);
    void Release();

    // Imitates what the face lacks: bold by widening, italic by slanting.
    void ApplyStyles(MFontStyle style);
    // In pixels, fractions included; negative sizes are whole pixels. 0 stands for the other value. Raises when
    // refused.
    void SetSize(double height, double width = 0);
    void SetSpacing(int betweenCharacters);

    const MFontDescriptor& GetDescriptor() const { return descriptor; }
    int GetAscent() const { return ascent; }
    int GetDescent() const { return descent; }
    int GetLineHeight() const { return lineHeight; }
    int GetSpacing() const { return spacing; }

    // Valid until the face, the styles or the size change.
    const MFontGlyph& GetGlyph(char16_t character) const
    {
        return character < latinGlyphs.size() && latinGlyphs[character] ? *latinGlyphs[character]
                                                                        : FindOrRenderGlyph(character);
    }
    // The glyph's advance and the spacing.
    int GetAdvance(char16_t character) const { return GetGlyph(character).advance + spacing; }
    MTextUnit GetUnit(char16_t character) const
    {
        return { character, IsShownCharacter(character) ? GetAdvance(character) : 0, ascent, lineHeight };
    }

    // For editors, which keep their own lines; everything else measures through TextLayout.h.
    struct Fit {
        int count = 0;
        int width = 0;
    };
    // Every character counts, control characters too.
    int GetTextWidth(const MString& text, int start = 0, int count = INT32_MAX) const;
    // The characters from `start` on that fit into a width, up to the first line feed.
    Fit CountFittingChars(const MString& text, int width, int start = 0) const;
    // The same up to the last blank or line feed that fits, which is counted but has no width. The count is 0 when not
    // even one character fits.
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
