/*
 * Builds small element trees, writes them with MXMLWriter to memory or to a file, and compares the
 * result with fixed bytes, expected text or a tree that is parsed from it. Digests and layout
 * checks pin the exact output, while the round trips only ask that nothing is lost. The last tests
 * cover trees that can't be written and what a failed save leaves on disk.
 */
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

// Gives the word once even for a count of 0 or less. 61 times "ab" makes 61 * 2 + 60 = 182
// characters.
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
    // The size alone would miss a change that keeps the length, such as two attributes that swap
    // places.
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
            // XML parsers turn a raw line break in an attribute into a blank, so "a\nb" survives
            // only if it is written as a reference.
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
    // 21 words fill 62 characters and another would make 65, so the 61 words split into 21, 21 and
    // 19.
    EXPECT_EQ(Write(words, MXMLWriter::Form::Indented),
        "<w>\n\t" + line + "\n\t" + line + "\n\t" + RepeatWord("ab", 19) + "\n</w>\n");

    MXMLElement deep("d");
    MXMLElement* deepest = &deep;
    for (int i = 0; i < 40; ++i)
        deepest = &deepest->AddSubItem("d");
    // The innermost of the 41 elements lies 40 levels deep but gets 32 tabs, where indentation
    // stops growing.
    EXPECT_THAT(Write(deep, MXMLWriter::Form::Indented), testing::HasSubstr("\n" + std::string(32, '\t') + "<d/>\n"));
}

TEST(MXMLWriter, RefusesWhatCouldNotBeRead)
{
    MXMLElement element("a");
    element.AddSubItem("");
    EXPECT_EQ(GetError([&] { Write(element); }), "XML entity cannot have empty name.");
    MXMLElement* deepest = &element;
    // The nameless child has to go, or its error could hide the one about depth.
    element.ClearSubItems();
    for (int i = 0; i < 1000; ++i)
        deepest = &deepest->AddSubItem("a");
    EXPECT_EQ(GetError([&] { Write(element); }), "Elements are nested too deeply.");
}

TEST(MXMLWriter, SavesFilesInOtherEncodings)
{
    const MTestFolder folder;
    const MString path((folder / u"settings.xml"));
    const MXMLElement element("a", u"\u0416");
    MXMLWriter::SaveFile(element, path, MXMLWriter::Form::Compact, "windows-1251");
    // This is ">", the single byte C6 for U+0416 in windows-1251, and "<". UTF-8 would give D096
    // in the middle.
    EXPECT_GT(MStdFileStream(path, MFileMode::Read).ReadAsHex().FindNoCase("3EC63C"), 0);

    MXMLWriter::SaveZLibFile(element, path, "KOI8-R");
    MStdFileStream file(path, MFileMode::Read);
    MXMLElement loaded;
    MXMLParser::ParseZLibOrPlain(loaded, file);
    EXPECT_EQ(loaded.GetText(), element.GetText());
}

TEST(MXMLWriter, LeavesTheOldFileWhenSavingFails)
{
    const MTestFolder folder;
    const MString path((folder / u"settings.xml"));
    MXMLElement element("a");
    MXMLWriter::SaveFile(element, path);
    // From here on the tree can't be written, while the file still holds the good one.
    element.AddSubItem("");
    EXPECT_NE(GetError([&] { MXMLWriter::SaveFile(element, path); }), "");
    EXPECT_NE(GetError([&] { MXMLWriter::SaveZLibFile(element, path); }), "");
    MXMLElement loaded;
    EXPECT_TRUE(MXMLParser::ParseFile(loaded, path));
    EXPECT_EQ(Write(loaded), "<a/>");
}
