#pragma once

#include <cmath>
#include <iterator>
#include <random>

// Chance for one thread.
class MDice {
public:
    explicit MDice(unsigned seed)
        : random(seed)
    {
    }

    int Below(std::size_t limit) { return static_cast<int>(random() % limit); }
    bool OneIn(int count) { return Below(count) == 0; }
    int Within(int most) { return Below(2 * most + 1) - most; }
    double Fraction() { return Below(1001) / 1000.0; }
    // From 1 on, with as many numbers below 10 as between 10 and 100.
    long AnyMagnitude(double most) { return std::lround(std::pow(most, Fraction())); }
    const auto& Pick(const auto& items) { return items[Below(std::size(items))]; }

private:
    std::mt19937 random;
};
