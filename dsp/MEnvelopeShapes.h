#pragma once

// The curves that an envelope is put together from. Each runs from one corner to another and knows its value at any x
// between them. Those with an exact derivative also have SlopeAt.

struct MEnvelopeCorner {
    double x;
    double y;
};

// A polynomial of up to the fourth degree in x - start.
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

// An S-curve of two quartic halves, which meet midway between the corners.
struct MEnvelopeDouble {
    MEnvelopeDouble(MEnvelopeCorner from, MEnvelopeCorner to, double curvature);
    double At(double x) const { return x < middle ? first.At(x) : second.At(x); }

    double middle;
    MEnvelopePolynomial first, second;
};

// A superellipse: the curvature bends it from a straight line through a quarter circle towards a sharp corner.
struct MEnvelopePower {
    MEnvelopePower(MEnvelopeCorner from, MEnvelopeCorner to, double curvature);
    double At(double x) const;

    MEnvelopeCorner from;
    double perWidth, height, exponent;
};

// A quadratic Bezier curve with one control point.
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
    // With `isRisen`, the pulses start at the height of `to` instead of `from`.
    MEnvelopePulses(MEnvelopeCorner from, MEnvelopeCorner to, int count, bool isRisen);
    double At(double x) const;
    double SlopeAt(double) const { return 0; }

    double start, perHalfPulse, first, second;
};

// With `isTurned`, saw and wave start at the height of `to` instead of `from`.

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
