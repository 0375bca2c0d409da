/*
 * Hands the windows from thread to thread by counting turns under turnMutex. The constructor
 * claims and the destructor gives back. guiThread keeps its value when the count falls to zero, so
 * the last owner can still use IfOwn until another thread takes over.
 */
#include "gui/window/MGUITurn.h"

#include "core/MGuard.h"
#include "gui/window/MGUIState.h"
#include "gui/window/MWindows.h"

#include <mutex>
#include <thread>

namespace {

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
    constexpr int maximalAttempts = 400;
    // 400 attempts with 399 pauses of 5 ms make about two seconds. A lasting turn ends the wait at
    // once, since it may be held for long.
    for (int attempt = 1; !Begin() && MGUIState::Get().lastingTurns == 0 && attempt < maximalAttempts; ++attempt)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    // Without the windows on this thread the claim is worthless, so it is given back and reads as
    // refused.
    if (granted && !BringWindowsHere())
        End();
}

MGUITurn::~MGUITurn()
{
    End();
}

bool MGUITurn::IsGUIThread()
{
    return MGUIState::Get().guiThread == std::this_thread::get_id();
}

bool MGUITurn::Begin()
{
    MGUIState& state = MGUIState::Get();
    const std::lock_guard held(state.turnMutex);
    // The owning thread may nest its turns; another one gets in only at a count of zero.
    if (!IsGUIThread() && (claim == Claim::IfOwn || state.turns > 0))
        return false;
    state.guiThread = std::this_thread::get_id();
    ++state.turns;
    state.lastingTurns += claim == Claim::Lasting;
    return granted = true;
}

void MGUITurn::End()
{
    // Clearing granted keeps the destructor from counting down again after an End in the
    // constructor, or at all after a refusal.
    if (!std::exchange(granted, false))
        return;
    MGUIState& state = MGUIState::Get();
    const std::lock_guard held(state.turnMutex);
    --state.turns;
    state.lastingTurns -= claim == Claim::Lasting;
}
