#include "dsp/MSaturationCurve.h"
#include <cmath>
#include <numbers>

using std::numbers::pi;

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
        part = 1.1941918983186133; // its top
        break;
    case Kind::Tanh:
        part = pi;
        break;
    case Kind::FastTanh:
        part = 3; // its top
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
        return outputScale * std::sin(v);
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
