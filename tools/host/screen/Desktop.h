#pragma once

#include "tools/host/screen/Picture.h"

#include <functional>
#include <string_view>

// The real mouse, keyboard and screen. Input waits in the queue until windows are served. Only Windows has a desktop:
// elsewhere everything here raises.
namespace host::desktop {

enum class Button { left, right };
enum class Move { down, up };

void MoveMouse(Point onScreen);
void MoveButton(Button button, Move move);
void TurnWheel(int notches);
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

// Serves windows, and calls the function whenever they have had all their input and are painted, until it answers false
// or raises. It is called from inside the loops of a plugin's dialogs too, and has to end those before it ends.
// It is never called from inside itself.
void Serve(const std::function<bool()>& tick);

// A window without a frame, for an editor to be put into.
class Window {
public:
    explicit Window(Size size);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    void* Handle() const { return handle; }
    static Point Corner() { return { 40, 40 }; }
    Size GetSize() const;
    void SetSize(Size size);

private:
    void* handle = nullptr;
};

} // namespace host::desktop
