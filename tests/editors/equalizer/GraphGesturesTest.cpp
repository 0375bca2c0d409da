/*
 * Plays mouse, wheel and key gestures on the equalizer graph and compares the results in the
 * model, the painted curve, the measured sound, the shown text and the reports to the host. Spots
 * are computed from a band's current values or from a frequency and a level, so they have to be
 * taken again after a change. Press, move and release are separate steps where something must
 * happen in the middle of a drag. Loops wait between their rounds, so that the presses of two
 * rounds lie apart in time.
 */
#include "editors/equalizer/MAutoListenGraph.h"
#include "gui/values/MControlValue.h"
#include "tests/editors/equalizer/MEqualizerGraphTest.h"
#include "values/descriptions/BandWidth.h"

using GraphGestures = MEqualizerGraphTest;

TEST_F(GraphGestures, ADraggedBandMovesSoundCurveAndHostAlike)
{
    // At this size 2000 Hz and -12 dB fall on whole pixels. At another size rounding could break
    // the exact checks below.
    SetPlotSize({ 901, 481 });
    MouseDown(AtBand(2));
    MoveTo(At(2000, -12));
    // Read with the button still down and without any wait, so the drag itself must have updated
    // the curve.
    EXPECT_NEAR(GetCurveAt(2000), -12, 0.2) << "the curve waits for the timer";
    MouseUp();
    // A band stores its frequency as the base 10 logarithm of hertz.
    EXPECT_NEAR(std::pow(10, bands[2].frequency), 2000, 1e-6);
    EXPECT_EQ(bands[2].gain, -12);
    EXPECT_EQ(Find<MControlValue>("gain3").GetContent().GetText(), "-12.00 dB");
    EXPECT_NEAR(MeasureLevel(2000), -12, 0.2);

    const int gain = session.FindParameter("Equalizer band 3 - Gain 3");
    // The whole drag gives one report for each of the two values, with the frequency first.
    ASSERT_EQ(session.recorded.size(), 2u) << "frequency and gain";
    EXPECT_EQ(session.recorded[1].first, gain);
    // -12 dB is (-12 + 24) / 48 = 0.25 of the range.
    EXPECT_NEAR(session.recorded[1].second, 0.25, 0.005);

    // Now the other direction: the host sets 0.75, which is 12 dB, and the open editor has to
    // follow within the wait.
    plugin.SetParameter(gain, 0.75);
    Wait(100);
    EXPECT_NEAR(GetCurveAt(2000), 12, 0.1);
    EXPECT_TRUE(IsUpToDate(session.GetEditor()));

    Wheel(AtBand(2), 1);
    EXPECT_NEAR(GetQFromWidth(bands[2].width), 0.5707, 1e-4);
}

