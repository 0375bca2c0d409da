/*
 * Checks envelopes from their points to the finished curve and to their stored form. The helpers
 * build an envelope from bare points without clamping them, so a test can hand over disorder, ties
 * or tiny gaps. An MEnvelopeComputer answers for the envelope given to its last Prepare, so a
 * changed envelope must be prepared again; EvaluateAt asks the envelope directly. The document
 * tests store into an element, describe it as text, and load it into another envelope.
 */
#include "dsp/MEnvelope.h"
#include "dsp/MEnvelopeComputer.h"
#include "io/xml/MXMLDocument.h"

#include <cmath>
#include <gmock/gmock.h>

using testing::DoubleNear;
using testing::ElementsAre;
using Type = MEnvelopeGraphType;

static MEnvelope::Point MakePoint(double x, double y, Type type = Type::Quartic, double c = 0, double cx = 0)
{
    MEnvelope::Point point;
    point.x = x;
    point.y = y;
    point.type = type;
    point.c = c;
    point.cx = cx;
    return point;
}

static MEnvelope MakeEnvelope(std::vector<MEnvelope::Point> points)
{
    MEnvelope envelope;
    envelope.points = std::move(points);
    return envelope;
}

static std::vector<double> PlacesOf(const MEnvelope& envelope)
{
    std::vector<double> places;
    for (const auto& point : envelope.points)
        places.push_back(point.x);
    return places;
}

TEST(MEnvelope, BringsPointsIntoRangeAndOrder)
{
    MEnvelope envelope = MakeEnvelope({ MakePoint(2, 5), MakePoint(0.7, 0.1), MakePoint(0.3, -1), MakePoint(-4, 0.2) });
    // Places 2 and -4 become 1 and 0, then the points are sorted. The last one is thus the first
    // one given, its height cut from 5 to 1.
    envelope.ClampPoints();
    EXPECT_EQ(PlacesOf(envelope), (std::vector<double>{ 0, 0.3, 0.7, 1 }));
    EXPECT_EQ(envelope.points[1].y, 0);
    EXPECT_EQ(envelope.points[3].y, 1);
}

TEST(MEnvelope, KeepsPointsApart)
{
    MEnvelope envelope
        = MakeEnvelope({ MakePoint(0, 0.1), MakePoint(0, 0.2), MakePoint(0.5, 0.3), MakePoint(0.5, 0.4) });
    // Of the two points at 0 the later one stays. Both at 0.5 stay, but no longer share a place.
    envelope.ClampPoints();
    // The first one has no room to the left.
    ASSERT_EQ(envelope.points.size(), 3u);
    EXPECT_EQ(envelope.points[0].y, 0.2);
    EXPECT_EQ(envelope.points[1].y, 0.3);
    EXPECT_LT(envelope.points[1].x, envelope.points[2].x);
}

TEST(MEnvelope, RunsFromPointToPointInEveryShape)
{
    struct Case {
        Type type;
        double c, cx;
        double quarter, half, end;
    };
    // For the Power case the expected curve is the quarter circle 1 - sqrt(1 - x * x), which gives
    // 1 - sqrt(0.75) at the half.
    const double root = 1 - std::sqrt(0.75);
    for (const Case& s : {
             Case{ Type::Quadratic, 0, 0, 0.25, 0.5, 1 },
             Case{ Type::Quadratic, 0.5, 0, 0.15625, 0.375, 1 },
             Case{ Type::Quartic, 1, 0, std::pow(0.25, 4), 0.0625, 1 },
             Case{ Type::Quartic, -1, 0, 1 - std::pow(0.75, 4), 0.9375, 1 },
             Case{ Type::Power, std::log(2) / 3, 0, 1 - std::sqrt(0.9375), root, 1 },
             Case{ Type::Free, 0, 0.5, 0.1771243, 0.3819660, 1 },
             Case{ Type::Double, 1, 0, 0.03125, 0.5, 1 },
             Case{ Type::SmoothByPoints, 0, 0, 0.15625, 0.5, 1 },
             Case{ Type::Stairs, 0.25, 0, 0.25, 0.5, 0.75 },
             Case{ Type::Pulses, 0.125, 0, 1, 0, 0 },
             Case{ Type::Pulses, -0.125, 0, 0, 1, 1 },
             Case{ Type::Saw, 0.125, 0, 0.25, 0.5, 1 },
             Case{ Type::Triangles, 0.125, 0, 0.25, 0.5, 1 },
             Case{ Type::Sines, 0.125, 0, 0.1464466, 0.5, 1 },
         }) {
        const MEnvelope envelope = MakeEnvelope({ MakePoint(0, 0, s.type, s.c, s.cx), MakePoint(1, 1) });
        const auto name = testing::Message() << "type " << static_cast<int>(s.type) << ", curvature " << s.c;
        EXPECT_NEAR(envelope.EvaluateAt(0.25), s.quarter, 1e-6) << name;
        EXPECT_NEAR(envelope.EvaluateAt(0.5), s.half, 1e-6) << name;
        // Just before the last point the segment's own shape still counts: four stairs have
        // reached 0.75 there, while at 1 itself the last point gives 1.
        EXPECT_NEAR(envelope.EvaluateAt(1 - 1e-13), s.end, 1e-6) << name;
        EXPECT_EQ(envelope.EvaluateAt(-1), 0) << name;
        EXPECT_EQ(envelope.EvaluateAt(1), 1) << name;
    }
}

