#include "io/MMD5Stream.h"
#include "io/MStdFileStream.h"
#include "tests/io/Support.h"
#include "tests/support/MTestFolder.h"

namespace {

MString GetDigest(const MMemoryStream& stream)
{
    MMD5Stream digest;
    digest.Write(stream.GetData().Bytes(), stream.GetData().Size());
    digest.Finish();
    return digest.GetDigestHex();
}

std::string RepeatWord(std::string_view word, int count)
{
    std::string text(word);
    while (--count > 0)
        text.append(" ").append(word);
    return text;
}

} // namespace

// Stored documents are compared byte by byte by the people who keep them.
TEST(MXMLWriter, WritesTheSameBytesAsEver)
{
    MXMLElement settings("settings");
    settings.SetInt64Attribute("Version", 2);
    settings.SetAttribute("a", "x<y");
    settings.AddSubItem("band").SetAttribute("q", "1");
    settings.AddSubItem("note", "Hi & bye");

    MMemoryStream compact;
    MXMLWriter::Write(settings, compact, MXMLWriter::Form::Compact);
    EXPECT_EQ(compact.GetSize(), 124);
    EXPECT_EQ(GetDigest(compact), "0A0F5BD3C517F313CD69D2CB438EFB77");

    MMemoryStream indented;
    MXMLWriter::Write(settings, indented, MXMLWriter::Form::Indented);
    EXPECT_EQ(indented.GetSize(), 132);
    EXPECT_EQ(GetDigest(indented), "5B323256A33ADD5F393578358F89DD7D");
}

TEST(MXMLWriter, WritesWhatCanBeReadAgain)
{
    const MString texts[] = { "a\nb", "\"it's\" <b> & &amp;", u"\u00E9\u4E2D\U0001F600",
        MString::FromCStringCopy(RepeatWord("ab", 61)), MString::FromCStringCopy(std::string(150, 'x')) };
    for (const MString& text : texts)
        for (auto form : { MXMLWriter::Form::Compact, MXMLWriter::Form::Indented }) {
            MXMLElement element("e", text);
            element.SetAttribute("value", text + "  ");
            element.AddSubItem("child", text);
            const MXMLElement read = Parse(Write(element, form));
            EXPECT_EQ(read.GetText(), text);
            EXPECT_EQ(read.GetAttribute("value"), text + "  ");
            EXPECT_EQ(read.GetSubItem(0).GetText(), text);
        }
}

TEST(MXMLWriter, WrapsAndIndentsForReaders)
{
    const MXMLElement words("w", MString::FromCStringCopy(RepeatWord("ab", 61)));
    const std::string line = RepeatWord("ab", 21);
    EXPECT_EQ(Write(words, MXMLWriter::Form::Indented),
        "<w>\n\t" + line + "\n\t" + line + "\n\t" + RepeatWord("ab", 19) + "\n</w>\n");

    MXMLElement deep("d");
    MXMLElement* deepest = &deep;
    for (int i = 0; i < 40; ++i)
        deepest = &deepest->AddSubItem("d");
    EXPECT_THAT(Write(deep, MXMLWriter::Form::Indented), testing::HasSubstr("\n" + std::string(32, '\t') + "<d/>\n"));
}

TEST(MXMLWriter, RefusesWhatCouldNotBeRead)
{
    MXMLElement element("a");
    element.AddSubItem("");
    EXPECT_EQ(GetError([&] { Write(element); }), "XML entity cannot have empty name.");
    MXMLElement* deepest = &element;
    element.ClearSubItems();
    for (int i = 0; i < 1000; ++i)
        deepest = &deepest->AddSubItem("a");
    EXPECT_EQ(GetError([&] { Write(element); }), "Elements are nested too deeply.");
}

TEST(MXMLWriter, LeavesTheOldFileWhenSavingFails)
{
    const MTestFolder folder;
    const MString path((folder / u"settings.xml"));
    MXMLElement element("a");
    MXMLWriter::SaveFile(element, path);
    element.AddSubItem("");
    EXPECT_NE(GetError([&] { MXMLWriter::SaveFile(element, path); }), "");
    EXPECT_NE(GetError([&] { MXMLWriter::SaveZLibFile(element, path); }), "");
    MXMLElement loaded;
    EXPECT_TRUE(MXMLParser::ParseFile(loaded, path));
    EXPECT_EQ(Write(loaded), "<a/>");
}

TEST(MXMLElement, KeepsBytesInItsText)
{
    for (int size : { 0, 1, 4095, 4096, 8192, 12288 })
        for (bool compress : { false, true }) {
            std::string bytes(size, '\0');
            for (int i = 0; i < size; ++i)
                bytes[i] = static_cast<char>(i * i >> 3);
            MXMLElement element("e");
            element.SetDataFromBuffer(bytes.data(), size, compress);
            EXPECT_EQ(element.GetText().Mid(0, 4), !compress ? element.GetText().Mid(0, 4) : "78DA");

            MMemoryStream read;
            read.Write("before", 6);
            element.GetData(read, compress);
            EXPECT_EQ(read.GetPosition(), 6) << "the data begins where the stream stood";
            EXPECT_EQ(GetBytes(read), "before" + bytes);

            std::string buffer(size, 'x');
            element.GetDataToBuffer(buffer.data(), size, compress);
            EXPECT_EQ(buffer, bytes);
        }
}

TEST(MXMLElement, ReadsBytesOfAnyLength)
{
    unsigned char buffer[4] = { 1, 1, 1, 1 };
    MXMLElement("e", "00abFF7").GetDataToBuffer(buffer, 4, false);
    EXPECT_THAT(buffer, testing::ElementsAre(0, 0xAB, 0xFF, 1)) << "a lone last digit doesn't count";
    MXMLElement("e", "0102030405060708").GetDataToBuffer(buffer, 4, false);
    EXPECT_THAT(buffer, testing::ElementsAre(1, 2, 3, 4));
    EXPECT_EQ(GetError([&] { MXMLElement("e", "0G").GetDataToBuffer(buffer, 4, false); }),
        "Invalid character to be converted to a number.");

    MXMLElement small;
    small.SetDataFromBuffer("abc", 3, true);
    EXPECT_EQ(GetError([&] { small.GetDataToBuffer(buffer, 4, true); }), "Value doesn't have correct format.");
    MMemoryStream stream;
    small.SetText(small.GetText().Mid(0, 12));
    EXPECT_EQ(GetError([&] { small.GetData(stream, true); }), "Source compressed stream has invalid content.");
}

TEST(MXMLElement, KeepsDocumentsInItsText)
{
    const MXMLElement document = Parse("<a b=\"1\"><c>x y</c></a>");
    MXMLElement holder("holder");
    holder.StoreElementAsData(document, true);
    MXMLElement loaded;
    Parse(Write(holder)).LoadElementFromData(loaded, true);
    EXPECT_EQ(Write(loaded), Write(document));
}