TEST_F(GraphGestures, EscapeRestoresNothingFromBeforeALoad)
{
    // Writes each value that the drags below can touch and returns the state that holds them.
    const auto set = [&](double highPass, double gain) {
        effect.GetParameterValue(EffectParameters::HighPass)->SetValue(highPass);
        effect.GetParameterValue(EffectParameters::OutputGain)->SetValue(gain);
        effect.GetBand(2).Change([&](BandPoint& band) { band.gain = band.dynamics.depth = gain; });
        return session.SaveState();
    };
    const int dryWet = session.FindParameter("Dry/wet");
    // The two states differ in all of these values, so it shows which one a drag went back to. The
    // high-pass is a logarithm too: 2 is 100 Hz, where the last drag grabs its line.
    const MXMLElement loaded = set(2.5, -6), start = set(2, 3);
    // The spots are functions because they depend on the state, which is loaded again before each
    // drag.
    const struct {
        const char* what;
        std::function<Spot()> where;
    } drags[] = {
        { "a knob",
            [&] {
                return Spot(Find("GainOut"), { 18, 18 });
            } },
        { "a slider", [&] { return Spot(Find("gain3")); } },
        { "a band", [&] { return AtBand(2); } },
        { "the handle of a band",
            [&] {
                return AtBand(2, { 40, 0 });
            } },
        { "the line of a pass filter", [&] { return At(100, -20); } },
    };
    // Each drag is interrupted twice, once by a load and once by automation of a parameter that it
    // does not touch.
    for (const auto& [what, where] : drags)
        for (const bool isLoad : { true, false }) {
            session.LoadState(start);
            Wait(1000);
            const MString before = session.GetStateText();
            MouseDown(where());
            MoveBy({ 20, -20 });
            // Shows that the drag took hold. Without this, a press that missed would pass the rest
            // of the test.
            EXPECT_FALSE(session.GetStateText() == before) << what;
            if (isLoad)
                session.LoadState(loaded);
            else
                plugin.SetParameter(dryWet, 0.25);
            // The mouse goes on moving after the interruption, so a drag that still held its old
            // values would write them here or at Escape.
            MoveBy({ 20, -20 });
            Press(MKey::Escape);
            MouseUp();
            // Both states were saved with dry/wet at 1, so a load gives 1, while automation must
            // survive Escape with its 0.25.
            EXPECT_EQ(plugin.GetParameter(dryWet), isLoad ? 1 : 0.25) << what;
            // Puts dry/wet back to the value in both states, or the texts compared below would
            // differ by it.
            plugin.SetParameter(dryWet, 1);
            const MString after = session.GetStateText();
            // After a load, Escape must leave exactly the loaded state. After automation it must
            // take back the drag and nothing more, which gives the start state.
            session.LoadState(isLoad ? loaded : start);
            EXPECT_TRUE(after == session.GetStateText()) << what << (isLoad ? ", a load" : ", automation elsewhere");
        }

    // With no drag to end, neither the load nor the messages it posts may run a live round, so the
    // number has to stay the same.
    const std::uint64_t round = MLiveRound::Get();
    session.LoadState(loaded);
    GetSystem().ProcessPosted();
    EXPECT_EQ(MLiveRound::Get(), round) << "without a drag, quick loads would leave the editor no time for its user";
}

TEST_F(GraphGestures, ChangeWhatTheyShouldAndNothingElse)
{
    // Width and depth start away from their limits, so that the handles can move both in either
    // direction.
    const BandPoint start = [&] {
        BandPoint band = bands[2];
        band.width = 0.5;
        band.dynamics.depth = 6;
        return band;
    }();
    // The change in value for one pixel. It gives the expected results of plain drags and also
    // their tolerance, since a spot is rounded to whole pixels.
    const double perColumn = GetTransform().StepX(), perRow = GetTransform().StepY();
    // result edits a copy of the start band, so whatever it leaves alone must not be changed by
    // the gesture either.
    struct Case {
        const char* why;
        std::function<void()> gesture;
        std::function<void(BandPoint&)> result;
    };
    const Case cases[] = {
        { "Shift keeps the frequency",
            [&] {
                Drag(AtBand(2), { 30, -40 }, { .shift = true });
            },
            [&](BandPoint& band) { band.gain = 40 * perRow; } },
        { "Alt keeps the gain",
            [&] {
                MouseDown(AtBand(2));
                // Alt goes down after the button, so the modifiers have to be read during the drag
                // and not just at the press.
                Hold({ .alt = true });
                MoveBy({ 30, -40 });
                MouseUp();
                Hold({});
            },
            [&](BandPoint& band) { band.frequency += 30 * perColumn; } },
        { "Ctrl is fine",
            [&] {
                // With Ctrl the steps do not depend on the size of the plot: 40 columns give 0.06,
                // or 0.0015 each, and 100 rows give 2.4 dB, or 0.024 each.
                Drag(AtBand(2), { 40, -100 }, { .control = true });
            },
            [](BandPoint& band) { band.frequency += 0.06, band.gain = 2.4; } },
        { "a band stops at the edges",
            [&] {
                Drag(AtBand(2), { 2000, 2000 });
            },
            [](BandPoint& band) { band.frequency = BandPoint::highestFrequency, band.gain = -24; } },
        { "the left handle widens to the left",
            [&] {
                // A handle moves the width by 0.005 per column, so 20 columns outwards turn 0.5
                // into 0.6. The 5 rows must have no effect.
                Drag(AtBand(2, { -40, 0 }), { -20, 5 });
            },
            [](BandPoint& band) { band.width = 0.6; } },
        { "the right one narrows to the left",
            [&] {
                Drag(AtBand(2, { 40, 0 }), { -20, 5 });
            },
            [](BandPoint& band) { band.width = 0.4; } },
        { "up raises the dynamics, also below",
            [&] {
                // This handle lies below the band, yet moving up still raises the depth: 20 rows
                // of 0.24 dB add 4.8 to 6.
                Drag(AtBand(2, { 0, 30 }), { 5, -20 });
            },
            [](BandPoint& band) { band.dynamics.depth = 10.8; } },
        { "Escape takes a band back, until the next press",
            [&] {
                MouseDown(AtBand(2));
                MoveBy({ 30, -40 });
                Press(MKey::Escape);
                // The button is still held, but after Escape further moves must not pick the band
                // up again.
                MoveBy({ 30, -40 });
                MouseUp();
            },
            [](BandPoint&) {} },
        { "and a handle",
            [&] {
                MouseDown(AtBand(2, { 40, 0 }));
                MoveBy({ -20, 0 });
                Press(MKey::Escape);
                MouseUp();
            },
            [](BandPoint&) {} },
        { "the wheel", [&] { Wheel(AtBand(2), 2); }, [](BandPoint& band) { band.width = 0.55; } },
        { "a double click switches",
            [&] {
                // A few pixels off the centre is still on the disc.
                DoubleClick(AtBand(2, { 4, 4 }));
            },
            [](BandPoint& band) { band.isEnabled = false; } },
        { "a right click resets the width",
            [&] {
                RightClick(AtBand(2, { 40, 0 }));
            },
            [](BandPoint& band) { band.width = BandPoint::defaultWidth; } },
        { "a double click resets the dynamics",
            [&] {
                DoubleClick(AtBand(2, { 0, -30 }));
            },
            [](BandPoint& band) { band.dynamics.depth = 0; } },
    };
    for (const Case& c : cases) {
        Change([&](MEqualizerBase& model) { model.bands[2] = start; });
        Wait(1000);
        c.gesture();
        BandPoint wanted = start;
        c.result(wanted);
        // Frequency and gain may be off by one pixel. Width and depth are counted from the
        // distance moved, so they must match exactly.
        EXPECT_NEAR(bands[2].frequency, wanted.frequency, perColumn) << c.why;
        EXPECT_NEAR(bands[2].gain, wanted.gain, perRow) << c.why;
        EXPECT_NEAR(bands[2].width, wanted.width, 1e-9) << c.why;
        EXPECT_NEAR(bands[2].dynamics.depth, wanted.dynamics.depth, 1e-9) << c.why;
        EXPECT_EQ(bands[2].isEnabled, wanted.isEnabled) << c.why;
    }
}

