#pragma once

#include "gui/window/MControl.h"

class MScrollBar;

// A view of a container that may be larger than itself. The controls go into GetContainer(). In a direction without a
// bar, it is as large as they need.
class MScroller : public MControl {
public:
    struct Bars {
        bool horizontal = false;
        bool vertical = false;
    };

    MScroller(MControl* parent, MString name, Bars bars, MControlType type = MControlType::NoBackground);

    MControl& GetContainer() const { return *container; }
    MScrollBar& GetBar(MAxis axis) const { return axis == MAxis::Horizontal ? *horizontalBar : *verticalBar; }

    // After the controls in the container have changed.
    void Actualise() override;
    MSize GetContentSize() override;
    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }
    void LoadFromXml(const MXMLElement& element) override;

protected:
    bool OnEvent(const MSystemEvent& event) override;
    void UpdateClientRectangle() override;

private:
    void OnScroll(const MOnNotifyParams&) { Repaint(); }
    int GetNeededHeight(int width) const;
    // The result is the container's extent.
    int UpdateBar(MAxis axis, int needed);

    MScrollBar* horizontalBar;
    MScrollBar* verticalBar;
    MControl* container;
};
