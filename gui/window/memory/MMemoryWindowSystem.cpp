#include "gui/window/memory/MMemoryWindowSystem.h"

#include "gui/window/MControl.h"

namespace {

constexpr MColor desktopColor = MColor::FromRGB(0x5A6470);
constexpr MColor foreignColor = MColor::FromRGB(0x3C4148);

// A modal loop without input gets this much of the clock for its timers.
constexpr int maximalIdleTime = 20'000;

// A window's stacking layer, from the back: foreign windows (which have no control), ours embedded in them, our free
// ones, and ours embedded in ours.
int GetLayer(MControlRef control, const MControlRef* hostControl)
{
    if (hostControl != nullptr)
        return hostControl->GetId() == 0 ? 1 : 3;
    return control.GetId() == 0 ? 0 : 2;
}

} // namespace

MMemoryWindowSystem::MMemoryWindowSystem()
    : clock{ 1'000'000, MSystemClock::GetUtc(), MSystemClock::GetLocal() }
{
    MSystemClock::Replace(&clock);
}

MMemoryWindowSystem::~MMemoryWindowSystem()
{
    foreignWindows.clear();
    MSystemClock::Replace(nullptr);
}

// ---- Windows

std::unique_ptr<MSystemWindow> MMemoryWindowSystem::CreateSystemWindow(
    MControlRef window, const MWindowSetup& setup, const MRect& rectangle)
{
    return std::make_unique<MMemoryWindow>(*this, window, setup.title, rectangle);
}

MMemoryWindow& MMemoryWindowSystem::AddForeignWindow(MString title, const MRect& rectangle)
{
    foreignWindows.push_back(std::make_unique<MMemoryWindow>(*this, MControlRef(), std::move(title), rectangle));
    foreignWindows.back()->visible = true;
    return *foreignWindows.back();
}

MRect MMemoryWindowSystem::GetWorkArea(std::optional<MPoint> point) const
{
    if (!point)
        return workAreas.front();
    return std::ranges::min(workAreas, {}, [&](const MRect& area) {
        const MPoint delta = MRect::At(*point, { 1, 1 }).MovedInto(area).Position() - *point;
        return std::abs(delta.x) + std::abs(delta.y);
    });
}

MControl* MMemoryWindowSystem::GetForegroundControl() const
{
    return focused != nullptr && focused->host == nullptr ? focused->control.Get() : nullptr;
}

MString MMemoryWindowSystem::GetTitleUnderCursor() const
{
    const MMemoryWindow* window = FindWindowAt(pointer);
    return window != nullptr ? window->title : MString();
}

std::vector<MMemoryWindow*> MMemoryWindowSystem::ListFromBackToFront() const
{
    std::vector<MMemoryWindow*> list = windows;
    std::erase_if(list, [](const MMemoryWindow* window) { return !window->IsOnScreen(); });
    std::ranges::stable_sort(list, {}, [](const MMemoryWindow* window) {
        return GetLayer(window->control, window->host != nullptr ? &window->host->control : nullptr);
    });
    return list;
}

// Takes no memory, as a real window system takes none of ours: tests let it run out.
MMemoryWindow* MMemoryWindowSystem::FindWindowAt(MPoint point) const
{
    MMemoryWindow* found = nullptr;
    int foundLayer = 0;
    for (MMemoryWindow* window : windows) {
        const int layer = GetLayer(window->control, window->host != nullptr ? &window->host->control : nullptr);
        if (layer >= foundLayer && window->IsOnScreen() && window->Covers(point)) {
            found = window;
            foundLayer = layer;
        }
    }
    return found;
}

void MMemoryWindowSystem::SetFocus(MMemoryWindow* window)
{
    if (const auto place = std::ranges::find(windows, window); place != windows.end())
        std::rotate(place, place + 1, windows.end());
    if (focused == window)
        return;
    const MControlRef gainer = window != nullptr ? window->control : MControlRef();
    if (const MMemoryWindow* loser = std::exchange(focused, window))
        OnFocusLost(loser->control, gainer);
    if (focused == window)
        OnFocusGained(gainer);
}

void MMemoryWindowSystem::Withdraw(MMemoryWindow& window)
{
    if (capturing == &window)
        capturing = nullptr;
    if (focused == &window)
        SetFocus(nullptr);
}

void MMemoryWindowSystem::Forget(MMemoryWindow& window)
{
    std::erase(windows, &window);
    std::erase_if(timers, [&](const Timer& timer) { return timer.window == &window; });
    for (MMemoryWindow** known : { &focused, &capturing, &lastPointedAt })
        if (*known == &window)
            *known = nullptr;
}

