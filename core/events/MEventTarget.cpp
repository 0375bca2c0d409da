#include "core/events/MEventTarget.h"

#include "core/events/MEventBase.h"
#include "core/threads/GlobalObjectLock.h"
#include "core/threads/MLocker.h"

MEventTarget::~MEventTarget()
{
    const MLocker held(GlobalObjectLock::Get());
    while (!events.empty())
        events.back()->Disconnect(this); // takes the event off the list
}
