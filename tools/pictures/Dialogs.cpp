/*
 * Draws dialogs on a desktop in memory and collects them on one sheet per picture. DialogSheet
 * owns the desktop and the pictures: modal dialogs go through AddModal, which photographs and
 * closes them, while other windows are opened by the caller and passed to Add. Finish then
 * composes the sheet, so it comes last. The drawing functions supply short and very long texts to
 * show how the layouts cope.
 */
#include "core/files/MFile.h"
#include "gui/controls/MButtonWithInfo.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/controls/MSpacer.h"
#include "gui/dialogs/InstallDialogs.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/MProgressWindow.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "gui/raster/MBitmap.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/pictures/LoadScaledStyle.h"
#include "tools/pictures/MPicture.h"

// Messages, progress, help and the file dialog, with short and with very long texts.
namespace {

// Takes the picture of each dialog as it appears, and lays them out in rows.
class DialogSheet {
public:
    explicit DialogSheet(double scale)
        : desktop(LoadScaledStyle(scale))
        , width(int(1500 * scale))
    {
        MCaptionPanel::Install(desktop.GetWindows());
        InstallDialogs(desktop.GetWindows(), { .generate = [](MControl&, const MString&) {} });
        desktop.GetSystem().workAreas = { { 0, 0, int(1920 * scale), int(1040 * scale) } };
    }

    // Fills rows from left to right with gaps of 10. At width 1500, pictures of 700x200 and
    // 700x300 go to x 0 and 710. A third one 400 wide would end at 1820, so it starts a new row at
    // y 310, below the tallest picture so far.
    void Add(const MControl& window)
    {
        // Pending work of the desktop is done first, so that the window is photographed in its
        // final state.
        desktop.Settle();
        MBitmap picture = desktop.TakePicture(window);
        if (next.x + picture.GetWidth() > width)
            next = { 0, height };
        // The place is worked out before the picture is moved into the list, as its size is read
        // here.
        const MRect place = MRect::At(next, picture.GetSize());
        pictures.emplace_back(place, std::move(picture));
        next.x = place.Right() + 10;
        height = std::max(height, place.Bottom() + 10);
    }
    // The steps are registered first, because show doesn't return until the dialog is closed. They
    // find the dialog as the innermost modal window, so show needs no access to it.
    void AddModal(const std::function<void()>& show)
    {
        desktop.InModalLoop([&] {
            MControl& window = *desktop.GetSystem().GetInnermostModal();
            Add(window);
            // Without this the modal loop would go on and show would never return. The dialog's
            // answer is ignored.
            window.Close(MModalValue::Cancel);
        });
        show();
    }
    MBitmap Finish() const
    {
        // The height includes the gap below the last row, and the fill shows wherever no picture
        // lies.
        MBitmap sheet({ width, height });
        sheet.Fill(MColor::FromRGB(0x5A6470));
        for (const auto& [place, picture] : pictures)
            sheet.CopyRectFrom(place, picture, {});
        return sheet;
    }

    MMemoryDesktop desktop;

private:
    const int width;
    // Where the next row starts: the lowest bottom edge so far plus the gap.
    int height = 0;
    MPoint next;
    std::vector<std::pair<MRect, MBitmap>> pictures;
};

// A count of zero or less gives an empty text.
MString RepeatText(const char* text, int count)
{
    MString repeated;
    while (count-- > 0)
        repeated += text;
    return repeated;
}

MBitmap DrawMessages(double scale)
{
    using Box = MMessageDialogWindow;
    const char* const sentence = "The preset could not be read, because another program has locked its file. ";
    DialogSheet sheet(scale);
    sheet.AddModal([] { Box::ShowInformation("You have to select a file.", nullptr); });
    sheet.AddModal([] { Box::AskQuestion("Are you sure you want to delete file \"I <3 bass\"?", nullptr); });
    sheet.AddModal([&] { Box::ShowError(RepeatText(sentence, 4), nullptr); });
    sheet.AddModal([] { Box::ShowError("Could not open \"C:" + RepeatText("/a_long_folder", 25) + "\".", nullptr); });
    // Three hundred sentences are far more than a screen holds, so this shows what the message
    // window does with too much text.
    sheet.AddModal([&] { Box::ShowInformation(RepeatText(sentence, 300), nullptr); });

    // One run has a single stage and no statistic, the other has two stages and a long statistic.
    for (const int stageCount : { 1, 2 }) {
        MProgressWindow progress({ .info = MContentData::FromText("Connecting..."), .stageCount = stageCount });
        progress.ShowNow();
        if (stageCount > 1)
            progress.SetStatistic(MContentData::FromText(RepeatText(sentence, 4)));
        progress.SetProgress(40);
        // The desktop's clock moves on before the picture, so that the window has elapsed time to
        // work with.
        sheet.desktop.Wait(30'000);
        sheet.Add(progress);
    }

    MWindow choice({}, { .title = "Buttons with explanations" });
    choice.AddLayout<MLayoutTop>().Add<MButtonWithInfo>("a", "Replace", "Forgets the present ones.", MStdIcon::Delete);
    choice.AddLayout<MLayoutTop>().Add<MSpacer>("gap", MSize{ 300, 20 });
    choice.AddLayout<MLayoutTop>().Add<MButtonWithInfo>("b", "Merge", "Keeps both.");
    AddOkCancelButtons(choice);
    // This window isn't modal, so it is opened and added directly and closes with its scope.
    sheet.desktop.Open(choice);
    sheet.Add(choice);
    return sheet.Finish();
}

MBitmap DrawFilesAndHelp(double scale)
{
    // The folders below are relative to this one, so the program has to be started in the root of
    // the source tree.
    const MString folder = MFile::GetCurrentDirectory();
    DialogSheet sheet(scale);
    sheet.AddModal([&] {
        MFileDialog::Choose(
            { .title = "Import presets", .types = { { "Sources", "cpp" } }, .folder = folder + "/gui/dialogs" });
    });
    MFileDialog save({ .title = "Save settings",
        .purpose = MFileDialog::Purpose::Save,
        .types = { { "Sources", "cpp;h" }, { "All files", "" } },
        .root = folder,
        .selector = { .captions = true } });
    save.GetSelector().SetPath("tools/host/commands");
    save.SetFileName(RepeatText("A very long name ", 10));
    // The path set in the selector is read back and opened, so list and selector show the same
    // folder.
    save.GoToFolder(save.GetSelectedPath());
    sheet.desktop.Open(save);
    sheet.Add(save);
    // The controls are looked up in the save dialog, which therefore has to be still open.
    for (const char* name : { "path", "fileselector", "ok" })
        sheet.AddModal([&] { sheet.desktop.Find(name).ShowHelp(MHelpRequest::Explicit); });
    return sheet.Finish();
}

const MPicture messages100("messages-100", [] { return DrawMessages(1); });
const MPicture messages200("messages-200", [] { return DrawMessages(2); });
const MPicture filesAndHelp100("files-and-help-100", [] { return DrawFilesAndHelp(1); });
const MPicture filesAndHelp200("files-and-help-200", [] { return DrawFilesAndHelp(2); });

} // namespace
