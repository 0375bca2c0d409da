#include "gui/controls/MButton.h"
#include "gui/controls/MStatic.h"
#include "gui/dialogs/MProgressWindow.h"
#include "gui/values/MProgressBar.h"
#include "tests/gui/dialogs/MDialogTest.h"
#include "tests/support/gui/MEventSpy.h"

namespace {

class Progress : public MDialogTest {
protected:
    // As a user does while the operation computes: the click waits until that next reports.
    void QueueClick(const MControl& control)
    {
        Wait(200);
        GetSystem().QueueMoveTo(Spot(control).point);
        GetSystem().QueueButton(MSystemEvent::LeftDown);
        GetSystem().QueueButton(MSystemEvent::LeftUp);
    }
};

} // namespace

TEST_F(Progress, NestsStagesAndEstimatesTheTime)
{
    MProgressWindow progress({ .owner = editor.get(), .maximum = 7, .stageCount = 2 });
    progress.ShowNow();
    progress.SetProgress(3);
    progress.SetProgress(3.5, 1);
    EXPECT_EQ(Find<MProgressBar>("progress").GetProgressPosition(), 3.5);
    Wait(30'000);
    EXPECT_EQ(Find<MStatic>("Statistics").GetContent().GetText(),
        "Elapsed: 0 min, 30 sec\nEstimated: 1 min, 0 sec\nRemaining: 0 min, 30 sec");
    progress.StepProgress(100);
    EXPECT_EQ(Find<MProgressBar>("progress").GetProgressPosition(), 7) << "clamped, and the inner stage begins anew";
}

TEST_F(Progress, IsCancelledOnlyOnceTheUserConfirms)
{
    MProgressWindow progress({ .owner = editor.get() });
    progress.ShowNow();
    for (const char* answer : { "no", "yes" }) {
        QueueClick(Find("cancel"));
        Answer(answer);
        progress.StepProgress();
    }
    EXPECT_THROW(progress.StepProgress(), MException);
}

TEST_F(Progress, ItsQuestionGetsTheKeysBackWhenTheEditorIsClicked)
{
    MMemoryWindow& host = GetSystem().AddForeignWindow("Host", { 0, 0, 400, 300 });
    editor->GetTopLevel().SetSystemParent(host.GetSystemHandle());
    MProgressWindow progress({ .owner = editor.get() });
    progress.ShowNow();
    QueueClick(Find("cancel"));
    InModalLoop([&] {
        host.Activate(); // a click in the editor does so on Windows
        Click({ *editor, { 3, 3 } });
        Press(MKey::Escape);
    });
    progress.StepProgress();
    EXPECT_FALSE(progress.IsCancelled());
}

TEST_F(Progress, KeepsOtherWindowsFromActing)
{
    MButton& other = editor->AddClient<MButton>("other");
    editor->GetTopLevel().Redraw();
    editor->GetTopLevel().SetPosition({});
    MEventSpy clicks(other.onClick);
    MEventSpy notifications(other.onNotify);
    {
        MProgressWindow progress({ .owner = editor.get() });
        progress.ShowNow();
        QueueClick(other);
        GetSystem().QueueCloseRequest(editor.get());
        other.PostNotify();
        progress.StepProgress();
        EXPECT_FALSE(progress.IsCancelled());
        EXPECT_EQ(notifications.Count(), 0);
    }
    Settle();
    EXPECT_EQ(clicks.Count(), 0);
    EXPECT_EQ(notifications.Count(), 1) << "what is posted only waits";
}

TEST_F(Progress, IsCancelledWithItsEditor)
{
    MProgressWindow progress({ .owner = editor.get() });
    progress.ShowNow();
    editor->GetTopLevel().HideWindowTree();
    EXPECT_THROW(progress.StepProgress(), MException);

    MProgressWindow late({ .owner = editor.get() });
    late.ShowNow();
    EXPECT_TRUE(late.IsCancelled());
    EXPECT_FALSE(late.GetTopLevel().IsVisible());
}
