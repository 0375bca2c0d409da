#pragma once

#include <vector>

// The mean of the last so many values, none of which may be negative or "not a number".
class MMovingMean {
public:
    // Takes memory. Starts with nothing but zeros.
    void SetLength(int length);

    void Process(const float* values, int count);
    double GetMean() const { return sum / static_cast<double>(values.size()); }

private:
    std::vector<float> values = std::vector<float>(1);
    int oldest = 0;
    double sum = 0;
    double newSum = 0; // of the values since the ring began anew
};