TEST(MEnvelope, IsLevelWithFewPoints)
{
    EXPECT_EQ(MakeEnvelope({}).EvaluateAt(0.3), 0.5);
    EXPECT_EQ(MakeEnvelope({ MakePoint(0.5, 0.2) }).EvaluateAt(0.9), 0.2);
}

TEST(MEnvelopeComputer, RoundsCornersWithoutAKink)
{
    for (const auto smoothing : { MEnvelopeSmoothingType::Tangents, MEnvelopeSmoothingType::Cubic }) {
        auto corner = MakePoint(0.5, 1);
        // A corner reaches over its share of half the segment: 0.8 * 0.5 / 2 = 0.2 to each side.
        // It spans 0.3 to 0.7, so the line at 0.2 is untouched.
        corner.smoothX1 = 0.8;
        corner.smoothingType = smoothing;
        MEnvelopeComputer computer;
        computer.Prepare(MakeEnvelope({ MakePoint(0, 0), corner, MakePoint(1, 0) }));
        EXPECT_LT(computer.ComputeAt(0.5), 0.95);
        EXPECT_NEAR(computer.ComputeAt(0.2), 0.4, 1e-9) << "outside the corner the line stays";
        // The line rises by 1 over 0.5, so the slope starts at 2. Each step may change it by 0.05
        // at most, while a sharp corner would throw it from 2 to -2.
        double slope = 2;
        for (double x = 0.2; x < 0.8; x += 0.001) {
            const double next = (computer.ComputeAt(x + 0.001) - computer.ComputeAt(x)) / 0.001;
            ASSERT_NEAR(next, slope, 0.05) << x;
            slope = next;
        }
    }
}

TEST(MEnvelopeComputer, GivesTheSameValuesInBlocksAndInAnyOrder)
{
    auto corner = MakePoint(0.3, 0.9, Type::Power, 0.4);
    corner.smoothX1 = 0.5;
    // The two points at 0.6 make a jump. The blocks also begin before the first point or run past
    // the last one.
    const MEnvelope envelope = MakeEnvelope({ MakePoint(0.1, 0.2, Type::Free, 0.3, -1), corner,
        MakePoint(0.6, 0.1, Type::SmoothBySegments), MakePoint(0.6, 0.7, Type::Stairs, 0.3), MakePoint(0.9, 0) });
    MEnvelopeComputer computer;
    computer.Prepare(envelope);
    constexpr int count = 1001;
    for (const double step : { 0.001, 0.0, -0.001 }) {
        float block[count];
        const double start = step < 0 ? 1 : 0.005;
        double exact[count];
        computer.ComputeBlock(block, start, step, count);
        // The type of the array picks the overload: doubles must match ComputeAt exactly, floats
        // to within 1e-6.
        computer.ComputeBlock(exact, start, step, count);
        EXPECT_EQ(exact[500], computer.ComputeAt(start + 500 * step));
        // Going backwards through the values shows that ComputeAt doesn't depend on the order in
        // which places are asked for.
        for (int i = count - 1; i >= 0; --i)
            ASSERT_NEAR(block[i], computer.ComputeAt(start + i * step), 1e-6) << i << " steps of " << step;
    }
}

TEST(MEnvelopeComputer, TellsWhereTheCurveHasEndedInSilence)
{
    MEnvelope envelope = MakeEnvelope({ MakePoint(0, 0), MakePoint(0.2, 1), MakePoint(0.6, 0), MakePoint(1, 0) });
    MEnvelopeComputer computer;
    // Preparing on each call picks up the edits to the envelope; the calls of ComputeAt below see
    // the curve of the latest one.
    const auto findTail = [&] {
        computer.Prepare(envelope);
        return computer.GetTailStart();
    };
    EXPECT_EQ(findTail(), 0.6);
    // The corner reaches 0.5 * 0.4 / 2 = 0.1 past its point, so silence begins at 0.7 instead of
    // 0.6.
    envelope.points[2].smoothX1 = 0.5;
    EXPECT_DOUBLE_EQ(findTail(), 0.7) << "behind the rounded corner";
    EXPECT_GT(computer.ComputeAt(0.69), 0);
    EXPECT_EQ(computer.ComputeAt(0.701), 0);
    // The curve now ends above zero, so there is no silent tail and its start is infinite.
    envelope.points[3].y = 0.1;
    EXPECT_TRUE(std::isinf(findTail()));
}

