/*
 * Tests the editor from the host's side: its size, the keys that a host passes on, threads, views
 * and the order in which things end. The fixture is also the plugin's host adapter, so an editor
 * that wants another size asks the fixture, which notes the size and answers with agrees.
 * OpenEditor puts the editor into a foreign window and returns the editor's own window for mouse
 * and focus. What the probe editor says is collected in said.
 */
#include "hosts/MHostedPlugin.h"

#include "platform/VstVirtualKey.h"
#include "platform/vst3/IPlugView.h"
#include "plugin/MUserPreferences.h"
#include "tests/hosts/vst3/Support.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MProbeEditor.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

// Uses no key, and notes all of them.
struct MKeyNotes : MControl {
    using MControl::MControl;

    // Returning false declares each event unused, so ProcessKey must return false as well while
    // this control has the focus.
    bool OnEvent(const MSystemEvent& event) override
    {
        if (event.type == MSystemEvent::Character)
            notes += Format("'{0}' ", MString(event.character));
        else if (event.IsFromKeyboard())
            notes += Format("{0}{1} ", event.type == MSystemEvent::KeyDown ? "down" : "up", int(event.key));
        return false;
    }

    MString notes;
};

class HostEditor : public MWindowTest, public MAudioPluginAdapter {
protected:
    HostEditor()
    {
        // The cast isn't checked, so the hosted plugin has to be an MCorvaneAudioEffectPlugin. The
        // probe is installed before a test opens the editor.
        MProbeEditor::Install(static_cast<MCorvaneAudioEffectPlugin&>(*(*plugin).operator->()),
            [this](const MString& text) { said += text + ";"; });
        (*plugin)->hostAdapter = this;
    }

    MEditorWindow& OpenEditor()
    {
        // A failure here doesn't stop the test, and the last line needs an open editor to find its
        // window.
        EXPECT_TRUE(editor.Open(frame));
        Settle();
        return *MEditor::FindWindowOf(*(*plugin).operator->());
    }

    void SendAutomation(int, double) override { }
    void SendBypassAutomation(bool) override { }
    void GenerateMIDIEvent(int, const MMIDIMessage&) override { }
    void ReportLatency() override { }
    bool ChangeEditorSize(MSize size) override { return askedSize = size, agrees; }

    const MTestUserData user;
    MString said;
    MSize askedSize;
    bool agrees = true;
    void* const frame = GetSystem().AddForeignWindow("Host", { 50, 50, 1000, 900 }).GetSystemHandle();
    std::unique_ptr<MHostedPlugin> plugin = std::make_unique<MHostedPlugin>("Test");
    // The host's side of the editor, not to be confused with (*plugin)->editor, whose factory and
    // Destroy some tests use. It dangles once plugin is reset.
    MHostEditor& editor = plugin->editor;
};

} // namespace

TEST_F(HostEditor, OpensInTheKeptSizeAsFarAsControlsAndScreenAllow)
{
    GetSystem().workAreas = { { 0, 0, 800, 600 } };
    ASSERT_TRUE(editor.Create());
    const MSize minimum = editor.GetSize();
    EXPECT_EQ(minimum.AtLeast({ 300, 200 }), minimum);

    // With a screen of 800 x 600, 900 x 700 is cut to 769 x 540. A height of 20 is raised to the
    // minimum, INT_MAX is cut without overflowing, and a negative width makes the whole kept size
    // invalid, so that even the height of 700 is dropped.
    for (const auto& [kept, opened] : { std::pair<MSize, MSize>{ { 900, 700 }, { 769, 540 } },
             { { 500, 20 }, { 500, minimum.height } }, { { 500, INT_MAX }, { 500, 540 } }, { { -5, 700 }, minimum } }) {
        MUserPreferences::SetDefaultSize("Valtrix", kept);
        (*plugin)->editor.Destroy();
        // The old editor has been destroyed, so this one takes its size from the preferences
        // again.
        editor.Create();
        EXPECT_EQ(editor.GetSize(), opened) << testing::PrintToString(kept);
    }
}

TEST_F(HostEditor, ChangesItsSizeOnlyTogetherWithTheHost)
{
    MEditorWindow& window = OpenEditor();
    editor.SetSize({ 400, 300 });
    EXPECT_EQ(askedSize, MSize()) << "the host's own wish has come back to it";

    // The drag starts 2 pixels inside the corner of 400 x 300 and moves it by 40 and 20, which
    // makes 440 x 320. The same drag again would make 480 x 340, but then the host refuses and the
    // size stays.
    Drag({ window, { 398, 298 } }, { 40, 20 });
    EXPECT_EQ(askedSize, (MSize{ 440, 320 }));
    agrees = false;
    Drag({ window, { 438, 318 } }, { 40, 20 });
    EXPECT_EQ(editor.GetSize(), (MSize{ 440, 320 }));
}

