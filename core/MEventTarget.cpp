#include "core/MEventTarget.h"

#include "core/GlobalObjectLock.h"
#include "core/MEventBase.h"
#include "core/MLocker.h"

MEventTarget::~MEventTarget()
{
    const MLocker held(GlobalObjectLock::Get());
    while (!events.empty())
        events.back()->Disconnect(this); // takes itself off the list
}
