/*
 * Plays a VST 2.4 and a VST 3 host and checks how changes in the editor reach it as edits.
 * EditedVst2 and EditedVst3 open the editor when constructed and remove the plugin when destroyed,
 * and both turn the calls they get into signs in heardEdits. That string is shared by all tests,
 * so each clears it once the editor has settled, before the action it looks at. The last test uses
 * MHostEdits alone, without a plugin.
 */
#include "hosts/MHostEdits.h"

#include "gui/graphs/MGraphEditor.h"
#include "gui/window/memory/MMemoryWindow.h"
#include "platform/vst3/IPlugView.h"
#include "tests/hosts/vst2/Support.h"
#include "tests/hosts/vst3/Support.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

// The edits of band 3's gain that the host has heard: "(" for a begin, "v" for a value, ")" for an end.
std::string heardEdits;

void HearEdit(std::int64_t parameter, char sign)
{
    // 30 is the gain of band 3. An edit of another parameter leaves a '?', which no expected
    // string contains.
    heardEdits += parameter == 30 ? sign : '?';
}

// Lets one test handle both formats. Destroying it removes the plugin, with or without a
// CloseEditor before.
struct EditedPlugin {
    virtual ~EditedPlugin() = default;
    virtual void CloseEditor() = 0;
};

struct EditedVst2 final : EditedPlugin {
    explicit EditedVst2(void* frame) { Ask(Vst2::effEditOpen, frame); }
    ~EditedVst2() override { Ask(Vst2::effClose); }
    void CloseEditor() override { Ask(Vst2::effEditClose); }

    void Ask(std::int32_t opcode, void* data = nullptr) { effect->dispatcher(effect, opcode, 0, 0, data, 0); }
    // A static function, as the plain C callback demands. It can be called from within
    // VSTPluginMain, when effect has no value yet, so it uses nothing of the object.
    static std::intptr_t Answer(Vst2::AEffect*, std::int32_t opcode, std::int32_t index, std::intptr_t, void*, float)
    {
        using namespace Vst2;
        if (opcode == audioMasterBeginEdit || opcode == audioMasterAutomate || opcode == audioMasterEndEdit)
            HearEdit(index, opcode == audioMasterBeginEdit ? '(' : opcode == audioMasterAutomate ? 'v' : ')');
        return opcode == audioMasterVersion ? 2400 : 0;
    }

    Vst2::AEffect* const effect = VSTPluginMain(Answer);
};

struct EditedVst3 final : EditedPlugin, HostObject<IComponentHandler> {
    explicit EditedVst3(void* frame)
    {
        // The handler is set before the view is attached, so no edit can come before there is
        // someone to hear it.
        instance->setComponentHandler(this);
        view->attached(frame, "HWND");
    }
    ~EditedVst3() override { view->release(); }
    void CloseEditor() override { view->removed(); }

    Result beginEdit(std::uint32_t id) override { return HearEdit(id, '('), kResultOk; }
    Result performEdit(std::uint32_t id, double) override { return HearEdit(id, 'v'), kResultOk; }
    Result endEdit(std::uint32_t id) override { return HearEdit(id, ')'), kResultOk; }
    Result restartComponent(std::int32_t) override { return kResultOk; }

    // The host's project has changes that aren't saved.
    struct Project final : HostObject<IComponentHandler2> {
        Result setDirty(bool isDirty) override { return isChanged = isDirty, kResultOk; }
        Result requestOpenEditor(const char*) override { return kNotImplemented; }
        Result startGroupEdit() override { return kNotImplemented; }
        Result finishGroupEdit() override { return kNotImplemented; }

        bool isChanged = false;
    } project;
    // The plugin finds the extension by asking the handler for it. It is a member, so it lives as
    // long as the handler.
    Result queryInterface(const Uid& id, void** object) override
    {
        const bool isExtension = id == IComponentHandler2::iid;
        *object = isExtension ? static_cast<IComponentHandler2*>(&project) : nullptr;
        return isExtension ? kResultOk : kNoInterface;
    }

    const Vst3Instance instance;
    // Declared after instance, which has to exist to create it, and released in the destructor
    // before instance goes.
    IPlugView* const view = instance->createView("editor");
};

class HostEdits : public MWindowTest {
protected:
    HostEdits()
        : MWindowTest(LoadBuiltInStyle())
    {
    }

    const MTestUserData user;
};

TEST_F(HostEdits, DragIsOneEditInBothFormatsHoweverItEnds)
{
    MMemoryWindow& frame = GetSystem().AddForeignWindow("Host", { 0, 0, 1000, 900 });
    std::unique_ptr<EditedPlugin> plugin;
    // The endings capture plugin by reference, so they act on whichever plugin the loop below has
    // just made.
    const struct {
        const char* why;
        std::function<void()> end;
        // The press and five moves give six values in one pair of brackets. Escape adds a seventh,
        // the restored one, before the end. The wheel after a release is an edit of its own.
        const char* heard;
    } cases[] = {
        { "a release, then a notch of the wheel", [&] { MouseUp(), Wheel(Find("gain3"), 1); }, "(vvvvvv)(v)" },
        { "Escape restores the value first", [&] { Press(MKey::Escape), MouseUp(); }, "(vvvvvvv)" },
        { "another window takes the mouse", [&] { frame.Activate(); }, "(vvvvvv)" },
        { "the editor is closed", [&] { plugin->CloseEditor(); }, "(vvvvvv)" },
        { "the plugin is removed", [&] { plugin.reset(); }, "(vvvvvv)" },
    };
    for (const bool isVst3 : { false, true })
        for (const auto& c : cases) {
            if (isVst3)
                plugin = std::make_unique<EditedVst3>(frame.GetSystemHandle());
            else
                plugin = std::make_unique<EditedVst2>(frame.GetSystemHandle());
            Settle();
            heardEdits.clear();
            MouseDown({ Find("gain3"), { 10, 8 } });
            for (int step = 1; step < 6; ++step)
                MoveBy({ 5, 0 });
            c.end();
            Settle();
            EXPECT_EQ(heardEdits, c.heard) << c.why << (isVst3 ? ", VST 3" : ", VST 2.4");
            // The plugin goes first, so that this release, which some endings leave out, only
            // frees the mouse for the next case.
            plugin.reset();
            MouseUp();
        }
}

