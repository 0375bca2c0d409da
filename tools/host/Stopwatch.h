#pragma once

#include <chrono>

namespace host {

class Stopwatch {
public:
    double Seconds() const { return std::chrono::duration<double>(Clock::now() - start).count(); }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point start = Clock::now();
};

} // namespace host
