#pragma once

#include "gui/style/MCursor.h"
#include "platform/os/win32/WindowsHeader.h"

// A Windows cursor made from a style's mouse pointer.
class MWin32Cursor {
public:
    explicit MWin32Cursor(const MCursor& cursor);
    ~MWin32Cursor();
    MWin32Cursor(const MWin32Cursor&) = delete;
    MWin32Cursor& operator=(const MWin32Cursor&) = delete;

    // Compares by contents, since styles change their pointers in place.
    bool IsMadeFrom(const MCursor& cursor) const;
    void Show() const { ::SetCursor(handle); }

private:
    const MCursor source;
    const HCURSOR handle;
};
