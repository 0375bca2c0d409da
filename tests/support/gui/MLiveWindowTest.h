/*
 * Compares a window that has lived through a change with one opened after it, pixel by pixel.
 * ExpectStaysLive leads through the checks, and WithWindow opens a window for each of them, hands
 * it to the check and closes it again. Look brings a window into a comparable condition before its
 * picture is taken. The session is shared by the whole run, so changes add up from one event to
 * the next, and the removal of the plugin has to come last.
 */
#pragma once

#include "gui/style/MTexturedStyle.h"
#include "gui/window/Rules.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLWriter.h"
#include "tests/support/gui/MEditorTest.h"

// The checks that every window on live data has to pass. A window joins with one line in its folder's tests, which says
// how a user opens it:
//
//     TEST_F(MLiveWindowTest, BandWindow) { ExpectStaysLive([&] { Click(Find("type3")); }); }
//
// Opening the window must change no setting, and left alone it must paint nothing. After each thing that hosts do, it
// has to look like one that was opened afterwards. On small monitors a large style must leave its buttons in reach.
// Finally the plugin is removed while it is open.
class MLiveWindowTest : public MEditorTest {
protected:
    using Step = std::function<void()>;
    // A modal window keeps control inside the step that opens it, so its check has to be queued
    // beforehand.
    enum class Kind { Modeless, Modal };

    // Checks the window that `open` puts on the screen; without `open`, the editor itself.
    void ExpectStaysLive(const Step& open = {}, Kind kind = Kind::Modeless)
    {
        // They happen in this order, each on top of the earlier ones. Flipping the lowest bit of
        // the snapshot's number picks a different one whatever is current: 5 becomes 4, and 4
        // becomes 5.
        const struct {
            const char* what;
            Step happen;
        } events[] = {
            { "a state was loaded", [&] { session.LoadState(MakeOtherState()); } },
            { "the snapshot was switched", [&] { plugin.OnChangePreset(plugin.GetCurrentSnapshot() ^ 1); } },
            { "parameters were automated", [&] { AutomateAll(plugin); } },
            { "settings were randomised", [&] { plugin.GenerateRandomSettings(1); } },
        };
        // The bytes are saved while the lambda is created, thus before WithWindow opens anything.
        WithWindow(open, kind, [&, before = SaveBytes()](MControl& window) {
            Wait(passTime);
            EXPECT_TRUE(SaveBytes() == before) << "opening it has changed the project";
            // Shared with the handler, which stays connected to the window and may still be called
            // after this lambda has returned.
            const auto paints = std::make_shared<int>();
            On(window, window.onPainted, [paints] { ++*paints; });
            // The first wait has let the paints of the opening pass, so what is counted from here
            // on has no cause.
            Wait(passTime);
            EXPECT_EQ(*paints, 0) << "it paints although nothing changes";
        });
        for (const auto& event : events) {
            MBitmap followed;
            WithWindow(open, kind, [&](MControl& window) {
                // Turns false when the control is destroyed, so a window that closed or was
                // rebuilt is noticed before it is touched. The picture then stays empty, and the
                // comparison below fails too.
                const MControlRef alive = &window;
                event.happen();
                Wait(passTime);
                ASSERT_TRUE(alive) << "it is gone after " << event.what;
                followed = Look(window);
            });
            // The event isn't repeated: this window opens on data that has already changed, and so
            // shows what the first one should have become.
            WithWindow(open, kind, [&](MControl& window) { EXPECT_TRUE(LooksLike(followed, window)) << event.what; });
        }
        ExpectFitsSmallMonitors(open, kind);
        // Nothing is closed afterwards, because the editor that would be asked to do so has gone
        // with the plugin.
        WithWindow(
            open, kind, [&](MControl&) { session.RemovePlugin(); }, false);
        Wait(passTime);
        EXPECT_TRUE(GetWindows().GetWindows().empty()) << "a window has outlived its plugin";
    }

private:
    // Two intervals, so that at least one update of the editor falls into the wait.
    static constexpr int passTime = 2 * MEditorWindow::updateInterval;

