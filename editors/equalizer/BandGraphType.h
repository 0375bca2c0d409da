#pragma once

#include "engine/MEqualizerBase.h"
#include "gui/graphs/MGraphWithRanges.h"
#include "gui/text/MImageSource.h"
#include "gui/window/input/MInputState.h"
#include "gui/window/input/MRelativeDrag.h"
#include "values/MLive.h"

// The five bands as discs at their frequency and gain, each with handles for its width and its dynamics. The painting
// is in BandGraphTypePainting.cpp.
class BandGraphType final : public MGraphWithRanges {
public:
    explicit BandGraphType(MLive<MEqualizerBase> equalizer);
    ~BandGraphType() override;

    void Paint(MGraphEditor& host, MDrawer& drawer) override;
    bool ProcessEvent(MGraphEditor& host, const MSystemEvent& event) override;
    std::optional<MStdCursor> GetCursor(const MGraphEditor& host, MPoint point) const override;
    void WriteHelp(MXMLElement& help) const override;
    std::vector<MRect> GetDiscAreas() const;

    // Called when a disc is clicked with the right button. The handler may destroy the graph.
    std::function<void(int band, MInputState input)> onPointContext;

private:
    // At 100 %: the distance from a disc's edge to a handle at its minimum, and how far the handle travels from there.
    static constexpr int handleGap = 10;
    static constexpr int handleTravel = 40;

    enum class Handle { None, Point, Width, DynamicGain };
    struct Hit {
        Handle handle = Handle::None;
        int band = -1;

        explicit operator bool() const { return handle != Handle::None; }
    };

    MPoint GetCenter(int band) const;
    int HitPoint(MPoint point) const;
    int HitWidthHandle(MPoint point) const;
    int HitGainHandle(MPoint point) const;
    Hit HitTest(MPoint point) const;

    bool OnDoubleClick(MGraphEditor& host, const MSystemEvent& event);
    bool CreateBand(MGraphEditor& host, const MSystemEvent& event);
    bool OnRightUp(MPoint point, MInputState input);
    bool OnWheel(MPoint point, const MSystemEvent& event);
    void ResetHandle(Hit hit);

    void BeginDrag(MGraphEditor& host, Hit hit, MPoint inWindow);
    void DragPoint(MPoint point, MInputState input);
    void DragHandle(MPoint delta, MInputState input);
    void EndDrag();

    void PaintBand(MDrawer& drawer, int band) const;
    void PaintHandles(MDrawer& drawer, int band, MColor handleColor) const;
    MString GetReadout(const MGraphEditor& host) const;

    const MLive<MEqualizerBase> model;
    std::vector<MLive<BandPoint>> bands;

    std::vector<std::array<MImageSource, 2>> images; // of each band: switched off, and on
    int radius = 5; // of the discs, as they were painted last

    Hit dragged, rightPressed;
    BandPoint beforeDrag; // what Escape restores
    MPoint lastPoint;
    bool isLeftHandle = false;
    bool isSoloing = false;
    std::optional<MRelativeDrag> handleDrag;
};
