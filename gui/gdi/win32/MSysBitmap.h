#pragma once

#include "gui/gdi/win32/MGDIObject.h"
#include "values/geometry/MRect.h"

// A bitmap of Windows. SystemBitmaps.h makes them of our pictures, and reads them back.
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

    MRect clip; // to which a device context that is made for it confines its drawing

private:
    MSize size;
};
