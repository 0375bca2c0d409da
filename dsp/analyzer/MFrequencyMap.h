#pragma once

#include <span>
#include <vector>

// Where display points lie among the bins of a frame. The points are the middles of bands that are equally wide in the
// logarithm of the frequency.
class MFrequencyMap {
public:
    MFrequencyMap(int frameSize, double sampleRate, double lowest, double highest, int pointCount);

    float GetCenter(int point) const { return centers[point]; } // Hz

    // Maps bins to display points, both as logarithmic magnitudes. A point shows the interpolated value at its centre,
    // or the highest bin from halfway to the last point to halfway to the next, so that no tone falls between two.
    void Apply(std::span<const float> bins, float* points) const;

private:
    std::vector<float> centers;
    std::vector<float> positions; // in bins
};
