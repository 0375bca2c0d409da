#pragma once

#include "values/descriptions/MEnumNames.h"

#include <cstdint>
#include <vector>

class MXMLDocument;

// How a curve runs from a point to the next one. Stored by name.
enum class MEnvelopeGraphType {
    Quadratic,
    Quartic,
    Power,
    Free,
    Double,
    SmoothBySegments,
    SmoothByPoints,
    Stairs,
    Pulses,
    Saw,
    Triangles,
    Sines,
};

enum class MEnvelopeSmoothingType { Tangents, Cubic };

template <>
const MEnumNames& GetEnumNames<MEnvelopeGraphType>();
template <>
const MEnumNames& GetEnumNames<MEnvelopeSmoothingType>();

// A curve through points that the user draws: plain data, which MEnvelopeComputer evaluates.
class MEnvelope {
public:
    struct Point {
        enum Flag : std::uint8_t {
            XFixed = 0x01,
            YFixed = 0x02,
            OneSmoothing = 0x04, // both sides are smoothed like the left one
            EqualSmoothingExtent = 0x08, // smoothing reaches equally far to both sides
            Selected = 0x10,
            Locked = 0x40,
        };
        bool Has(Flag flag) const { return (flags & flag) != 0; }
        void Set(Flag flag, bool on) { flags = static_cast<std::uint8_t>(on ? flags | flag : flags & ~flag); }
        // The curvature of the segment to the next point, as editors show it; empty for smooth segments.
        MString GetCurvatureText() const;
        // How often a repeating segment repeats.
        int GetRepeatCount() const;
        void Store(const MXMLDocument& document);
        double RightSmoothing() const { return Has(OneSmoothing) ? smoothX1 : smoothX2; }

        double x = 0;
        double y = 0;
        std::uint8_t flags = OneSmoothing | EqualSmoothingExtent;
        double cx = 0; // where the curvature handle stands, from -1 (this point) to 1 (the next one)
        double c = 0; // curvature, -1 to 1; repeating shapes take their count from it
        double smoothX1 = 0; // how much of the way to the previous point the corner is rounded, 0 to 1
        double smoothX2 = 0; // the same towards the next point
        MEnvelopeGraphType type = MEnvelopeGraphType::Quartic;
        MEnvelopeSmoothingType smoothingType = MEnvelopeSmoothingType::Tangents;

        bool operator==(const Point&) const = default;
    };

    // How far the smoothing of a point can reach to either side.
    struct SmoothingBounds {
        double left;
        double right;
    };

    // The gap that ClampPoints puts between points with the same x. It survives being stored with twelve digits.
    static constexpr double minimalDistance = 1e-10;

    // Adds a first and a last point that the user can't move sideways. For an envelope without points.
    void AddEndPoints(double firstY, double lastY);
    // Call it after every change of points: it brings them into the ranges and into order, and keeps them apart.
    void ClampPoints();
    // Stretches the curve so that its lowest point lies at minY and its highest at maxY. A flat one stays.
    void ScalePointsToRange();

    // The limits of a point's smoothing, as distances from it: half the way to each neighbour. The first and the last
    // point use the same distance on both sides.
    SmoothingBounds GetSmoothingBounds(std::size_t index) const;

    int CountSelected() const;
    void SelectAll();
    void DeselectAll();

    // Ranges are stored only for owners that set storeRanges.
    void Store(const MXMLDocument& document);

    // Evaluates the curve at one x. For many values, an MEnvelopeComputer is faster.
    double EvaluateAt(double x) const;

    std::vector<Point> points; // by rising x
    double minX = 0, maxX = 1;
    double minY = 0, maxY = 1;

    // How editors treat the curve.
    std::int8_t drawingMode = 0; // 0: editing point by point; otherwise freehand drawing
    std::int8_t snapToGridX = 0, snapToGridY = 0;
    int overrideUnitsX = 0, overrideUnitsY = 0; // 3 to 100: the axis is labelled from 1 to this number
    bool storeRanges = false; // for owners whose ranges vary

    bool operator==(const MEnvelope&) const = default;
};
