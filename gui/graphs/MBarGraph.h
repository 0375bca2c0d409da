#pragma once

#include "gui/graphs/MGraph.h"

#include <functional>

// Values as bars side by side, which the mouse paints: the left button sets a bar, the right one resets it. Bars that
// would be narrower than two pixels are neither shown nor edited.
class MBarGraph : public MGraph {
public:
    void Paint(MGraphEditor& host, MDrawer& drawer) override;
    bool ProcessEvent(MGraphEditor& host, const MSystemEvent& event) override;

    // Without these there are no bars.
    std::function<int()> getCount;
    std::function<double(int bar)> getValue;
    std::function<void(int bar, double value)> setValue;

    MGraphRange range;
    double resetValue = 0; // the value that the bars grow from and are reset to

private:
    static double GetAxisWidth(const MGraphEditor& host); // in pixels, including the part that is out of view
    int CountShownBars(const MGraphEditor& host) const;
    void Edit(MGraphEditor& host, MPoint point, bool isReset);
};
