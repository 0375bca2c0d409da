#include "gui/dialogs/AskText.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/window/MWaitCursor.h"
#include "gui/window/Rules.h"
#include "tests/gui/dialogs/MDialogTest.h"

#include <gmock/gmock.h>

using Message = MDialogTest;
using Box = MMessageDialogWindow;

TEST_F(Message, OnlyYesAnswersYes)
{
    struct Case {
        const char* why;
        Box::Default preset;
        std::function<void()> act;
        bool answer;
    };
    for (const Case& c : std::initializer_list<Case>{
             { "Enter takes the default", Box::Default::Yes, [&] { Press(MKey::Enter); }, true },
             { "also when that is no", Box::Default::No, [&] { Press(MKey::Enter); }, false },
             { "a click", Box::Default::No, [&] { Click(Find("yes")); }, true },
             { "Escape", Box::Default::Yes, [&] { Press(MKey::Escape); }, false },
             { "the editor goes", Box::Default::Yes, [&] { editor.reset(); }, false },
         }) {
        InModalLoop(c.act);
        EXPECT_EQ(Box::AskQuestion("Sure?", editor.get(), c.preset), c.answer) << c.why;
    }
}

TEST_F(Message, TakesNoKeyThatWasPressedBeforeItCouldBeRead)
{
    for (const bool isHeld : { false, true }) {
        KeyDown(MKey::Enter);
        InModalLoop([&] {
            EXPECT_TRUE(GetSystem().OnKey(&Find("MessageDialog"), MSystemEvent::KeyDown, MKey::Enter))
                << "a host that offers its keys first would take it for a shortcut";
            if (isHeld)
                Wait(1000);
            else
                GetSystem().QueueKey(MSystemEvent::KeyUp, MKey::Enter);
            GetSystem().QueueKey(MSystemEvent::KeyDown, MKey::Enter);
            GetSystem().QueueKey(MSystemEvent::KeyUp, MKey::Enter);
            Press(MKey::Escape);
        });
        EXPECT_FALSE(Box::AskQuestion("Sure?", editor.get(), Box::Default::Yes)) << isHeld;
    }
}

TEST_F(Message, StaysAfterAClickElsewhereAndHidesTheWaitCursor)
{
    GetSystem().AddForeignWindow("Host", { 0, 0, 50, 50 });
    const MWaitCursor waiting;
    InModalLoop([&] {
        EXPECT_FALSE(GetWindows().GetForcedCursor());
        Click(MPoint{ 10, 10 });
        EXPECT_EQ(Find("MessageDialog").GetCaption(), "Error");
    });
    Answer("ok");
    Box::ShowError("a <b", editor.get());
    EXPECT_THAT(messages, testing::ElementsAre("a <b"));
    EXPECT_EQ(GetWindows().GetForcedCursor(), MStdCursor::Wait);
}

TEST_F(Message, DoesNotWaitForAnEditorThatIsClosed)
{
    editor->GetTopLevel().HideWindowTree();
    EXPECT_FALSE(Box::AskQuestion("Sure?", editor.get(), Box::Default::Yes));
}

TEST_F(Message, AsksForAText)
{
    InModalLoop([&] {
        Type("Warm");
        Press(MKey::Enter);
    });
    EXPECT_EQ(AskText("Name", "Cold", editor.get()), "Warm");
    InModalLoop([&] { Press(MKey::Escape); });
    EXPECT_FALSE(AskText("Name", "Cold", editor.get()));
}

TEST_F(Message, ShowsWhatHandlersRaiseButATimersErrorOnlyOnce)
{
    struct Failing : MButton {
        using MButton::MButton;
        void OnTimer() override { throw MException("Timer"); }
        void Fail(const MOnClickParams&) { throw MException("Click"); }
    };
    Failing& button = editor->AddClient<Failing>("fail");
    button.onClick.Connect(&button, &Failing::Fail);
    editor->GetTopLevel().ForgetMinimalSize();
    editor->GetTopLevel().Redraw();
    for (int i = 0; i < 2; ++i) {
        Answer("ok");
        Click(button);
    }
    Answer("ok");
    button.SetTimer(30);
    Wait(1000);
    EXPECT_THAT(messages, testing::ElementsAre("Click", "Click", "Timer"));
}

TEST_F(Message, AnErrorLeavesOpenThePopupThatRaisedIt)
{
    MWindow popup("", { .owner = editor.get(), .closeOnDeactivate = true });
    MButton& button = popup.AddClient<MButton>("fail");
    On(button, button.onClick, [] { throw MException("Click"); });
    popup.ShowModeless(editor.get());
    Answer("ok");
    Click(button);
    EXPECT_THAT(messages, testing::ElementsAre("Click"));
    EXPECT_TRUE(popup.GetTopLevel().IsOpen());
}
