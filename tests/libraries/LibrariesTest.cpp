// Every library that the product calls links and runs in this build.
#include <FLAC/stream_decoder.h>
#include <gtest/gtest.h>
#include <mpg123.h>
#include <png.h>
#include <zlib.h>

#include <ft2build.h>
#include FT_FREETYPE_H

TEST(Libraries, Zlib)
{
    // This is the well-known check value of CRC-32 for these nine digits, so zlib has to calculate
    // and not merely link.
    EXPECT_EQ(crc32(0, reinterpret_cast<const Bytef*>("123456789"), 9), 0xCBF43926u);
}

TEST(Libraries, Png)
{
    // Refuses a library that doesn't fit the header.
    png_structp reader = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    ASSERT_NE(reader, nullptr);
    png_destroy_read_struct(&reader, nullptr, nullptr);
}

TEST(Libraries, FreeType)
{
    FT_Library library = nullptr;
    ASSERT_EQ(FT_Init_FreeType(&library), 0);
    EXPECT_EQ(FT_Done_FreeType(library), 0);
}

TEST(Libraries, Flac)
{
    FLAC__StreamDecoder* decoder = FLAC__stream_decoder_new();
    ASSERT_NE(decoder, nullptr);
    // A new decoder stays in this state until one of the init functions is called, so no stream is
    // needed here.
    EXPECT_EQ(FLAC__stream_decoder_get_state(decoder), FLAC__STREAM_DECODER_UNINITIALIZED);
    FLAC__stream_decoder_delete(decoder);
}

TEST(Libraries, Mpg123)
{
    ASSERT_EQ(mpg123_init(), MPG123_OK);
    int error = MPG123_OK;
    mpg123_handle* decoder = mpg123_new(nullptr, &error);
    // Without a handle the reason is found in the error variable, which goes into the message as
    // text.
    EXPECT_NE(decoder, nullptr) << mpg123_plain_strerror(error);
    mpg123_delete(decoder);
}
