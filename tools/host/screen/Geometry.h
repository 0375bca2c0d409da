/*
 * Holds positions and sizes in whole pixels, without checking their range.
 */
#pragma once

namespace host {

struct Point {
    int x = 0;
    int y = 0;

    Point operator+(Point other) const { return { x + other.x, y + other.y }; }
};

struct Size {
    int width = 0;
    int height = 0;

    bool operator==(const Size&) const = default;
};

} // namespace host
