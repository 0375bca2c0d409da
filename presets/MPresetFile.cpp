#include "presets/MPresetFile.h"

#include "core/MGuard.h"
#include "core/SystemError.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/threads/MLocker.h"
#include "io/MMemoryStream.h"
#include "io/MStdFileStream.h"
#include "io/ReadPatiently.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "presets/PresetTree.h"

namespace {

// Nothing for a missing file.
std::optional<MFileVersion> FindVersion(const MString& path)
{
    MFileVersion version;
    const std::error_code error = MFileSystem::GetVersion(path.ToU16(), version);
    if (error == std::errc::no_such_file_or_directory)
        return std::nullopt;
    if (error)
        RaiseSystemError("The presets in \"{0}\" can't be read.", error, path);
    return version;
}

void ParsePresetsFile(MXMLElement& root, const MString& path)
{
    MMemoryStream bytes(ReadPatiently(path));
    try {
        MXMLParser::ParseStream(root, bytes);
    } catch (const MException& error) {
        throw MException(
            Format("The presets in \"{0}\" can't be read. {1}", path, error.GetMessage()), MException::InvalidData);
    }
}

// The element at the same place in a copy of the document.
const MXMLElement& FindCounterpart(const MXMLElement& element, const MXMLElement& copy)
{
    const MXMLElement* parent = element.GetParent();
    if (!parent)
        return copy;
    int index = 0;
    while (&parent->GetSubItem(index) != &element)
        ++index;
    return FindCounterpart(*parent, copy).GetSubItem(index);
}

} // namespace

MPresetFile::MPresetFile(const MString& typeName)
    : rootName(typeName + "presets")
{
}

MString MPresetFile::GetPath() const
{
    return JoinPath(MFile::GetSystemPath(MFile::UserData), rootName + ".xml");
}

MPresetFolder MPresetFile::Read()
{
    const MLocker held(lock);
    MigrateOlderFile();
    const MString path = GetPath();
    // Windows has no file under the name for a moment while it is replaced.
    const MFileLock fileLock(path);
    if (!root || FindVersion(path) != version)
        Reread(path);
    return MPresetFolder(root);
}

void MPresetFile::Reread(const MString& path)
{
    const std::optional<MFileVersion> present = FindVersion(path);
    const auto read = std::make_shared<MXMLElement>(rootName);
    if (present)
        ParsePresetsFile(*read, path);
    root = read;
    version = present;
}

std::shared_ptr<const MXMLElement> MPresetFile::Change(const Edit& edit)
{
    const MLocker held(lock);
    const MString path = GetPath();
    MFile::CreatePath(ExtractFilePath(path));
    const MFileLock fileLock(path);
    // The version isn't trusted here: some drives keep the time only to two seconds.
    MXMLElement changed(rootName);
    if (FindVersion(path))
        ParsePresetsFile(changed, path);
    const MXMLElement& named = edit(changed);
    PresetTree::CompressPresets(changed);

    // What couldn't be read again, as after an import of absurd size, would cost the whole library.
    MMemoryStream bytes;
    MXMLWriter::Write(changed, bytes, MXMLWriter::Form::Indented);
    bytes.Seek(0);
    const auto written = std::make_shared<MXMLElement>();
    MXMLParser::ParseStream(*written, bytes);
    const std::shared_ptr<const MXMLElement> result(written, &FindCounterpart(named, *written));

    MStdFileStream file(path, MFileMode::Create);
    file.Write(bytes.GetData().Bytes(), bytes.GetData().Size());
    file.Close();

    // The change is made, and nothing may report it as failed any more.
    root = nullptr;
    MGuard("MPresetFile::Change", [&] {
        version = FindVersion(path);
        root = written;
    });
    return result;
}

// Earlier versions kept their files one folder further up. Whatever fails, the older file stays for the next try.
void MPresetFile::MigrateOlderFile()
{
    MGuard("MPresetFile::MigrateOlderFile", [&] {
        const MString path = GetPath();
        const MString olderPath = JoinPath(ExtractFilePath(ExtractFilePath(path)), MFilePath::GetFileName(path));
        if (!MFile::Exists(olderPath) || !MFile::Exists(path))
            return;
        const MFileLock olderLock(olderPath);
        const MFileLock fileLock(path);
        if (olderLock.GetKey() == fileLock.GetKey())
            return; // one is a link to the other

        MXMLElement older, merged(rootName);
        ParsePresetsFile(older, olderPath);
        ParsePresetsFile(merged, path);
        if (PresetTree::MergePresets(merged, older, 0, PresetTree::SameName::Keep) > 0)
            Change([&](MXMLElement & present) -> auto& { return present = merged; });
        MFile::Delete(olderPath);
    });
}
