#pragma once

#include <span>
#include <vector>

// Where display points lie among the bins of a frame. The points are the middles of bands that are equally wide in the
// logarithm of the frequency.
class MFrequencyMap {
public:
    MFrequencyMap(int frameSize, double sampleRate, double lowest, double highest, int pointCount);

    float GetCenter(int point) const { return centers[point]; } // Hz

    // Maps bins to display points, both as logarithmic magnitudes. Points that lie closer than bins are interpolated;
    // the others show their highest bin, so that no tone falls between two of them.
    void Apply(std::span<const float> bins, float* points) const;

private:
    std::vector<float> centers;
    std::vector<float> positions; // in bins
};
