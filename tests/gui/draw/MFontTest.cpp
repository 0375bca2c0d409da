#include "core/MException.h"
#include "gui/draw/MSystemFonts.h"
#include "gui/draw/TextLayout.h"
#include "gui/raster/MAlphaMask.h"
#include "io/MStdFileStream.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/PrintText.h"
#include "tests/support/gui/TestFonts.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

MData ReadFontFile(const char* name)
{
    MStdFileStream file(testFontFolder + "/" + name, MFileMode::Read);
    MData data(static_cast<int>(file.GetSize()));
    file.ReadRequired(data.MakeWritable(), data.Size());
    return data;
}

void WriteFile(const std::u16string& path, const MData& data)
{
    MStdFileStream file(MString(path), MFileMode::Create);
    file.Write(data.Bytes(), data.Size());
    file.Close();
}

// Yields "none" if nothing is thrown, so a missing exception fails the comparison with the
// expected message. Exceptions of other types pass through.
template <typename Body>
MString GetError(Body body)
{
    try {
        body();
    } catch (const MException& error) {
        return error.GetMessage();
    }
    return "none";
}

TEST(MFont, KeepsTheBlockThatItReadsFrom)
{
    MFont font;
    // The block is a temporary that is gone after this statement, while glyphs are still read
    // further down, so the font has to keep the data itself.
    font.LoadFromMemory(ReadFontFile("DejaVuSans.ttf"));
    EXPECT_EQ(font.GetLineHeight(), 0);
    font.SetSize(12);
    EXPECT_EQ(std::tuple(font.GetAscent(), font.GetDescent(), font.GetLineHeight()), std::tuple(12, 3, 15));
    EXPECT_EQ(font.GetTextWidth("The quick brown fox jumps over the lazy dog"), 272);
    EXPECT_EQ(font.GetGlyph(u' ').mask, nullptr);
    EXPECT_NE(font.GetGlyph(u'Ж').mask, nullptr);
}

TEST(MFont, GlyphsFollowEveryChange)
{
    MFont font = LoadFixedFont();
    const auto advances = [&] { return std::pair(font.GetAdvance(u'l'), font.GetAdvance(u'Ж')); };
    EXPECT_EQ(advances(), std::pair(7, 7));
    font.SetSize(-40, -40);
    EXPECT_EQ(advances(), std::pair(24, 24));
    // Bold is asked for twice, yet the advance grows only once, from 24 to 30.
    for (int twice = 0; twice < 2; ++twice)
        font.ApplyStyles({ .bold = true });
    EXPECT_EQ(advances(), std::pair(30, 30));

    const int upright = font.GetGlyph(u'|').mask->GetWidth();
    font.ApplyStyles({ .italic = true });
    font.SetSpacing(2);
    EXPECT_GT(font.GetGlyph(u'|').mask->GetWidth(), upright + 5);
    EXPECT_EQ(advances(), std::pair(32, 32)) << "it is still bold";

    font = LoadTestFont("DejaVuSansMono-Bold");
    font.ApplyStyles({ .bold = true });
    EXPECT_EQ(advances(), std::pair(7, 7)) << "what a face has isn't imitated";
}

TEST(MFont, RefusesWhatItCannotUse)
{
    MFont font = LoadFixedFont();
    for (const double size : { 1e9, double(NAN) })
        EXPECT_EQ(GetError([&] { font.SetSize(size); }), "Unable to accept required font size.");
    // A refused size leaves the font as it was. A refused file, further down, leaves it empty.
    EXPECT_EQ(MeasureTextExtent(font, "ab"), (MSize{ 14, 15 }));

    MData cut = ReadFontFile("DejaVuSans.ttf");
    cut.Resize(2000);
    EXPECT_EQ(GetError([&] { font.LoadFromMemory(cut); }).FindNoCase("Invalid file contents. "), 0);
    EXPECT_EQ(GetError([&] { font.LoadFromMemory(MData(2000)); }), "Invalid file contents. Unknown font file format.");
    EXPECT_EQ(MeasureTextExtent(font, "ab"), MSize{});
}

TEST(MFont, TellsEditorsWhatFits)
{
    struct Case {
        const char* why;
        const char* text;
        int width;
        std::pair<int, int> fitting, wrapping;
    };
    const MFont font = LoadFixedFont();
    // Counting starts at index 2, behind "x ", and results are relative to that. In 34 pixels four
    // characters take 28; wrapping goes back to "ab ", which counts the blank but not its width: 3
    // and 14.
    for (const Case& c : {
             Case{ "all of it", "ab cd", 35, { 5, 35 }, { 5, 35 } },
             Case{ "back to the blank", "ab cd", 34, { 4, 28 }, { 3, 14 } },
             Case{ "the blank itself needn't fit", "ab cd", 14, { 2, 14 }, { 3, 14 } },
             Case{ "a line feed ends it", "a b\ncd", 99, { 3, 21 }, { 4, 21 } },
             Case{ "a long word is cut", "abcd", 20, { 2, 14 }, { 2, 14 } },
             Case{ "nothing fits", "ab", 6, { 0, 0 }, { 0, 0 } },
         }) {
        const MFont::Fit fit = font.CountFittingChars(MString("x ") + c.text, c.width, 2);
        const MFont::Fit wrap = font.FindWrapPoint(MString("x ") + c.text, c.width, 2);
        EXPECT_EQ(std::pair(fit.count, fit.width), c.fitting) << c.why;
        EXPECT_EQ(std::pair(wrap.count, wrap.width), c.wrapping) << c.why;
    }
}

TEST(MSystemFonts, FindsFacesAmongOtherFiles)
{
    const MTestFolder folder;
    WriteFile(folder / u"a.ttf", MData(100));
    WriteFile(folder / u"b.ttf", ReadFontFile("DejaVuSansMono-Bold.ttf"));
    WriteFile(folder / u"шрифт.ttf", ReadFontFile("DejaVuSans.ttf"));
    // Without its table of names a face has no family.
    MData nameless = ReadFontFile("DejaVuSansMono.ttf");
    const std::string_view bytes(reinterpret_cast<const char*>(nameless.MakeWritable()), nameless.Size());
    // An entry of the table directory holds a tag, a checksum and, in bytes 8 to 11, the offset,
    // highest byte first. The top byte is left out, which is enough below 16 MB. The table's count
    // of names is the two bytes at 2.
    const auto* entry = nameless.Bytes() + bytes.find("name");
    std::fill_n(nameless.MakeWritable() + (entry[9] << 16 | entry[10] << 8 | entry[11]) + 2, 2, 0);
    WriteFile(folder / u"c.ttf", nameless);

    using enum MFont::Match;
    const MSystemFonts fonts{ MString(folder.GetPath()) };
    EXPECT_EQ(fonts.Find("dejavu sans book", {}, ExactStyle).path, MString(folder / u"шрифт.ttf"));
    // The regular face has lost its names, so only the bold one is left in this family: AnyStyle
    // settles for it, ExactStyle throws.
    EXPECT_TRUE(fonts.Find("DejaVu Sans Mono", { .italic = true }, AnyStyle).style.bold);
    EXPECT_EQ(GetError([&] { fonts.Find("DejaVu Sans Mono", {}, ExactStyle); }),
        "Font DejaVu Sans Mono was not found in the system with correct styles.");
    EXPECT_EQ(GetError([&] { fonts.Find("", {}, AnyStyle); }), "Font  was not found in the system.");
}

} // namespace
