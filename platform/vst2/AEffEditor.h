#pragma once

#include "platform/VstVirtualKey.h"

#include <cstdint>

namespace Vst2 {

struct ERect {
    std::int16_t top;
    std::int16_t left;
    std::int16_t bottom;
    std::int16_t right;
};
static_assert(sizeof(ERect) == 8);

struct VstKeyCode {
    std::int32_t character; // 0 when the key makes none.
    std::uint8_t virt; // A VstVirtualKey, or 0.
};

// The plugin's window inside a window of the host. All calls come on the host's GUI thread.
class AEffEditor {
public:
    virtual ~AEffEditor() = default;

    // Has to give a size even when the window can't be made: many hosts use the answer unchecked.
    virtual ERect getRect() = 0;
    virtual bool open(void* hostWindow) = 0;
    // The host destroys its window next: nothing of the plugin may still be inside when this returns.
    virtual void close() = 0;
    virtual void idle() { }

    // True only for a key that was really used: otherwise the host's own shortcuts stop working.
    virtual bool onKeyDown(const VstKeyCode&) { return false; }
    virtual bool onKeyUp(const VstKeyCode&) { return false; }
};

} // namespace Vst2
