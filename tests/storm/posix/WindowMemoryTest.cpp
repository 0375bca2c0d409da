/*
 * Lets memory run out at ever later places while the editor's windows open and close, and while
 * the editor itself is built. Each test hands three steps to Starve: one that prepares with full
 * memory, one that runs under the shortage, and a check with full memory again. Input is queued
 * during the preparation, so that its delivery falls into the shortage. The fixture's desktop,
 * session and host editor are shared by the rounds, so each preparation has to start from whatever
 * the last check left.
 */
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/lists/MMenu.h"
#include "hosts/MHostEditor.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/PrintText.h"
#include "tools/session/ShellGestures.h"

#include <gtest/gtest.h>

namespace {

class WindowMemory : public testing::Test, public MMemoryDesktop {
protected:
    using Step = std::function<void()>;

    WindowMemory()
    {
        GetWindows().stateFolder = MString(userData.GetPath());
        effect.GetEqualizer().Change([](MEqualizerBase& model) {
            model.areas.items.resize(2);
            model.bands[2].isEnabled = true;
        });
        session.OpenEditor({ 880, 760 });
        // Queued while there is memory, for more modal loops than will come.
        for (int loop = 0; loop < 20'000; ++loop)
            InModalLoop([this] { editor.Close(); });
    }

    // Memory runs out ever later during the operation, until that gets through. STORM_GROWTH=1.05 tries more places.
    void Starve(const Step& prepare, const Step& operation, const Step& check)
    {
        // By default the places are 3, 37, 445, 5341 and so on; a factor of 1.05 gives 3, 4, 5, 6.
        // The added 1 moves the place on even where rounding would keep it.
        const char* given = std::getenv("STORM_GROWTH");
        const double growth = given != nullptr ? std::atof(given) : 12;
        const MString before = session.GetStateText();
        for (const auto kind : { MMemoryShortage::Kind::Once, MMemoryShortage::Kind::Lasting }) {
            // The first round that ends before its place is reached finishes this kind of
            // shortage, since later places would not be reached either. A failure ends the search
            // too.
            bool hasStruck = true;
            for (long place = 3; hasStruck && !HasFailure(); place = 1 + std::lround(place * growth)) {
                SCOPED_TRACE(place);
                prepare();
                {
                    // The inner block ends the shortage before the check, which needs memory
                    // itself. HasStruck has to be read before that.
                    const MMemoryShortage shortage(place, kind);
                    operation();
                    hasStruck = shortage.HasStruck();
                }
                check();
                // Comparing inside EXPECT_TRUE keeps two whole states out of the failure message.
                EXPECT_TRUE(session.GetStateText() == before);
            }
        }
    }

    bool OpenEditor() { return editor.Open(session.GetFrame().GetSystemHandle()); }

    // Nothing is clicked yet: the three events wait for the next loop, which is the Settle in the
    // operation.
    void QueueClick(Spot spot, MMouseButton button = MMouseButton::Left)
    {
        GetSystem().QueueMoveTo(spot.point);
        GetSystem().QueueButton(MSystemEvent::Down(button));
        GetSystem().QueueButton(MSystemEvent::Up(button));
    }

    void QueueSetting(SettingsRow row)
    {
        // The menu opens here, with full memory, because its rows have to exist before one can be
        // aimed at. Just the click on the row is left for the shortage. If the newest window is no
        // menu, the cast throws.
        ClickTitleButton(*this, "settings");
        auto& menu = dynamic_cast<MMenu&>(*GetWindows().GetWindows().back());
        QueueClick({ menu, menu.GetItemRectangle(static_cast<int>(row)).Center() });
    }

    // The order of these members matters: the session is built after the user folder and the host
    // editor after the session's plugin, and they go in reverse.
    const MTestUserData userData;
    MEditorSession session{ *this };
    ValtrixAudioEffectPlugin& effect = session.effect;
    MHostEditor editor{ session.plugin };
};

TEST_F(WindowMemory, RunsOutWhileAWindowOpensAndCloses)
{
    const std::pair<const char*, Step> windows[] = {
        { "band", [&] { QueueClick(Find("type3")); } },
        { "advanced", [&] { QueueClick(Find("type3"), MMouseButton::Right); } },
        { "areas", [&] { QueueClick(Find("Areas")); } },
        { "analyzer", [&] { QueueClick(*Find("Graph").FindControl("Settings")); } },
        { "multiparameter", [&] { QueueClick(Find("multiparam0")); } },
        { "morphing", [&] { QueueClick(Find("Morph")); } },
        { "presets", [&] { QueueClick(*session.GetEditor().GetOwnedObjects<MCaptionButton>()[0]->GetShownButton()); } },
        { "settings", [&] { QueueSetting(SettingsRow::Settings); } },
        { "MIDI", [&] { QueueSetting(SettingsRow::MIDISettings); } },
        { "style", [&] { QueueSetting(SettingsRow::Style); } },
    };
    for (const auto& window : windows) {
        SCOPED_TRACE(window.first);
        Starve(
            [&] {
                // The previous round has closed the editor, so it is opened again before the click
                // is queued.
                OpenEditor();
                Wait(MClicks::closingTime);
                window.second();
            },
            [&] {
                // The first Settle delivers the click, so the window opens under the shortage. The
                // editor then closes with that window still up, and the second Settle lets the
                // closing finish.
                Settle();
                editor.Close();
                Settle();
            },
            [&] {
                for (const MControl* each : GetWindows().GetWindows())
                    EXPECT_FALSE(each->GetTopLevel().IsVisible()) << typeid(*each).name();
                // A window that was cut short must not leave a band being listened to.
                EXPECT_EQ(effect.GetEqualizer()->listening, BandListening());
            });
    }
}

TEST_F(WindowMemory, RunsOutWhileTheEditorIsBuilt)
{
    // An editor that failed to build must not spoil the next one. ASSERT_TRUE leaves just this
    // lambda, but the failure then stops the loop in Starve.
    const Step expectWholeAtNextOpening = [&] {
        editor.Close();
        ASSERT_TRUE(OpenEditor());
        Wait(2 * MEditorWindow::updateInterval);
        for (const char* name : { "Graph", "gain5", "multiparam3", "paste" })
            EXPECT_NO_THROW(Find(name)) << name;
        EXPECT_TRUE(session.GetEditor().GetTopLevel().IsReady());
    };
    Starve(
        [&] {
            editor.Close();
            // Destroyed as well as closed, so that the operation has to build the editor from
            // nothing.
            session.plugin.editor.Destroy();
        },
        [&] {
            OpenEditor();
            Settle();
        },
        expectWholeAtNextOpening);
    SCOPED_TRACE("anew");
    // The last check has left the editor open. Its recreation is requested with full memory, and
    // the shortage strikes in what the loop does afterwards.
    Starve([&] { session.GetEditor().RecreateEditor(); }, [&] { Settle(); }, expectWholeAtNextOpening);
}

} // namespace