MRect MMemoryWindowSystem::GetUsedArea() const
{
    MRect used;
    for (const MMemoryWindow* window : ListFromBackToFront())
        used = used.United(window->GetSeenRectangle());
    return used;
}

MBitmap MMemoryWindowSystem::ComposeScreen(const MRect& area) const
{
    MBitmap screen(area.Size(), MBitmap::Kind::Surface);
    screen.Fill(desktopColor);
    for (const MMemoryWindow* window : ListFromBackToFront()) {
        const MRect seen = window->GetSeenRectangle().Moved(-area.Position());
        MBitmap plain;
        if (window->pixels.IsEmpty()) {
            plain.Create(seen.Size());
            plain.Fill(foreignColor);
        }
        const MBitmap& shown = plain.IsEmpty() ? window->pixels : plain;
        if (window->region.IsEmpty()) {
            screen.CopyRectFrom(seen, shown, {});
            continue;
        }
        for (int y = 0; y < shown.GetHeight(); ++y)
            for (int x = 0; x < shown.GetWidth(); ++x)
                if (const MPoint place = seen.Position() + MPoint{ x, y }; window->Covers(place + area.Position()))
                    screen.CopyRectFrom(MRect::At(place, { 1, 1 }), shown, { x, y });
    }
    for (MColor& pixel : screen.GetPixels())
        pixel.alpha = 255;
    return screen;
}

// ---- Input

void MMemoryWindowSystem::SetCursorScreenPosition(MPoint position)
{
    pointer = position;
    lastPointedAt = nullptr; // so that a move follows
}

void MMemoryWindowSystem::SendMouse(MSystemEvent::Type type, int wheelDelta)
{
    MSystemEvent event = { .type = type, .input = inputState, .wheelDelta = wheelDelta };
    const auto findTarget = [&] { return capturing != nullptr ? capturing : FindWindowAt(pointer); };

    // A press gives the keyboard to a free window before that hears of it. Embedded ones have to take it themselves.
    if (MMemoryWindow* target = findTarget(); (event.IsPress() || event.IsDoubleClick()) && (!target || !target->host))
        SetFocus(target);
    lastPointedAt = findTarget();
    if (lastPointedAt == nullptr)
        return;
    event.position = pointer - lastPointedAt->GetRectangle().Position();
    OnMouse(lastPointedAt->control, event);
}

void MMemoryWindowSystem::QueueMoveTo(MPoint position)
{
    input.push_back([=, this] {
        pointer = position;
        SendMouse(MSystemEvent::MouseMove);
    });
}

void MMemoryWindowSystem::QueueMoveBy(MPoint delta)
{
    input.push_back([=, this] {
        pointer += delta;
        SendMouse(MSystemEvent::MouseMove);
    });
}

void MMemoryWindowSystem::QueueButton(MSystemEvent::Type type)
{
    input.push_back([=, this] {
        const MSystemEvent event = { .type = type };
        inputState[event.GetButton()] = !event.IsRelease();
        SendMouse(type);
    });
}

void MMemoryWindowSystem::QueueWheel(int delta)
{
    input.push_back([=, this] { SendMouse(MSystemEvent::MouseWheel, delta); });
}

void MMemoryWindowSystem::QueueModifiers(MInputState modifiers)
{
    input.push_back([=, this] {
        inputState.control = modifiers.control;
        inputState.alt = modifiers.alt;
        inputState.shift = modifiers.shift;
    });
}

void MMemoryWindowSystem::QueueKey(MSystemEvent::Type type, MKey key, char16_t character)
{
    input.push_back([=, this] {
        const MKey before = heldKey;
        if (type != MSystemEvent::Character)
            heldKey = type == MSystemEvent::KeyDown ? key : MKey::None;
        if (focused != nullptr)
            OnKey(focused->control, type, key, character, key == before);
    });
}

void MMemoryWindowSystem::QueueDrop(MStringList paths)
{
    input.push_back([this, paths = std::move(paths)] {
        if (const MMemoryWindow* target = FindWindowAt(pointer); target != nullptr && target->acceptsFiles)
            OnDropFiles(target->control, paths);
    });
}

void MMemoryWindowSystem::QueueCloseRequest(MControlRef window)
{
    input.push_back([=, this] { OnCloseRequest(window); });
}

