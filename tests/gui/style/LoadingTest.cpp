/*
 * Loads styles from the built-in resources, from memory and from files in a test folder, then
 * checks which definition wins, how sizes scale and what a failed load leaves behind. Loading
 * takes two steps: LoadSettings or LoadResources says what to use, and LoadDefinition builds the
 * look from it. The tests change the XML index through MEditedStyle, write it out with SaveStyle
 * where a file is needed, and compare metrics, sizes or the style name afterwards. An unusual
 * deflayoutspace serves as a marker, so that one number tells which style is in use.
 */
#include "core/MException.h"
#include "gui/style/definition/MStyleSource.h"
#include "io/MStdFileStream.h"
#include "resources/BuiltInPackage.h"
#include "resources/LibraryResources.h"
#include "tests/gui/style/MEditedStyle.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

namespace {

using enum MControlType;

// Writes the resources as they stand in the index, whether or not LoadDefinition has accepted
// them. That is how a test can edit a style into a damaged state and still get a file of it.
void SaveStyle(const MTexturedStyle& style, const std::u16string& path)
{
    MStdFileStream file(MString(path), MFileMode::Create);
    style.SaveResources(file);
    file.Close();
}

// Puts the same text into every attribute that looks like a number, down through the whole tree.
// The "resources" subtree stays as it is, so the pictures and fonts can still be found and the
// numbers of the definition are what gets tested.
void SetAllNumbers(MXMLElement& element, const MString& text)
{
    if (element.GetName() == "resources")
        return;
    // The loop runs over a copy of the attributes because SetAttribute changes the element's own
    // list meanwhile.
    for (const MAttribute& attribute : MList(element.GetAttributes()))
        if (attribute.value[0] <= '9')
            element.SetAttribute(attribute.name, text);
    for (MXMLElement& child : element)
        SetAllNumbers(child, text);
}

} // namespace

TEST(StyleLoading, ScalesOnlyWhatTheDefinitionLetsScale)
{
    MEditedStyle style(R"(<style scaleall="0" ResizeX="1.5" ResizeY="2" xspaceinmcontent="5" yspaceinmcontent="5"
        checkboxiconsize="50"><defaultcontrolsizes x="30" y="0"/><minimalcontrolsizes x="10" y="25"/>
        <fonts><normal id="Roboto-Bold"/><bold id="Roboto-Bold"/><italic id="Roboto-Bold"/><small id="Roboto-Bold"/>
        <large1 id="Roboto-Bold"><face name="Not installed" height="50"/></large1><large2 id="Roboto-Bold" height="30"/>
        <large3 id="Roboto-Bold" height="10"/></fonts></style>)");
    // With scaleall="0" the horizontal space still scales, 5 * 1.5 = 7.5 cut to 7, while the
    // vertical one keeps its 5 in spite of ResizeY="2".
    EXPECT_EQ(style.GetMetric(MLayoutSpace::ContentSpaceX), 7);
    EXPECT_EQ(style.GetMetric(MLayoutSpace::ContentSpaceY), 5);
    EXPECT_EQ(style.GetMetric(MLayoutSpace::ListBoxItemHeight), 40);
    EXPECT_EQ(style.GetMinimalClientSize({ .type = Static }), (MSize{ 30, 0 })) << "the general sizes work crosswise";
    // The width is 30 * 1.5 = 45. The default height of 0 gives way to the minimal height, 25 * 2
    // = 50.
    EXPECT_EQ(style.GetDefaultControlSize(Static), (MSize{ 45, 50 }));
    EXPECT_EQ(style.GetDefaultControlSize(CheckBox).width, 50);
    EXPECT_EQ(style.GetDefaultControlSize(Knob), (MSize{ 110, 74 }));
    EXPECT_EQ(style.GetIcon(MStdIcon::OK).GetSize(), (MSize{ 24, 32 }));
    const auto line = [&](MStdFont font) { return style.GetFont(font).GetLineHeight(); };
    EXPECT_EQ(line(MStdFont::Large1), line(MStdFont::Normal)) << "a face that is missing counts for nothing";
    EXPECT_EQ(line(MStdFont::Large4), line(MStdFont::Large2)) << "three times the next smaller one";

    // Edit merges, so ResizeY stays at 2 from the first definition. Now that everything scales,
    // the vertical space becomes 5 * 2 = 10 and the knob's width doubles from 110 to 220.
    style.Edit(R"(<style scaleall="1" ResizeX="2"/>)");
    style.LoadDefinition();
    EXPECT_EQ(style.GetMetric(MLayoutSpace::ContentSpaceY), 10);
    EXPECT_EQ(style.GetDefaultControlSize(Knob), (MSize{ 220, 74 }));
}

