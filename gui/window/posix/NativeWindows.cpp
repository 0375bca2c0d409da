#include "gui/window/NativeWindows.h"

#include "core/MException.h"
#include "gui/raster/MBitmap.h"
#include "gui/window/MWindowSystem.h"

std::unique_ptr<MWindowSystem> NativeWindows::CreateWindowSystem()
{
    throw MException("This build has no windows.");
}

void NativeWindows::ShowWarning(const MString&) { }

MBitmap NativeWindows::GetFileIcon(const MString&, bool)
{
    return {};
}

NativeWindows::PixelsOf::PixelsOf(void*)
    : former(nullptr)
{
}

NativeWindows::PixelsOf::~PixelsOf() = default;

void NativeWindows::ResizeHostFrames(void*, MSize) { }

std::unique_ptr<MObject> NativeWindows::HoldLibrary()
{
    return nullptr;
}
