/*
 * Checks how the presets file is named, written, read and rescued. Much of it damages the file on
 * purpose: what is still complete has to be read, reading must leave the bytes alone, and the
 * first write afterwards has to keep a copy with ".damaged" at the end of its name. Other tests
 * cover names that XML can't hold, two instances writing at once, and the merge of a file left in
 * an older place. Results are mostly read back through a new Instance or from the bytes on disk.
 */
#include "io/MMD5Stream.h"
#include "presets/PresetTree.h"
#include "tests/presets/Support.h"
#include "values/geometry/MColor.h"

#include <thread>

using namespace std::string_view_literals;

TEST_F(Presets, WithoutNamesStayPlain)
{
    Instance colors(MPresetKind::Color());
    colors.value = MColor::FromRGB(0xFF0000).ToHexString();
    EXPECT_TRUE(colors.commands.QuickAdd());
    EXPECT_THAT(colors.user.proposals, testing::IsEmpty());

    const std::string bytes = ReadFile(MString(*this / u"Corvane/mcolorpresets.xml"));
    MMD5Stream digest;
    digest.Write(bytes.data(), static_cast<int>(bytes.size()));
    digest.Finish();
    // The digest pins the file byte for byte, so even a change of white space or of the order of
    // attributes fails here. The bytes are printed to show what has changed.
    EXPECT_EQ(digest.GetDigestHex().ToLower(), "3b0cf6760f1835885e995bc25185d206") << bytes;
}

// Under another name, users would have no presets any more.
TEST_F(Presets, KeepTheNamesOfTheirFiles)
{
    using Kind = MPresetKind;
    for (const auto& [kind, name] :
        { std::pair(Kind::Plugin("Valtrix"), "Valtrix"), { Kind::Controllers("Valtrix"), "ValtrixControllers" },
            { Kind::FrequencyAreas(), "MEqualizerAreasEditor" }, { Kind::Analyzer(), "MSpectralAnalyzer" },
            { Kind::AnalyzerPrefilter(), "MSpectralAnalyzerPrefilter" },
            { Kind::SignalGenerator(), "MSignalGenerator" }, { Kind::StepSequence(), "MStepSequence" },
            { Kind::Color(), "mcolor" }, { Kind::ColorMap(), "MValueToColor5" }, { Kind::Envelope(), "menvelope" },
            { Kind::Style(), "mbasestyleconfiguration" } })
        EXPECT_EQ(MFilePath::GetFileName(MPresetFile(kind.typeName).GetPath()), MString(name) + "presets.xml");
}

TEST_F(Presets, MayHaveAnyName)
{
    const MString name = u"<Café> & \"b\"  'c' 𝄞 ";
    // The suffix keeps the length of each text; without it, the second name would end at its zero
    // character. A preset that Delete couldn't find again would show up in the description below.
    EXPECT_EQ(Add(name, "1").GetName(), name);
    // Files can't hold all of these characters, and the presets have to be found again without them.
    for (const std::u16string_view odd : { u"two\r\nlines\t\x01"sv, u"a\0b"sv, u"half \xD800"sv })
        library.Delete(Add(MString(odd), MString(odd)));
    EXPECT_EQ(Describe(), name + "=1");
}