TEST(StyleLoading, ADamagedDefinitionLeavesTheOldLookAndItsResources)
{
    MEditedStyle style(R"(<style deflayoutspace="7"/>)");
    // The reference is taken once and used after the failed loads and after the successful one, so
    // the style has to keep this font object alive and in place throughout.
    const MFont& font = style.GetFont(MStdFont::Normal);
    for (const auto& [changes, message] : {
             std::pair(R"(<style><colors/></style>)", "Could not find required attribute (text)."),
             { R"(<style><fonts><normal id="x"/></fonts></style>)", "Cannot find requested resource (x)." },
             { R"(<style><splitter/></style>)", "Could not find required subitem (vimage)." },
             { R"(<style><button><image op="x"/></button></style>)", "Invalid MColorOp identifier to parse (x)." },
         }) {
        MEditedStyle damaged;
        // The edit follows the constructor's LoadDefinition and no other load comes after it, so
        // this object never reads its own damage. The exception has to come from the style under
        // test.
        damaged.Edit(changes);
        MMemoryStream file;
        damaged.SaveResources(file);
        // Saving leaves the stream at its end, and reading has to start from the beginning.
        file.Seek(0);
        style.LoadResources(file);
        try {
            style.LoadDefinition();
            ADD_FAILURE() << changes;
        } catch (const MException& error) {
            EXPECT_EQ(error.GetMessage(), message);
        }
        // The 7 comes from the definition loaded before the loop, so the failed attempt must not
        // have replaced any of it.
        EXPECT_EQ(style.GetMetric(MLayoutSpace::Default), 7);
    }
    EXPECT_GT(font.GetAdvance('W'), 0) << "a glyph that nobody has asked for before";

    // This succeeds only if the failed load brought the earlier resources back. Otherwise the edit
    // would land in the last damaged index, whose button still has the operation "x", and
    // LoadDefinition would throw again.
    style.Edit(R"(<style ResizeY="2"><knob><image/></knob></style>)");
    style.LoadDefinition();
    EXPECT_GT(font.GetLineHeight(), 25) << "fonts are refilled in place, and a damaged knob is no reason to fail";
}