TEST_F(GraphGestures, ADoubleClickOnAnEmptyPlaceTakesTheNearestUnusedBandBeforeOneThatIsOnlyOff)
{
    // With the third band on from the start, this leaves the fourth off but edited and the fifth
    // off and untouched.
    Change([](MEqualizerBase& model) {
        model.bands[3].dynamics.depth = 9;
        model.bands[0].isEnabled = model.bands[1].isEnabled = true;
    });
    // Saving and loading shows that a band still counts as used after it went through a stored
    // state.
    session.LoadState(session.SaveState());
    Settle();
    const BandPoint off = bands[3];
    DoubleClick(At(1500, 15));
    EXPECT_TRUE(bands[4].isEnabled);
    EXPECT_NEAR(bands[4].gain, 15, 0.2);
    EXPECT_TRUE(bands[3] == off);

    Wait(1000);
    // Now the edited band has to serve. It starts as a new one, so its depth of 9 is gone
    // afterwards.
    DoubleClick(At(1500, -15));
    EXPECT_TRUE(bands[3].isEnabled) << "no other is left";
    EXPECT_EQ(bands[3].dynamics.depth, 0);

    // This copies the bands. All are on now, so another double click must change nothing.
    const auto before = bands;
    DoubleClick(At(100, -20));
    EXPECT_TRUE(bands == before);
}

TEST_F(GraphGestures, ABandOnAPassLineIsGrabbedWhereverItsDiscIsSeen)
{
    // At these ends of the range the pass filters have their lines when they are at rest, so line
    // and disc overlap, and the sides test the disc's left, centre and right.
    for (const double edge : { BandPoint::lowestFrequency, BandPoint::highestFrequency })
        for (const int side : { -6, 0, 6 }) {
            Change([&](MEqualizerBase& model) {
                model.bands[2].frequency = edge;
                model.bands[2].gain = 0;
            });
            Wait(1000);
            Drag(AtBand(2, { side, 0 }), { 0, 40 });
            // 40 rows down must lower the gain. If the line had taken the press, the gain would
            // still be 0.
            EXPECT_LT(bands[2].gain, -1) << edge << ", " << side;
        }
    for (const char* line : { "High-pass", "Low-pass" })
        EXPECT_TRUE(std::ranges::none_of(
            session.recorded, [&](const auto& each) { return each.first == session.FindParameter(line); }));
}

