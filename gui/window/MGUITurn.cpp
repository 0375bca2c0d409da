#include "gui/window/MGUITurn.h"

#include "core/MGuard.h"
#include "gui/window/MWindows.h"

#include <mutex>
#include <thread>

namespace {

std::mutex mutex; // never held while anything is called
std::atomic<std::thread::id> guiThread;
int turns = 0;
std::atomic<int> lastingTurns = 0;

bool BringWindowsHere()
{
    MWindows* windows = MWindows::Find();
    return windows == nullptr || MGuard("MWindowSystem::MoveToThisThread", false, [&] {
        return windows->GetSystem().MoveToThisThread(), true;
    });
}

} // namespace

MGUITurn::MGUITurn(Claim claim)
    : claim(claim)
{
    if (claim == Claim::IfOwn) {
        Begin();
        return;
    }
    // Wait two seconds at most: the other thread may be waiting for this one.
    constexpr int mostAttempts = 400;
    for (int attempt = 1; !Begin() && lastingTurns == 0 && attempt < mostAttempts; ++attempt)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    if (granted && !BringWindowsHere())
        End();
}

MGUITurn::~MGUITurn()
{
    End();
}

bool MGUITurn::IsGUIThread()
{
    return guiThread == std::this_thread::get_id();
}

bool MGUITurn::Begin()
{
    const std::lock_guard held(mutex);
    if (!IsGUIThread() && (claim == Claim::IfOwn || turns > 0))
        return false;
    guiThread = std::this_thread::get_id();
    ++turns;
    lastingTurns += claim == Claim::Lasting;
    return granted = true;
}

void MGUITurn::End()
{
    if (!std::exchange(granted, false))
        return;
    const std::lock_guard held(mutex);
    --turns;
    lastingTurns -= claim == Claim::Lasting;
}
