#pragma once

#include "tools/host/screen/Picture.h"

#include <functional>
#include <string_view>

// The real mouse, keyboard and screen. Input waits in the queue until windows are served. Only Windows has a desktop:
// elsewhere everything here raises.
namespace host::desktop {

enum class Button { left, right, middle };
enum class Move { down, up };

void MoveMouse(Point onScreen);
void MoveMouseBy(Point delta); // from wherever the pointer is, as a mouse does
void MoveButton(Button button, Move move);
void TurnWheel(double notches); // touchpads send fractions
void MoveKey(int code, Move move); // as Windows numbers keys
void Type(std::u16string_view text);

inline void Click(Point onScreen, Button button = Button::left)
{
    MoveMouse(onScreen);
    MoveButton(button, Move::down);
    MoveButton(button, Move::up);
}

inline void Press(int code)
{
    MoveKey(code, Move::down);
    MoveKey(code, Move::up);
}

Picture ReadScreen(Point corner, Size size);

// Pumps messages, and calls `tick` whenever the windows have had all their input and are painted, until it returns
// false or raises. `tick` is also called inside the loops of a plugin's dialogs, and has to close those before it
// returns false. It is never re-entered. `takesKey` gets each key press before any window does, as in hosts that look
// up their shortcuts first; true keeps it from the window.
void Serve(const std::function<bool()>& tick, const std::function<bool(int code)>& takesKey = {});

// A window for an editor to be put into.
class Window {
public:
    enum class Frame { none, titleBar };
    // Who enlarges its contents on a scaled screen. With `system`, the window counts in other pixels than the host.
    enum class Scaling { host, system };

    explicit Window(Size size, Frame frame = Frame::none, Scaling scaling = Scaling::host);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    void* Handle() const { return handle; }
    static Point Corner() { return { 40, 40 }; }
    Size GetSize() const;
    void SetSize(Size size);

    // Gets the keys as a widespread family of hosts does: HookChild subclasses the editor's child window after it has
    // opened, and UnhookChild undoes that after it has closed, if the child is still there.
    void HookChild();
    void UnhookChild();

    std::function<void(int code)> onKey = [](int) {}; // a press that has reached the host
    std::function<void(int code)> onKeyRelease = [](int) {};
    bool isCloseWanted = false; // by the button of the title bar

private:
    void* handle = nullptr;
};

} // namespace host::desktop
