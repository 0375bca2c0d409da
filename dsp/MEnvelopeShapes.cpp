#include "dsp/MEnvelopeShapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

MEnvelopePolynomial MEnvelopePolynomial::Line(MEnvelopeCorner from, MEnvelopeCorner to)
{
    return { from.x, { from.y, (to.y - from.y) / (to.x - from.x) } };
}

MEnvelopePolynomial MEnvelopePolynomial::Quadratic(MEnvelopeCorner from, MEnvelopeCorner to, double curvature)
{
    const double dx = to.x - from.x;
    const double slope = (to.y - from.y) / dx;
    return { from.x, { from.y, slope * (1 - curvature), slope * curvature / dx } };
}

MEnvelopePolynomial MEnvelopePolynomial::Quartic(MEnvelopeCorner from, MEnvelopeCorner to, double curvature)
{
    const double c = curvature;
    const double rising[] = { 1 - c, 0, 0, c }; // flat at the start
    const double falling[] = { 1 - 3 * c, 6 * c, -4 * c, c }; // flat at the end
    MEnvelopePolynomial result{ from.x, { from.y } };
    double factor = to.y - from.y;
    for (int i = 0; i < 4; ++i) {
        factor /= to.x - from.x;
        result.factors[i + 1] = factor * (c > 0 ? rising : falling)[i];
    }
    return result;
}

MEnvelopePolynomial MEnvelopePolynomial::Cubic(
    MEnvelopeCorner from, double fromSlope, MEnvelopeCorner to, double toSlope)
{
    const double dx = to.x - from.x;
    const double slope = (to.y - from.y) / dx;
    return { from.x,
        { from.y, fromSlope, (3 * slope - 2 * fromSlope - toSlope) / dx,
            (fromSlope + toSlope - 2 * slope) / (dx * dx) } };
}

MEnvelopeDouble::MEnvelopeDouble(MEnvelopeCorner from, MEnvelopeCorner to, double curvature)
    : middle((from.x + to.x) / 2)
    , first(MEnvelopePolynomial::Quartic(from, { middle, (from.y + to.y) / 2 }, curvature))
    , second(MEnvelopePolynomial::Quartic({ middle, (from.y + to.y) / 2 }, to, -curvature))
{
}

MEnvelopePower::MEnvelopePower(MEnvelopeCorner from, MEnvelopeCorner to, double curvature)
    : from(from)
    , perWidth(1 / (to.x - from.x))
    , height(to.y - from.y)
    , exponent(std::exp(3 * curvature))
{
}

double MEnvelopePower::At(double x) const
{
    const double t = std::clamp((x - from.x) * perWidth, 0.0, 1.0);
    return from.y + height * (1 - std::pow(1 - std::pow(t, exponent), 1 / exponent));
}

MEnvelopeBezier::MEnvelopeBezier(MEnvelopeCorner from, MEnvelopeCorner control, MEnvelopeCorner to)
    : from(from)
    , xToControl(control.x - from.x)
    , xBend(from.x - 2 * control.x + to.x)
    , yToControl(control.y - from.y)
    , yBend(from.y - 2 * control.y + to.y)
{
}

double MEnvelopeBezier::At(double x) const
{
    // Solves x = from.x + 2 u xToControl + u^2 xBend, in the form that also holds where xBend is 0.
    const double distance = x - from.x;
    const double divisor = xToControl + std::sqrt(std::max(0.0, xToControl * xToControl + xBend * distance));
    const double u = divisor > 0 ? distance / divisor : 0;
    return from.y + u * (2 * yToControl + u * yBend);
}

MEnvelopeStairs::MEnvelopeStairs(MEnvelopeCorner from, MEnvelopeCorner to, int count)
    : from(from)
    , perStair(count / (to.x - from.x))
    , stairHeight((to.y - from.y) / count)
{
}

double MEnvelopeStairs::At(double x) const
{
    return from.y + std::trunc((x - from.x) * perStair) * stairHeight;
}

MEnvelopePulses::MEnvelopePulses(MEnvelopeCorner from, MEnvelopeCorner to, int count, bool isRisen)
    : start(from.x)
    , perHalfPulse(2 * count / (to.x - from.x))
    , first(isRisen ? to.y : from.y)
    , second(isRisen ? from.y : to.y)
{
}

double MEnvelopePulses::At(double x) const
{
    return std::fmod(std::trunc((x - start) * perHalfPulse), 2) == 0 ? first : second;
}

MEnvelopeSaw::MEnvelopeSaw(MEnvelopeCorner from, MEnvelopeCorner to, int count, bool isTurned)
    : start(from.x)
    , perTooth(count / (to.x - from.x))
    , first(isTurned ? to.y : from.y)
    , height(isTurned ? from.y - to.y : to.y - from.y)
{
}

double MEnvelopeSaw::At(double x) const
{
    return first + height * std::fmod((x - start) * perTooth, 1);
}

MEnvelopeWave::MEnvelopeWave(MEnvelopeCorner from, MEnvelopeCorner to, int count, bool isTurned, bool isRound)
    : start(from.x)
    // An odd number of half waves, so that the wave starts low and ends high.
    , perHalfWave((2 * count - 1) / (to.x - from.x))
    , first(isTurned ? to.y : from.y)
    , height(isTurned ? from.y - to.y : to.y - from.y)
    , isRound(isRound)
{
}

double MEnvelopeWave::At(double x) const
{
    const double halfWaves = (x - start) * perHalfWave;
    if (isRound)
        return first + height * (0.5 - 0.5 * std::cos(halfWaves * std::numbers::pi));
    return first + height * (1 - std::abs(std::fmod(halfWaves, 2) - 1));
}
