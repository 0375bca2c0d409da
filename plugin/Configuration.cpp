#include "plugin/Configuration.h"

#include "core/files/MFilePath.h"
#include "io/xml/MSharedDocument.h"
#include "plugin/MModule.h"

namespace {

constexpr const char* rootName = "Configuration";

MSharedDocument GetPluginConfiguration()
{
    return { JoinPath(MModule::GetDataPath({}), "MPluginConfiguration.xml"), rootName };
}

MSharedDocument GetGlobalConfiguration()
{
    return { JoinPath(MModule::GetDataFilePath(), "GlobalConfiguration.xml"), rootName };
}

MXMLElement Load(MSharedDocument (*getDocument)())
{
    try {
        return getDocument().Load();
    } catch (const MException&) {
        return MXMLElement(rootName);
    }
}

} // namespace

MXMLElement LoadPluginConfiguration()
{
    return Load(GetPluginConfiguration);
}

void ChangePluginConfiguration(const ConfigurationChange& change)
{
    GetPluginConfiguration().Change(change);
}

MXMLElement LoadGlobalConfiguration()
{
    return Load(GetGlobalConfiguration);
}

void ChangeGlobalConfiguration(const ConfigurationChange& change)
{
    GetGlobalConfiguration().Change(change);
}
