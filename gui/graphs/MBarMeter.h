#pragma once

#include "gui/graphs/MGraphTransform.h"
#include "gui/window/MControl.h"

#include <limits>

class MButton;

// One bar of a meter: segments over a faint background, and perhaps a number beside them. It is vertical unless it is
// wider than high, and doesn't know what it measures. A click on the number posts onNotify.
class MBarMeter : public MControl {
public:
    struct Color {
        MStdColor id = MStdColor::Shape;
        MColor custom = {}; // takes precedence over the id, unless it is transparent

        bool operator==(const Color&) const = default;
    };
    // A stretch of the bar to be lit. When lower equals upper, it is a marker of one segment.
    struct Range {
        double lower = 0;
        double upper = 0;
        double threshold = std::numeric_limits<double>::infinity(); // where the second colour begins
        Color color = {};
        Color secondColor = { MStdColor::Red };
        bool enabled = true;

        bool operator==(const Range&) const = default;
    };
    enum class TextPlace { None, Right, Below };

    // `textSize` is the minimal size of the number, at 100 %.
    explicit MBarMeter(MControl* parent, MString name = {}, TextPlace textPlace = TextPlace::None, MSize textSize = {});

    // Repaints only when something has changed. Later ranges lie on top of earlier ones.
    void SetRanges(std::vector<Range> newRanges);
    void SetText(const MString& text);
    const std::vector<Range>& GetRanges() const { return ranges; }
    MButton* GetTextButton() const { return textButton; }

    // A flat button for a number that changes, in a strip of its own.
    static MButton& AddReadout(MLayout& strip, const char* buttonName, MSize minimalSize);
    static void SetReadout(MButton& button, const MString& text);

    MSize GetContentSize() override { return { ScaleX(10), ScaleY(10) }; }
    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

    MGraphRange scale; // the values at the two ends of the bar
    int segmentSize = 2; // at 100 %, with the gap

protected:
    void Paint(MDrawer& drawer) override;

private:
    void OnTextClick(const MOnClickParams&) { PostNotify(); }
    void DrawRange(MDrawer& drawer, double lower, double upper, MColor color) const;

    std::vector<Range> ranges;
    MButton* textButton = nullptr;
};
