#pragma once

#include <cmath>
#include <iterator>
#include <random>

// A source of random numbers for one thread.
class MDice {
public:
    explicit MDice(unsigned seed)
        : random(seed)
    {
    }

    int Below(std::size_t limit) { return static_cast<int>(random() % limit); }
    bool OneIn(int count) { return Below(count) == 0; }
    int Within(int maximum) { return Below(2 * maximum + 1) - maximum; }
    double Fraction() { return Below(1001) / 1000.0; }
    // A number from 1 to the limit, spread logarithmically: as many lie below 10 as between 10 and 100.
    long AnyMagnitude(double maximum) { return std::lround(std::pow(maximum, Fraction())); }
    const auto& Pick(const auto& items) { return items[Below(std::size(items))]; }

private:
    std::mt19937 random;
};
