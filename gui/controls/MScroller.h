#pragma once

#include "gui/window/MControl.h"

class MScrollBar;

// A scrolling view of a container, which may be larger than the view. Controls go into GetContainer(). In a direction
// without a scroll bar, the view is as large as they need.
class MScroller : public MControl {
public:
    struct Bars {
        bool horizontal = false;
        bool vertical = false;
    };

    MScroller(MControl* parent, MString name, Bars bars, MControlType type = MControlType::NoBackground);

    MControl& GetContainer() const { return *container; }
    MScrollBar& GetBar(MAxis axis) const { return axis == MAxis::Horizontal ? *horizontalBar : *verticalBar; }

    // Call it after the controls in the container have changed.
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
    // Sets a scroll bar's range, and returns the container's extent along that axis.
    int UpdateBar(MAxis axis, int needed);

    MScrollBar* horizontalBar;
    MScrollBar* verticalBar;
    MControl* container;
};
