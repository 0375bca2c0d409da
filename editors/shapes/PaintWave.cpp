#include "editors/shapes/PaintWave.h"

#include "gui/draw/MDrawer.h"
#include "gui/graphs/MGraphTransform.h"
#include "gui/raster/Blend.h"

void PaintFilledWave(MDrawer& drawer, int left, const std::vector<double>& rows, double baseRow, MColor color)
{
    std::vector<MPointD> line;
    for (const double row : rows)
        line.push_back({ double(left + std::ssize(line)), row });
    drawer.FillColumns(left, rows, baseRow, Faded(color, 100));
    drawer.SmoothLine(line, drawer.ResizeY(100) / 100.0, color);
}

void PaintPeriod(MDrawer& drawer, const MRect& area, std::span<const float> period, MColor color)
{
    if (area.width < 2 || area.height < 2)
        return;
    constexpr MGraphRange levels{ -1, 1 };
    const MGraphTransform transform = { { {}, levels }, area };
    std::vector<double> rows(area.width);
    for (int column = 0; column < area.width; ++column)
        rows[column] = transform.ToPixelY(levels.Clamp(period[column * (period.size() - 1) / (area.width - 1)]));
    PaintFilledWave(drawer, area.left, rows, transform.ToPixelY(0), color);
}
