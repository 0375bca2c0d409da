#pragma once

// Bends loud samples softly towards full scale: straight up to the knee, curved from there to 1, flat beyond.
class MSaturationCurve {
public:
    enum class Kind { Sine, Polynomial, Parabola, Fraction, Tanh, FastTanh, ArcTangent, Straight };

    MSaturationCurve() { Setup(Kind::Sine, 0); }

    // The knee is the level from 0 to 1 where the curve begins.
    void Setup(Kind newKind, double newKnee);
    double Apply(double sample) const;

private:
    double Bend(double x) const;

    Kind kind;
    double knee;
    double gain; // makes the curve reach 1 at full scale
    double inputScale;
    double outputScale;
};
