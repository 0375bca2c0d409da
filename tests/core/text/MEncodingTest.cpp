/*
 * Checks that codecs are found by name, that they turn bytes into text and back, and that lines
 * can be read and written through them. Decode and Encode wrap a codec so that the case tables can
 * use plain byte strings. The reader and writer tests run over ShortStream, where what is written
 * queues up to be read again in small pieces.
 */
#include "core/text/MEncoding.h"

#include "core/MException.h"
#include "core/files/MStream.h"
#include "core/files/MStreamTextReader.h"
#include "core/files/MStreamTextWriter.h"
#include "tests/support/PrintText.h"

#include <cstring>
#include <gtest/gtest.h>

using namespace std::string_literals;

namespace {

// The size goes along with the bytes, so a zero inside them reaches the codec instead of ending
// the string here.
MString Decode(const char* name, const std::string& bytes)
{
    return MEncoding::GetCodec(name).Decode({ reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size() });
}

std::string Encode(const char* name, const MString& text, bool terminated = false)
{
    const MData data = MEncoding::GetCodec(name).Encode(text, terminated);
    return { reinterpret_cast<const char*>(data.Bytes()), static_cast<std::size_t>(data.Size()) };
}

// Delivers a few bytes at a time, so that characters and lines are cut anywhere.
class ShortStream final : public MStream {
public:
    // Write appends at the end and Read takes from the front, so one object serves as both file
    // and reader.
    std::string bytes;

    void Write(const void* source, int count) override { bytes.append(static_cast<const char*>(source), count); }
    int Read(void* destination, int count) override
    {
        // At most 3 bytes, which splits a four-byte character and, at odd offsets, a UTF-16 unit.
        // An empty stream gives 0.
        count = std::min({ count, 3, static_cast<int>(bytes.size()) });
        std::memcpy(destination, bytes.data(), count);
        bytes.erase(0, count);
        return count;
    }
};

} // namespace

TEST(MEncoding, FindsCodecsByEveryName)
{
    EXPECT_EQ(MEncoding::GetCodec("").GetName(), "ascii");
    // Case and hyphens do not matter here: "UTF-8" finds utf8 and "Utf16" finds utf16.
    EXPECT_EQ(MEncoding::GetCodec("UTF-8").GetName(), "utf8");
    EXPECT_EQ(MEncoding::GetCodec("Utf16").GetName(), "utf16");
    EXPECT_EQ(MEncoding::GetCodec("iso-8859-1").GetName(), "windows-1252");
    EXPECT_EQ(MEncoding::GetCodec("HP-ROMAN8").GetName(), "roman8");
    try {
        // The name that the codec for "" reports cannot be used to look it up.
        MEncoding::GetCodec("ascii");
        FAIL();
    } catch (const MException& error) {
        EXPECT_EQ(error.GetMessage(), "No codec found for encoding ascii.");
    }
}

TEST(MEncoding, Decodes)
{
    struct Case {
        const char* why;
        const char* codec;
        std::string bytes;
        MString text;
    };
    // In the third case C3 opens a two-byte sequence, but A cannot continue it: the broken start
    // becomes U+0001 and A is read on its own. That expected text is written in two pieces because
    // \x01A would be a single escape. F7 BF BF BF stands for 0x1FFFFF, above the last code point
    // 0x10FFFF.
    for (const Case& c : {
             Case{ "a byte order mark is dropped", "utf8", "\xEF\xBB\xBF"s + "A", "A" },
             Case{ "above the basic plane", "utf8", "\xF0\x9F\x98\x80", u"\U0001F600" },
             Case{ "the byte after a broken sequence counts", "utf8", "\xC3"s + "A\xE2\x82\xC3\xA9",
                 u"\x01"
                 u"A\x01é" },
             Case{ "stray continuations and open ends are dropped", "utf8", "a\x80\xFF"s + "b\xE2\x82", "ab" },
             Case{ "a number beyond Unicode", "utf8", "\xF7\xBF\xBF\xBF", u"\x01" },
             Case{ "a zero ends the text", "utf8", "A\0B"s, "A" },
             Case{ "a zero ends the text", "utf16", "A\0\0\0B\0"s, "A" },
             Case{ "an odd byte is left out", "utf16", "\x2D\x4E\x01", u"\u4E2D" },
             Case{ "bytes keep their value", "", "\xE9", u"é" },
             Case{ "as Windows reads it", "ISO-8859-1", "\x80", u"€" },
             Case{ "a control character", "ISO-8859-2", "\x80", u"\x80" },
             Case{ "unassigned", "ISO-8859-7", "\xA4\xA3", u"\uFFFD£" },
             Case{ "an overline", "ISO-8859-8", "\xAF", u"\u203E" },
             Case{ "the euro sign", "Apple Roman", "\xDB", u"€" },
         })
        EXPECT_EQ(Decode(c.codec, c.bytes), c.text) << c.codec << ": " << c.why;
}

