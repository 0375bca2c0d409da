#include "dsp/MMovingMean.h"

#include <algorithm>

void MMovingMean::SetLength(int length)
{
    values.assign(std::max(length, 1), 0.0f);
    oldest = 0;
    sum = newSum = 0;
}

void MMovingMean::Process(const float* newValues, int count)
{
    while (count > 0) {
        const int piece = std::min(count, static_cast<int>(values.size()) - oldest);
        float* ring = values.data() + oldest;
        double change = 0;
        for (int i = 0; i < piece; ++i) {
            change += static_cast<double>(newValues[i]) - ring[i];
            newSum += newValues[i];
            ring[i] = newValues[i];
        }
        // Rounding could take the sum of many zeros below zero.
        sum = std::max(sum + change, 0.0);
        newValues += piece;
        count -= piece;
        oldest = (oldest + piece) % static_cast<int>(values.size());
        if (oldest == 0) {
            // The ring has wrapped. Taking the fresh sum drops the rounding errors, which are large after very loud
            // values.
            sum = newSum;
            newSum = 0;
        }
    }
}
