/*
 * Wraps a FreeType face that is read from memory or, through a callback, from a file. Both
 * constructors end in Open; after that a size has to be set before glyphs can be rendered.
 * FreeType goes on reading from the data or the stream while the face is open, so these must stay
 * alive as long as the face. Imitated styles are a matrix that FreeType applies whenever it loads
 * a glyph.
 */
#include "gui/draw/MFontFace.h"

#include "core/MGuard.h"
#include "core/text/Translate.h"
#include "gui/raster/MAlphaMask.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>

namespace {

constexpr int subpixels = 64; // FreeType's lengths have six fraction bits
// Far beyond any text on a screen. A style file must not be able to ask for glyphs of a gigabyte each.
constexpr double largestSize = 2048;

// FreeType's own streams can't open paths outside the system's code page. A count of 0 only seeks, and answers an
// error.
unsigned long ReadFontFile(FT_Stream stream, unsigned long offset, unsigned char* buffer, unsigned long count)
{
    if (count == 0)
        return offset > stream->size;
    // An exception must not travel through FreeType's C code, so it is stopped here and reported
    // as 0 bytes read.
    return MGuard("ReadFontFile", 0, [&] {
        auto& file = *static_cast<MStream*>(stream->descriptor.pointer);
        file.Seek(offset);
        return file.Read(buffer, static_cast<int>(std::min<unsigned long>(count, INT32_MAX)));
    });
}

std::shared_ptr<const MAlphaMask> MakeMask(const FT_Bitmap& bitmap)
{
    // Blanks have an empty bitmap and get no mask.
    if (bitmap.width == 0 || bitmap.rows == 0 || bitmap.pixel_mode != FT_PIXEL_MODE_GRAY)
        return nullptr;
    auto mask = std::make_shared<MAlphaMask>(MSize{ int(bitmap.width), int(bitmap.rows) });
    // Rows are `pitch` bytes apart, which may include padding: with a width of 10 and a pitch of
    // 12, row 2 starts at byte 24 and 10 bytes are copied.
    for (int y = 0; y < mask->GetHeight(); ++y)
        std::copy_n(bitmap.buffer + std::ptrdiff_t(y) * bitmap.pitch, bitmap.width, mask->GetRow(y));
    mask->BuildRuns();
    return mask;
}

} // namespace

MFontFace::MFontFace(MData data)
    : data(std::move(data))
{
    Open();
}

MFontFace::MFontFace(const MString& path)
    : file(path, MFileMode::Read)
    , stream(std::make_unique<FT_StreamRec>())
{
    // An unsigned long has only 32 bits on Windows, so a larger file size is capped instead of
    // wrapping around.
    stream->size = static_cast<unsigned long>(std::min<std::int64_t>(file.GetSize(), INT32_MAX));
    // The pointer passes through a void*, so it has to be stored as the very type that
    // ReadFontFile casts it back to.
    stream->descriptor.pointer = static_cast<MStream*>(&file);
    stream->read = ReadFontFile;
    Open();
}

MFontFace::~MFontFace() = default;

void MFontFace::CloseLibrary::operator()(FT_Library opened) const
{
    // This also closes the faces opened with the library, so `face` needs no release of its own.
    FT_Done_FreeType(opened);
}

void MFontFace::Open()
{
    FT_Library opened = nullptr;
    if (FT_Init_FreeType(&opened) != 0)
        throw std::bad_alloc();
    // Owned from here on, so the library is closed even when the exception below is thrown.
    library.reset(opened);

    FT_Open_Args source{};
    source.flags = stream ? FT_OPEN_STREAM : FT_OPEN_MEMORY;
    source.stream = stream.get();
    source.memory_base = data.Bytes();
    source.memory_size = data.Size();
    // The flags tell FreeType which of the sources to use. Index 0 takes the first face of a file
    // that holds several.
    if (const FT_Error error = FT_Open_Face(opened, &source, 0, &face)) {
        const char* reason
            = error == FT_Err_Unknown_File_Format ? "Unknown font file format." : "Invalid font file format.";
        throw MException(Translate("Invalid file contents. ") + Translate(reason), MException::InvalidData);
    }
}

