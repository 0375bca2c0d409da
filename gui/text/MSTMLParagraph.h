#pragma once

#include "gui/draw/MTextFlags.h"
#include "gui/text/MSTMLBackground.h"
#include "gui/text/MSTMLRun.h"

#include <vector>

// Runs of text and objects, broken into lines. An empty paragraph is one line high.
class MSTMLParagraph : public MSTMLItem {
public:
    MSTMLParagraph(MTextFlags flags, const MSTMLRun::Style& style);
    void Read(const MSTMLAttributes& attributes);

    // Sets the style of the text that is appended from now on.
    void StartRun(const MSTMLRun::Style& style);
    // Blanks at the paragraph's start are dropped.
    void Append(MString text);
    void Append(std::unique_ptr<MSTMLObject> object);

    MSize Measure(const Context& context, int width) override;
    int GetMinimalWidth(const Context& context) override;
    bool CanWrap() const override { return !HasFlag(flags, MTextFlags::SingleLine); }
    void Paint(const Context& context, MDrawer& drawer, const MRect& band, bool inverted) override;

private:
    int Arrange(const Context& context, int width, int) override { return Measure(context, width).height; }

    MTextFlags flags;
    MSTMLBackground background;
    std::vector<MSTMLRun> runs; // never empty, and the last one is text
};