void MMemoryWindowSystem::QueueQuit()
{
    input.push_back([this] { quitPending = true; });
}

void MMemoryWindowSystem::QueueModalStep(std::function<void()> step)
{
    modalSteps.push_back(std::move(step));
}

// ---- The queue

void MMemoryWindowSystem::SendForceExecuteEvents()
{
    const std::lock_guard held(wakeMutex);
    wakePending = true;
    woken.notify_one();
}

bool MMemoryWindowSystem::TakeWakeUp(int realMilliseconds)
{
    std::unique_lock held(wakeMutex);
    if (realMilliseconds > 0)
        woken.wait_for(held, std::chrono::milliseconds(realMilliseconds), [&] { return wakePending; });
    return std::exchange(wakePending, false);
}

MWindowSystem::Dispatched MMemoryWindowSystem::DispatchNext(Wait wait)
{
    const Dispatched dispatched = DispatchWaiting();
    if (dispatched != Dispatched::Nothing)
        return dispatched;
    if (quitPending)
        return Dispatched::Quit;
    if (wait == Wait::No)
        return Dispatched::Nothing;
    if (Idle())
        return Dispatched::Other;
    ++stuckLoops;
    return Dispatched::Quit;
}

MWindowSystem::Dispatched MMemoryWindowSystem::DispatchWaiting()
{
    if (TakeWakeUp(0)) {
        OnWake();
        return Dispatched::Background;
    }
    if (DispatchPointerChange())
        return Dispatched::Other;
    if (!input.empty()) {
        const std::function<void()> next = std::move(input.front());
        input.pop_front();
        idleTime = 0;
        next();
        return Dispatched::Other;
    }
    if (const auto invalid = std::ranges::find_if(windows, &MMemoryWindow::NeedsPainting); invalid != windows.end()) {
        (*invalid)->UpdateWindow();
        return Dispatched::Background;
    }
    return DispatchTimer() ? Dispatched::Background : Dispatched::Nothing;
}

// Sends the messages that follow when the pointer is over another window, whichever of the two has moved.
bool MMemoryWindowSystem::DispatchPointerChange()
{
    const MMemoryWindow* target = capturing != nullptr ? capturing : FindWindowAt(pointer);
    for (MMemoryWindow* window : windows) {
        if (window != target && std::exchange(window->tracksMouse, false)) {
            OnMouseLeave(window->control);
            return true;
        }
    }
    if (target == lastPointedAt)
        return false;
    SendMouse(MSystemEvent::MouseMove);
    return true;
}

void MMemoryWindowSystem::SetTimer(MMemoryWindow* window, MControlRef control, int milliseconds)
{
    std::erase_if(timers, [&](const Timer& timer) { return timer.control == control; });
    if (milliseconds >= 1)
        timers.push_back({ window, control, milliseconds, GetMilliseconds() + milliseconds });
}

bool MMemoryWindowSystem::DispatchTimer()
{
    const auto first = std::ranges::min_element(timers, {}, &Timer::due);
    if (first == timers.end() || first->due > GetMilliseconds())
        return false;
    first->due = GetMilliseconds() + first->interval;
    if (first->window == nullptr)
        OnTick();
    else
        OnTimer(first->control);
    return true;
}

// Replaces waiting in a modal loop. Returns false when nothing more can happen.
bool MMemoryWindowSystem::Idle()
{
    if (!modalSteps.empty()) {
        const std::function<void()> step = std::move(modalSteps.front());
        modalSteps.pop_front();
        idleTime = 0;
        step();
        return true;
    }
    if (!timers.empty() && idleTime < maximalIdleTime) {
        const int pause = std::ranges::min(timers, {}, &Timer::due).due - GetMilliseconds();
        clock.milliseconds += pause;
        idleTime += pause;
        return true;
    }
    idleTime = 0;
    if (!TakeWakeUp(patience))
        return false;
    OnWake();
    return true;
}

void MMemoryWindowSystem::RunUntilIdle()
{
    // Inside a modal step, no message is the outermost one.
    while (DispatchWaiting() != Dispatched::Nothing)
        if (IsInsideMessage())
            ProcessPosted();
}

void MMemoryWindowSystem::AdvanceClock(int milliseconds)
{
    const int end = GetMilliseconds() + milliseconds;
    for (RunUntilIdle(); GetMilliseconds() < end; RunUntilIdle())
        clock.milliseconds = timers.empty() ? end : std::min(end, std::ranges::min(timers, {}, &Timer::due).due);
}
