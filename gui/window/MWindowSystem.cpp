#include "gui/window/MWindowSystem.h"

#include "core/MGuard.h"
#include "gui/window/MControl.h"
#include "gui/window/MTopLevel.h"
#include "platform/os/MSystemClock.h"

#include <array>
#include <tuple>

MWindowSystem::~MWindowSystem() = default;

void MWindowSystem::RunMessageLoop()
{
    // Without nesting, so that each message ends by deleting what waits for that.
    while (DispatchNext(Wait::ForMessage) != Dispatched::Quit) { }
    ForgetQuit();
}

int MWindowSystem::ProcessMessages()
{
    constexpr int maximalMessages = 1024;
    constexpr int maximalInBackground = 11; // in a row

    const Nesting nesting(*this);
    int count = 0;
    for (int inBackground = 0; count < maximalMessages && inBackground < maximalInBackground; ++count) {
        const Dispatched dispatched = DispatchNext(Wait::No);
        if (dispatched == Dispatched::Nothing || dispatched == Dispatched::Quit)
            break;
        inBackground = dispatched == Dispatched::Background ? inBackground + 1 : 0;
    }
    ProcessPosted();
    EndLoop();
    return count;
}

void MWindowSystem::ProcessMessagesOf(MControl& window)
{
    const MControlRef outer = std::exchange(onlyServed, &window);
    MGuard("MWindowSystem::ProcessMessagesOf", [&] { ProcessMessages(); });
    onlyServed = outer;
    RequestForceExecuteEvents(); // the wake-up for what is posted has been used up
}

bool MWindowSystem::IsServed(const MControl& control) const
{
    const MControl* window = &control.GetWindow();
    while (window != nullptr && window != onlyServed.Get())
        window = window->GetTopLevel().GetOwner();
    return window != nullptr || !onlyServed;
}

void MWindowSystem::RunModal(MControlRef window)
{
    const Nesting nesting(*this);
    const auto isRunning = [&] { return window && window->GetTopLevel().IsModalLoopRunning(); };
    for (ProcessPosted(); isRunning(); ProcessPosted())
        if (DispatchNext(Wait::ForMessage) == Dispatched::Quit && isRunning())
            window->GetTopLevel().EndModal(MModalValue::Cancel);
    EndLoop();
}

// The loop may have consumed the wake-up that was to delete the waiting objects, so ask for another.
void MWindowSystem::EndLoop()
{
    if (!waitingForDeletion.empty())
        RequestForceExecuteEvents();
}

void MWindowSystem::ProcessPosted()
{
    if (onlyServed)
        return;
    const Nesting nesting(*this);
    const auto deliverAll = [] {
        MEventProcessor::GetGlobal().ProcessPosted();
        return true;
    };
    while (!errors.Guard("MEventProcessor::ProcessPosted", {}, MErrorReporter::Cause::User, deliverAll)) { }
}

void MWindowSystem::RequestForceExecuteEvents()
{
    if (!wakeRequested.exchange(true))
        SendForceExecuteEvents();
}

void MWindowSystem::EndMessage()
{
    if (IsInsideMessage())
        return;
    ProcessPosted();
    DeleteWaiting();
}

void MWindowSystem::DeleteAfterMessage(std::unique_ptr<MObject> object)
{
    try {
        waitingForDeletion.push_back(std::move(object));
    } catch (const std::bad_alloc&) {
        std::ignore = object.release(); // better leaked than deleted while in use
    }
    RequestForceExecuteEvents();
}

// One of the waiting objects may own this window system, and destroy it.
void MWindowSystem::DeleteWaiting()
{
    // The list keeps some room for the times when there is no memory.
    constexpr std::size_t room = 16;
    MGuard("MWindowSystem::DeleteWaiting", [&] { waitingForDeletion.reserve(room); });
    std::array<std::unique_ptr<MObject>, room> few;
    std::vector<std::unique_ptr<MObject>> many;
    if (waitingForDeletion.size() <= few.size())
        std::ranges::move(waitingForDeletion, few.begin());
    else
        many.swap(waitingForDeletion);
    waitingForDeletion.clear();
    for (std::unique_ptr<MObject>& object : few)
        object.reset();
    for (std::unique_ptr<MObject>& object : many)
        object.reset();
}

void MWindowSystem::BeginKeyQuiet(MControlRef question)
{
    unreadQuestion = question;
    keysQuietSince = MSystemClock::GetMilliseconds();
}

bool MWindowSystem::AreKeysQuiet(bool isRepeated)
{
    if (!isRepeated && MSystemClock::GetMilliseconds() - keysQuietSince >= keyQuietTime)
        unreadQuestion = {};
    return static_cast<bool>(unreadQuestion);
}
