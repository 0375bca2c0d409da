#include "tools/host/commands/Automation.h"

#include "tools/host/Words.h"

#include <algorithm>
#include <stdexcept>

namespace host {

Automation::Automation(Plugin& plugin, const std::string& text, double rate)
{
    const auto [name, course] = SplitLast(text, '=');
    parameter = plugin.FindParameter(name);
    for (const std::string& piece : Split(course, ',')) {
        const auto [time, value] = SplitLast(piece, ':');
        points.push_back({ ReadTime(time, rate), ReadValue(value) });
    }
    if (!std::is_sorted(points.begin(), points.end(), [](Point a, Point b) { return a.time < b.time; }))
        throw std::runtime_error("The automation \"" + text + "\" goes back in time.");
}

void Automation::AddChanges(long long begin, int frames, std::vector<ParameterChange>& changes)
{
    const auto send = [&](long long time, double value) {
        changes.push_back({ static_cast<int>(time - begin), parameter, value });
        sent = value;
    };
    auto next = std::find_if(points.begin(), points.end(), [&](Point point) { return point.time >= begin; });
    if (next != points.begin() && next != points.end() && next->time > begin) {
        const Point from = next[-1], to = *next;
        const double fraction = static_cast<double>(begin - from.time) / static_cast<double>(to.time - from.time);
        if (const auto value = static_cast<float>(from.value + (to.value - from.value) * fraction); value != sent)
            send(begin, value);
    }
    for (; next != points.end() && next->time < begin + frames; ++next)
        send(next->time, next->value);
}

} // namespace host