TEST_F(Presets, HaveNamesOfASensibleLength)
{
    const std::string endless(100'000, 'x');
    Fill(Preset(endless) + Folder(endless, Preset("A")));
    EXPECT_EQ(GetPreset(0).GetName().Length(), PresetTree::maximalNameLength);
    // Positions: the preset with the endless name is 0, and A in the endless folder is 1. The
    // folder is known by its shortened name but stands in the file with the full one.
    EXPECT_TRUE(commands.Load(GetPreset(1))) << "its folder is found in the file";
    Add(MString::FromCStringCopy(endless), "2");
    // The file started with two names of 100,000 characters. Writing has to shorten these as well
    // as the new one to get below the limit.
    EXPECT_LT(ReadFile(path).size(), 10'000u);
}

TEST_F(Presets, ThatStandBeforeACutAreAllRead)
{
    Fill(Preset("A") + Folder("F", Preset("B") + Folder("G", Preset("C")) + Preset("D")));
    // Makes the library write the file itself. Fill writes presets as empty elements without an
    // end tag, and the loop below counts end tags to know how many presets are complete.
    Add("E", "1");
    const std::string whole = ReadFile(path);
    // Each cut loses at least two bytes, so it never spares everything but the last character.
    for (std::size_t size = 10; size < whole.size() - 1; size += 10) {
        SCOPED_TRACE(size);
        const std::string cut = whole.substr(0, size);
        std::size_t complete = 0;
        for (std::size_t end = 0; (end = cut.find("</preset>", end + 1)) != cut.npos;)
            ++complete;
        WriteFile(path, cut);
        EXPECT_EQ(commands.Open().value().CollectPresets().size(), complete);
        // Taking the message out here lets the check after QuickAdd show that the damage isn't
        // reported a second time.
        EXPECT_GT(std::exchange(user.information, {}).FindNoCase(path), 0) << "the user has to learn which file it is";
        EXPECT_EQ(commands.LoadPresetByOffset(1), complete > 0);
        ASSERT_EQ(ReadFile(path), cut) << "reading changes nothing";

        user.answers = { "New" };
        // The first write after the damage: it has to save the cut file under another name before
        // replacing it.
        EXPECT_TRUE(commands.QuickAdd());
        EXPECT_EQ(user.information + user.error, "") << "it is said once";
        EXPECT_EQ(Instance().library.Read().CollectPresets().size(), complete + 1);
        ASSERT_EQ(ReadFile(path + ".damaged"), cut);
        // Otherwise the copy of the next round would get a number, as in the test below.
        MFile::Delete(path + ".damaged");
    }
    WriteFile(path, "");
    Add("D", "2");
    EXPECT_EQ(Describe(), "D=2");
    EXPECT_FALSE(MFile::Exists(path + ".damaged")) << "a blank file holds nothing that could be lost";
}

TEST_F(Presets, ThatAreCompleteSurviveDamageAroundThem)
{
    // The first part leaves the root open and the last part closes it, so the damage in between
    // always lies inside the root, with complete presets on both sides.
    const std::string first = "<x>" + Preset("A") + Folder("F", Preset("B")), last = Preset("Z") + "</x>";
    struct Case {
        const char* why;
        std::string bytes;
        const char* library;
    };
    int count = 0;
    for (const Case& c : {
             Case{ "two files in one", first + "</x><?xml version=\"1.0\"?><x>" + last, "A=1 Z=1 N=2 F(B=1)" },
             Case{ "a broken tag", first + "<preset name=\"C\" <>" + last, "A=1 Z=1 N=2 F(B=1)" },
             Case{ "a lost end", first + "<preset name=\"C\"><band/>" + last, "A=1 Z=1 N=2 F(B=1)" },
             Case{ "damage in a preset", first + "<preset name=\"C\"><a></b></preset>" + last, "A=1 Z=1 N=2 F(B=1)" },
             Case{ "an end too many", first + "</Directory>" + last, "A=1 Z=1 N=2 F(B=1)" },
             Case{ "no markup at all", "RIFF", "N=2" },
         }) {
        WriteFile(path, c.bytes);
        Add("N", "2");
        EXPECT_EQ(Instance().Describe(), c.library) << c.why;
        // The copies of earlier cases are still there and must not be overwritten: the first is
        // ".damaged", the second ".damaged2", and so on.
        EXPECT_EQ(ReadFile(path + ".damaged" + (++count > 1 ? MString::FromInt64(count) : "")), c.bytes) << c.why;
    }
}

TEST_F(Presets, AreNotReplacedByAFileThatCouldNotBeRead)
{
    Fill(Preset("A") + Folder("F"));
    MXMLElement deep;
    // Builds nested folders up to just below the limit. Put inside a folder of the library, they
    // are too deep to be read again, so the write has to be refused.
    for (MXMLElement* level = &deep; level->GetDepth() < MXMLElement::maximalLevels - 1;)
        level = &level->AddSubItem("Directory");
    EXPECT_NE(GetError([&] { library.ReplaceFolderContents(GetFolder(0), deep); }), "");
    MXMLElement malformed;
    // An element name with a space can be built in memory, but no parser would accept it in a
    // file.
    malformed.AddSubItem("a b");
    EXPECT_NE(GetError([&] { library.Add(library.Read(), malformed); }), "");
    EXPECT_EQ(Instance().Describe(), "A=1 F()");
}

TEST_F(Presets, OfTwoInstancesAllArrive)
{
    const auto add = [](const char* name) {
        // Each thread has an instance of its own, so the two meet only in the file. Every Add
        // reads, changes and writes the whole file; if two of these overlapped, one preset would
        // be lost and the count would fall below 40.
        Instance own;
        for (int i = 0; i < 20; ++i)
            own.Add(name, MString::FromInt64(i));
    };
    std::thread other(add, "other");
    add("own");
    other.join();
    EXPECT_EQ(library.Read().GetPresets().size(), 40u);
}

TEST_F(Presets, OfAnOlderFileAreAllTakenOver)
{
    const MString older(*this / u"Testpresets.xml");
    const std::string olderPresets = "<x>" + Preset("bass", "2") + Preset("Same") + Folder("f", Preset("A", "2"))
        + Folder("G", Folder("H", Preset("B"))) + "</x>";
    WriteFile(older, olderPresets);
    EXPECT_EQ(Describe(), "") << "it waits for a present file";

    Fill(Preset("Bass") + Preset("Same") + Folder("F", Preset("A")));
    // The first 60 bytes hold "bass" completely and end within "Same". Not even "bass" is taken
    // over, because the merge waits for a file that is whole.
    WriteFile(older, olderPresets.substr(0, 60));
    EXPECT_EQ(Describe(), "Bass=1 Same=1 F(A=1)");
    EXPECT_TRUE(MFile::Exists(older)) << "what is damaged stays";

    // The second round finds its presets already merged and must add nothing. "Same" is equal in
    // both files and stays single, while presets with other values are added beside the present
    // ones. Folder "f" is merged into "F".
    for (const char* why : { "the first time", "as if it couldn't be deleted" }) {
        WriteFile(older, olderPresets);
        EXPECT_EQ(Describe(), "Bass=1 Same=1 bass=2 F(A=1 A=2) G(H(B=1))") << why;
        EXPECT_FALSE(MFile::Exists(older));
    }
    // Position 5 is B in G and H. With index 0 it counts as dealt with, and an exchange doesn't
    // send it.
    EXPECT_EQ(GetPreset(5).GetElement().GetAttribute("ExchangeIndex"), "0");
}
