#include "dsp/MSaturationCurve.h"

#include <cmath>
#include <numbers>

using std::numbers::pi;

// The sine of an angle up to a quarter turn, within 1e-13: many times faster than that of the Windows runtime.
static double ComputeQuarterSine(double x)
{
    const double square = x * x;
    double sum = 1;
    constexpr double factors[] = { 1 / 272.0, 1 / 210.0, 1 / 156.0, 1 / 110.0, 1 / 72.0, 1 / 42.0, 1 / 20.0, 1 / 6.0 };
    for (const double factor : factors)
        sum = 1 - sum * square * factor;
    return x * sum;
}

void MSaturationCurve::Setup(Kind newKind, double newKnee)
{
    kind = newKind;
    knee = newKnee;

    // The part of each curve that the range from the knee to full scale shows.
    double part = 1;
    switch (kind) {
    case Kind::Sine:
        part = pi / 2;
        break;
    case Kind::Polynomial:
        part = 1.1941918983186133; // the curve's maximum
        break;
    case Kind::Tanh:
        part = pi;
        break;
    case Kind::FastTanh:
        part = 3; // the curve's maximum
        break;
    case Kind::ArcTangent:
        part = 2 * pi;
        break;
    case Kind::Parabola:
    case Kind::Fraction:
    case Kind::Straight:
        break;
    }
    const double range = 1 - knee;
    inputScale = range == 0 ? part : part / range;
    outputScale = range / part;
    gain = 1 / (Bend(range) + knee);
}

double MSaturationCurve::Apply(double sample) const
{
    const double level = std::abs(sample);
    double bent = 1;
    if (level < knee)
        bent = level * gain;
    else if (level < 1)
        bent = (Bend(level - knee) + knee) * gain;
    return std::copysign(bent, sample);
}

double MSaturationCurve::Bend(double x) const
{
    const double v = inputScale * x;
    switch (kind) {
    case Kind::Sine:
        return outputScale * ComputeQuarterSine(v);
    case Kind::Polynomial:
        return outputScale * (v - 0.15 * v * v - 0.15 * v * v * v);
    case Kind::Parabola:
        return outputScale * 0.5 * (1 - (v - 1) * (v - 1));
    case Kind::Fraction:
        return x / (v * v + 1);
    case Kind::Tanh:
        return outputScale * std::tanh(v);
    case Kind::FastTanh:
        return outputScale * v * (v * v + 27) / (9 * v * v + 27);
    case Kind::ArcTangent:
        return outputScale * std::atan(v);
    case Kind::Straight:
        break;
    }
    return x;
}
