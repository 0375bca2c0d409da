#pragma once

// The curves that an envelope is put together from. Each runs from one corner to another and knows its value at any x
// between them. Those that can tell it exactly also know how steeply they run.

struct MEnvelopeCorner {
    double x;
    double y;
};

// Values of up to the fourth degree, counted from the x where it starts.
struct MEnvelopePolynomial {
    static MEnvelopePolynomial Constant(double y) { return { 0, { y } }; }
    static MEnvelopePolynomial Line(MEnvelopeCorner from, MEnvelopeCorner to);
    static MEnvelopePolynomial Quadratic(MEnvelopeCorner from, MEnvelopeCorner to, double curvature);
    static MEnvelopePolynomial Quartic(MEnvelopeCorner from, MEnvelopeCorner to, double curvature);
    static MEnvelopePolynomial Cubic(MEnvelopeCorner from, double fromSlope, MEnvelopeCorner to, double toSlope);

    double At(double x) const
    {
        const double t = x - start;
        return factors[0] + t * (factors[1] + t * (factors[2] + t * (factors[3] + t * factors[4])));
    }
    double SlopeAt(double x) const
    {
        const double t = x - start;
        return factors[1] + t * (2 * factors[2] + t * (3 * factors[3] + t * 4 * factors[4]));
    }

    double start;
    double factors[5] = {};
};

// An S through the middle between its corners.
struct MEnvelopeDouble {
    MEnvelopeDouble(MEnvelopeCorner from, MEnvelopeCorner to, double curvature);
    double At(double x) const { return x < middle ? first.At(x) : second.At(x); }

    double middle;
    MEnvelopePolynomial first, second;
};

// A quarter of a circle, squeezed towards a corner or a line by the curvature.
struct MEnvelopePower {
    MEnvelopePower(MEnvelopeCorner from, MEnvelopeCorner to, double curvature);
    double At(double x) const;

    MEnvelopeCorner from;
    double perWidth, height, exponent;
};

// Leaves towards a control point and arrives from it.
struct MEnvelopeBezier {
    MEnvelopeBezier(MEnvelopeCorner from, MEnvelopeCorner control, MEnvelopeCorner to);
    double At(double x) const;

    MEnvelopeCorner from;
    double xToControl, xBend;
    double yToControl, yBend;
};

// Shapes that repeat `count` times.

struct MEnvelopeStairs {
    MEnvelopeStairs(MEnvelopeCorner from, MEnvelopeCorner to, int count);
    double At(double x) const;
    double SlopeAt(double) const { return 0; }

    MEnvelopeCorner from;
    double perStair, stairHeight;
};

struct MEnvelopePulses {
    // Starts at the height of the second corner when `isRisen` is set.
    MEnvelopePulses(MEnvelopeCorner from, MEnvelopeCorner to, int count, bool isRisen);
    double At(double x) const;
    double SlopeAt(double) const { return 0; }

    double start, perHalfPulse, first, second;
};

// The following run from the height of the second corner when `isTurned` is set.

struct MEnvelopeSaw {
    MEnvelopeSaw(MEnvelopeCorner from, MEnvelopeCorner to, int count, bool isTurned);
    double At(double x) const;
    double SlopeAt(double) const { return height * perTooth; }

    double start, perTooth, first, height;
};

struct MEnvelopeWave {
    MEnvelopeWave(MEnvelopeCorner from, MEnvelopeCorner to, int count, bool isTurned, bool isRound);
    double At(double x) const;

    double start, perHalfWave, first, height;
    bool isRound;
};
