#include "gui/controls/MCaptionPanel.h"
#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/edits/MEdit.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLWriter.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/gui/MWindowTest.h"
#include "tools/gallery/Families.h"
#include "tools/gallery/MGalleryWindow.h"

namespace {

struct Gallery : MWindowTest {
    Gallery()
        : MWindowTest(LoadBuiltInStyle())
    {
        MCaptionPanel::Install(GetWindows());
        GetWindows().stateFolder = MString(folder.GetPath());
        GetSystem().workAreas = { { 0, 0, 1920, 1600 } };
    }

    // Without what no state holds: mouse and focus, an edit's cursor, the order of rows, rows without a plain text,
    // and the last choice in a menu.
    MBitmap TakePictureAtRest(MControl& gallery)
    {
        Click(Find("Button"));
        MoveTo(MPoint{ 0, 0 });
        MBitmap picture = TakePicture(gallery);
        MDrawerToMBitmap drawer(picture);
        for (const char* name : { "Textfield", "Notes", "Unwrapped", "PresetList", "Areas", "MenuButton" })
            drawer.FillRectangle(Find(name).GetRectangleInWindow(), MColor::FromRGB(0));
        return picture;
    }

    static int CountDifferences(const MBitmap& a, const MBitmap& b)
    {
        if (a.GetSize() != b.GetSize())
            return INT_MAX;
        int count = 0;
        for (int y = 0; y < a.GetHeight(); ++y)
            for (int x = 0; x < a.GetWidth(); ++x)
                count += a.At(x, y) != b.At(x, y);
        return count;
    }

    MTestFolder folder;
};

TEST_F(Gallery, OpensAgainAsItWasLeft)
{
    MBitmap left;
    MString text;
    {
        MGalleryWindow gallery;
        Open(gallery);
        const MBitmap untouched = TakePictureAtRest(gallery);
        PlayGallery(*this);
        EXPECT_TRUE(IsUpToDate(gallery));
        left = TakePictureAtRest(gallery);
        EXPECT_GT(CountDifferences(untouched, left), 0);
        text = Find<MEdit>("Textfield").GetText();
        gallery.Close(MModalValue::OK);
    }
    MGalleryWindow gallery;
    Open(gallery);
    EXPECT_EQ(CountDifferences(TakePictureAtRest(gallery), left), 0);
    EXPECT_EQ(Find<MEdit>("Textfield").GetText(), text);
}

void SetAllAttributes(MXMLElement& element, const char* text)
{
    const auto attributes = element.GetAttributes();
    for (const MAttribute& attribute : attributes)
        element.SetAttribute(attribute.name, text);
    for (MXMLElement& child : element)
        SetAllAttributes(child, text);
}

// The sanitizers are the judge here.
TEST_F(Gallery, OpensWhateverItsStateFileSays)
{
    MXMLElement state("ControlState");
    MGalleryWindow used;
    Open(used);
    used.SaveState(state);
    used.Close(MModalValue::OK);
    for (const char* text : { "2147483647", "-2147483648", "-1", "1e308", "nan", "<&" }) {
        SetAllAttributes(state, text);
        MXMLWriter::SaveFile(state, used.GetTopLevel().GetStateFilePath());
        MGalleryWindow gallery;
        Open(gallery);
        EXPECT_TRUE(GetSystem().GetWorkArea().Contains(gallery.GetTopLevel().GetRectangle().Position())) << text;
        EXPECT_TRUE(IsUpToDate(gallery)) << text;
    }
}

} // namespace
