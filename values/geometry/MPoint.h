#pragma once

// A place in pixels: x grows to the right, y downwards. Also used for offsets.
template <typename Number>
struct MPointT {
    Number x = 0;
    Number y = 0;

    constexpr MPointT operator+(MPointT other) const { return { x + other.x, y + other.y }; }
    constexpr MPointT operator-(MPointT other) const { return { x - other.x, y - other.y }; }
    constexpr MPointT operator-() const { return { -x, -y }; }
    constexpr MPointT& operator+=(MPointT other) { return *this = *this + other; }
    constexpr MPointT& operator-=(MPointT other) { return *this = *this - other; }
    bool operator==(const MPointT&) const = default;
};

using MPoint = MPointT<int>;
using MPointF = MPointT<float>;
using MPointD = MPointT<double>;
