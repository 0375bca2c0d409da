/*
 * Defines a plugin's editor view and the host's frame around it. The host checks the platform
 * type, sets the frame and attaches the view to a parent window; removed undoes the attaching.
 * Sizes go both ways: the view asks through resizeView, and the host reports the new size through
 * onSize.
 */
#pragma once

#include "platform/vst3/FUnknown.h"

namespace Steinberg {

// The edges are coordinates, not sizes: left 10 and right 410 make a width of 400.
struct ViewRect {
    std::int32_t left;
    std::int32_t top;
    std::int32_t right;
    std::int32_t bottom;
};
static_assert(sizeof(ViewRect) == 16);

// Declared early because the frame and the view refer to each other.
class IPlugView;

// The host's window around a view.
class IPlugFrame : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0x367FAF01, 0xAFA94693, 0x8D4DA2A0, 0xED0882A3);

    virtual Result resizeView(IPlugView* view, ViewRect* newSize) = 0;

protected:
    ~IPlugFrame() = default;
};

class IPlugView : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0x5BC32507, 0xD06049EA, 0xA6151B52, 0x2B755B29);

    virtual Result isPlatformTypeSupported(const char* type) = 0;
    // The type says what the parent pointer is; PlugView accepts only "HWND", a Windows window
    // handle.
    virtual Result attached(void* parent, const char* type) = 0;
    virtual Result removed() = 0;
    virtual Result onWheel(float distance) = 0;
    virtual Result onKeyDown(char16_t key, std::int16_t keyCode, std::int16_t modifiers) = 0;
    virtual Result onKeyUp(char16_t key, std::int16_t keyCode, std::int16_t modifiers) = 0;
    virtual Result getSize(ViewRect* size) = 0;
    virtual Result onSize(ViewRect* newSize) = 0;
    virtual Result onFocus(bool state) = 0;
    virtual Result setFrame(IPlugFrame* frame) = 0;
    virtual Result canResize() = 0;
    // The view may change the rectangle in place to the nearest size it can take.
    virtual Result checkSizeConstraint(ViewRect* rect) = 0;

protected:
    ~IPlugView() = default;
};

} // namespace Steinberg
