#pragma once

#include <algorithm>
#include <cmath>

// How large the user wants everything, and what follows from it for the pictures and measures of a definition.
//
// By itself a definition scales its fonts, icons, default sizes and some metrics. With scaleall="1" its other pictures
// and measures follow too, and pictures keep their shape. Scaled pictures come from "NAME@2x" where there is one.
struct MStyleScale {
    double x = 1;
    double y = 1;
    bool all = false;

    static double Limit(double factor) { return std::clamp(factor, 0.8, 2.0); }

    int ResizeX(int size) const { return Truncate(size * x); }
    int ResizeY(int size) const { return Truncate(size * y); }

    // Whether icons are scaled at all. A small enlargement isn't worth the blur.
    bool ScalesIcons() const { return std::min(x, y) < 1 || (all ? std::min(x, y) : std::max(x, y)) >= 1.5; }
    double GetPictureZoom() const { return all && ScalesIcons() ? std::min(x, y) : 1; }
    int Zoom(int measure) const { return int(std::lround(measure * GetPictureZoom())); }
    // Frames are never resampled: their lines are whole pixels.
    int GetFrameZoom() const { return GetPictureZoom() >= 1.75 ? 2 : 1; }

private:
    static int Truncate(double size) { return int(std::clamp<double>(size, -0x7FFFFFFF, 0x7FFFFFFF)); }
};
