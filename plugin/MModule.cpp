#include "plugin/MModule.h"

#include "core/MFile.h"
#include "core/MFilePath.h"
#include "core/MGuard.h"
#include "core/MLock.h"
#include "core/MLocker.h"
#include "io/MStdFileStream.h"
#include "platform/os/MSystemShell.h"
#include "plugin/MModuleUser.h"

namespace {

struct Holder {
    MLock lock;
    std::unique_ptr<MModule> module;
    int users = 0;
};

// Made by the first user and never destroyed: the system may unload the library while a host still has plugins.
Holder& GetHolder()
{
    static Holder& holder = *new Holder;
    return holder;
}

} // namespace

MModuleUser::MModuleUser()
{
    Holder& holder = GetHolder();
    const MLocker held(holder.lock);
    if (holder.users == 0)
        holder.module.reset(new MModule);
    ++holder.users;
}

MModuleUser::~MModuleUser()
{
    Holder& holder = GetHolder();
    const MLocker held(holder.lock);
    if (--holder.users == 0)
        holder.module.reset();
}

MModule& MModule::Get()
{
    return *GetHolder().module;
}

MModule::MModule()
    : fileName(MFilePath::MakeAbsolute(MString(MSystemShell::GetLibraryPath())))
{
}

MString MModule::GetDataPath(const MString& name)
{
    const MString path = JoinPath(MFile::GetSystemPath(MFile::UserData), name);
    MFile::CreatePath(path);
    return path;
}

MString MModule::GetDataFilePath()
{
    return GetDataPath("Corvane Valtrix");
}

MString MModule::GetGlobalDataPath()
{
    return GetDataPath("Data");
}

MString MModule::LoadDocumentation(const MString& name)
{
    return MGuard("MModule::LoadDocumentation", MString(), [&] {
        MStdFileStream file(JoinPath(JoinPath(GetGlobalDataPath(), "DocEffects"), name + ".txt"), MFileMode::Read);
        return file.ReadAllText();
    });
}
