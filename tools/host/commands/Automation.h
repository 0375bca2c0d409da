#pragma once

#include "tools/host/plugin/Plugin.h"

namespace host {

// The course of one parameter over the sound, as hosts draw it: points with straight lines between them.
class Automation {
public:
    // From "PARAMETER=TIME:VALUE,TIME:VALUE,..."; a time is in samples, or in seconds with an "s" behind it.
    Automation(Plugin& plugin, const std::string& text, double rate);

    // Adds what happens in a block that begins at the given sample: the value of the line there when it has changed,
    // then every point inside. Before the first point nothing is sent.
    void AddChanges(long long begin, int frames, std::vector<ParameterChange>& changes);

private:
    struct Point {
        long long time;
        double value;
    };

    std::uint32_t parameter;
    std::vector<Point> points;
    double sent = -1;
};

} // namespace host
