/*
 * Generates HTML pages from a small window and checks their text, their pictures and what a
 * further run does to the files of an earlier one. The fixture builds the window and a temporary
 * folder; Generate writes a page there and reads it back as bytes. Templates are written with Put,
 * which has to happen before Generate. The tests change sources or a help text between two runs to
 * see what follows from it.
 */
#include "gui/documentation/GenerateDocumentation.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/controls/MZoomer.h"
#include "gui/draw/ImageFiles.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "io/MStdFileStream.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/gui/MWindowTest.h"

#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;
using testing::Not;

class Documentation : public MWindowTest {
protected:
    Documentation()
    {
        MCaptionPanel::Install(GetWindows());
        panel.SetHelpText("<name>Files panel</name> keeps them.");
        AddCaptionButton(panel, "random", MContentData::FromText("Random")).SetHelpText("<name>Random</name> dices.");
        MLayout& row = panel.AddLayout<MLayoutHorizontal>();
        // The name holds characters that do not belong in a file name. The picture is expected as
        // Main_files_inout.png, without the dots, slash, colon and space.
        load = &row.Add<MButton>("../in: out", MStdIcon::Load);
        load->SetHelpText(u"<name><img icon=load> button</name> takes 5 \u00B5s.");
        // Two buttons stay out of the page for different reasons, one invisible and one by its
        // option. They share the word Secret, so one search finds either.
        row.Add<MButton>("hidden").SetHelpText("<name>Secret</name>");
        row.Add<MButton>("twin").SetHelpText("<name>Secret</name>");
        panel.FindControl("hidden")->SetVisible(false);
        panel.FindControl("twin")->options.documented = false;
        row.Add<MZoomer>();
        row.Add<MZoomer>();
        window.layout.minimalClientSize = { 400, 200 };
        Open(window);
    }

    MString At(const MString& name) const { return JoinPath(MString(folder.GetPath()), name); }
    void Put(const MString& name, const MString& text) const
    {
        MFile::CreatePath(ExtractFilePath(At(name)));
        MStdFileStream file(At(name), MFileMode::Create);
        file.WriteString(text);
        file.Close();
    }
    std::string Read(const MString& name) const
    {
        MStdFileStream file(At(name), MFileMode::Read);
        std::string bytes(file.GetSize(), 0);
        file.ReadRequired(bytes.data(), int(bytes.size()));
        return bytes;
    }
    std::string Generate(const MControl& control, const MString& name)
    {
        GenerateDocumentation(control, At(name), sources);
        return Read(name);
    }
    int CountImages() const { return MFile::FindFiles(At("images"), { .recursive = true }).Count(); }

    // Has to be declared before sources, whose initializer calls At and so needs the folder's
    // path.
    const MTestFolder folder;
    MWindow window{ "Main" };
    MPanel& panel = window.AddClient<MPanel>("files", MString("Files"));
    MButton* load = nullptr;
    MDocumentationSources sources = { .productName = "A & B",
        .mainEditor = &window,
        .loadText = [](const MString& key) { return "[" + key + "]"; },
        .templateFolder = At("templates"),
        .templates = { "own.txt", "missing.txt" } };
};

