#pragma once

#include "gui/gdi/win32/MGDIObject.h"
#include "values/geometry/MRect.h"

// A GDI bitmap (HBITMAP). SystemBitmaps.h converts between it and MBitmap.
class MSysBitmap final : public MGDIObject {
public:
    MSysBitmap() = default;
    explicit MSysBitmap(HBITMAP bitmap, Ownership ownership = Ownership::Owned)
        : MGDIObject(bitmap, ownership)
    {
        if (BITMAP facts = {}; bitmap != nullptr && GetObjectW(bitmap, sizeof facts, &facts) != 0)
            size = { facts.bmWidth, facts.bmHeight };
        clip = MRect::OfSize(size);
    }

    HBITMAP Get() const { return static_cast<HBITMAP>(handle); }
    MSize GetSize() const { return size; }

    MRect clip; // a device context made for this bitmap draws only inside this rectangle

private:
    MSize size;
};
