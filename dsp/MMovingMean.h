#pragma once

#include <vector>

// A moving average over a fixed number of values, none of which may be negative or NaN.
class MMovingMean {
public:
    // Allocates the window and fills it with zeros.
    void SetLength(int length);

    void Process(const float* values, int count);
    double GetMean() const { return sum / static_cast<double>(values.size()); }

private:
    std::vector<float> values = std::vector<float>(1);
    int oldest = 0;
    double sum = 0;
    double newSum = 0; // the sum of the values added since the ring buffer last wrapped
};
