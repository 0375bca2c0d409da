/*
 * Plays mouse, wheel and key gestures on the envelope editor and checks the record behind it. The
 * tests begin with points at 0, 0.3, 0.6 and 1 at half height, and At turns such a place into one
 * on the screen, with an optional offset in pixels. Places reached with the mouse are compared to
 * within a pixel, but what must not move is compared more strictly. The last test mixes random
 * gestures and checks the rules that hold for any curve.
 */
#include "tests/editors/shapes/envelope/MEnvelopeTest.h"

#include <random>

namespace {

using EnvelopeGestures = MEnvelopeTest;

TEST_F(EnvelopeGestures, ADraggedPointStopsAtItsNeighbour)
{
    DragTo(At(0.6, 0.5), At(0, 0.9));
    // The place stops at the neighbour's 0.3 while the height goes on to 0.9.
    EXPECT_THAT(Collect(record), AreNear({ 0, 0.3, 0.3, 1 }));
    EXPECT_EQ(record.points[1].x, 0.3);
    EXPECT_THAT(Heights(), AreNear({ 0.5, 0.5, 0.9, 0.5 }, pixel));
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(EnvelopeGestures, ShiftDragsFinelyAndAClickMovesNothing)
{
    // The click is three pixels off the point, which must not jump to the mouse.
    Click(At(0.3, 0.5, { 3, 3 }));
    // With Shift, a hundred pixels move the point by just 0.01.
    Drag(At(0.6, 0.5), { 100, 0 }, { .shift = true });
    EXPECT_THAT(Collect(record), AreNear({ 0, 0.3, 0.61, 1 }));
}

TEST_F(EnvelopeGestures, ASelectionIsDraggedSmoothedAndDeletedAsOne)
{
    // Begins on empty ground, so it draws a frame, here around the two inner points.
    DragTo(At(0.7, 0.8), At(0.2, 0.2));
    EXPECT_EQ(GetSelectedPoints(record), (MPointIndices{ 1, 2 }));
    // Only the point at 0.3 is held, but the selected one at 0.6 keeps its distance and goes to
    // 0.7.
    DragTo(At(0.3, 0.5), At(0.4, 0.2));
    EXPECT_THAT(Collect(record), AreNear({ 0, 0.4, 0.7, 1 }, pixel));
    Wheel(At(0.7, 0.2), 2);
    // Two notches add 0.1 to both selected points, though the mouse is over one of them.
    EXPECT_THAT(Collect(record, &MEnvelope::Point::smoothX1), AreNear({ 0, 0.1, 0.1, 0 }));

    record.points[1].Set(MEnvelope::Point::Locked, true);
    // Assigns the record to itself; what counts is that Load also notes the change, so the window
    // takes in the direct write above.
    Load(record);
    Press(MKey('A'), { .control = true });
    Press(MKey::Delete);
    // Everything was selected, but the ends and the locked point stay, so only the one at 0.7
    // goes.
    EXPECT_THAT(Collect(record), AreNear({ 0, 0.4, 1 }, pixel));
}

TEST_F(EnvelopeGestures, HandlesAreDraggedAndResetByADoubleClick)
{
    record.points[2].y = 0.1;
    Load(record);
    // Halfway between the points at 0.3;0.5 and 0.6;0.1 the line passes through 0.45;0.3, which is
    // where it is grabbed. The bend is kept in the point on its left.
    Drag(At(0.45, 0.3), { 0, -20 });
    EXPECT_NEAR(record.points[1].c, 0.1, 1e-9);
    EXPECT_GT(record.EvaluateAt(0.45), 0.3) << "the curve goes the way of the mouse";
    // The curve has moved away from 0.3 here, so the click asks where it is now.
    DoubleClick(At(0.45, record.EvaluateAt(0.45)));
    EXPECT_EQ(record.points[1].c, 0);

    // Eight pixels beside the point lies the handle for its smoothness, not the point itself.
    DragTo(At(0.6, 0.1, { 8, 0 }), At(0.675, 0.1));
    EXPECT_NEAR(record.points[2].smoothX1, 0.5, 0.02);
    DoubleClick(At(0.67, 0.1));
    EXPECT_EQ(record.points[2].smoothX2, 0);
}

TEST_F(EnvelopeGestures, ASegmentFollowsTheMouseAlsoBesideIt)
{
    // Grabs the line between 0.3 and 0.6 and lifts both its ends by 0.2; the mouse ending at 0.95
    // makes no difference.
    DragTo(At(0.38, 0.5), At(0.95, 0.7));
    EXPECT_THAT(Heights(), AreNear({ 0.5, 0.7, 0.7, 0.5 }, pixel));
}

TEST_F(EnvelopeGestures, ADoubleClickAddsOrDeletesAPoint)
{
    DoubleClick(At(0.8, 0.9));
    DoubleClick(At(0.3, 0.5));
    // An end point can't be deleted, so this changes nothing.
    DoubleClick(At(1, 0.5));
    EXPECT_THAT(Collect(record), AreNear({ 0, 0.6, 0.8, 1 }, pixel));
}

TEST_F(EnvelopeGestures, AStraightStrokeLeavesItsEndsAndErasingTakesThem)
{
    // The stroke replaces the points at 0.3 and 0.6, which lie under it, with its own two ends.
    DragTo(At(0.2, 0.8), At(0.7, 0.8), { .control = true });
    EXPECT_THAT(Collect(record), AreNear({ 0, 0.2, 0.7, 1 }, pixel));
    // Erasing goes by the place alone: the stroke runs leftwards and at 0.1, far below the points,
    // yet takes both.
    DragTo(At(0.9, 0.1), At(0.1, 0.1), { .control = true }, MMouseButton::Right);
    EXPECT_THAT(Collect(record), AreNear({ 0, 1 }));
}

TEST_F(EnvelopeGestures, SnapsToTheUnitsOfTheCurve)
{
    record.snapToGridX = record.snapToGridY = 1;
    record.overrideUnitsY = 3;
    Load(record);
    DragTo(At(0.6, 0.5), At(0.81, 0.86));
    EXPECT_NEAR(record.points[2].x, 0.8, 1e-9);
    // 0.86 goes to the nearest eighth, 7/8.
    EXPECT_NEAR(record.points[2].y, 0.875, 1e-9);
}

TEST_F(EnvelopeGestures, ALoadEndsTheDrag)
{
    MouseDown(At(0.6, 0.5));
    const MEnvelope loaded = MakeCurve({ 0, 0.1, 0.2, 1 });
    Load(loaded);
    // The held point has the same index in the loaded curve, but the drag must not go on with that
    // one.
    MoveBy({ 30, 30 });
    MouseUp();
    EXPECT_EQ(record, loaded);
    EXPECT_TRUE(IsUpToDate(window));
}

TEST_F(EnvelopeGestures, EscapeTakesBackTheGestureAndLeavesTheWindowOpen)
{
    // The selection is part of the record. With one point selected beforehand, a new frame changes
    // the record, and Escape has a selection to restore.
    record.points[1].Set(MEnvelope::Point::Selected, true);
    Load(record);
    const MEnvelope before = record;
    const struct {
        const char* what;
        std::function<void()> begin;
        // Must be the button that `begin` presses, since the release below uses it.
        MMouseButton button = MMouseButton::Left;
    } gestures[] = {
        { "a moved point", [&] { MouseDown(At(0.6, 0.5)); } },
        { "a selection", [&] { MouseDown(At(0.5, 0.9)); } },
        { "a drawn stroke", [&] { MouseDown(At(0.2, 0.8), MMouseButton::Middle); }, MMouseButton::Middle },
    };
    for (const auto& [what, begin, button] : gestures) {
        begin();
        MoveBy({ 30, 30 });
        EXPECT_NE(record, before) << what;
        Press(MKey::Escape);
        // The gesture is already over, but the button is still down, so this Escape must not close
        // the window either.
        Press(MKey::Escape); // the key repeats
        MoveBy({ 30, 30 });
        MouseUp(button);
        EXPECT_EQ(record, before) << what;
    }
    EXPECT_TRUE(window.GetTopLevel().IsOpen());
    // With no button held, Escape closes the window as usual.
    Press(MKey::Escape);
    EXPECT_FALSE(window.GetTopLevel().IsOpen());
}

// --gtest_repeat runs it for as long as one likes, each time with other gestures.
TEST_F(EnvelopeGestures, AnythingAtAllLeavesASoundCurve)
{
    // Counts up with each repetition in the same process and serves as the seed; the trace names
    // it when something fails.
    static unsigned runs = 0;
    std::mt19937 random(++runs);
    SCOPED_TRACE(runs);
    const auto pick = [&](int count) { return static_cast<int>(random() % count); };
    // Half of the places are anywhere, the others on a point or seven pixels beside it, where its
    // handles are. The offset goes towards the middle, so it stays inside the graph at the ends.
    const auto inside = [&] {
        if (record.points.empty() || pick(2))
            return At(pick(101) / 100.0, pick(101) / 100.0);
        const MEnvelope::Point& point = record.points[pick(int(record.points.size()))];
        return At(point.x, point.y, { pick(2) * (point.x < 0.5 ? 7 : -7), 0 });
    };
    const auto useMenu = [&] {
        const char* names[] = { "DrawingMode", "Locked", "SnaptogridX", "SnaptogridY", "Distribute", "Randomize",
            "Value", "Value", "LockSides", "Proportional", "FasterSmoothness" };
        MControl& menu = Find("EnvelopeMenu");
        for (int i = 0; i < 3; ++i)
            if (MControl* item = menu.FindControl(names[pick(std::size(names))]))
                Click({ *item, { pick(item->GetSize().width * 3 / 4), item->GetSize().height / 2 } });
        // Now and then a load replaces the curve while the menu is open.
        if (pick(8) == 0)
            Load(MakeCurve({ 0, 0.5, 1 }));
        // Ends with Insert or Clear, or with the OK button if that item is missing or disabled.
        MControl* last = menu.FindControl(pick(3) ? "Insert" : "Clear");
        Click(last != nullptr && last->IsEnabled() ? *last : Find("okbutton"));
    };
    // Takes a copy, because Store can also load and so needs a curve it may change.
    const auto save = [](MEnvelope curve) {
        MXMLElement element("Curve");
        curve.Store(MXMLDocument::Save(element));
        return element;
    };

    // Stops at the first failure, before later gestures can blur it.
    for (int step = 0; step < 60 && !HasFailure(); ++step) {
        // Earlier gestures may have changed the view, so each one starts again from the default.
        control.graphEditor.SetView({});
        const MInputState keys = { .control = pick(4) == 0, .shift = pick(4) == 0 };
        const int gesture = pick(10);
        if (gesture < 5)
            Drag(inside(), { pick(900) - 450, pick(600) - 300 }, keys,
                gesture == 0 ? MMouseButton::Middle : MMouseButton::Left);
        else if (gesture == 5)
            DoubleClick(inside(), keys);
        else if (gesture == 6)
            Wheel(inside(), pick(9) - 4);
        else if (gesture == 7)
            Press(keys.control ? MKey('A') : MKey::Delete, keys);
        else if (gesture == 8)
            Drag(inside(), { pick(200) - 100, 0 }, { .control = true }, MMouseButton::Right);
        else
            InMenu(inside(), useMenu);

        // Whatever was done, the places must be in order, and places and heights must lie between
        // 0 and 1.
        EXPECT_TRUE(std::ranges::is_sorted(Collect(record))) << step;
        EXPECT_THAT(Collect(record), testing::Each(testing::AllOf(testing::Ge(0), testing::Le(1))));
        EXPECT_THAT(Heights(), testing::Each(testing::AllOf(testing::Ge(0), testing::Le(1))));
        MXMLElement document = save(record);
        MEnvelope loaded;
        loaded.Store(MXMLDocument::Load(document));
        ASSERT_EQ(loaded.points.size(), record.points.size());
        using Point = MEnvelope::Point;
        // Numbers pass through text on their way, hence the small tolerance.
        for (double Point::*field : { &Point::x, &Point::y, &Point::c, &Point::cx, &Point::smoothX1, &Point::smoothX2 })
            EXPECT_THAT(Collect(loaded, field), AreNear(Collect(record, field), 1e-11)) << step;
    }
    EXPECT_TRUE(IsUpToDate(window));
}

} // namespace
