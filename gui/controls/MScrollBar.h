#pragma once

#include "gui/controls/MNotify.h"
#include "gui/window/MControl.h"

#include <optional>

// Shows which part of a range of whole numbers is in view. Its owner sets the range and follows onNotify.
class MScrollBar : public MControl {
public:
    struct Range {
        int minimum = 0;
        int maximum = 100; // inclusive
        int position = 0; // the first value in view
        int pageSize = 10; // how many values are in view

        bool operator==(const Range&) const = default;
    };

    explicit MScrollBar(MControl* parent, MString name = {}, MAxis orientation = MAxis::Vertical);

    MAxis GetOrientation() const;
    void SetOrientation(MAxis orientation);

    const Range& GetRange() const { return range; }
    // Page size and position are clamped to the range. A bar whose page covers the whole range is disabled.
    void SetRange(const Range& wanted, MNotify notify = MNotify::No);
    // The scroll position. These hide MControl's functions of the same names: place a scroll bar by a layout or with
    // Place.
    int GetPosition() const { return range.position; }
    void SetPosition(std::int64_t position, MNotify notify = MNotify::No);

    // The user's scrolling actions; they post onNotify.
    void LineBack() { Step(-std::int64_t(increase)); }
    void LineForward() { Step(increase); }
    void PageBack() { Step(-std::int64_t(range.pageSize)); }
    void PageForward() { Step(range.pageSize); }
    void GoToMinimum() { SetPosition(range.minimum, MNotify::Yes); }
    void GoToMaximum() { SetPosition(range.maximum, MNotify::Yes); }
    void ScrollByWheel(int wheelDelta); // owners call this to pass their own wheel events on

    MControlLook::Thumb ComputeThumb() const;

    MControlLook GetLook() const override;
    MStdCursor GetCursor(MPoint point) const override;
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    int increase = 1; // the step of arrows, keys and wheel

protected:
    bool OnEvent(const MSystemEvent& event) override;

private:
    // The state at the moment when the user grabbed the thumb.
    struct Grab {
        int pointer;
        int position;
        MControlLook::Thumb thumb;
    };

    void Step(std::int64_t by) { SetPosition(range.position + by, MNotify::Yes); }
    std::int64_t GetLastPosition() const { return std::int64_t(range.maximum) - range.pageSize + 1; }
    int GetLength() const { return Along(GetOrientation(), GetSize()); }
    int GetArrowLength() const;
    void PressAt(int pointer);
    void DragTo(int pointer);
    bool OnKey(const MSystemEvent& event);

    Range range;
    std::optional<Grab> grab;
};
