#include "core/events/MEventProcessor.h"

#include "core/MImmortal.h"
#include "core/events/MEventBase.h"
#include "core/threads/GlobalObjectLock.h"
#include "core/threads/MLocker.h"

#include <atomic>

static std::atomic<MEventProcessor*>& GetGlobalProcessor()
{
    static const MImmortal<MEventProcessor> own;
    static std::atomic<MEventProcessor*> global = &*own;
    return global;
}

MEventProcessor& MEventProcessor::GetGlobal()
{
    return *GetGlobalProcessor();
}

void MEventProcessor::ReplaceGlobal(MEventProcessor& processor)
{
    GetGlobalProcessor() = &processor;
}

MEventProcessor::~MEventProcessor()
{
    const MLocker held(GlobalObjectLock::Get());
    while (!posted.empty())
        posted.back()->ClearQueue(); // takes the event off the list
}

void MEventProcessor::ProcessPosted()
{
    for (;;) {
        MEventBase* event;
        {
            const MLocker held(GlobalObjectLock::Get());
            if (posted.empty())
                return;
            event = posted.front();
        }
        event->FireQueued(*this); // takes its entry off the list
    }
}

void MEventProcessor::SetWakeUp(std::function<void()> newWakeUp)
{
    const MLocker held(GlobalObjectLock::Get());
    wakeUp = std::move(newWakeUp);
    if (!posted.empty())
        Wake();
}

void MEventProcessor::Wake()
{
    const MLocker held(GlobalObjectLock::Get());
    if (wakeUp)
        wakeUp();
}