TEST_F(HostEditor, TranslatesTheKeysThatHostsPassOn)
{
    using enum MHostEditor::KeyMove;
    MKeyNotes& keys = OpenEditor().AddClient<MKeyNotes>();
    keys.GetWindow().Repaint();
    keys.SetFocus();
    struct Case {
        MHostEditor::KeyMove move;
        bool shift;
        char16_t character;
        int virtualKey;
        const char* notes;
    };
    // A letter gives its character and a key: 'a' with shift is 'A' and key 65. Shift and '3' give
    // only '#', and a space only its character. The unknown virtual key 200 gives nothing, and a
    // digit with a keypad code keeps that code, 97, and not the 49 of '1'.
    for (const Case& c : { Case{ Down, true, u'a', 0, "'A' down65 " }, Case{ Down, false, 0, VKEY_LEFT, "down37 " },
             Case{ Down, false, 0, VKEY_SPACE, "' ' " }, Case{ Up, false, u'5', 0, "up53 " },
             Case{ Down, true, u'3', 0, "'#' " }, Case{ Down, false, 0, 200, "" },
             Case{ Down, false, u'1', VKEY_NUMPAD0 + 1, "'1' down97 " } }) {
        Hold({ .shift = c.shift });
        EXPECT_FALSE(editor.ProcessKey(c.move, c.character, c.virtualKey)) << "the host has lost a key of its own";
        EXPECT_EQ(std::exchange(keys.notes, {}), c.notes);
    }
    Find("text").SetFocus();
    // The text field uses the key, so the host is told that it is taken. Escape must not close the
    // editor's window, which belongs to the host.
    EXPECT_TRUE(editor.ProcessKey(Down, u'x', 0));
    editor.ProcessKey(Down, 0, VKEY_ESCAPE);
    EXPECT_TRUE(keys.GetTopLevel().IsVisible());
}

TEST_F(HostEditor, GivesAHostsKeysToTheWindowThatHasTheFocus)
{
    MEditorWindow& window = OpenEditor();
    // A second window of the editor has the focus, so a key given to the editor must arrive there.
    MWindow beside;
    MKeyNotes& keys = beside.AddClient<MKeyNotes>();
    beside.ShowModeless(&window);
    keys.SetFocus();
    editor.ProcessKey(MHostEditor::KeyMove::Down, u'7', 0);
    EXPECT_EQ(keys.notes, "'7' down55 ");
}

// As some do on scaled screens. The size comes before or after the window, and again when the editor asks for another.
TEST_F(HostEditor, KeepsItsSizeInAHostThatMultipliesIt)
{
    const auto multiply = [&](MSize told) { editor.SetSize({ told.width * 3 / 2, told.height * 3 / 2 }); };
    ASSERT_TRUE(editor.Create());
    const MSize own = editor.GetSize();
    for (int opening = 0; opening < 2; ++opening) {
        // Told once before the window opens and once after. If the larger size were kept, a width
        // of 400 would become 600 and, at the next opening, 900.
        multiply(own);
        OpenEditor();
        EXPECT_GT(editor.GetSize().width, own.width);
        multiply(own);
        editor.Close();
        EXPECT_EQ(editor.GetSize(), own);
    }

    OpenEditor();
    editor.SetSize(own);
    // The multiplied answer comes a second after the request and must still not replace the
    // editor's own size. In the block after it, 700 x 600 comes as late, but without a request,
    // and is kept.
    Wait(1000);
    multiply(own);
    editor.Close();
    EXPECT_EQ(editor.GetSize(), own) << "the host was slow";

    OpenEditor();
    Wait(1000);
    editor.SetSize({ 700, 600 });
    editor.Close();
    EXPECT_EQ(editor.GetSize(), (MSize{ 700, 600 })) << "the user has dragged the host's frame";
}

