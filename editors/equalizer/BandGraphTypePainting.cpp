#include "editors/equalizer/BandGraphType.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/equalizer/bands/BandLook.h"
#include "engine/BandSettings.h"
#include "gui/draw/MClipScope.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/raster/Blend.h"

#include <cmath>

void BandGraphType::Paint(MGraphEditor& host, MDrawer& drawer)
{
    for (int band = static_cast<int>(images.size()); band < MEqualizerBase::bandCount; ++band)
        images.push_back({ GetBandImage(band, false, host), GetBandImage(band, true, host) });
    const int imageWidth = images.front()[true].Find(drawer)->GetWidth();
    radius = imageWidth > 0 ? imageWidth / 2 : host.ScaleX(5);

    for (int band = MEqualizerBase::bandCount - 1; band >= 0; --band)
        PaintBand(drawer, band);
    if (dragged)
        host.SetReadout(GetReadout(host));
}

std::vector<MRect> BandGraphType::GetDiscAreas() const
{
    std::vector<MRect> areas;
    for (int band = 0; band < MEqualizerBase::bandCount; ++band)
        areas.push_back(MRect::At(GetCenter(band), { 1, 1 }).Shrunk(-radius, -radius));
    return areas;
}

void BandGraphType::PaintBand(MDrawer& drawer, int band) const
{
    const MRect& area = GetHost()->GetGraphArea();
    const MPoint center = GetCenter(band);
    const bool isEnabled = bands[band]->isEnabled;
    const int alpha = Weigh(drawer.GetEnabledAlpha(), isEnabled ? 255 : 80);
    const MColor bandColor = Faded(GetBandColor(band), alpha);
    if (isEnabled) {
        const MClipScope clip(drawer, area);
        PaintHandles(drawer, band, bandColor);
    }

    // A disc on the edge of the whole range is painted whole. One whose centre has left a zoomed view is clipped, to
    // keep it off the axes.
    const MClipScope clip(drawer, area.Contains(center) ? drawer.GetClipRect() : area);
    const MBitmap& image = *images[band][isEnabled].Find(drawer);
    if (const MSize size = image.GetSize(); !size.IsEmpty()) {
        drawer.BitBlt(
            MRect::At(center - MPoint{ size.width / 2, size.height / 2 }, size), image, {}, drawer.GetEnabledAlpha());
        return;
    }
    drawer.FillCircle(center, radius, bandColor);
    drawer.AlignedTextOut(drawer.GetFont(MStdFont::Small), MRect::At(center, { 1, 1 }).Shrunk(-radius, -radius),
        MString::FromInt64(band + 1), MTextFlags::Center | MTextFlags::Caption,
        Faded(MColor::FromRGB(0xFFFFFF), alpha));
}

void BandGraphType::PaintHandles(MDrawer& drawer, int band, MColor handleColor) const
{
    const MPoint center = GetCenter(band);
    const double scale = drawer.ResizeX(100) / 100.0;
    // A bar from the disc's edge, and a stroke across its end. The direction is a unit step.
    const auto paintHandle = [&](MPoint direction, double share) {
        const auto at = [&](double along, double across) {
            return MPointD{ center.x + direction.x * along + direction.y * across,
                center.y + direction.y * along + direction.x * across };
        };
        const double designed = handleGap + handleTravel * share;
        const double end = radius + std::round(designed * (direction.x != 0 ? scale : drawer.ResizeY(100) / 100.0));
        drawer.SmoothLine(std::array{ at(radius, 0), at(end, 0) }, 1.5 * scale, handleColor);
        drawer.SmoothLine(std::array{ at(end, -3.5 * scale), at(end, 3.5 * scale) }, 1.5 * scale, handleColor);
    };

    const BandPoint& shown = *bands[band];
    if (HasWidth(shown)) {
        paintHandle({ -1, 0 }, shown.width);
        paintHandle({ 1, 0 }, shown.width);
    }
    if (!HasGain(shown))
        return;
    // Without dynamics both directions are offered.
    const double depth = shown.dynamics.depth / BandPoint::maximalGain;
    if (depth > -0.002)
        paintHandle({ 0, -1 }, std::abs(depth));
    if (depth < 0.002)
        paintHandle({ 0, 1 }, std::abs(depth));
}

static MString FormatWidthReadout(const BandPoint& band)
{
    return "Q\n" + BandSettings::width.GetText(band, band.width);
}

static MString FormatDynamicGainReadout(const BandPoint& band)
{
    return Format(Translate("Dynamic gain\n{+0.2} dB"), band.dynamics.depth);
}

MString BandGraphType::GetReadout(const MGraphEditor& host) const
{
    const BandPoint& band = *bands[dragged.band];
    if (dragged.handle == Handle::Width)
        return FormatWidthReadout(band);
    if (dragged.handle == Handle::DynamicGain)
        return FormatDynamicGainReadout(band);
    return host.FormatPoint({ band.frequency, band.gain });
}
