#pragma once

#include "gui/window/MControl.h"

#include <functional>
#include <optional>

// A square with the letters A to D in its corners, and a marker to drag over it. Positions run from (0, 0) at A to (1,
// 1) at D.
class MMorphPad final : public MControl {
public:
    MMorphPad(MControl* parent, MString name, MPointD first, std::function<void(MPointD)> onMove);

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
    void MoveMarker(MPoint point);

    MPointD marker;
    const std::function<void(MPointD)> onMove;
    std::optional<MPoint> grabOffset; // while it is dragged: from the marker to the pointer
};
