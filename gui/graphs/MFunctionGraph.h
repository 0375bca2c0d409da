#pragma once

#include "gui/graphs/MGraphWithRanges.h"

#include <span>
#include <vector>

// A curve with one value for every pixel column: a smooth line, and a fill from there to the baseline.
class MFunctionGraph : public MGraphWithRanges {
public:
    using MGraphWithRanges::MGraphWithRanges;

    void Paint(MGraphEditor& host, MDrawer& drawer) override;
    // The curve as it was last painted: a point for every column of the graph area.
    std::span<const MPointD> GetPixels() const { return pixels; }

    double baseline = 0;
    bool showLine = true;
    bool showFill = true;
    bool thick = false; // two pixels at 100 % instead of one
    int fillAlpha = 100; // out of 255, multiplied by the line's opacity

protected:
    // Value i belongs to x = transform.ToValueX(transform.area.left + i). The span keeps what the last call left in
    // it, as long as the area keeps its width. Values beyond the range are drawn at its end, NaN on the baseline.
    virtual void ComputeValues(const MGraphTransform& transform, std::span<double> values) = 0;

private:
    std::vector<double> columnValues;
    std::vector<double> rows;
    std::vector<MPointD> pixels;
};
