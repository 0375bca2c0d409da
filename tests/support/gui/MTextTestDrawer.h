#pragma once

#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/style/StyleNames.h"
#include "tests/support/gui/TestFonts.h"

#include <string>

// A white sheet with a style of round numbers, which also tells what was written on it.
//
// Characters are 7 by 15, in the large fonts 14 by 29. Icons are green and 16 by 16, bitmaps 32 by 32. Contents have
// borders of 4 and 2, and gaps of 5 and 3; all other metrics are 16.
class MTextTestDrawer : private MBitmap, public MDrawerToMBitmap {
public:
    static constexpr MColor paper = MColor::FromRGB(0xFFFFFF);
    static constexpr MColor ink = MColor::FromRGB(0x000000);
    static constexpr MColor red = MColor::FromRGB(0xFF0000);
    static constexpr MColor green = MColor::FromRGB(0x00FF00);

    explicit MTextTestDrawer(MSize size = { 400, 200 })
        : MBitmap(size)
        , MDrawerToMBitmap(static_cast<MBitmap&>(*this))
    {
        Fill(paper);
        icon.Fill(green);
        picture.Fill(green);
    }
    using MDrawerToMBitmap::GetClipRect;
    using MDrawerToMBitmap::SetClipRect;

    // Every word with its top left corner, bold ones with a star: "one@0,0 *two@28,0".
    const std::string& GetWords() const { return words; }
    MColor GetLastColor() const { return lastColor; }
    // The bounding rectangle of the pixels that have about this colour.
    MRect FindColor(MColor color) const
    {
        const auto isNear = [](int a, int b) { return std::abs(a - b) < 20; };
        MRect found;
        for (int y = 0; y < GetTarget().GetHeight(); ++y)
            for (int x = 0; x < GetTarget().GetWidth(); ++x)
                if (const MColor at = At(x, y);
                    isNear(at.red, color.red) && isNear(at.green, color.green) && isNear(at.blue, color.blue))
                    found = found.United({ x, y, 1, 1 });
        return found;
    }

    const MBitmap& GetIcon(MStdIcon) const override { return icon; }
    const MBitmap& GetBitmap(MStdBitmap) const override { return picture; }
    const MFont& GetFont(MStdFont id = controlFont) const override
    {
        return id == MStdFont::Bold ? bold : id >= MStdFont::Large1 ? large : normal;
    }
    MColor GetColor(MStdColor id) const override { return id == MStdColor::Text ? ink : red; }
    int GetMetric(MLayoutSpace id) const override
    {
        using enum MLayoutSpace;
        return id == ContentBorderX ? 4
            : id == ContentBorderY  ? 2
            : id == ContentSpaceX   ? 5
            : id == ContentSpaceY   ? 3
                                    : 16;
    }
    int GetEnabledAlpha() const override { return 255; }
    int ResizeX(int size) const override { return size * scale; }
    int ResizeY(int size) const override { return size * scale; }

    void AlphaMask(const MRect& area, const MAlphaMask& mask, MPoint from, MColor color, MColorOp mode) override
    {
        MDrawerToMBitmap::AlphaMask(area, mask, from, color, mode);
        lastColor = color;
        for (const MFont* font : { &normal, &bold, &large })
            for (char character = '!'; records && character <= '~'; ++character)
                if (const MFontGlyph& glyph = font->GetGlyph(character); glyph.mask.get() == &mask)
                    return Record(*font, character, area.Position() - glyph.offset - MPoint{ 0, font->GetAscent() });
    }

    int scale = 1; // of sizes in pixels, not of fonts and pictures
    bool records = true;

private:
    void Record(const MFont& font, char character, MPoint corner)
    {
        if (corner == pen && &font == penFont)
            words.insert(words.rfind('@'), 1, character);
        else
            words += std::string(words.empty() ? "" : " ") + (&font == &bold ? "*" : "") + character + '@'
                + std::to_string(corner.x) + ',' + std::to_string(corner.y);
        pen = corner + MPoint{ font.GetAdvance(character), 0 };
        penFont = &font;
    }

    // Rendering the glyphs is most of a test's time, so all drawers share them.
    static const std::array<MFont, 3>& GetFonts()
    {
        static const std::array fonts{ LoadFixedFont(), LoadTestFont("DejaVuSansMono-Bold"),
            LoadTestFont("DejaVuSansMono", 24) };
        return fonts;
    }

    const MFont& normal = GetFonts()[0];
    const MFont& bold = GetFonts()[1];
    const MFont& large = GetFonts()[2];
    MBitmap icon{ { 16, 16 } };
    MBitmap picture{ { 32, 32 } };

    std::string words;
    MPoint pen;
    const MFont* penFont = nullptr;
    MColor lastColor;
};