TEST(MEnvelopeComputer, StaysInSightWhereCurvesStartVertically)
{
    for (int type = 0; type < 12; ++type)
        for (const double c : { -1.0, -0.4, 0.4, 1.0 }) {
            // Smoothed on the right only: the left tangent is taken at the very point.
            auto corner = MakePoint(0.3, 0.8, static_cast<Type>(type), c);
            // Without flags the two sides may differ; otherwise the right one could follow
            // smoothX1.
            corner.flags = 0;
            corner.smoothX2 = 0.4;
            corner.smoothingType = MEnvelopeSmoothingType::Cubic;
            MEnvelopeComputer computer;
            computer.Prepare(MakeEnvelope({ MakePoint(0, 0, static_cast<Type>(type), c), corner,
                MakePoint(0.6, 0.2, Type::SmoothBySegments), MakePoint(1, 0.9, Type::Power, -1) }));
            // The wide bounds of -2 to 3 leave room for a curve that overshoots, but infinity and
            // NaN fail, as neither lies within any distance of 0.5.
            for (double x = 0; x < 1; x += 0.01)
                ASSERT_NEAR(computer.ComputeAt(x), 0.5, 2.5) << "type " << type << ", curvature " << c << " at " << x;
        }
}

TEST(MEnvelopeComputer, StaysInSightBesideAVerticalStep)
{
    // The points aren't clamped, so even the gap of 1e-320 remains. A slope of 1 / 1e-320 exceeds
    // the range of a double and becomes infinite.
    for (const double gap : { MEnvelope::minimalDistance, 1e-320 }) {
        const MEnvelope envelope
            = MakeEnvelope({ MakePoint(0, 0), MakePoint(gap, 1, Type::SmoothByPoints), MakePoint(1, 1) });
        EXPECT_NEAR(envelope.EvaluateAt(1 / 3.0), 0.5, 2) << gap;
    }
}

TEST(MEnvelopeComputer, RoundsACornerOnAJumpAlikeWhereverItLies)
{
    for (const Type type : { Type::Stairs, Type::Pulses, Type::Saw }) {
        const auto evaluate = [&](double width) {
            auto corner = MakePoint(width, 1);
            corner.smoothX1 = 1; // it starts in the middle of the segment, between two of its 16 repeats
            // The segment runs from 0.1 to 1 widths, so its middle, where the rounding starts, is
            // at 0.55. That is on a jump, where a tiny error in x could pick either side. The
            // value is read at 0.6, inside the rounded part, and must be the same at each scale.
            const double start = 0.1 * width;
            return MakeEnvelope({ MakePoint(start, 0, type, 0.5), corner, MakePoint(2 * width, 0) })
                .EvaluateAt(0.6 * width);
        };
        for (double width = 0.01; width < 0.5; width += 0.01)
            ASSERT_NEAR(evaluate(width), evaluate(0.5), 1e-4) << static_cast<int>(type) << " " << width;
    }
}

static MString Describe(const MXMLElement& element)
{
    // Gives one line per element with its attributes in their stored order, then its children's
    // lines, without indentation.
    MString result = element.GetName();
    for (const MAttribute& attribute : element.GetAttributes())
        result = result + " " + attribute.name + "=" + attribute.value;
    for (const MXMLElement& child : element)
        result = result + "\n" + Describe(child);
    return result;
}

TEST(MEnvelope, SurvivesADocument)
{
    auto corner = MakePoint(0.4, 1, Type::Free, -0.3);
    corner.smoothX1 = corner.smoothX2 = 0.25;
    MEnvelope envelope;
    envelope.AddEndPoints(0.5, 0.5);
    envelope.points.insert(envelope.points.begin() + 1, corner);
    envelope.snapToGridX = 1;

    MXMLElement element("Shape");
    envelope.Store(MXMLDocument::Save(element));
    envelope.Store(MXMLDocument::Save(element)); // replaces what is there
    // Some values are left out: x=0 of the first point, and SmoothX2, which equals SmoothX1 here.
    const std::u16string expected = u"Shape SnapToGridX=1\n"
                                    u"Point Flags=13 y=0.5\n"
                                    u"Point c=-0.3 Flags=12 SmoothX1=0.25 Type=Free 1 x=0.4 y=1\n"
                                    u"Point Flags=13 x=1 y=0.5";
    EXPECT_EQ(Describe(element).ToU16(), expected);

    // Loading must drop the point that is already there, or it would turn up in the second
    // description.
    MEnvelope loaded = MakeEnvelope({ MakePoint(0.9, 0.9) });
    loaded.Store(MXMLDocument::Load(element));
    MXMLElement again("Shape");
    loaded.Store(MXMLDocument::Save(again));
    EXPECT_EQ(Describe(again).ToU16(), expected);
}

