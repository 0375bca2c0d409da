#pragma once

#include "gui/controls/MNotify.h"
#include "gui/window/MControl.h"

class MButton;
class MScrollBar;

// Chooses which part of a continuous range is in view, with a scroll bar and buttons.
class MZoomer : public MControl {
public:
    struct View {
        double minimum = 0; // the whole range
        double maximum = 1;
        double start = 0; // the part in view
        double length = 1;
    };
    struct Buttons {
        bool zoomIn = true;
        bool zoomOut = true;
        bool zoomDefault = true;
    };

    // The range is 0 to 1 and all of it is in view.
    MZoomer(MControl* parent, MString name, MAxis orientation, Buttons buttons);
    explicit MZoomer(MControl* parent, MString name = {}, MAxis orientation = MAxis::Vertical);

    const View& GetView() const { return view; }
    // These clamp the view to the range and keep it at least minimalPage long.
    void SetAll(const View& wanted, MNotify notify = MNotify::No);
    void SetViewStart(double start, MNotify notify = MNotify::No);
    void SetViewSize(double length, MNotify notify = MNotify::No);

    // Zoom by one step, around the middle of the view or around the given value.
    void ZoomIn(MNotify notify = MNotify::No) { ZoomInAt(GetCenter(), notify); }
    void ZoomOut(MNotify notify = MNotify::No) { ZoomOutAt(GetCenter(), notify); }
    void ZoomInAt(double value, MNotify notify = MNotify::No) { ZoomAround(value, view.length * zoomFactor, notify); }
    void ZoomOutAt(double value, MNotify notify = MNotify::No) { ZoomAround(value, view.length / zoomFactor, notify); }
    // Zooms so that the view covers this fraction of the whole range.
    void ZoomBy(double fraction, MNotify notify = MNotify::No);

    // Call it after changing one of the fields below.
    void Update(MNotify notify = MNotify::No);

    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    double minimalPage = 0.1;
    double zoomFactor = 0.8;
    double stepFraction = 0.15; // the fraction of the view that the wheel scrolls by
    // Optional links: the two numbers receive the view's ends at every update, and linkedView is invalidated whenever
    // the zoomer notifies.
    double* linkedStart = nullptr;
    double* linkedEnd = nullptr;
    MControlRef linkedView;

private:
    void CreateControls(MAxis orientation, Buttons buttons);
    MButton& AddButton(const char* name, MStdIcon icon, void (MZoomer::*handler)(const MOnClickParams&));
    double GetRangeLength() const { return view.maximum - view.minimum; }
    double GetCenter() const { return view.start + view.length / 2; }
    double LimitLength(double length) const { return std::max(std::min(length, GetRangeLength()), minimalPage); }
    void ZoomAround(double value, double length, MNotify notify);
    void UpdateControls();

    void OnZoomIn(const MOnClickParams&) { ZoomIn(MNotify::Yes); }
    void OnZoomOut(const MOnClickParams&) { ZoomOut(MNotify::Yes); }
    void OnZoomAll(const MOnClickParams&) { ZoomBy(1, MNotify::Yes); }
    void OnScroll(const MOnNotifyParams&);

    View view;
    MScrollBar* bar = nullptr;
    MControlRef zoomInButton, zoomOutButton, zoomDefaultButton;
};