TEST(StyleLoading, SettingsChooseAStyleAndNeverFail)
{
    const MTestFolder folder;
    MTexturedStyle style;
    style.GetFiles().SetFolder(MString(folder / u"styles"));
    // Returns the name together with the layout space, because a file may bear the name of the
    // built-in style. The space then tells them apart: 4 is built in, 9 comes from a saved file.
    const auto choose = [&](const char* name) {
        MXMLElement settings;
        settings.SetAttribute("Style", name);
        style.LoadSettings(settings);
        style.LoadDefinition();
        return std::pair(style.GetStyleName(), style.GetMetric(MLayoutSpace::Default));
    };
    const auto expect = [](const char* name, int space) { return std::pair(MString(name), space); };
    const auto builtIn = expect("Default (light)", 4);
    EXPECT_EQ(choose("Nothing is installed"), builtIn);

    MEditedStyle other(R"(<style deflayoutspace="9"/>)");
    SaveStyle(other, folder / u"Outside.mrf");
    // The file does exist one level above the style folder, so the built-in result shows that a
    // name cannot lead out of that folder.
    EXPECT_EQ(choose("../Outside"), builtIn);

    style.GetFiles().SetFolder(MString(folder.GetPath()));
    // The name is found regardless of case, and the style reports the spelling of the file.
    EXPECT_EQ(choose("outside"), expect("Outside", 9));
    SaveStyle(other, folder / u"amber.mrf");
    // For a name that isn't there, the first file in alphabetical order steps in. Case doesn't
    // count here either, since a plain comparison of characters would put "Outside" before
    // "amber".
    EXPECT_EQ(choose("Gone"), expect("amber", 9));
    SaveStyle(other, folder / u"Default.mrf");
    // "Default" is preferred to "amber", although it comes later in the alphabet.
    EXPECT_EQ(choose("Gone"), expect("Default", 9));
    EXPECT_EQ(choose("Default (light)"), builtIn);
    SaveStyle(other, folder / u"Default (light).mrf");
    EXPECT_EQ(choose("Default (light)"), expect("Default (light)", 9));
    // The four are Outside, amber, Default and Default (light). The built-in style adds no entry
    // of its own.
    EXPECT_EQ(style.GetFiles().GetNames().Count(), 4);

    other.Edit("<style><splitter/></style>");
    SaveStyle(other, folder / u"Damaged.mrf");
    // The space of 4 shows that a damaged file gives way to the style that is really built in, not
    // to the file "Default (light).mrf", which would give 9.
    EXPECT_EQ(choose("Damaged"), builtIn);
    MStdFileStream(MString(folder / u"Empty.mrf"), MFileMode::Create).Close();
    EXPECT_EQ(choose("Empty"), builtIn);
}

TEST(StyleLoading, AFileThatIsDamagedOnlyAtTheChosenSizeGivesWayToo)
{
    const MTestFolder folder;
    MEditedStyle damaged;
    // Spoils a single picture, the one for double size. At size 1 nothing asks for it and the file
    // loads, while at size 2 the whole file is given up for the built-in style.
    for (MXMLElement& entry : damaged.GetRoot().GetOrAddSubItem("resources"))
        if (entry.GetAttribute("id") == "iconok@2x")
            entry.SetAttribute("size", "1");
    SaveStyle(damaged, folder / u"Damaged.mrf");

    for (const auto& [size, expected] : { std::pair("1", "Damaged"), { "2", "Default (light)" } }) {
        MXMLElement settings;
        settings.SetAttribute("Style", "Damaged");
        settings.SetAttribute("ResizeX", size);
        settings.SetAttribute("ResizeY", size);
        MTexturedStyle style;
        style.GetFiles().SetFolder(MString(folder.GetPath()));
        style.LoadSettings(settings);
        style.LoadDefinition();
        EXPECT_EQ(style.GetStyleName(), expected);
    }
}

TEST(StyleLoading, SettingsComeBackAsTheyApply)
{
    MTexturedStyle style;
    MXMLElement settings, saved;
    // There is nothing to save before LoadSettings has been called, and that is an error rather
    // than an empty result.
    EXPECT_THROW(style.SaveSettings(saved), MException);
    settings.SetAttribute("maincolor2", "abcdef");
    settings.SetAttribute("ResizeX", "1e9");
    settings.SetAttribute("ResizeY", "-3");
    style.LoadSettings(settings);
    style.LoadDefinition();
    style.SaveSettings(saved);
    EXPECT_EQ(saved.GetAttribute("maincolor3"), "F9A002FF");
    EXPECT_EQ(saved.GetAttribute("maincolor2"), "abcdef");
    // Factors out of range are moved to the nearest limit when they are read, 1e9 to 2 and -3 to
    // 0.8, and the limited values are what gets saved.
    EXPECT_EQ(saved.GetAttribute("ResizeX"), "2.000000000000");
    EXPECT_EQ(saved.GetAttribute("ResizeY"), "0.800000000000");
    EXPECT_EQ(saved.GetAttribute("Style"), "Default (light)");

    // Settings without factors bring the size back to 1. With the earlier factors, 15 by 15 would
    // become 30 by 12.
    style.LoadColorsAndSize(MXMLElement());
    style.LoadDefinition();
    EXPECT_EQ(style.Resize({ 15, 15 }), (MSize{ 15, 15 }));
}