TEST_F(Documentation, HasTextsTemplatesAndControlsInOrder)
{
    // GENDOC_9 is not listed in sources.templates, yet its text is expected after that of own. The
    // leading U+00AB shows the encoding: it must arrive as the two UTF-8 bytes C2 AB.
    for (const MString name : { "GENDOC_INTRO", "own", "GENDOC_9", "GENDOC_OUTRO" })
        Put("templates/" + name + ".txt", u"\u00AB" + name);
    const std::string page = Generate(window, "page.htm");

    // Each search starts where the former piece was found, so the pieces must come in this order.
    // The assertion stops at the first failure, as a later search could not start from npos.
    std::size_t place = 0;
    for (const char* piece : { "charset=utf-8", "[DTAGS]", "\xC2\xABGENDOC_INTRO[DBEGIN]\n[DBEGINMAIN]",
             "<h1>A &amp; B</h1>", "<h2>Files panel</h2>\n<img src=\"images/Main_files.png\"", ".png\" />\nRandom</h3>",
             "<h3><img src=\"images/Main_files_inout.png\" /> button</h3>", "The button</span> takes 5 \xC2\xB5s.",
             "own", "GENDOC_9", "Control specification", "images/controls/", "[DEND]", "GENDOC_OUTRO", "</body>" })
        ASSERT_NE(place = page.find(piece, place), page.npos) << piece << " in " << page;
    EXPECT_THAT(page, Not(HasSubstr("Secret")));
    // Two zoomers are in the window, but both searches must meet at the same heading.
    EXPECT_EQ(page.find("<h2>Zoomer"), page.rfind("<h2>Zoomer"));

    MStdFileStream file(At("images/Main_files_inout.png"), MFileMode::Read);
    const MBitmap saved = LoadFromPNG(file), shown = TakePicture(*load);
    EXPECT_TRUE(std::ranges::equal(saved.GetPixels(), shown.GetPixels()));

    // A window other than sources.mainEditor is headed by its own title and gets neither the main
    // introduction nor the control specification.
    MWindow owned("Owned", { .owner = &window });
    Open(owned);
    const std::string ownedPage = Generate(owned, "owned.htm");
    EXPECT_THAT(ownedPage, HasSubstr("<h1>Owned</h1>"));
    EXPECT_THAT(ownedPage, Not(HasSubstr("DBEGINMAIN")));
    EXPECT_THAT(ownedPage, Not(HasSubstr("Control specification")));
}

TEST_F(Documentation, DrawsACaptionButtonThatTheWindowDoesNotShow)
{
    GetWindows().services.updateCaptionPanel = {};
    MWindow plain("Plain");
    AddCaptionButton(plain, "dice", MContentData::FromText("Dice")).SetHelpText("<name>Dice</name> rolls.");
    EXPECT_THAT(Generate(plain, "plain.htm"), HasSubstr("<h3><img src=\"images/Plain_dice.png\" />\nDice</h3>"));
    MStdFileStream file(At("images/Plain_dice.png"), MFileMode::Read);
    const MBitmap saved = LoadFromPNG(file);
    // A picture on which nothing was drawn would have one colour throughout, so one differing
    // pixel is enough.
    EXPECT_THAT(std::vector(saved.GetPixels().begin(), saved.GetPixels().end()), Not(testing::Each(saved.At(0, 0))));
}

TEST_F(Documentation, ReplacesOnlyItsOwnImages)
{
    // Takes the file name that the panel's picture gets in an empty folder. The template even
    // shows this file on the page, which must not make it count as generated.
    Put("images/Main_files.png", "the user's");
    Put("templates/own.txt", "<img src=\"images/Main_files.png\" />");
    const std::string first = Generate(window, "window.htm");
    const int ofFirst = CountImages();
    Generate(panel, "panel.htm");
    const int ofBoth = CountImages();
    EXPECT_GT(ofBoth, ofFirst);

    EXPECT_EQ(Generate(window, "window.htm"), first);
    EXPECT_EQ(CountImages(), ofBoth);
    // Without help the button drops out of the page, and its picture from the former run has to go
    // too.
    load->SetHelpText({});
    Generate(window, "window.htm");
    EXPECT_EQ(CountImages(), ofBoth - 1);
    EXPECT_EQ(Read("images/Main_files.png"), "the user's");

    Put("precious.png", "");
    // The first marker leads out of the images folder to precious.png, and the second has no end.
    // Neither may cause a deletion when the page is replaced.
    Put("forged.htm", "<!-- generated image: images/../precious.png --><!-- generated image: ");
    Generate(panel, "forged.htm");
    EXPECT_TRUE(MFile::Exists(At("precious.png")));
}

TEST_F(Documentation, KeepsTheFormerPageWhenItFails)
{
    const std::string former = Generate(*load, "page.htm");
    const int count = CountImages();
    // DEND stands near the end of the page. The throw has no type of its own, so the lambda still
    // returns an MString.
    sources.loadText = [](const MString& key) { return key == "DEND" ? throw std::bad_alloc() : key; };
    EXPECT_THROW(Generate(window, "page.htm"), std::bad_alloc);
    EXPECT_EQ(Read("page.htm"), former);
    EXPECT_EQ(CountImages(), count);
}

} // namespace