TEST_F(HostEditor, OutlivesItsHostUntilHandlersHaveReturned)
{
    OpenEditor();
    // Set up before the click, because the dialog runs inside the click's handler. The plugin is
    // destroyed in there, and the editor still has to last until that handler returns: only then
    // come the cancelling and "gone".
    InModalLoop([&] {
        plugin.reset();
        EXPECT_EQ(said, "asking;");
    });
    Click(Find("ask"));
    EXPECT_EQ(said, "asking;Valtrix cancelled;gone;");
}

TEST_F(HostEditor, IsClosedByAnotherThreadUnlessItIsOpenedAgainFirst)
{
    const auto closeElsewhere = [&] { std::thread([&] { editor.Close(); }).join(); };
    MEditorWindow& window = OpenEditor();
    // A close from another thread is carried out later on this one. Opening again before Settle
    // revokes it; the second time nothing does, and Settle hides the window.
    closeElsewhere();
    EXPECT_TRUE(OpenEditor().GetTopLevel().IsVisible());
    closeElsewhere();
    Settle();
    EXPECT_FALSE(window.GetTopLevel().IsVisible());
    EXPECT_FALSE(window.SetCursorPosition({ 5, 5 })) << "the rest of a drag would throw the pointer somewhere";
}

TEST_F(HostEditor, KeepsTheTabletModeForTheNextEditor)
{
    MUserPreferences::SetTabletMode(true);
    EXPECT_FALSE(OpenEditor().SetCursorPosition({ 5, 5 }));
    // The change is made while one editor is open and has to reach the next, so that one is
    // destroyed before the check.
    MWindowsUser::SetTabletMode(false);
    (*plugin)->editor.Destroy();
    EXPECT_TRUE(OpenEditor().SetCursorPosition({ 5, 5 }));
}

TEST_F(HostEditor, HasASizeEvenWhenItCannotBeMade)
{
    (*plugin)->editor.factory = []() -> std::unique_ptr<MPluginEditor> { throw MException("No."); };
    // The factory's exception must not reach the host: opening just fails, a usable size is still
    // reported and keys are left to the host.
    EXPECT_FALSE(editor.Open(frame));
    EXPECT_FALSE(editor.GetSize().IsEmpty());
    EXPECT_FALSE(editor.ProcessKey(MHostEditor::KeyMove::Down, u'a', 0));
}

TEST_F(HostEditor, TellsAProjectLoaderTheSizeThatItWillHave)
{
    MUserPreferences::SetDefaultSize("Valtrix", { 700, 500 });
    OpenEditor();
    const auto second = std::make_unique<MHostedPlugin>("Test");
    MProbeEditor::Install(static_cast<MCorvaneAudioEffectPlugin&>(*(*second).operator->()), [](const MString&) {});
    MSize told;
    // The first editor is open on the main thread, which owns the windows. Another thread can
    // still create the second one to learn its size, though not open it, and that size must equal
    // the one found later on the main thread.
    std::thread([&] {
        EXPECT_TRUE(second->editor.Create()) << "hosts give up a VST 3 editor without a size";
        told = second->editor.GetSize();
        EXPECT_FALSE(second->editor.Open(frame)) << "another thread has the windows";
    }).join();
    ASSERT_TRUE(second->editor.Create());
    EXPECT_EQ(told, second->editor.GetSize());
}

TEST_F(HostEditor, BelongsToTheVST3ViewThatWasAttachedLast)
{
    IPlugView *first, *second;
    {
        const Vst3Instance instance;
        EXPECT_EQ(instance->createView("Editor"), nullptr);
        first = instance->createView("editor");
        second = instance->createView("editor");
    } // views keep their plugin
    ASSERT_EQ(first->attached(frame, "HWND"), kResultOk);
    ASSERT_EQ(second->attached(frame, "HWND"), kResultOk);
    // The second view has taken over the editor, so removing the first must not close it.
    EXPECT_EQ(first->removed(), kResultOk);
    first->release();
    EXPECT_TRUE(GetWindows().GetWindows().at(0)->GetTopLevel().IsVisible());

    // The width of 20, from 10 to 30, is below the minimum, so the right edge moves to 10 plus the
    // minimum width. The height of 1980 is allowed and the bottom stays.
    ViewRect minimum{}, wanted = { 10, 20, 30, 2000 };
    second->getSize(&minimum);
    EXPECT_EQ(second->checkSizeConstraint(&wanted), kResultOk);
    EXPECT_EQ(wanted.right, 10 + minimum.right);
    EXPECT_EQ(wanted.bottom, 2000);
    // Released without a call of removed, and still the window has to go.
    second->release();
    EXPECT_TRUE(GetWindows().GetWindows().empty());
}
