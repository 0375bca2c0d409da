#include "core/SystemError.h"
#include "io/MHexaStream.h"
#include "io/MMD5Stream.h"
#include "io/MStdFileStream.h"
#include "io/MZLibStream.h"
#include "platform/os/MFileSystem.h"
#include "platform/os/MFolderReader.h"
#include "tests/io/Support.h"
#include "tests/support/MTestFolder.h"

namespace {

// Delivers its bytes and can do nothing else but tell where it is.
class ForwardStream : public MStream {
public:
    explicit ForwardStream(std::string_view bytes)
        : bytes(bytes)
    {
    }
    int Read(void* destination, int count) override
    {
        count = static_cast<int>(bytes.copy(static_cast<char*>(destination), count, position));
        position += count;
        return count;
    }
    std::int64_t GetPosition() override { return position; }

private:
    std::string_view bytes;
    int position = 0;
};

std::string Read(MStream& stream, int count)
{
    std::string bytes(count, '\0');
    bytes.resize(stream.Read(bytes.data(), count));
    return bytes;
}

} // namespace

TEST(MStream, ReadsLinesAndTexts)
{
    MMemoryStream stream(Refer("ab\r\ncd\n\n\r"));
    MString line;
    EXPECT_EQ(stream.ReadRequiredLine(), "ab");
    EXPECT_EQ(stream.ReadRequiredLine(), "cd");
    EXPECT_EQ(stream.ReadRequiredLine(), "");
    EXPECT_FALSE(stream.ReadTextLine(line)) << "a lone carriage return is no line";
    EXPECT_EQ(GetError([&] { stream.ReadRequiredLine(); }), "Could not load a line from stream.");

    using namespace std::string_view_literals;
    stream.SetData(Refer("a\0b\r\nc\1\xAB"sv));
    EXPECT_EQ(stream.ReadAllText(), u"a\nb\nc\u00AB");
    EXPECT_EQ(stream.ReadAsHex(true), "6100620D0A6301AB");
}

TEST(MStream, ReadsLongLinesInPieces)
{
    using enum MStream::Line;
    MMemoryStream stream(Refer("abc\rd\ne"));
    char buffer[3];
    for (const auto& [result, text] : { std::pair(BufferFull, "ab"), { BufferFull, "cd" }, { Complete, "" },
             { Complete, "e" }, { EndOfStream, "" } }) {
        EXPECT_EQ(stream.ReadLine(buffer), result) << text;
        EXPECT_STREQ(buffer, text);
    }
    const std::string unended(510, 'x');
    stream.SetData(Refer(unended));
    EXPECT_EQ(stream.ReadRequiredLine().Length(), 510);
}

TEST(MStream, OffersWhatADerivedStreamLacks)
{
    ForwardStream stream("0123456789");
    Read(stream, 4);
    stream.Seek(8);
    EXPECT_EQ(Read(stream, 10), "89");
    EXPECT_EQ(GetError([&] { stream.Seek(-1, MFileOrigin::Current); }),
        "Service \"backward seek in a stream\" is not implemented.");
    EXPECT_EQ(GetError([&] { stream.Write("x", 1); }), "Service \"write to stream\" is not implemented.");
    stream.Seek(5000);
    EXPECT_EQ(GetError([&] { stream.ReadRequired(&stream, 1); }), "Could not read required data from stream.");
}

TEST(MMemoryStream, SharesItsBytesUntilItWrites)
{
    MMemoryStream stream;
    stream.WriteLine(u"\u00E9");
    EXPECT_EQ(GetBytes(stream), "\u00E9\n");
    const MData shared = stream.GetData();
    stream.Seek(-1, MFileOrigin::End);
    stream.Write("abc", 3);
    EXPECT_EQ(GetBytes(stream), "\u00E9abc");
    EXPECT_EQ(shared.Size(), 3);
    stream.Seek(20);
    EXPECT_EQ(stream.GetPosition(), 5);
    stream.Seek(-9, MFileOrigin::Current);
    EXPECT_EQ(stream.GetPosition(), 0);

    char bytes[] = "0123";
    stream.Attach(bytes, 2);
    stream.Write("ab", 2);
    EXPECT_NE(GetError([&] { stream.Write("c", 1); }), "") << "the caller's next bytes are not the stream's";
    EXPECT_STREQ(bytes, "ab23");
}

