/*
 * Plays the user of a native window system: clicks and keys go to the desktop through
 * host::desktop while a save dialog or a progress window is open. Both hold up the test's own
 * code, in ShowModal or in a working loop, so the user's actions are handed to TimedSteps
 * beforehand and run one per timer tick. The test then checks how the blocking call ended.
 */
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/dialogs/InstallDialogs.h"
#include "gui/dialogs/MProgressWindow.h"
#include "gui/dialogs/files/GetFileIcon.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "gui/edits/MEdit.h"
#include "gui/style/MStyle.h"
#include "gui/window/NativeWindows.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "io/MStdFileStream.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/PrintText.h"
#include "tools/host/screen/Desktop.h"

#include <gtest/gtest.h>

#include <thread>

namespace {

class OnTheScreen : public testing::Test {
protected:
    OnTheScreen()
    {
        MCaptionPanel::Install(windows);
        InstallDialogs(windows);
    }

    static void Click(const MControl& control)
    {
        const auto [x, y] = MMemoryDesktop::Spot(control).point;
        host::desktop::Click({ x, y });
    }
    // The keys go to whichever control has the focus, so a step clicks its field before this is
    // used.
    static void Enter(const MString& text)
    {
        host::desktop::Type(text.ToU16());
        host::desktop::Press(int(MKey::Enter));
    }

    MWindows windows{ NativeWindows::CreateWindowSystem(), MMemoryDesktop::LoadBuiltInStyle() };
};

// Runs one step at each tick, also inside modal loops.
class TimedSteps : public MWindow {
public:
    explicit TimedSteps(std::vector<std::function<void()>> steps)
        : steps(std::move(steps))
    {
        SetTimer(500);
    }

private:
    void OnTimer() override
    {
        // next is raised before the step runs, so a step that opens a modal loop is not started
        // again by the ticks inside it. Ticks after the last step do nothing.
        if (next < steps.size())
            steps[next++]();
    }

    std::vector<std::function<void()>> steps;
    std::size_t next = 0;
};

} // namespace

TEST_F(OnTheScreen, AFileIsSavedIntoATypedFolderOfADrive)
{
    const MTestFolder folder;
    const MString path(folder.GetPath());
    // The dialog is expected to select kick.wav without a click on it, once the folder has been
    // entered.
    MStdFileStream(JoinPath(path, "kick.wav"), MFileMode::Create).Close();
    MString typed = path;
    typed.ReplaceChar(u'/', "\\");
    EXPECT_EQ(GetFileIcon(JoinPath(path, "kick.wav"), 20).GetSize(), (MSize{ 20, 20 }));

    MFileDialog dialog({ .purpose = MFileDialog::Purpose::Save, .types = { { "Sounds", "wav" } } });
    MDirectoryTreeControl& tree = dialog.GetSelector().GetTree();
    for (const char* undeletable : { "", "C:" }) {
        tree.SelectPath(undeletable);
        EXPECT_EQ(tree.GetCurrentPath(), undeletable);
        EXPECT_FALSE(tree.FindControl("delete")->IsEnabled()) << undeletable;
    }
    // The last step closes the dialog if it is still open, so ShowModal returns even when the
    // typed name was not accepted.
    const TimedSteps user({ [&] { Click(*dialog.FindControl("path")); },
        [&] {
            static_cast<MEdit*>(dialog.FindControl("path"))->SelectAll();
            Enter(typed);
        },
        [&] {
            EXPECT_EQ(tree.GetRootPath(), "");
            EXPECT_EQ(dialog.GetSelector().GetSelectedFileName(), "kick.wav");
            Click(*dialog.FindControl("filename"));
        },
        [&] { Enter("a"); }, [] {}, [&] { dialog.GetTopLevel().Close(); } });
    EXPECT_EQ(dialog.ShowModal(nullptr), MModalValue::OK);
    EXPECT_EQ(dialog.GetFilePath(), JoinPath(path, "a.wav"));
}

TEST_F(OnTheScreen, ALongTaskIsCancelledHalfWay)
{
    MProgressWindow progress({ .maximum = 400 });
    progress.ShowNow();
    // Owned by the progress window, since the timers of all others wait.
    TimedSteps user({ [&] { Click(*progress.FindControl("cancel")); }, [] {},
        [&] {
            if (MControl* question = windows.GetSystem().GetInnermostModal())
                Click(*question->FindControl("yes"));
        } });
    user.GetTopLevel().SetOwner(&progress);
    // The whole loop would sleep for 400 * 20 ms = 8 s. A confirmed cancellation leaves it as an
    // exception out of StepProgress.
    const auto work = [&] {
        for (int step = 0; step < 400; ++step) {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            progress.StepProgress();
        }
    };
    EXPECT_THROW(work(), MException);
}
