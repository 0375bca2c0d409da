/*
 * Offers this library's window state to a library that it loads, and answers the same offer when
 * it is the one being loaded. The offer counts as accepted only if the service returns 0, and that
 * result decides whether the destructor hands the library to the window system.
 */
#include "hosts/MWindowsLibrary.h"

#include "core/MGuard.h"
#include "gui/window/MGUIState.h"
#include "gui/window/MWindows.h"
#include "plugin/MModule.h"

// The service's arguments are the loader's MGUIState (null withdraws it) and that state's signature. It returns 0, or
// -1 to refuse.
static constexpr const char* service = "MWindowsConfiguration";

MWindowsLibrary::MWindowsLibrary(const MString& path)
{
    library->Load(path);
    if (MWindows::Find() == nullptr || !library->HasModule())
        return;
    MCallbackHolder4 offer = { &MGUIState::Get(), MGUIState::GetSignature(), 0, 0 };
    sharesWindows = library->CallService(service, offer) == 0;
}

MWindowsLibrary::~MWindowsLibrary()
{
    MWindows* const windows = MWindows::Find();
    // The window system gets a share in the ownership, so the library outlives this object.
    if (sharesWindows && windows != nullptr)
        MGuard("MWindowsLibrary::~MWindowsLibrary", [&] { windows->KeepUntilEnd(library); });
}

void MWindowsLibrary::AddService(MModule& module)
{
    module.AddService(service, [](MCallbackHolder4& offer) -> std::int64_t {
        auto* const lent = offer[0].As<MGUIState*>();
        // A withdrawal carries no state, so its signature isn't compared.
        const bool fits = lent == nullptr || offer[1].value == MGUIState::GetSignature();
        return MGuard(service, false, [&] { return fits && MGUIState::Adopt(lent); }) ? 0 : -1;
    });
}
