#include "gui/style/ScaledPictures.h"

#include "gui/draw/ImageFiles.h"
#include "gui/style/MStyle.h"
#include "gui/style/definition/MStyleScale.h"
#include "io/MResourceTable.h"
#include "resources/LibraryResources.h"

#include <cmath>

namespace {

// Visits the source's pixels along one axis that a new pixel covers, with the share that each has in it.
void ForEachCovered(int index, double step, int count, auto visit)
{
    const double start = index * step;
    const double end = start + step;
    for (int i = int(start); i < end && i < count; ++i)
        visit(i, (std::min(i + 1.0, end) - std::max(double(i), start)) / step);
}

// Every new pixel is the average of the area that it covers, so thin lines keep their weight wherever they fall.
MBitmap Shrink(const MBitmap& source, MSize size)
{
    const double stepX = double(source.GetWidth()) / size.width;
    const double stepY = double(source.GetHeight()) / size.height;
    MBitmap result(size);
    for (int y = 0; y < size.height; ++y)
        for (int x = 0; x < size.width; ++x) {
            // Colours count by their opacity: what can't be seen doesn't tint the edges.
            double blue = 0, green = 0, red = 0, alpha = 0;
            ForEachCovered(y, stepY, source.GetHeight(), [&](int row, double rowShare) {
                ForEachCovered(x, stepX, source.GetWidth(), [&](int column, double columnShare) {
                    const MColor pixel = source.At(column, row);
                    const double weight = rowShare * columnShare * pixel.alpha;
                    blue += pixel.blue * weight;
                    green += pixel.green * weight;
                    red += pixel.red * weight;
                    alpha += weight;
                });
            });
            const auto round = [](double value) { return std::uint8_t(value + 0.5); };
            if (alpha > 0)
                result.At(x, y) = { round(blue / alpha), round(green / alpha), round(red / alpha), round(alpha) };
        }
    return result;
}

} // namespace

MBitmap LoadScaledPicture(const MResourceTable& resources, const MString& id, double zoomX, double zoomY)
{
    if (zoomX == 1 && zoomY == 1)
        return LoadTgaResource(resources.Get(id));

    if (const MString doubled = id + "@2x"; resources.Has(doubled)) {
        const MBitmap large = LoadTgaResource(resources.Get(doubled));
        const MSize size{ int(std::lround(large.GetWidth() * zoomX / 2)),
            int(std::lround(large.GetHeight() * zoomY / 2)) };
        return size == large.GetSize() ? large : Shrink(large, size.AtLeast({ 1, 1 }));
    }
    MBitmap bitmap = LoadTgaResource(resources.Get(id));
    bitmap.Resize(MSize{ int(bitmap.GetWidth() * zoomX), int(bitmap.GetHeight() * zoomY) }.AtLeast({ 1, 1 }));
    return bitmap;
}

MBitmap LoadBuiltInPicture(const MString& id, const MStyle& style)
{
    const MResourceTable package = LoadLibraryResources();
    const double zoom
        = MStyleScale{ style.ResizeX(1000) / 1000.0, style.ResizeY(1000) / 1000.0, true }.GetPictureZoom();
    return LoadScaledPicture(package, id, zoom, zoom);
}
