/*
 * Calls the editing functions for envelopes directly on small curves, without a window. The curves
 * come from MakeCurve, whose first and last points can't move sideways, and the results are
 * compared as lists of places or heights. The limits checked are neighbours, fixed ends, locked
 * points and the greatest number of points.
 */
#include "editors/shapes/envelope/EnvelopeEditing.h"

#include "core/SharedRandom.h"
#include "tests/editors/shapes/envelope/Curves.h"

TEST(EnvelopeEditing, MovedPointsStopAtWhatStays)
{
    struct Case {
        const char* why;
        MPointIndices moved;
        double delta;
        std::vector<double> places;
    };
    for (const Case& c : {
             Case{ "the left neighbour isn't pushed", { 2 }, -0.6, { 0, 0.3, 0.3, 1 } },
             Case{ "nor the right one", { 1 }, 5, { 0, 0.6, 0.6, 1 } },
             Case{ "a selection keeps its distances", { 1, 2 }, 0.9, { 0, 0.7, 1, 1 } },
             Case{ "selected ends stay and stop the others", { 0, 1, 2, 3 }, -1, { 0, 0, 0.3, 1 } },
         }) {
        MEnvelope curve = MakeCurve({ 0, 0.3, 0.6, 1 });
        // The whole selection moves by what its most hindered point can do. In the third case the
        // point at 0.6 has only 0.4 left up to 1, so 0.3 and 0.6 become 0.7 and 1 although 0.9 was
        // asked for.
        MovePoints(curve, c.moved, { c.delta, 0 });
        EXPECT_THAT(Collect(curve), AreNear(c.places)) << c.why;
    }
}

TEST(EnvelopeEditing, RandomizingMovesByATenthOfTheRangeAtMost)
{
    MEnvelope curve = MakeCurve({ 0, 1 });
    // The fixed seed makes the heights repeatable; both lie within 0.1 of the 0.5 they start from.
    SharedRandom::Seed(1);
    RandomizePoints(curve, { 0, 1 });
    EXPECT_THAT(Collect(curve, &MEnvelope::Point::y), AreNear({ 0.4002563, 0.5127197 }));
}

TEST(EnvelopeEditing, DistributingPastOtherPointsKeepsTheOrder)
{
    MEnvelope curve = MakeCurve({ 0, 0.1, 0.2, 0.7, 1 });
    // The four points spread evenly over 0 to 1, so the one at 0.1 goes to 1/3. It passes the
    // point at 0.2, which wasn't chosen and now comes before it.
    DistributePoints(curve, { 0, 1, 3, 4 });
    EXPECT_THAT(Collect(curve), AreNear({ 0, 0.2, 1 / 3.0, 2 / 3.0, 1 }));
}

TEST(EnvelopeEditing, LockedPointsStayAsTheyAre)
{
    const MPointIndices all = { 0, 1, 2, 3 };
    const float steps[] = { 0.1f, 0.9f };
    const std::function<void(MEnvelope&)> operations[] = {
        [&](MEnvelope& curve) {
            MovePoints(curve, all, { 0.1, 0.1 });
        },
        [&](MEnvelope& curve) { DistributePoints(curve, all); },
        [&](MEnvelope& curve) { RandomizePoints(curve, all); },
        [&](MEnvelope& curve) { DeletePoints(curve, all); },
        [&](MEnvelope& curve) { ReplaceBySteps(curve, steps); },
    };
    for (const auto& operation : operations) {
        MEnvelope curve = MakeCurve({ 0, 0.1, 0.6, 1 });
        curve.points[1].Set(MEnvelope::Point::Locked, true);
        const MEnvelope before = curve;
        operation(curve);
        // Without this an operation that does nothing at all would pass; the number printed is its
        // index in the list.
        EXPECT_NE(curve, before) << &operation - operations;
        EXPECT_EQ(curve.points[1], before.points[1]) << &operation - operations;
    }
}

TEST(EnvelopeEditing, TakesNoMorePointsThanCanBeLoaded)
{
    MEnvelope curve;
    for (int i = 0; i < 5000; ++i)
        InsertPoint(curve, { i / 5000.0, 0.5 });
    MXMLElement element("Curve");
    // Store works both ways: the document it gets decides whether it writes the curve or reads it.
    curve.Store(MXMLDocument::Save(element));
    MEnvelope loaded;
    loaded.Store(MXMLDocument::Load(element));
    EXPECT_EQ(loaded.points.size(), 4096u);
}
