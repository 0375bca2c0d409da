#include "plugin/Configuration.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "io/MStdFileStream.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "plugin/MModule.h"

#include <mutex>

namespace {

MString GetPluginConfigurationPath()
{
    return JoinPath(MModule::GetDataPath({}), "MPluginConfiguration.xml");
}

MString GetGlobalConfigurationPath()
{
    return JoinPath(MModule::GetDataFilePath(), "GlobalConfiguration.xml");
}

// False for a damaged file. Raises when there is a file that can't be opened: it may be whole.
bool Read(const MString& path, MXMLElement& root)
{
    root = MXMLElement("Configuration");
    if (!MFile::Exists(path))
        return true;
    MStdFileStream file(path, MFileMode::Read);
    try {
        MXMLParser::ParseStream(root, file);
        return true;
    } catch (const MException&) {
        root = MXMLElement("Configuration");
        return false;
    }
}

void KeepDamaged(const MString& path)
{
    MString place = path + ".damaged";
    for (int number = 2; MFile::Exists(place); ++number)
        place = path + ".damaged" + MString::FromInt64(number);
    MFile::Rename(path, place);
}

MXMLElement Load(MString (*getPath)())
{
    MXMLElement root("Configuration");
    try {
        Read(getPath(), root);
    } catch (const MException&) {
    }
    return root;
}

void Change(const MString& path, const ConfigurationChange& change)
{
    // Several instances may change something at the same time.
    static std::mutex lock;
    const std::lock_guard held(lock);

    MXMLElement root;
    const bool whole = Read(path, root);
    change(root);
    root.SetName("Configuration");
    if (!whole)
        KeepDamaged(path);
    MXMLWriter::SaveFile(root, path);
}

} // namespace

MXMLElement LoadPluginConfiguration()
{
    return Load(GetPluginConfigurationPath);
}

void ChangePluginConfiguration(const ConfigurationChange& change)
{
    Change(GetPluginConfigurationPath(), change);
}

MXMLElement LoadGlobalConfiguration()
{
    return Load(GetGlobalConfigurationPath);
}

void ChangeGlobalConfiguration(const ConfigurationChange& change)
{
    Change(GetGlobalConfigurationPath(), change);
}