MString MFontFace::GetName() const
{
    if (face->family_name == nullptr)
        return {};
    const MString family = MString::FromCStringCopy(face->family_name);
    const MString style = MString::FromCStringCopy(face->style_name ? face->style_name : "");
    // Only a whole match is dropped: "Sample" with "Bold" stays "Sample", but with "Bold Italic"
    // it becomes "Sample Bold Italic".
    for (const char* plain : { "", "regular", "italic", "bold" })
        if (style.EqualsNoCase(plain))
            return family;
    return family + " " + style;
}

MFontStyle MFontFace::GetStyle() const
{
    return { .bold = imitated.bold || (face->style_flags & FT_STYLE_FLAG_BOLD) != 0,
        .italic = imitated.italic || (face->style_flags & FT_STYLE_FLAG_ITALIC) != 0 };
}

void MFontFace::Imitate(MFontStyle style)
{
    const MFontStyle present = GetStyle();
    // Imitation only adds up: a later call without bold doesn't take an imitated bold away.
    imitated.bold |= style.bold && !present.bold;
    imitated.italic |= style.italic && !present.italic;

    constexpr FT_Fixed one = 0x10000;
    // The numbers have 16 fraction bits. Bold makes an outline 8 pixels wide 10 wide; italic moves
    // a point 8 pixels above the baseline 2 to the right.
    FT_Matrix matrix{
        .xx = imitated.bold ? one + one / 4 : one, .xy = imitated.italic ? one / 4 : 0, .yx = 0, .yy = one
    };
    FT_Set_Transform(face, &matrix, nullptr);
}

std::optional<MFontFace::Metrics> MFontFace::SetSize(double height, double width)
{
    // Written as a negation so that NaN, for which every comparison is false, is refused as well.
    if (!(std::abs(height) <= largestSize && std::abs(width) <= largestSize))
        return {};
    // A resolution of 0 means 72 dpi, where a point is a pixel: 12.5 is passed as 800 and gives
    // 12.5 pixels. One negative value is enough to switch both to whole pixels, and -12.7 becomes
    // 12.
    const FT_Error error = height >= 0 && width >= 0
        ? FT_Set_Char_Size(face, FT_F26Dot6(width * subpixels), FT_F26Dot6(height * subpixels), 0, 0)
        : FT_Set_Pixel_Sizes(face, FT_UInt(std::abs(width)), FT_UInt(std::abs(height)));
    if (error != 0 || face->size->metrics.height <= 0)
        return {};

    const FT_Size_Metrics& metrics = face->size->metrics;
    const int ascent = int(metrics.ascender / subpixels);
    const int descent = -int(metrics.descender / subpixels);
    // FreeType's descender is negative below the baseline. An ascender of 704, a descender of -192
    // and a height of 832 give 11, 3 and 13, and the line height is raised to 14 so that the lines
    // don't overlap.
    return Metrics{ ascent, descent, std::max(int(metrics.height / subpixels), ascent + descent) };
}

MFontGlyph MFontFace::RenderGlyph(char16_t character)
{
    // The pictures that some fonts carry for small sizes have one bit a pixel and no smooth edges.
    // Light hinting moves outlines only up and down: moved sideways too, letters are unevenly spaced.
    constexpr FT_Int32 flags = FT_LOAD_RENDER | FT_LOAD_FORCE_AUTOHINT | FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP;
    if (FT_Load_Char(face, character, flags) != 0)
        return {};
    const FT_GlyphSlotRec& slot = *face->glyph;
    // FreeType counts `bitmap_top` upwards from the baseline, but rows count downwards, so 9
    // becomes -9. The next load overwrites the slot, which is why the mask is a copy.
    return { int(slot.advance.x / subpixels), { slot.bitmap_left, -slot.bitmap_top }, MakeMask(slot.bitmap) };
}
