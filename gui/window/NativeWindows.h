#pragma once

#include "core/MObject.h"
#include "core/text/MString.h"
#include "values/geometry/MSize.h"

#include <memory>

class MBitmap;
class MWindowSystem;

// The windows of the operating system. Only Windows has any: elsewhere CreateWindowSystem raises and the others do
// nothing.
namespace NativeWindows {

// The calling thread becomes the GUI thread.
std::unique_ptr<MWindowSystem> CreateWindowSystem();

// A message box of the system's own, for when ours can't be shown.
void ShowWarning(const MString& text);

// The icon that the desktop shows for a file, folder or drive; empty when it has none.
MBitmap GetFileIcon(const MString& path, bool large);

// On a scaled screen, a host's window and the thread that calls us may count in different pixels. While this lives, the
// thread counts in those of the window.
class PixelsOf {
public:
    explicit PixelsOf(void* window);
    ~PixelsOf();
    PixelsOf(const PixelsOf&) = delete;
    PixelsOf& operator=(const PixelsOf&) = delete;

private:
    void* const former;
};

// For hosts that don't resize their windows when they are asked to: fits those around an embedded window to its size.
void ResizeHostFrames(void* embeddedWindow, MSize size);

// Keeps this library loaded while the result lives, and after that until the destroying thread next polls for messages,
// by when it has left our code. For code that still runs after the host has closed its last plugin.
std::unique_ptr<MObject> HoldLibrary();

} // namespace NativeWindows