TEST(MEnvelope, EndsAtItsRangeAfterLoading)
{
    MEnvelope saved;
    saved.minX = std::log10(30); // twelve digits round this up, and the other end down
    saved.maxX = std::log10(20000);
    // Loading doesn't take the range from the document, so the copy has to bring it along. It is
    // made before the end points are added, which must therefore come from the element.
    MEnvelope loaded = saved;
    saved.AddEndPoints(0, 1);
    MXMLElement element;
    saved.Store(MXMLDocument::Save(element));
    loaded.Store(MXMLDocument::Load(element));
    EXPECT_EQ(loaded, saved);
}

TEST(MEnvelope, LoadsWhatOthersWrote)
{
    MXMLElement element;
    element.SetAttribute("DrawingMode", "300");
    element.SetAttribute("MaxX", "7"); // not an owner with ranges
    // The elements are named "point" here, while Store writes "Point"; both have to be read.
    const auto add = [&](std::initializer_list<MAttribute> attributes) {
        MXMLElement& point = element.AddSubItem("point");
        for (const MAttribute& attribute : attributes)
            point.SetAttribute(attribute.name, attribute.value);
    };
    add({ { "x", "0.9" }, { "c", "3" }, { "cx", "nan" }, { "type", "no such type" } });
    add({ { "x", "0.5" }, { "c", "0.5" }, { "Flags", "4" }, { "SmoothX1", "0.3" }, { "SmoothX2", "0.9" } });
    add({});

    MEnvelope envelope;
    envelope.Store(MXMLDocument::Load(element));
    // The mode is cut to eight bits: 300 - 256 = 44.
    EXPECT_EQ(envelope.drawingMode, 44);
    EXPECT_EQ(envelope.maxX, 1);
    ASSERT_EQ(PlacesOf(envelope), (std::vector<double>{ 0, 0.5, 0.9 }));
    const auto& points = envelope.points;
    // The points are now sorted by place, so the empty one added last comes first. Neither it nor
    // the next one names a type: the empty one becomes Quartic, the one with c = 0.5 Power. An
    // unknown name gives Quadratic.
    EXPECT_EQ(points[0].type, Type::Quartic);
    EXPECT_EQ(points[0].flags, 0x0C);
    EXPECT_EQ(points[1].type, Type::Power);
    // The left side's 0.3 replaces the 0.9 that was written for the right side.
    EXPECT_EQ(points[1].smoothX2, 0.3);
    EXPECT_EQ(points[2].type, Type::Quadratic);
    // A curvature of 3 is limited to 1, and a cx that isn't a number becomes 0.
    EXPECT_EQ(points[2].c, 1);
    EXPECT_EQ(points[2].cx, 0);
}

TEST(MEnvelope, TellsTheCurvature)
{
    struct Case {
        Type type;
        double c, cx;
        const char* text;
    };
    for (const Case& s : {
             // Smooth shapes show a percentage, where -12.5 loses its half. Repeating shapes show
             // a count instead: 0.25 means the four stairs that the test of shapes steps through.
             Case{ Type::Quadratic, -0.125, 0, "-12%" },
             Case{ Type::Free, -0.5, 0.25, "25% x -50%" },
             Case{ Type::SmoothByPoints, 0.5, 0, "" },
             Case{ Type::Saw, 0.125, 0, "1 tooth" },
             Case{ Type::Stairs, 0.25, 0, "4 stairs" },
         })
        EXPECT_TRUE(MakePoint(0, 0, s.type, s.c, s.cx).GetCurvatureText() == s.text) << s.text;
}

TEST(MEnvelope, PointsAreScaledToTheRangeUnlessFlat)
{
    MEnvelope envelope;
    envelope.minY = -1;
    envelope.points = { MakePoint(0, 0.25), MakePoint(1, 0.25) };
    // Equal heights leave no span to divide by, so the points keep their values.
    envelope.ScalePointsToRange();
    EXPECT_EQ(envelope.points[1].y, 0.25);

    envelope.points = { MakePoint(0, 0.25), MakePoint(0.5, 0.5), MakePoint(1, 0.375) };
    // The span 0.25 to 0.5 is stretched to -1 to 1, which puts 0.375, halfway between, at 0.
    envelope.ScalePointsToRange();
    EXPECT_THAT(envelope.points, ElementsAre(MakePoint(0, -1), MakePoint(0.5, 1), MakePoint(1, 0)));
}