TEST_F(GraphGestures, ThePassLinesReachSoundAndHost)
{
    // The high-pass line rests at the left edge, and one pixel to the right is still close enough
    // to grab it.
    MouseDown(At(20, 20, { 1, 0 }));
    MoveTo(At(400, 20));
    MouseUp();
    // 400 Hz is now the cutoff, where sound and curve must both be 3 dB down.
    EXPECT_NEAR(MeasureLevel(400), -3, 0.2);
    EXPECT_NEAR(GetCurveAt(400), -3, 0.2);
    EXPECT_EQ(session.recorded.back().first, session.FindParameter("High-pass"));

    // A steeper type: half an octave below the cutoff, at 280 Hz, the level must already be under
    // -15 dB.
    Find<MControlValue>("HPType").StepValue(2);
    Settle();
    EXPECT_NEAR(GetCurveAt(280), MeasureLevel(280), 0.3);
    EXPECT_LT(GetCurveAt(280), -15);
}

TEST_F(GraphGestures, ListeningFollowsTheMouse)
{
    SetPlotSize({ 901, 481 });
    const BandListening& listening = effect.model.listening;
    MouseDown(At(100, 15));
    EXPECT_FALSE(listening.isAtPosition) << "without Shift or the switch";
    MouseUp();

    Hold({ .shift = true });
    MouseDown(At(5000, -15));
    // 632.4555 Hz is the square root of 20 * 20000, the middle of the logarithmic axis.
    MoveTo(At(632.4555, 0));
    EXPECT_NEAR(listening.frequency, std::log10(632.4555), 1e-6);
    // The height of the mouse sets the width, and 0 dB gives this Q.
    EXPECT_NEAR(GetQFromWidth(listening.width), 3.2241, 1e-4);
    // D#5 is 622.25 Hz, and 1200 * log2(632.4555 / 622.25) is about 28 cents.
    EXPECT_EQ(FindGraph<MAutoListenGraph>().GetReadout(), "632 Hz\nD#5 (+28 cents)");
    EXPECT_LT(MeasureLevel(100), -20);
    // Far beyond the upper left corner, both values stop at their limits: the lowest frequency and
    // the full width of 1.
    MoveBy({ -2000, -2000 });
    EXPECT_EQ(listening.frequency, BandPoint::lowestFrequency);
    EXPECT_EQ(listening.width, 1);
    MouseUp();
    EXPECT_NEAR(MeasureLevel(100), 0, 0.01);
    // Listening is not a setting of the project, so the host must hear nothing of it.
    EXPECT_TRUE(session.recorded.empty());
}

TEST_F(GraphGestures, TheNormalSoundComesBackHoweverListeningEnds)
{
    // With this switch on, a plain press listens without Shift.
    Click(Find("AutoListen"));
    const std::pair<const char*, std::function<void()>> ends[] = {
        { "release", [&] { MouseUp(); } },
        { "lost capture", [&] { graphEditor.GetTopLevel().mouse.Leave(); } },
        { "closed editor", [&] { session.CloseEditor(); } },
    };
    for (const auto& [why, end] : ends)
        for (const bool isOnBand : { false, true }) {
            // One of the ways closes the editor, so each round opens it again.
            session.OpenEditor();
            Wait(1000);
            MouseDown(isOnBand ? AtBand(2) : At(5000, -15));
            // 50 Hz lies far below both spots, so a low level there proves that listening is on.
            EXPECT_LT(MeasureLevel(50), -15) << why;
            end();
            Settle();
            EXPECT_NEAR(MeasureLevel(50), 0, 0.01) << why << isOnBand;
            // Releases the button where the way itself did not, so that the next round begins with
            // a new press.
            MouseUp();
        }

    session.OpenEditor();
    MouseDown(AtBand(2));
    // Destroyed in the middle of a press and measured without settling, so the destruction itself
    // has to end the listening.
    plugin.editor.Destroy();
    EXPECT_NEAR(MeasureLevel(50), 0, 0.01) << "the editor is gone";
}