TEST(MStdFileStream, ReplacesAFileOnlyWhenItIsComplete)
{
    const MTestFolder folder;
    const MString path(folder / (std::u16string(245, u'n') + u"\u00E9.txt")); // as long as names can be
    EXPECT_EQ(GetError([&] { MStdFileStream(path, MFileMode::Read); }),
        "File \"" + path + "\" could not be opened. Make sure it exists.");
    EXPECT_EQ(GetError([&] { MStdFileStream(MString(folder / u"no/file"), MFileMode::Create); }),
        "File \"" + MString(folder / u"no/file")
            + "\" could not be created. Make sure there is no write-protected file already existing. "
            + GetSystemErrorText(std::make_error_code(std::errc::no_such_file_or_directory)));

    MStdFileStream file(path, MFileMode::Create);
    file.Write("0123456789", 10);
    file.Seek(4);
    file.Truncate();
    EXPECT_EQ(file.GetSize(), 4);
    file.Close();
    EXPECT_EQ(GetError([&] { file.Write("x", 1); }), "File stream is not initialized.");

    {
        MStdFileStream abandoned(path, MFileMode::Create);
        abandoned.Write("x", 1);
    }
    file.Open({}, MFileMode::Read);
    EXPECT_EQ(Read(file, 10), "0123");
    EXPECT_TRUE(file.IsEnd());
    file.Close();

    MFolderReader reader;
    MFolderReader::Entry entry;
    reader.Open(folder.GetPath());
    EXPECT_TRUE(reader.Next(entry));
    EXPECT_FALSE(reader.Next(entry)) << "nothing unfinished stays behind";
}

TEST(MZLibStream, GivesBackWhatItTook)
{
    std::string bytes(1 << 20, '\0');
    for (std::size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = static_cast<char>(i * i >> 7);
    MMemoryStream target;
    MZLibStream compressing(target, MZLibStream::Mode::Compress);
    compressing.Write(bytes.data(), static_cast<int>(bytes.size()));
    EXPECT_EQ(GetError([&] { compressing.Close(); }), "ZLIB stream has not been terminated.");
    compressing.Finish();
    compressing.Close();
    target.Write("behind", 6);

    target.Seek(0);
    MZLibStream plain(target, MZLibStream::Mode::Decompress);
    EXPECT_TRUE(Read(plain, static_cast<int>(bytes.size())) == bytes);
    EXPECT_EQ(plain.GetPosition(), 1 << 20);
    EXPECT_EQ(Read(plain, 1), "") << "the end can be asked for again and again";
    EXPECT_EQ(Read(plain, 1), "");

    for (std::string_view damaged : { std::string_view("<a/>"), std::string_view("\x78\xDA\x01", 3) }) {
        MMemoryStream source(Refer(damaged));
        plain.Open(source, MZLibStream::Mode::Decompress);
        EXPECT_EQ(GetError([&] { Read(plain, 1); }), "Source compressed stream has invalid content.");
    }
}

TEST(MHexaStream, WritesAndReadsDigits)
{
    MMemoryStream digits;
    MHexaStream stream(digits);
    stream.Write("\0\x7F\x80\xFF", 4);
    EXPECT_EQ(GetBytes(digits), "007F80FF");
    digits.SetData(Refer("0a1B2"));
    EXPECT_EQ(Read(stream, 3), "\x0A\x1B") << "a lone last digit doesn't count";
}

TEST(MMD5Stream, DigestsLikeEveryoneElse)
{
    struct Case {
        std::string text;
        const char* digest;
    };
    for (const Case& c : {
             Case{ "", "D41D8CD98F00B204E9800998ECF8427E" },
             Case{ "message digest", "F96B697D7CB7938D525A2F31AAF161D0" },
             Case{ std::string(55, 'a'), "EF1772B6DFF9A122358552954AD0DF65" },
             Case{ std::string(56, 'a'), "3B0C8AC703F828B04C6C197006D17218" },
             Case{ std::string(64, 'a'), "014842D480B571495A4A0363793F7367" },
         }) {
        MMD5Stream whole;
        whole.Write(c.text.data(), static_cast<int>(c.text.size()));
        whole.Finish();
        EXPECT_EQ(whole.GetDigestHex(), c.digest) << c.text;
        MMD5Stream bytewise;
        for (char byte : c.text)
            bytewise.Write(&byte, 1);
        bytewise.Finish();
        EXPECT_EQ(bytewise.GetDigestHex(), c.digest) << c.text;
    }
}

TEST(MHashStream, DigestsWholeBlocks)
{
    struct Blocks final : MHashStream {
        explicit Blocks(int size)
            : MHashStream(size)
        {
        }
        void ProcessBlock(std::span<const unsigned char> bytes) override { seen.append(bytes.begin(), bytes.end()); }
        int GetDigestSize() const override { return static_cast<int>(seen.size()); }
        void WriteDigest(MStream& target) const override { target.Write(seen.data(), GetDigestSize()); }
        std::string seen;
    };
    Blocks blocks(3);
    blocks.WriteString("12");
    blocks.WriteString("34567");
    EXPECT_EQ(blocks.seen, "123456");
    blocks.Finish();
    blocks.Finish();
    EXPECT_EQ(blocks.GetDigestHex(), "313233343536370000");
    EXPECT_THROW(Blocks(0).WriteString("1"), MException);
}

TEST(MMemoryStream, GoesOnWhereItWasAfterShrinking)
{
    MMemoryStream stream;
    stream.ShrinkToFit();
    stream.WriteString("abc");
    stream.Seek(2);
    stream.ShrinkToFit();
    stream.WriteString("de");
    EXPECT_EQ(stream.ReadAllText(true), "abde");
}
