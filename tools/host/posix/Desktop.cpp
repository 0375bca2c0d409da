/*
 * Lets the host build without a desktop: every function defined here raises, except the destructor
 * of Window.
 */
#include "tools/host/screen/Desktop.h"

#include <stdexcept>

namespace host::desktop {

// Being noreturn, it lets the functions below that promise a result end without a return
// statement.
[[noreturn]] static void Refuse()
{
    throw std::runtime_error("Only the Windows build of the host has windows.");
}

// clang-format off
void MoveMouse(Point) { Refuse(); }
void MoveMouseBy(Point) { Refuse(); }
void MoveButton(Button, Move) { Refuse(); }
void TurnWheel(double) { Refuse(); }
void MoveKey(int, Move) { Refuse(); }
void Type(std::u16string_view) { Refuse(); }
Picture ReadScreen(Point, Size) { Refuse(); }
void Serve(const std::function<bool()>&, const std::function<bool(int)>&) { Refuse(); }
Window::Window(Size, Frame, Scaling) { Refuse(); }
// Never runs, since the constructor raises, but code that creates windows still has to link with
// it.
Window::~Window() = default;
Size Window::GetSize() const { Refuse(); }
void Window::SetSize(Size) { Refuse(); }
void Window::HookChild() { Refuse(); }
void Window::UnhookChild() { Refuse(); }
// clang-format on

} // namespace host::desktop
