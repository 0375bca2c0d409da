#include "gui/draw/ImageFiles.h"

#include "core/MException.h"
#include "core/files/MStream.h"
#include "gui/raster/MPalettedBitmap.h"

#include <exception>
#include <png.h>

namespace {

// libpng at work on one stream. It reports errors by a long jump, and no exception may pass through it.
class Codec {
public:
    enum class Direction { Read, Write };

    Codec(MStream& stream, Direction direction)
        : stream(stream)
        , direction(direction)
    {
        const auto create = direction == Direction::Read ? png_create_read_struct : png_create_write_struct;
        png = create(PNG_LIBPNG_VER_STRING, nullptr, OnError, OnWarning);
        if (!png)
            throw MException("Could not initialize libpng.");
        info = png_create_info_struct(png);
        if (!info) {
            Destroy();
            throw MException("Could not initialize libpng info structure.");
        }
        if (direction == Direction::Read)
            png_set_read_fn(png, this, OnRead);
        else
            png_set_write_fn(png, this, OnWrite, OnFlush);
    }
    Codec(const Codec&) = delete;
    ~Codec() { Destroy(); }

    // The steps may be left by the jump, so they hold nothing that has a destructor.
    template <typename Steps>
    void Run(Steps steps)
    {
        if (setjmp(png_jmpbuf(png)) == 0)
            return steps(png, info);
        if (streamError)
            std::rethrow_exception(streamError);
        throw MException("Error loading a PNG file.");
    }

private:
    void Destroy()
    {
        if (direction == Direction::Read)
            png_destroy_read_struct(&png, &info, nullptr);
        else
            png_destroy_write_struct(&png, &info);
    }

    template <typename Operation>
    static void UseStream(png_structp png, Operation operation)
    {
        Codec& codec = *static_cast<Codec*>(png_get_io_ptr(png));
        try {
            return operation(codec.stream);
        } catch (...) {
            codec.streamError = std::current_exception();
        }
        png_error(png, "stream error");
    }

    static void OnRead(png_structp png, png_bytep bytes, std::size_t count)
    {
        std::size_t delivered = 0;
        UseStream(png, [&](MStream& stream) { delivered = stream.Read(bytes, static_cast<int>(count)); });
        if (delivered != count)
            png_error(png, "read error");
    }
    static void OnWrite(png_structp png, png_bytep bytes, std::size_t count)
    {
        UseStream(png, [&](MStream& stream) { stream.Write(bytes, static_cast<int>(count)); });
    }
    static void OnFlush(png_structp png)
    {
        UseStream(png, [](MStream& stream) { stream.Flush(); });
    }
    // libpng's default handlers would write to the host's console.
    static void OnError(png_structp png, png_const_charp) { png_longjmp(png, 1); }
    static void OnWarning(png_structp, png_const_charp) { }

    MStream& stream;
    Direction direction;
    png_structp png = nullptr;
    png_infop info = nullptr;
    std::exception_ptr streamError;
};

// Whatever the file holds arrives as blue, green, red and alpha of 8 bits.
void AskForPixels(png_structp png)
{
    png_set_expand(png);
    png_set_strip_16(png);
    png_set_gray_to_rgb(png);
    png_set_filler(png, 255, PNG_FILLER_AFTER);
    png_set_bgr(png);
}

} // namespace

MBitmap LoadFromPNG(MStream& stream)
{
    MBitmap bitmap;
    Codec(stream, Codec::Direction::Read).Run([&](png_structp png, png_infop info) {
        // Texts and colour profiles aren't used, and would be unpacked to any size.
        png_set_keep_unknown_chunks(png, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);
        png_read_info(png, info);
        const std::int64_t width = png_get_image_width(png, info), height = png_get_image_height(png, info);
        if (width * height > maximalImageFilePixels)
            png_error(png, "too large");
        AskForPixels(png);
        const int passes = png_set_interlace_handling(png);
        png_read_update_info(png, info);
        if (png_get_rowbytes(png, info) != width * sizeof(MColor))
            png_error(png, "unknown format");

        bitmap.Create({ static_cast<int>(width), static_cast<int>(height) }, MBitmap::Kind::Surface);
        for (int pass = 0; pass < passes; ++pass)
            for (int y = 0; y < height; ++y)
                png_read_row(png, reinterpret_cast<png_bytep>(bitmap.GetRow(y)), nullptr);
    });
    return bitmap;
}

void SaveToPNG(const MBitmap& bitmap, MStream& stream)
{
    if (bitmap.IsEmpty())
        throw MException("Empty image cannot be saved to PNG.");
    Codec(stream, Codec::Direction::Write).Run([&](png_structp png, png_infop info) {
        png_set_compression_level(png, 9);
        png_set_IHDR(png, info, bitmap.GetWidth(), bitmap.GetHeight(), 8, PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE,
            PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
        png_set_bgr(png);
        png_write_info(png, info);
        for (int y = 0; y < bitmap.GetHeight(); ++y)
            png_write_row(png, reinterpret_cast<png_const_bytep>(bitmap.GetRow(y)));
        png_write_end(png, info);
    });
}

void SaveToPNG(const MPalettedBitmap& bitmap, MStream& stream)
{
    const MSize size = bitmap.GetSize();
    if (size.IsEmpty())
        throw MException("Empty image cannot be saved to PNG.");
    constexpr int count = std::tuple_size_v<MPalettedBitmap::Palette>;
    png_color colors[count];
    png_byte alphas[count];
    bool isOpaque = true;
    for (int i = 0; i < count; ++i) {
        const MColor color = bitmap.palette[i];
        colors[i] = { color.red, color.green, color.blue };
        alphas[i] = color.alpha;
        isOpaque &= color.alpha == 255;
    }
    Codec(stream, Codec::Direction::Write).Run([&](png_structp png, png_infop info) {
        png_set_compression_level(png, 9);
        png_set_IHDR(png, info, size.width, size.height, 8, PNG_COLOR_TYPE_PALETTE, PNG_INTERLACE_NONE,
            PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
        png_set_PLTE(png, info, colors, count);
        if (!isOpaque)
            png_set_tRNS(png, info, alphas, count, nullptr);
        png_write_info(png, info);
        for (int y = 0; y < size.height; ++y)
            png_write_row(png, bitmap.GetRow(y));
        png_write_end(png, info);
    });
}