    void WithWindow(const Step& open, Kind kind, const std::function<void(MControl&)>& use, bool closes = true)
    {
        // Destroying the editor makes OpenEditor build a new one, not show the old one again. The
        // kind and the closing don't matter on this path.
        if (!open) {
            session.CloseEditor();
            plugin.editor.Destroy();
            return use(session.OpenEditor({ 880, 760 }));
        }
        const Step step = [&] {
            // The last match wins, so of several windows the one latest in the list is used. An
            // embedded editor is passed over.
            MControl* newest = nullptr;
            for (MControl* window : GetWindows().GetWindows())
                if (window->GetTopLevel().IsVisible() && !window->GetTopLevel().IsEmbedded())
                    newest = window;
            ASSERT_NE(newest, nullptr) << "no window has opened";
            use(*newest);
            // For a modal window this also has to end its loop, or the call of open below would
            // not return.
            if (closes)
                session.GetEditor().GetTopLevel().CloseOwnedWindows();
        };
        // Has to come before open, which for a modal window returns only after the step has run.
        if (kind == Kind::Modal)
            InModalLoop(step);
        open();
        Settle();
        if (kind == Kind::Modeless)
            step();
        // Lets the closing finish, so that the next search doesn't find this window.
        Settle();
    }

    void ExpectFitsSmallMonitors(const Step& open, Kind kind)
    {
        // Needs the built-in look to be a textured style; for another one the cast throws.
        auto& style = dynamic_cast<MTexturedStyle&>(GetWindows().GetStyle());
        const std::vector<MRect> before = GetSystem().workAreas;
        // The factors end with 1 by 1, so the checks that follow run with a style that isn't
        // enlarged.
        for (const MSize room : { MSize{ 1366, 728 }, { 1920, 1040 } })
            for (const auto& [x, y] : { std::pair(1.5, 1.5), { 2, 2 }, { 1, 1.4 }, { 1, 1 } }) {
                SCOPED_TRACE(testing::PrintToString(std::pair(x, y)));
                GetSystem().workAreas = { MRect::OfSize(room) };
                MXMLElement settings;
                // Starts from the current settings and replaces the two factors, so that the
                // colours stay as they are.
                style.SaveSettings(settings);
                settings.SetDoubleAttribute("ResizeX", x);
                settings.SetDoubleAttribute("ResizeY", y);
                style.LoadColorsAndSize(settings);
                style.LoadDefinition();
                GetWindows().RepaintWindowsOfStyle(style);
                Settle();
                const auto expectFits = [&](MControl& window) {
                    const MTopLevel& top = window.GetTopLevel();
                    const MSize needed = window.GetMinimalSize() + top.options.roomAround;
                    // AtMost cuts the size down to the monitor, so the two are equal just when
                    // both sides fit. A need of 1400 by 700 would become 1366 by 700 and fail,
                    // with both sizes in the message.
                    EXPECT_EQ(needed, needed.AtMost(room));
                    if (top.IsEmbedded())
                        return; // its place is the host's matter
                    const MRect place = top.GetRectangle();
                    // The intersection equals the place only if no edge lies outside the monitor.
                    EXPECT_EQ(place.Intersected(MRect::OfSize(room)), place);
                    EXPECT_EQ(place.Size(), place.Size().AtLeast(window.GetMinimalSize()));
                };
                expectFits(session.GetEditor());
                WithWindow(open, kind, expectFits);
            }
        GetSystem().workAreas = before;
    }

    std::string SaveBytes() const
    {
        MMemoryStream stream;
        MXMLWriter::Write(session.SaveState(), stream, MXMLWriter::Form::Compact);
        const MData bytes = stream.GetData();
        // Built with a length, so a zero byte would not cut the text short, and copied before the
        // stream goes.
        return { reinterpret_cast<const char*>(bytes.Bytes()), static_cast<std::size_t>(bytes.Size()) };
    }

    // Takes a picture of the window without the highlights of mouse and focus.
    MBitmap Look(MControl& window)
    {
        // Both pictures have to be taken in the same condition, or the place of the mouse or the
        // focus would count as a difference.
        window.GetTopLevel().mouse.Leave();
        window.GetTopLevel().focus.Set(window);
        Settle();
        return TakePicture(window);
    }