TEST(StyleLoading, OldSettingsKeepTheirLook)
{
    const MTestFolder folder;
    SaveStyle(MEditedStyle(), folder / u"Zebra.mrf");
    MTexturedStyle style;
    style.GetFiles().SetFolder(MString(folder.GetPath()));
    for (const char* selectors : { "F9A002FF", "0000FFFF" })
        for (const char* name : { "Default (light)", "Gone", "Zebra" }) {
            MXMLElement settings;
            settings.SetAttribute("Style", name);
            // Fills the four tint colours in order. The second one varies between the passes, to
            // show where it goes.
            for (int index = 0; const char* color : { "F9A002B6", selectors, "E7DE81DC", "2CE312FF" })
                settings.SetAttribute(MStyleSource::GetTintColorName(index++), color);
            style.LoadSettings(settings);
            style.SaveSettings(settings);
            // An installed style of its own keeps the old colours, whereas the built-in style and
            // a missing one get them converted by LoadSettings. MString makes this a comparison of
            // text, as two plain character pointers would compare addresses.
            EXPECT_EQ(settings.GetAttribute("maincolor0") == "F9A002B6", name == MString("Zebra"));

            settings.SetAttribute("Style", "Default (light)");
            style.LoadSettings(settings);
            style.LoadDefinition();
            style.SaveSettings(settings);
            MXMLElement expected = MTexturedStyle::GetDefaultSettings();
            // After the conversion the second old colour is found in maincolor3, and the other
            // settings equal the defaults. This holds for Zebra too, once its settings are
            // switched to the built-in style.
            expected.SetAttribute("maincolor3", selectors);
            for (const MAttribute& attribute : expected.GetAttributes())
                EXPECT_EQ(settings.GetAttribute(attribute.name), attribute.value) << name;
        }
}

TEST(StyleLoading, SurvivesAbsurdNumbers)
{
    // The largest and smallest int, zero, a number too large for a double, and no number at all.
    // The test passes if neither loading nor painting throws or crashes.
    for (const char* number : { "2147483647", "-2147483648", "0", "1e999", "nan" }) {
        MEditedStyle style;
        SetAllNumbers(style.GetRoot(), number);
        style.LoadDefinition();
        style.UseEverything();
    }
}

TEST(StyleLoading, FilesBesideTheLibraryStandInForWhatIsNotBuiltIn)
{
    const MTestFolder folder;
    const MString library(folder / u"Valtrix.dll");
    const auto save = [&](const MResourceTable& package, std::u16string_view name) {
        MStdFileStream file(MString(folder / name), MFileMode::Create);
        package.Save(file);
        file.Close();
    };
    // Loaded while the folder has no resource files yet, so this table stays empty and can stand
    // for a missing package further down.
    const MResourceTable none = LoadLibraryResources({}, library);
    EXPECT_THROW(MStyleFiles::LoadStyleResource(none, library), MException);

    MResourceTable style = MStyleFiles::LoadBuiltIn();
    // The mark is what tells a table read from a file from the otherwise equal built-in one.
    style.GetIndex().SetAttribute("mark", "1");
    save(style, u"mstyle.mrf");
    save(style, u"Valtrix.mrf");
    EXPECT_TRUE(MStyleFiles::LoadStyleResource(none, library).GetIndex().HasAttribute("mark"));
    EXPECT_TRUE(LoadLibraryResources({}, library).GetIndex().HasAttribute("mark"));

    // With a built-in package the files beside the library are passed over, although both still
    // exist, so neither result bears the mark.
    const MResourceTable builtIn = LoadLibraryResources(GetBuiltInPackage(), library);
    EXPECT_FALSE(builtIn.GetIndex().HasAttribute("mark"));
    EXPECT_FALSE(MStyleFiles::LoadStyleResource(builtIn, library).GetIndex().HasAttribute("mark"));
}
