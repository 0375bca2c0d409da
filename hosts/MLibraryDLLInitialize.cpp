/*
 * Hands a loader this library's module, after taking over the loader's object lock if there is no
 * module user yet, and registering the window service; a failure gives null.
 */
#include "core/MGuard.h"
#include "core/threads/GlobalObjectLock.h"
#include "hosts/MWindowsLibrary.h"
#include "plugin/MLibraryInitContext.h"
#include "plugin/MModule.h"
#include "plugin/MModuleUser.h"

MModule* MLibraryDLLInitialize(const MLibraryInitContext* context)
{
    return MGuard("MLibraryDLLInitialize", static_cast<MModule*>(nullptr), [&] {
        // Objects that are already there may hold the old lock.
        if (context != nullptr && context->objectLock != nullptr && !MModuleUser::HasAny())
            GlobalObjectLock::Replace(*context->objectLock);
        // Static, so that one user lasts from the first call until the library ends.
        static const MModuleUser loader;
        MWindowsLibrary::AddService(MModule::Get());
        return &MModule::Get();
    });
}
