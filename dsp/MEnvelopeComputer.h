#pragma once

#include "dsp/MEnvelope.h"
#include "dsp/MEnvelopeShapes.h"

#include <concepts>
#include <variant>
#include <vector>

// Evaluates an envelope. It remembers where it was last asked, so that staying on a segment costs no search.
class MEnvelopeComputer {
public:
    // The properties of a segment type that editors show.
    struct SegmentType {
        bool usesX = false; // the curvature handle moves sideways
        bool usesY = false; // the curvature handle moves up and down
        bool hasHandleOnCurve = false; // the curvature handle lies on the curve, in the middle of the segment
        const char* description;
    };
    static const SegmentType& GetSegmentType(MEnvelopeGraphType type);
    static const char* GetSmoothingDescription(MEnvelopeSmoothingType type);

    MEnvelopeComputer() { Prepare({}); }

    // Takes a copy of the curve: call it again after every change. The memory is kept from one call to the next.
    void Prepare(const MEnvelope& envelope);
    // Reserves memory, so that Prepare doesn't allocate for envelopes of up to pointCount points.
    void Reserve(std::size_t pointCount) { items.reserve(2 * pointCount + 1); }

    double ComputeAt(double x);
    // Writes the values at x, x + step, x + 2 * step, ...
    template <std::floating_point Value>
    void ComputeBlock(Value* output, double x, double step, int count);

    // From here on all points lie at 0, so a player may stop. Infinite for a curve that doesn't end at 0.
    double GetTailStart() const { return tailStart; }

private:
    using Shape = std::variant<MEnvelopePolynomial, MEnvelopeDouble, MEnvelopePower, MEnvelopeBezier, MEnvelopeStairs,
        MEnvelopePulses, MEnvelopeSaw, MEnvelopeWave>;
    // One piece of the curve. It applies from the end of the previous item to its own end.
    struct Item {
        double end;
        Shape shape;

        double At(double x) const;
        double LeftSlopeAt(double x) const;
        double RightSlopeAt(double x) const;
    };

    static Shape MakeSegment(const MEnvelope::Point& from, const MEnvelope::Point& to);
    // Limits a slope for a Hermite curve, which overshoots in proportion to its end slopes; a neighbouring segment may
    // start vertically. Ordinary slopes stay as they are.
    double LimitSlope(double slope, double width) const;
    void ConnectSmoothSegments(const std::vector<MEnvelope::Point>& points);
    void RoundCorner(const MEnvelope& envelope, std::size_t index);
    void Seek(double x);

    double height = 0;
    double tailStart = 0;
    std::vector<Item> items;
    std::size_t cursor = 0;
};
