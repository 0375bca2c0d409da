#pragma once

#include <atomic>
#include <cmath>
#include <limits>
#include <optional>

// A number that one thread leaves for another. A newer one replaces it, and nobody waits. NaN counts as no number.
class MWaitingValue {
public:
    void Put(double value) { content = value; }
    std::optional<double> Take() { return Find(content.exchange(none)); }
    std::optional<double> Peek() const { return Find(content); }

private:
    static constexpr double none = std::numeric_limits<double>::quiet_NaN();

    static std::optional<double> Find(double value) { return std::isnan(value) ? std::nullopt : std::optional(value); }

    std::atomic<double> content = none;
};
