#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/values/MForm.h"
#include "gui/values/MSelector.h"
#include "gui/window/MWindowSlot.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "tests/support/gui/MWindowTest.h"

namespace {

struct Echo {
    bool isOn = true;
    bool isWide = false;
    double mix = 0.5;
    MEditorMode kind{};
    std::vector<int> taps = { 1, 2 };
};

constinit const MSettingOf<Echo> echoOn(MField<&Echo::isOn>(), { .storedName = "On", .label = "On" });
constinit const MSettingOf<Echo> echoWide(MField<&Echo::isWide>(), { .storedName = "Wide", .label = "Wide" });
constinit const MSettingOf<Echo> echoMix(MField<&Echo::mix>(), { .storedName = "Mix", .label = "Mix" });
constinit const MSettingOf<Echo> echoKind(MField<&Echo::kind>(), { .storedName = "Kind", .label = "Kind" });

struct EchoWindow : MWindow {
    EchoWindow(MControl& owner, const MLive<Echo>& echo)
        : MWindow("echo", { .owner = &owner })
    {
        MForm form(*this, echo, "Echo");
        enable = &form.AddEnableSwitch(echoOn);
        EnableIf(form.Add(echoMix), [=] { return echo->isWide; });
        form.AddCheckBox(echoWide);
        form.AddRow<MSelector>(echoKind);
        Bind(AddLayout<MLayoutTop>().Add<MButton>("knobs", "Knobs"), echo[echoKind], 1);
    }

    MCaptionButton* enable;
};

class LiveData : public MWindowTest {
protected:
    LiveData() { MCaptionPanel::Install(GetWindows(), {}); }

    Echo original;
    std::uint64_t changes = 0;
    int reads = 0;
    const MLive<Echo> echo{ { .changeCount = [this] { return changes; },
        .read = [this](Echo& copy) { copy = original, ++reads; },
        .change = [this](const auto& edit) { edit(original), ++changes; } } };
    MWindow editor;
    MWindowSlot slot;
};

TEST_F(LiveData, ControlsChangeTheRecordAndFollowEachOther)
{
    Open(editor);
    slot.Open<EchoWindow>(editor, echo);
    Settle();
    EXPECT_FALSE(Find("Mix").IsEnabled());
    Click(Find("Wide"));
    EXPECT_TRUE(original.isWide);
    EXPECT_TRUE(Find("Mix").IsEnabled());

    for (int click = 0; click < 2; ++click) {
        Click(Find("knobs"));
        EXPECT_TRUE(Find<MButton>("knobs").IsSwitched()) << "an item stays chosen";
        EXPECT_EQ(Find<MSelector>("Kind").GetSelection(), 1);
    }
    Click(*slot.Get<EchoWindow>()->enable->GetShownButton());
    EXPECT_FALSE(original.isOn);
    EXPECT_FALSE(Find("Wide").IsEnabled());
    EXPECT_TRUE(IsUpToDate(*slot.Get()));
}

TEST_F(LiveData, PassShowsForeignChangesInOwnedWindowsAndIsIdleOtherwise)
{
    Open(editor);
    slot.Open<EchoWindow>(editor, echo);
    original = { .isWide = true, .mix = 1, .kind = MEditorMode::Knobs };
    ++changes;
    EXPECT_EQ(echo->mix, 0.5) << "references into the copy hold until the pass";
    editor.GetTopLevel().ActualiseWindowTree();
    Settle();
    EXPECT_TRUE(Find<MCheckBox>("Wide").IsChecked());
    EXPECT_TRUE(Find<MButton>("knobs").IsSwitched());
    EXPECT_TRUE(IsUpToDate(*slot.Get()));

    int paints = reads = 0;
    On(editor, slot.Get()->onPainted, [&] { ++paints; });
    editor.GetTopLevel().ActualiseWindowTree();
    Settle();
    EXPECT_EQ(reads, 0);
    EXPECT_EQ(paints, 0);
}

TEST_F(LiveData, PartThatIsGoneKeepsItsCopyAndIgnoresChanges)
{
    const MLive<int> tap = echo.Part([](Echo& whole) { return whole.taps.size() > 1 ? &whole.taps[1] : nullptr; });
    tap.Set(7);
    EXPECT_EQ(*tap, 7);
    echo.Part(&Echo::taps).Set({ 3 });
    tap.Set(9);
    EXPECT_EQ(*tap, 7);
    EXPECT_EQ(original.taps, std::vector{ 3 });
}

TEST_F(LiveData, SlotReplacesAWindowFromThatWindowsOwnHandler)
{
    Open(editor);
    slot.Open<EchoWindow>(editor, echo);
    const MControlRef first = slot.Get();
    MControl& button = Find("knobs");
    On(button, button.onClick, [&] {
        slot.Open<EchoWindow>(editor, MLive<Echo>::Local());
        EXPECT_TRUE(first);
    });
    Click(button);
    EXPECT_FALSE(first);
    EXPECT_FALSE(Find<MButton>("knobs").IsSwitched());

    editor.GetTopLevel().CloseOwnedWindows();
    EXPECT_FALSE(slot.IsOpen());
}

} // namespace
