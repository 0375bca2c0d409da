/*
 * Supplies the functions that combine a row of pixels with one colour or with a source row. The
 * mode is a template argument, so it is looked up once for a run rather than tested at each pixel.
 */
#include "gui/raster/PixelRuns.h"

#include "gui/raster/Blend.h"
#include "gui/raster/RowKernels.h"

#include <array>
#include <utility>

namespace {

template <MColorOp mode>
void RunSolid(MColor* pixels, int count, MColor color, int coverage)
{
    // Copy doesn't depend on the pixels below, so its colour is computed once and filled in. None
    // compiles to an empty function.
    if constexpr (mode == MColorOp::Alphablend)
        BlendColorIntoRow(pixels, count, color, coverage);
    else if constexpr (mode == MColorOp::Copy)
        FillRow(pixels, count, Blend<mode>({}, color, coverage));
    else if constexpr (mode != MColorOp::None)
        for (int i = 0; i < count; ++i)
            pixels[i] = Blend<mode>(pixels[i], color, coverage);
}

template <MColorOp mode>
void RunSource(MColor* pixels, const MColor* source, int count, int alpha)
{
    if constexpr (mode == MColorOp::Alphablend)
        BlendRowIntoRow(pixels, source, count, alpha);
    else if constexpr (mode == MColorOp::Copy)
        CopyRowWithAlpha(pixels, source, count, alpha);
    else if constexpr (mode != MColorOp::None)
        for (int i = 0; i < count; ++i)
            pixels[i] = Blend<mode>(pixels[i], source[i], alpha);
}

struct Runs {
    SolidRun solid;
    SourceRun source;
};

// Expands the numbers in order, so that a mode's number is its index in the table.
template <int... modes>
constexpr auto MakeTable(std::integer_sequence<int, modes...>)
{
    return std::array{ Runs{ RunSolid<MColorOp(modes)>, RunSource<MColorOp(modes)> }... };
}

const Runs& GetRuns(MColorOp mode)
{
    static constexpr auto table = MakeTable(std::make_integer_sequence<int, int(MColorOp::AddAndOverflow) + 1>());
    // Modes that IsDrawingMode rejects get the functions of None, so callers can run the result
    // without a check.
    return table[int(IsDrawingMode(mode) ? mode : MColorOp::None)];
}

} // namespace

SolidRun GetSolidRun(MColorOp mode)
{
    return GetRuns(mode).solid;
}

SourceRun GetSourceRun(MColorOp mode)
{
    return GetRuns(mode).source;
}
