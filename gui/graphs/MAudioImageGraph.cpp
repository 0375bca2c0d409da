/*
 * Shows a waveform from a cached image. A new source or a changed transform frees the image, and
 * Paint renders it again once its size differs from that of the graph area, which covers resizing
 * too. The opacity is applied only when the image is copied, so it needs no new rendering.
 */
#include "gui/graphs/MAudioImageGraph.h"

#include "gui/draw/MDrawer.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/graphs/RenderWaveformImage.h"

#include <cmath>

void MAudioImageGraph::SetSource(std::vector<std::vector<float>> newChannels)
{
    channels = std::move(newChannels);
    image.Free();
    Invalidate();
}

void MAudioImageGraph::Paint(MGraphEditor& host, MDrawer& drawer)
{
    if (channels.empty())
        return;
    if (image.GetSize() != host.GetGraphArea().Size())
        Render(host);
    drawer.BitBlt(host.GetGraphArea(), image, {}, alpha);
}

void MAudioImageGraph::Render(const MGraphEditor& host)
{
    const MGraphRange time = isVertical ? host.GetView().y : host.GetView().x;
    const MGraphRange values = isVertical ? host.GetView().x : host.GetView().y;
    std::vector<std::span<const float>> inView;
    for (const std::vector<float>& samples : channels) {
        const MGraphRange all{ 0, double(samples.size()) };
        // The start is rounded down and the end up, so samples that are partly in view are
        // included: of 1000 samples, a view from 0.2504 to 0.5001 takes 250 up to but not
        // including 501. Each channel is measured by its own length.
        const auto first = static_cast<std::size_t>(all.Clamp(all.At(time.min)));
        const auto end = static_cast<std::size_t>(all.Clamp(std::ceil(all.At(time.max))));
        inView.push_back(std::span(samples).subspan(first, end - first));
    }
    image.Create(host.GetGraphArea().Size());
    image.Fill(MColor::FromARGB(0x00FFFFFF));
    // Unless the view is already in sample units, its fractions are mapped to sample values: the
    // upper half, 0.5 to 1, becomes 0 to 1.
    RenderWaveformImage(inView, image,
        { .isVertical = isVertical,
            .values = isViewInSampleUnits ? values : MGraphRange{ -1, 1 }.Part(values),
            .evenChannels = host.GetColor(MStdColor::Blue),
            .oddChannels = host.GetColor(MStdColor::Red) });
}
