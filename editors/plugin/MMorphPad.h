#pragma once

#include "gui/window/MControl.h"

#include <functional>
#include <optional>

// A square with the letters A to D in its corners, and a marker to drag over it. Positions run from (0, 0) at A to (1,
// 1) at D.
class MMorphPad final : public MControl {
public:
    // Without a position, the first drag was taken back.
    using OnMove = std::function<void(std::optional<MPointD>)>;

    MMorphPad(MControl* parent, MString name, MPointD start, OnMove onMove);

    MStdCursor GetCursor(MPoint point) const override;
    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

protected:
    bool OnEvent(const MSystemEvent& event) override;
    void Paint(MDrawer& drawer) override;

private:
    int GetRadius() const { return ScaleX(8); }
    MRect GetMarkerArea() const { return GetClientRect().Shrunk(GetRadius(), GetRadius()); }
    MPoint GetMarker() const;
    bool IsOnMarker(MPoint point) const;
    void DragTo(MPoint point);
    void MoveMarker(std::optional<MPointD> position);

    const MPointD start;
    std::optional<MPointD> moved; // where the user has moved the marker to
    const OnMove onMove;
    std::optional<MPoint> grabOffset; // while it is dragged: from the marker to the pointer
};
