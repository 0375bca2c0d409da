#include "gui/window/memory/MMemoryDesktop.h"

#include "core/text/MFormat.h"
#include "gui/style/MTexturedStyle.h"
#include "gui/window/MTopLevel.h"

namespace {

bool IsLetter(int code)
{
    return code >= 'A' && code <= 'Z';
}

bool IsDigit(int code)
{
    return code >= '0' && code <= '9';
}

// As on an English keyboard, apart from shifted digits.
char16_t GetCharacter(MKey key, MInputState modifiers)
{
    const int code = static_cast<int>(key);
    if (modifiers.alt)
        return 0;
    if (IsLetter(code))
        return modifiers.control ? code - 'A' + 1 : modifiers.shift ? code : code - 'A' + 'a';
    const bool isOwnCharacter = IsDigit(code) || key == MKey::Backspace || key == MKey::Tab || key == MKey::Enter
        || key == MKey::Escape || key == MKey::Space;
    return isOwnCharacter && !modifiers.control ? code : 0;
}

MKey GetKey(char16_t character)
{
    const int code = character >= 'a' && character <= 'z' ? character - 'a' + 'A' : character;
    return IsLetter(code) || IsDigit(code) || code <= ' ' ? MKey(code) : MKey::None;
}

} // namespace

MMemoryDesktop::Spot::Spot(const MControl& control)
    : Spot(control, control.GetVisibleRect().Center())
{
}

MMemoryDesktop::Spot::Spot(const MControl& control, MPoint point)
    : point(control.GetScreenOrigin() + point)
{
}

std::unique_ptr<MStyle> MMemoryDesktop::LoadBuiltInStyle()
{
    auto style = std::make_unique<MTexturedStyle>();
    style->LoadDefinition();
    return style;
}

MMemoryDesktop::MMemoryDesktop()
    : MMemoryDesktop(LoadBuiltInStyle())
{
}

MMemoryDesktop::MMemoryDesktop(std::unique_ptr<MStyle> style)
    : windows(std::make_unique<MMemoryWindowSystem>(), std::move(style))
{
}

MMemoryWindowSystem& MMemoryDesktop::GetSystem() const
{
    return static_cast<MMemoryWindowSystem&>(windows.GetSystem());
}

void MMemoryDesktop::Open(MControl& window)
{
    window.Show();
    window.Activate();
    Settle();
}

MControl& MMemoryDesktop::Find(const MString& name) const
{
    for (auto each = windows.GetWindows().rbegin(); each != windows.GetWindows().rend(); ++each) {
        MControl* found = (*each)->GetName().EqualsNoCase(name) ? *each : (*each)->FindControl(name);
        if (found != nullptr && found->GetTopLevel().IsVisible())
            return *found;
    }
    throw MException(Format(u"No window on the screen has a control \"{0}\".", name));
}

MInputState MMemoryDesktop::WithHeld(MInputState modifiers) const
{
    return { .control = modifiers.control || held.control,
        .alt = modifiers.alt || held.alt,
        .shift = modifiers.shift || held.shift };
}

void MMemoryDesktop::QueueModifiers(MInputState modifiers)
{
    GetSystem().QueueModifiers(WithHeld(modifiers));
}

void MMemoryDesktop::BeginGesture(Spot spot, MInputState modifiers)
{
    // Nobody clicks again within the moment in which a window that closed swallows clicks.
    Settle();
    if (GetSystem().clicks.HasJustClosed())
        Wait(MClicks::closingTime);
    QueueModifiers(modifiers);
    GetSystem().QueueMoveTo(spot.point);
}

// Two presses at one place are a double click only when the test says so.
void MMemoryDesktop::BeginPress(Spot spot, MInputState modifiers)
{
    const MPoint moved = spot.point - std::exchange(latestPress, spot.point);
    if (std::abs(moved.x) + std::abs(moved.y) < 20)
        Wait(GetSystem().GetDoubleClickTime());
    BeginGesture(spot, modifiers);
}

void MMemoryDesktop::EndGesture()
{
    QueueModifiers({});
    Settle();
}

void MMemoryDesktop::MoveTo(Spot spot)
{
    GetSystem().QueueMoveTo(spot.point);
    Settle();
}

void MMemoryDesktop::MoveBy(MPoint delta)
{
    GetSystem().QueueMoveBy(delta);
    Settle();
}

