#include "core/files/MFile.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "io/MStdFileStream.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/gui/MEditorTest.h"

namespace {

using EditorDocumentation = MEditorTest;

TEST_F(EditorDocumentation, IsWrittenForAuthorsByTheHelpButton)
{
    const MTestFolder folder;
    InModalLoop([&] {
        Hold({});
        auto& dialog = Find<MFileDialog>("generatedocumentation");
        dialog.GoToFolder(MString(folder.GetPath()));
        dialog.SetFileName("manual");
        Click(Find("ok"));
    });
    Hold({ .control = true, .alt = true, .shift = true });
    Click(*Find("Corvane Valtrix").captionPanel->FindControl("Help"));

    const MString page = MStdFileStream(MString(folder / u"manual.htm"), MFileMode::Read).ReadAllText();
    for (const char* piece : { "<style", "<h1>Corvane Valtrix</h1>", "Control specification" })
        EXPECT_GE(page.FindNoCase(piece), 0) << piece;
    // A picture that only the toolkit's own markup can show would be broken in a browser.
    for (int at = 0; (at = page.FindNoCase("<img", at + 1)) >= 0;) {
        const int start = page.Find(u'"', at) + 1;
        const MString address = page.Mid(start, page.Find(u'"', start) - start);
        EXPECT_TRUE(MFile::Exists(MString(folder / address.ToU16()))) << testing::PrintToString(page.Mid(at, 80));
    }
}

} // namespace