TEST(MEncoding, Encodes)
{
    struct Case {
        const char* why;
        const char* codec;
        MString text;
        std::string bytes;
    };
    const char16_t loneSurrogate[] = { 0xD800, u'A', 0xDC00, 0 };
    for (const Case& c : {
             Case{ "every length", "utf8", u"Aé€\U0001F600", "A\xC3\xA9\xE2\x82\xAC\xF0\x9F\x98\x80" },
             Case{ "the last plane", "utf8", u"\U0010FE01", "\xF4\x8F\xB8\x81" },
             Case{ "lone surrogates are dropped", "utf8", loneSurrogate, "A" },
             Case{ "accents are dropped", "", u"é", "e" },
             Case{ "unknown characters are dropped", "windows-1252", u"€\u0100", "\x80" },
         })
        EXPECT_EQ(Encode(c.codec, c.text), c.bytes) << c.codec << ": " << c.why;
    // The closing zero is as wide as a character: two bytes in UTF-16, one in KOI8-R.
    EXPECT_EQ(Encode("utf16", "A", true), "A\0\0\0"s);
    EXPECT_EQ(Encode("koi8-r", "A", true), "A\0"s);
}

TEST(MStreamTextReader, ReadsLinesInEveryEncoding)
{
    for (const char* name : { "", "utf-8", "utf-16", "windows-1252" }) {
        const MEncoding::Codec& codec = MEncoding::GetCodec(name);
        ShortStream stream;
        // Comes before any text, as ReadHeader below takes the header off the front before the
        // first line is read.
        codec.WriteHeader(stream);
        MStreamTextWriter writer(stream, codec);
        writer.WriteLine(u"é\r1");
        writer.WriteLine("");
        // 5 + 5000 characters and no line end. The reader still has to give this as a line, and
        // only the call after it returns false and empties the text.
        writer.WriteText(MString("last ") + MString(std::u16string(5000, u'x')));
        writer.Close();

        codec.ReadHeader(stream);
        MStreamTextReader reader(stream, codec);
        MString line;
        EXPECT_TRUE(reader.ReadLine(line));
        EXPECT_EQ(line, u"é1") << name;
        EXPECT_TRUE(reader.ReadLine(line));
        EXPECT_EQ(line, "") << name;
        EXPECT_TRUE(reader.ReadLine(line));
        EXPECT_EQ(line.Length(), 5005) << name;
        EXPECT_FALSE(reader.ReadLine(line)) << name;
        EXPECT_EQ(line, "");
    }
}

TEST(MStreamTextReader, DoesNotTakeHalfACharacterForALineEnd)
{
    const MEncoding::Codec& codec = MEncoding::GetCodec("utf-16");
    ShortStream stream;
    MStreamTextWriter writer(stream, codec);
    // As little-endian bytes this is 00 01 0A 4E 00 0A. The 0A bytes are halves of characters, so
    // a line end may only be looked for in whole units.
    writer.WriteLine(u"\u0100\u4E0A\u0A00");
    writer.Close();
    MString line;
    MStreamTextReader(stream, codec).ReadLine(line);
    EXPECT_EQ(line, u"\u0100\u4E0A\u0A00");

    // The byte order mark of big-endian text, which this codec refuses.
    stream.bytes = "\xFE\xFF";
    EXPECT_THROW(codec.ReadHeader(stream), MException);
}
