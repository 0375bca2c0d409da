/*
 * Runs a change's steps in the order they were added, first those under the effect lock.
 */
#include "plugin/MSettingsChange.h"

#include "core/threads/MLocker.h"

void MSettingsChange::Commit(MSynchronizer& effectLock)
{
    {
        const MLocker held(effectLock);
        for (const auto& step : steps)
            step();
    }
    for (const auto& step : laterSteps)
        step();
}