void MMemoryDesktop::MouseDown(Spot spot, MMouseButton button)
{
    BeginPress(spot, {});
    GetSystem().QueueButton(MSystemEvent::Down(button));
    Settle();
}

void MMemoryDesktop::MouseUp(MMouseButton button)
{
    GetSystem().QueueButton(MSystemEvent::Up(button));
    Settle();
}

void MMemoryDesktop::Click(Spot spot, MInputState modifiers, MMouseButton button)
{
    BeginPress(spot, modifiers);
    GetSystem().QueueButton(MSystemEvent::Down(button));
    GetSystem().QueueButton(MSystemEvent::Up(button));
    EndGesture();
}

void MMemoryDesktop::DoubleClick(Spot spot, MInputState modifiers, MMouseButton button)
{
    BeginPress(spot, modifiers);
    for (const MSystemEvent::Type type : { MSystemEvent::Down(button), MSystemEvent::Up(button),
             MSystemEvent::DoubleClick(button), MSystemEvent::Up(button) })
        GetSystem().QueueButton(type);
    EndGesture();
}

void MMemoryDesktop::Drag(Spot from, MPoint delta, MInputState modifiers, MMouseButton button)
{
    constexpr int steps = 4;
    const auto after = [&](int step) { return MPoint{ delta.x * step / steps, delta.y * step / steps }; };
    BeginPress(from, modifiers);
    GetSystem().QueueButton(MSystemEvent::Down(button));
    for (int step = 0; step < steps; ++step)
        GetSystem().QueueMoveBy(after(step + 1) - after(step));
    GetSystem().QueueButton(MSystemEvent::Up(button));
    EndGesture();
}

void MMemoryDesktop::Wheel(Spot spot, int notches, MInputState modifiers)
{
    BeginGesture(spot, modifiers);
    GetSystem().QueueWheel(notches * MSystemEvent::wheelNotch);
    EndGesture();
}

void MMemoryDesktop::Drop(Spot spot, MStringList paths)
{
    BeginGesture(spot, {});
    GetSystem().QueueDrop(std::move(paths));
    Settle();
}

void MMemoryDesktop::Hold(MInputState modifiers)
{
    held = modifiers;
    EndGesture();
}

// Nobody presses a key within the moment in which a question that has just opened takes none.
void MMemoryDesktop::WaitForKeys()
{
    Settle();
    if (GetSystem().AreKeysQuiet())
        Wait(MWindowSystem::keyQuietTime);
}

void MMemoryDesktop::KeyDown(MKey key)
{
    WaitForKeys();
    GetSystem().QueueKey(MSystemEvent::KeyDown, key);
    Settle();
}

void MMemoryDesktop::KeyUp(MKey key)
{
    GetSystem().QueueKey(MSystemEvent::KeyUp, key);
    Settle();
}

void MMemoryDesktop::QueueStroke(MKey key, char16_t character)
{
    if (key != MKey::None)
        GetSystem().QueueKey(MSystemEvent::KeyDown, key);
    if (character != 0)
        GetSystem().QueueKey(MSystemEvent::Character, MKey::None, character);
    if (key != MKey::None)
        GetSystem().QueueKey(MSystemEvent::KeyUp, key);
}

void MMemoryDesktop::Press(MKey key, MInputState modifiers)
{
    WaitForKeys();
    QueueModifiers(modifiers);
    QueueStroke(key, GetCharacter(key, WithHeld(modifiers)));
    EndGesture();
}

void MMemoryDesktop::Type(const MString& text)
{
    WaitForKeys();
    for (int i = 0; i < text.Length(); ++i) {
        QueueModifiers({ .shift = IsLetter(text[i]) });
        QueueStroke(GetKey(text[i]), text[i]);
    }
    EndGesture();
}

MBitmap MMemoryDesktop::TakePicture()
{
    constexpr int margin = 12;
    Settle();
    return TakePicture(GetSystem().GetUsedArea().Shrunk(-margin, -margin));
}

MBitmap MMemoryDesktop::TakePicture(const MControl& control)
{
    Settle();
    return TakePicture(MRect::At(control.GetScreenOrigin(), control.GetSize()));
}

MBitmap MMemoryDesktop::TakePicture(const MRect& area)
{
    Settle();
    return GetSystem().ComposeScreen(area);
}
