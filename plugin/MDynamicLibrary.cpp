#include "plugin/MDynamicLibrary.h"

#include "core/MException.h"
#include "core/SystemError.h"
#include "core/text/Translate.h"
#include "core/threads/GlobalObjectLock.h"
#include "plugin/MLibraryInitContext.h"
#include "plugin/MModule.h"

#include <cstdlib>

static constexpr MMemoryTable memory = { std::malloc, std::free, std::realloc, { [] {}, [] {} } };

void MDynamicLibrary::Load(const MString& path)
{
    module = nullptr;
    if (const std::error_code error = library.Open(path.ToU16()))
        RaiseSystemError("Dynamic link library has not been loaded.", error);
    if (const auto initialize = library.Find<decltype(MLibraryDLLInitialize)>("MLibraryDLLInitialize")) {
        const MLibraryInitContext context = { &memory, &GlobalObjectLock::Get(), path };
        module = initialize(&context);
    }
}

std::int64_t MDynamicLibrary::CallService(std::string_view name, MCallbackHolder4& arguments) const
{
    if (!library.IsOpen())
        throw MException(Translate("Dynamic link library has not been loaded."));
    if (module == nullptr)
        throw MException(Translate("The library does not support Corvane service access."));
    return module->CallService(name, arguments);
}
