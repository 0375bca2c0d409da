/*
 * Creates the library's module with its first user and destroys it with its last, and finds the
 * folders, help texts and services that belong to it. The pointer and the count are shared by all
 * threads and change only under the lock from GetLock. The path functions don't touch the module,
 * so they work without a user.
 */
#include "plugin/MModule.h"

#include "core/MGuard.h"
#include "core/MImmortal.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/threads/MLock.h"
#include "core/threads/MLocker.h"
#include "io/MMemoryStream.h"
#include "io/MStdFileStream.h"
#include "platform/os/MSystemShell.h"
#include "plugin/MModuleUser.h"
#include "resources/LibraryResources.h"

static MModule* module = nullptr;
static int users = 0;

static MLock& GetLock()
{
    // Being local, the lock is made on first use, so even a static object of another source file
    // can hold a MModuleUser.
    static const MImmortal<MLock> lock;
    return *lock;
}

MModuleUser::MModuleUser()
{
    const MLocker held(GetLock());
    // The count rises only after the module exists. If its constructor throws, the count stays 0
    // and the next user tries again.
    if (users == 0)
        module = new MModule;
    ++users;
}

MModuleUser::~MModuleUser()
{
    const MLocker held(GetLock());
    if (--users > 0)
        return;
    delete module;
    module = nullptr;
}

bool MModuleUser::HasAny()
{
    const MLocker held(GetLock());
    return users > 0;
}

MModule& MModule::Get()
{
    // Neither locks nor checks: the caller must hold a MModuleUser for as long as it uses the
    // reference.
    return *module;
}

MModule::MModule()
    : fileName(MFilePath::MakeAbsolute(MString(MSystemShell::GetLibraryPath())))
    , resources(LoadLibraryResources())
{
    // Plugins register with the host formats only, and there is no style to offer.
    for (const char* name : { "MRegisterAllPlugins", "MWindowsCreateStyle", "MWindowsRegisterStyle" })
        AddService(name, [](MCallbackHolder4&) -> std::int64_t { return 0; });
}

MString MModule::GetDataPath(const MString& name)
{
    const MString path = JoinPath(MFile::GetSystemPath(MFile::UserData), name);
    MFile::CreatePath(path);
    return path;
}

MString MModule::GetDataFilePath()
{
    return GetDataPath(name);
}

MString MModule::GetGlobalDataPath()
{
    return GetDataPath("Data");
}

MString MModule::GetDocumentationFolder()
{
    return JoinPath(GetGlobalDataPath(), "DocEffects");
}

MString MModule::LoadDocumentation(const MString& name)
{
    const MString installed = MGuard("MModule::LoadDocumentation", MString(), [&] {
        MStdFileStream file(JoinPath(GetDocumentationFolder(), name + ".txt"), MFileMode::Read);
        return file.ReadAllText();
    });
    // A file that is missing, unreadable or empty leads on to the built-in resource. That needs
    // the module, so without one the text stays empty.
    if (!installed.IsEmpty() || module == nullptr)
        return installed;
    return MGuard(
        "MModule::LoadDocumentation", MString(), [&] { return MMemoryStream(Get().FindResource(name)).ReadAllText(); });
}

std::int64_t MModule::CallService(std::string_view name, MCallbackHolder4& arguments)
{
    const auto service = services.find(name);
    return service == services.end() ? -1 : service->second(arguments);
}