// Hosts make an undo step or an automation lane of each edit.
TEST_F(HostEdits, AnotherSnapshotIsAnEditOfWhatDiffers)
{
    const EditedVst3 plugin(GetSystem().AddForeignWindow("Host", { 0, 0, 1000, 900 }).GetSystemHandle());
    Settle();
    heardEdits.clear();
    const auto switchSnapshots = [&] {
        Click(Find("AH"));
        Settle();
        return std::exchange(heardEdits, {});
    };
    // Both snapshots are still equal, so switching edits nothing. After the wheel they differ in
    // one gain, and each switch, there and back, is one edit of it.
    EXPECT_EQ(switchSnapshots(), "");
    Wheel(Find("gain3"), 1);
    EXPECT_EQ(std::exchange(heardEdits, {}), "(v)");
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(switchSnapshots(), "(v)");
}

TEST_F(HostEdits, SettingsThatAreNoParametersAreNotLostWithAnUnsavedProject)
{
    EditedVst3 plugin(GetSystem().AddForeignWindow("Host", { 0, 0, 1000, 900 }).GetSystemHandle());
    Settle();
    heardEdits.clear();
    // Waits because the host may be told with a delay, then resets the flag so that each action is
    // judged alone.
    const auto changesProject = [&](const std::function<void()>& act) {
        act();
        Wait(200);
        return std::exchange(plugin.project.isChanged, false);
    };
    EXPECT_FALSE(changesProject([&] { Wheel(Find("Graph"), 1); })) << "another view";
    EXPECT_TRUE(changesProject([&] { Click(Find("AutoListen")); }));
    EXPECT_FALSE(changesProject([&] { Click(Find("Graph")); })) << "nothing new";
    // The editor closes at once, and the change must still be reported.
    EXPECT_TRUE(changesProject([&] { Click(Find("AutoListen")), plugin.CloseEditor(); })) << "right before it closes";
    EXPECT_EQ(heardEdits, "");
}

TEST_F(HostEdits, EscapeTakesADragBackWithinItsEdit)
{
    const EditedVst3 plugin(GetSystem().AddForeignWindow("Host", { 0, 0, 1000, 900 }).GetSystemHandle());
    Settle();
    // Moves and presses Escape three times under one press of the button. If each did something
    // there would be at least six values, but the strings have two or three: after the first
    // Escape the rest of the drag is ignored, and the edit stays open until it ends once.
    const auto drag = [&](const Spot& from, MPoint delta) {
        heardEdits.clear();
        MouseDown(from);
        for (int step = 0; step < 3; ++step) {
            MoveBy(delta);
            Press(MKey::Escape);
        }
        MouseUp();
        Settle();
        return heardEdits;
    };
    EXPECT_EQ(drag({ Find("gain3"), { 10, 8 } }, { 5, 0 }), "(vvv)");
    EXPECT_EQ(drag({ Find("Graph"), Find<MGraphEditor>("Graph").GetGraphArea().Center() }, { 0, 5 }), "(vv)");

    Click(Find("AH")); // to snapshot B, which then differs from A
    Wheel(Find("gain3"), 9);
    // Runs inside the dialog that the click on "Morph" opens, so it has to be set up before that
    // click.
    InModalLoop([&] {
        EXPECT_EQ(drag(Find("pad"), { 5, 0 }), "(vvv)");
        Click(Find("okbutton")); // without a question, since nothing has changed
    });
    Click(Find("Morph"));
}

TEST_F(HostEdits, HostMayRemoveThePluginInsideAnyCall)
{
    // Removed in the begin, the edit is still ended but its value isn't sent: "()". Removed in the
    // value, it is ended once: "(v)". Removed in the end, it must not be ended a second time.
    for (const char fatal : { '(', 'v', ')' }) {
        auto edits = std::make_unique<MHostEdits>();
        std::string heard;
        const auto call = [&](char sign) {
            // The sign is copied because the returned function outlives this call's parameter. The
            // object is destroyed at the end of the fatal statement, while its Send is still
            // running, so Send must not touch its members afterwards.
            return [&, sign] {
                heard += sign;
                if (sign == fatal)
                    std::exchange(edits, nullptr)->EndAll();
            };
        };
        edits->Send(0, { call('('), call('v'), call(')') }, false);
        EXPECT_EQ(heard, fatal == '(' ? "()" : "(v)");
    }
}

} // namespace
