#pragma once

#include <cstdint>

namespace Vst2 {

struct ERect {
    std::int16_t top;
    std::int16_t left;
    std::int16_t bottom;
    std::int16_t right;
};
static_assert(sizeof(ERect) == 8);

enum VstVirtualKey : std::uint8_t {
    VKEY_BACK = 1,
    VKEY_TAB = 2,
    VKEY_RETURN = 4,
    VKEY_ESCAPE = 6,
    VKEY_SPACE = 7,
    VKEY_NEXT = 8,
    VKEY_END = 9,
    VKEY_HOME = 10,
    VKEY_LEFT = 11,
    VKEY_UP = 12,
    VKEY_RIGHT = 13,
    VKEY_DOWN = 14,
    VKEY_PAGEUP = 15,
    VKEY_PAGEDOWN = 16,
    VKEY_PRINT = 18,
    VKEY_ENTER = 19,
    VKEY_INSERT = 21,
    VKEY_DELETE = 22,
    VKEY_HELP = 23,
};

struct VstKeyCode {
    std::int32_t character; // 0 when the key makes none.
    std::uint8_t virt; // A VstVirtualKey, or 0.
};

// The plugin's window inside a window of the host. All calls come on the host's GUI thread.
class AEffEditor {
public:
    virtual ~AEffEditor() = default;

    // Also when the window can't be made: many hosts read the answer unchecked.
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
