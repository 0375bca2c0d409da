#include "gui/window/MTopLevel.h"
#include "hosts/MWindowsLibrary.h"
#include "hosts/effect/MPluginSystem.h"
#include "hosts/effect/ValtrixAudioEffectPluginInterface.h"

#include "editors/plugin/MWindowsUser.h"
#include "gui/window/MGUIState.h"
#include "gui/window/MGUITurn.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MWindowTest.h"

// This program is one copy of the library, and loads the product as the second.

// Objects that a library makes once for the whole process are never released, also when it is unloaded.
extern "C" int __lsan_is_turned_off()
{
    return 1;
}

namespace {

// An effect whose controls fill a window of this program.
struct ShownEffect {
    ShownEffect(MMemoryDesktop& desktop, MPluginInterfaceFunction function)
    {
        MPluginSystem::CreateEffect("Valtrix", function, link);
        const double sampleRate = 48000;
        link->Call(MPluginOperation::PrepareProcessing, { 2, &sampleRate });
        hasEditor = link->Call(MPluginOperation::CreateEditor, { static_cast<MControl*>(&window) }) == 0;
        desktop.Open(window);
    }

    MWindow window{ "", { .size = { 800, 600 } } };
    std::unique_ptr<MAudioEffectPluginHost> link;
    bool hasEditor = false;
};

class SharedWindows : public MWindowTest {
protected:
    SharedWindows()
        : MWindowTest(LoadBuiltInStyle())
    {
        MWindowsUser::InstallServices(GetWindows());
    }

    static MPluginInterfaceFunction FindEffect(const MDynamicLibrary& library)
    {
        return library.Find<decltype(ValtrixAudioEffectPluginInterface)>("ValtrixAudioEffectPluginInterface");
    }

    // Pictures of the screen after each step of a short session.
    std::vector<std::vector<MColor>> Use(MPluginInterfaceFunction function)
    {
        std::vector<std::vector<MColor>> pictures;
        const auto look = [&] {
            Wait(500);
            const MBitmap picture = TakePicture();
            pictures.emplace_back(picture.GetPixels().begin(), picture.GetPixels().end());
        };
        MoveTo(MPoint());
        ShownEffect shown(*this, function);
        EXPECT_TRUE(shown.hasEditor);
        look();
        Click(Find("enable2")); // posted to our queue, and the rest of the row follows in our pass
        look();
        Drag(Find("gain3"), { 30, 0 });
        look();

        // Windows of its own.
        InModalLoop([&] {
            EXPECT_EQ(GetWindows().GetWindows().size(), 2u);
            Type("440");
            Press(MKey::Enter);
        });
        Click(Find("freq3"), { .shift = true });
        look();
        Click(Find("type3"));
        look();
        return pictures;
    }

    const MTestUserData user;
};

} // namespace

TEST_F(SharedWindows, ALoadedEffectLooksAndWorksLikeOurOwn)
{
    const MWindowsLibrary library(u"" VALTRIX_LIBRARY);
    ASSERT_TRUE(library.SharesWindows());
    const MPluginInterfaceFunction loaded = FindEffect(library.Get());
    ASSERT_NE(loaded, &ValtrixAudioEffectPluginInterface);

    const auto own = Use(ValtrixAudioEffectPluginInterface), foreign = Use(loaded);
    for (std::size_t step = 0; step < own.size(); ++step) {
        EXPECT_TRUE(own[step] == foreign[step]) << "step " << step;
        EXPECT_TRUE(step == 0 || foreign[step] != foreign[step - 1]) << "nothing has happened in step " << step;
    }
}

TEST_F(SharedWindows, AnEffectMayBeDestroyedInsideItsDialog)
{
    const MGUITurn turn(MGUITurn::Claim::IfFree); // which the real window system takes by itself
    const MWindowsLibrary library(u"" VALTRIX_LIBRARY);
    ShownEffect shown(*this, FindEffect(library.Get()));
    const std::size_t controls = shown.window.GetSubcontrols().size();
    InModalLoop([&] {
        InModalLoop([&] {
            Click(Spot(*GetSystem().GetInnermostModal(), { 80, 150 })); // a colour, which cancelling takes back
            shown.link.reset();
        });
        Click(Find("Color"));
    });
    Click(Find("Settings"));
    EXPECT_EQ(GetWindows().GetWindows().size(), 1u);
    EXPECT_EQ(shown.window.GetSubcontrols().size(), controls - 1);
}

TEST_F(SharedWindows, AreRefusedByAnotherBuildAndCanBeTakenBack)
{
    MDynamicLibrary library;
    library.Load(u"" VALTRIX_LIBRARY);
    const auto offer = [&](MGUIState* state, std::int64_t signature) {
        MCallbackHolder4 arguments = { state, signature };
        return library.CallService("MWindowsConfiguration", arguments);
    };
    const auto canDraw = [&] { return ShownEffect(*this, FindEffect(library)).hasEditor; };

    EXPECT_EQ(offer(&MGUIState::Get(), MGUIState::GetSignature()), 0);
    EXPECT_EQ(offer(nullptr, 0), 0);
    EXPECT_FALSE(canDraw());
    EXPECT_EQ(offer(&MGUIState::Get(), MGUIState::GetSignature() + 1), -1);
    EXPECT_FALSE(canDraw());
}