    testing::AssertionResult LooksLike(const MBitmap& followed, MControl& window)
    {
        const MBitmap fresh = Look(window);
        // Compared first, because the loops run over the new picture's size and would read outside
        // a smaller old one.
        if (fresh.GetSize() != followed.GetSize())
            return testing::AssertionFailure() << "a new window has another size";
        // Stops at the first different pixel and names the deepest child there, which points to
        // the control that missed the change.
        for (int y = 0; y < fresh.GetHeight(); ++y)
            for (int x = 0; x < fresh.GetWidth(); ++x)
                if (fresh.At(x, y) != followed.At(x, y))
                    return testing::AssertionFailure()
                        << testing::PrintToString(window.FindDeepestChildAt({ x, y }).GetName()) << " is stale at " << x
                        << ", " << y;
        return testing::AssertionSuccess();
    }

    static void AutomateAll(MAudioPlugin& target)
    {
        // Gives values from 0.55 to below 0.95 that differ between neighbours: index 0 gets 0.55,
        // index 1 about 0.797, index 2 about 0.644. Parameters with "Preset trigger" in their name
        // are left out.
        for (int index = 0; index < target.GetParameterCount(); ++index)
            if (target.GetParameterID(index).FindNoCase("Preset trigger") < 0)
                target.SetParameter(index, 0.55 + 0.4 * std::fmod(index * 0.618, 1.0));
    }

    // Makes a state that differs from a new instance's, also in settings that hosts don't automate.
    MXMLElement MakeOtherState()
    {
        // A second session on the same desktop, which lives just until its state is saved, so the
        // tested plugin isn't touched here.
        const MEditorSession other(*this);
        // Comes first, so that the settings chosen below have the last word.
        AutomateAll(other.plugin);
        other.plugin.bypass = true;
        other.plugin.ChangeProcessing([](MProcessingSettings& processing) {
            processing.channelMode = MChannelMode::MidSide;
            processing.upsamplingFactor = 2;
            processing.autoGain = true;
        });
        other.effect.isBandsPanelCollapsed = true;
        other.effect.GetEqualizer().Change([](MEqualizerBase& model) {
            for (BandPoint& band : model.bands) {
                // Moves a setting by at least 0.2 wherever it was: 0.4 goes to 0.85 and 0.5 goes
                // to 0.3.
                for (const BandSetting* setting : BandSettings::all)
                    setting->SetPosition(band, setting->GetPosition(band) < 0.5 ? 0.85 : 0.3);
                // Set after the loop, so that none of the settings there can switch the band off
                // again.
                band.isEnabled = true;
                band.harmonics.areOn[2] = false;
                band.dynamics.gainShape.curve.points.back().y = 0.5;
            }
            model.areas.items.push_back({ .name = "Voice", .highest = 3.5 });
        });
        other.effect.analyzer.GetLiveSettings().Change([](MAnalyzerSettings& analyzer) {
            // Changes relative to the current values, which differ from a new instance's whatever
            // its defaults for slope and normalisation are.
            analyzer.slope += 1;
            analyzer.alpha /= 2;
            analyzer.prefilterDepth = 0.5;
            analyzer.isNormalized = !analyzer.isNormalized;
        });
        other.plugin.control.Change([&](MControlSettings& control) {
            // The modes go round through 0, 1, 2, 3 and 0 again, so with four or more
            // multiparameters each of these modes occurs.
            for (int mode = 0; MMultiParameter & multiParameter : control.multiParameters) {
                multiParameter.name = "Air";
                multiParameter.SetMode(static_cast<MMultiParameterMode>(mode++ % 4));
                multiParameter.links.resize(3);
            }
            control.controllers[0].isEnabled = control.noteControllers[0].isEnabled = true;
            control.controllers[0].channel = control.noteControllers[0].channel = 3;
        });
        other.plugin.OnChangePreset(5);
        return other.SaveState();
    }
};
