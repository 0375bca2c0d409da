#pragma once

#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

#include <span>
#include <vector>

class MBitmap;
class MData;
class MStream;

// A picture without colours: how much of each pixel is covered, from 0 to 255. Glyphs and symbols are masks, and get
// their colour when they are drawn.
class MAlphaMask {
public:
    // Neighbouring pixels of one row, none of which has the coverage 0.
    struct CoverageRun {
        int y = 0;
        int left = 0;
        int count = 0;
    };

    MAlphaMask() = default;
    explicit MAlphaMask(MSize size) { Create(size); }
    static MAlphaMask FromAlphaOf(const MBitmap& bitmap);
    // Raises when the file is damaged.
    static MAlphaMask Load(MStream& stream);
    static MAlphaMask Load(const MData& file);

    // Sets the size and clears all coverage.
    void Create(MSize newSize);

    int GetWidth() const { return size.width; }
    int GetHeight() const { return size.height; }
    MSize GetSize() const { return size; }
    MRect GetRect() const { return MRect::OfSize(size); }
    bool IsEmpty() const { return size.IsEmpty(); }

    // These do no bounds checks.
    std::uint8_t* GetRow(int y) { return coverages.data() + std::ptrdiff_t(y) * size.width; }
    const std::uint8_t* GetRow(int y) const { return coverages.data() + std::ptrdiff_t(y) * size.width; }
    std::uint8_t GetCoverage(int x, int y) const { return GetRow(y)[x]; }
    void SetCoverage(int x, int y, std::uint8_t coverage) { GetRow(y)[x] = coverage; }

    // Finds the runs of covered pixels; from then on only those are drawn. Without runs, uncovered pixels are blended
    // too, which visibly changes them in most modes.
    void BuildRuns();
    bool HasRuns() const { return hasRuns; }
    std::span<const CoverageRun> GetRuns() const { return runs; } // row by row, from left to right

    // A surface in that colour, with the coverage in its alpha.
    MBitmap ToBitmap(MColor color) const;

private:
    MSize size;
    std::vector<std::uint8_t> coverages;
    std::vector<CoverageRun> runs;
    bool hasRuns = false;
};
