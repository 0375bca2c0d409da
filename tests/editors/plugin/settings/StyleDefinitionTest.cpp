#include "editors/plugin/settings/MBaseStyleConfiguration.h"

#include "editors/shapes/color/MColorButton.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "io/MStdFileStream.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/gui/MEditorTest.h"

namespace {

class StyleDefinition : public MEditorTest {
protected:
    // Queues what is done in the file dialog: the folder holds one style file.
    void ChooseFile()
    {
        InModalLoop([this] {
            auto& dialog = Find<MFileDialog>("BaseStyleLoadDialog");
            dialog.GoToFolder(MString(folder.GetPath()));
            dialog.SetFileName("mine.mrf");
            ClickSlowly("ok");
        });
    }
    void ClickSlowly(const char* name)
    {
        Wait(1000);
        Click(Find(name));
    }
    void SetColor(MColor color)
    {
        Find<MColorButton>("maincoloreditor0").SetColor(color);
        Settle();
    }

    const MTestFolder folder;
};

TEST_F(StyleDefinition, TravelsInAFileWithItsColors)
{
    MControl& editor = Find("Corvane Valtrix");
    const auto looksLike = [&](const MBitmap& picture) {
        const MBitmap now = editor.GetTopLevel().PaintToBitmap();
        return std::ranges::equal(now.GetPixels(), picture.GetPixels());
    };
    InModalLoop([&] {
        const MColor saved = MColor::FromRGB(0x802010);
        SetColor(saved);
        const MBitmap look = editor.GetTopLevel().PaintToBitmap();
        ChooseFile();
        ClickSlowly("savedef");
        SetColor(MColor::FromRGB(0x1020F0));
        EXPECT_FALSE(looksLike(look));
        ChooseFile();
        ClickSlowly("loaddef");
        EXPECT_TRUE(looksLike(look));
        EXPECT_EQ(Find<MColorButton>("maincoloreditor0").GetShownColor(), saved);

        MStdFileStream file(MString(folder / u"mine.mrf"), MFileMode::Create);
        file.WriteString("This is no style at all.");
        file.Close();
        ChooseFile();
        InModalLoop([&] { Find("MessageDialog").Close(MModalValue::OK); });
        ClickSlowly("loaddef");
        EXPECT_TRUE(looksLike(look));
        ClickSlowly("ok");
    });
    EXPECT_TRUE(MBaseStyleConfiguration::ShowConfiguration(editor, dynamic_cast<MTexturedStyle&>(editor.GetStyle())));
}

} // namespace
