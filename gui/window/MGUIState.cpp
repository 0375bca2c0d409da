/*
 * Decides which MGUIState object this library works on: its own, created on first use, or one lent
 * by a loader. Get follows adoptedState, and Adopt redirects the event processor and the live
 * round along with it, so that the three stay together.
 */
#include "gui/window/MGUIState.h"

#include "core/MImmortal.h"
#include "core/events/MEventProcessor.h"
#include "core/threads/GlobalObjectLock.h"
#include "gui/draw/MFont.h"
#include "gui/style/MTexturedStyle.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

#include <string_view>

static std::atomic<MGUIState*> adoptedState = nullptr;

MGUIState::MGUIState()
    : getObjectLock(GlobalObjectLock::Get)
    , events(MEventProcessor::GetGlobal())
    , liveRound(MLiveRound::GetState())
{
}

MGUIState& MGUIState::GetOwn()
{
    static const MImmortal<MGUIState> own;
    return *own;
}

MGUIState& MGUIState::Get()
{
    // Read once, so that the test and the use see the same pointer even if Adopt runs in between.
    MGUIState* const lent = adoptedState;
    return lent != nullptr ? *lent : GetOwn();
}

std::int64_t MGUIState::GetSignature()
{
    // Multiplying before each addition makes the order count, so two types that swap their sizes
    // change the result. Unsigned, because the product may wrap.
    std::uint64_t signature = std::hash<std::string_view>()(VALTRIX_VERSION " " __VERSION__);
    for (const std::size_t size : { sizeof(MGUIState), sizeof(MWindows), sizeof(MWindowSystem), sizeof(MTopLevel),
             sizeof(MControl), sizeof(MTexturedStyle), sizeof(MFont) })
        signature = signature * 1'000'003 + size;
    return static_cast<std::int64_t>(signature);
}

bool MGUIState::Adopt(MGUIState* lent)
{
    MGUIState& own = GetOwn(); // create it now, before the lower folders are switched to the loader's objects
    MGUIState& wanted = lent != nullptr ? *lent : own;
    if (&wanted == &Get())
        return true;
    // One lent state can't replace another directly: Adopt(nullptr) has to come first.
    if (&wanted != &own
        && (adoptedState != nullptr || own.root != nullptr || !own.livingControls.empty()
            || &wanted.getObjectLock() != &GlobalObjectLock::Get()))
        return false;
    MEventProcessor::ReplaceGlobal(wanted.events);
    MLiveRound::ReplaceState(wanted.liveRound);
    adoptedState = &wanted != &own ? &wanted : nullptr;
    return true;
}
