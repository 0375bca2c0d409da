#pragma once

#include "values/geometry/MRect.h"

#include <memory>

class MBitmap;
class MControl;

// Paints one window into its bitmap. Every control keeps a picture of its own, which starts as a copy of its parent's:
// so a change costs the pixels of that control alone, however deep it lies and however much shines through it.
class MRenderer {
public:
    explicit MRenderer(MControl& window);
    ~MRenderer();

    // Notes an area of a control for the next painting.
    static void MarkStale(MControl& control, const MRect& area);
    // Paints what is stale. What is marked meanwhile waits for the next call.
    const MBitmap& Paint();
    MBitmap& GetBitmap() { return *bitmap; }

private:
    static void TakeDirtyAreas(MControl& control, const MRect& fromParent);
    void PaintTree(MControl& control);
    void PaintControl(MControl& control, const MRect& area);

    MControl& window;
    std::unique_ptr<MBitmap> bitmap;
    bool painting = false;
};
