#include "presets/MPresetFile.h"

#include "core/MGuard.h"
#include "core/SystemError.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "core/threads/MLocker.h"
#include "io/FindPlaceForDamaged.h"
#include "io/MMemoryStream.h"
#include "io/MStdFileStream.h"
#include "io/ReadPatiently.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "presets/PresetTree.h"
#include "presets/SalvagePresets.h"

#include <algorithm>

namespace {

constexpr int scannerPatience = 2000; // milliseconds, as long as MFileSystem::Replace waits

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

// Raises for a damaged file.
void ParsePresetsFile(MXMLElement& root, const MString& path)
{
    MMemoryStream bytes(ReadPatiently(path));
    MXMLParser::ParseStream(root, bytes, MXMLParser::Rest::Refused);
}

void WriteWholeFile(const MString& path, const MMemoryStream& bytes)
{
    MStdFileStream file(path, MFileMode::Create);
    file.Write(bytes.GetData().Bytes(), bytes.GetData().Size());
    file.Close();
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
    MigrateOlderFile();
    return ReadWithin(MFileLock::usualTimeout);
}

std::optional<MPresetFolder> MPresetFile::TryRead()
{
    constexpr int moment = 200; // milliseconds, in which others have written even a large library
    try {
        return ReadWithin(moment);
    } catch (const MException&) {
        return std::nullopt;
    }
}

MPresetFolder MPresetFile::ReadWithin(int timeout)
{
    const MString path = GetPath();
    if (MFileVersion present; !MFileSystem::GetVersion(path.ToU16(), present)) {
        const MLocker held(lock);
        if (root && present == version)
            return MPresetFolder(root);
    }

    // Windows has no file under the name for a moment while it is replaced.
    const MFileLock fileLock(path, timeout);
    const std::optional<MFileVersion> present = FindVersion(path);
    const auto read = std::make_shared<MXMLElement>(rootName);
    if (present) {
        MMemoryStream bytes(ReadPatiently(path, std::min(timeout, scannerPatience)));
        Parse(*read, bytes, *present);
    }
    const MLocker held(lock);
    root = read;
    version = present;
    return MPresetFolder(root);
}

bool MPresetFile::Parse(MXMLElement& parsed, MStream& bytes, const MFileVersion& parsedVersion)
{
    try {
        MXMLParser::ParseStream(parsed, bytes, MXMLParser::Rest::Refused);
        PresetTree::ShortenNames(parsed);
        return true;
    } catch (const MException&) {
        parsed = MXMLElement(rootName);
    }
    bytes.Seek(0);
    SalvagePresets(parsed, bytes);
    PresetTree::ShortenNames(parsed);

    const MString report = Format(
        Translate("The file \"{0}\" is damaged. All presets in it that are complete ({1}) have been read. When "
                  "the presets are changed, the original is kept as \"{2}\"."),
        GetPath(), static_cast<int>(PresetTree::CollectPresetNodes(parsed).size()),
        MFilePath::GetFileName(FindPlaceForDamaged(GetPath())));
    const MLocker held(lock);
    if (std::exchange(damagedVersion, parsedVersion) != parsedVersion)
        damageReport = report;
    return false;
}

std::optional<MString> MPresetFile::TakeDamageReport()
{
    const MLocker held(lock);
    return std::exchange(damageReport, std::nullopt);
}

std::shared_ptr<const MXMLElement> MPresetFile::Change(const Edit& edit)
{
    const MString path = GetPath();
    MFile::CreatePath(ExtractFilePath(path));
    const MFileLock fileLock(path);
    // The version isn't trusted here: some drives keep the time only to two seconds.
    const std::optional<MFileVersion> present = FindVersion(path);
    MMemoryStream original(present ? ReadPatiently(path, scannerPatience) : MData());
    MXMLElement changed(rootName);
    const bool isDamaged = present && !Parse(changed, original, *present);
    const MXMLElement& named = edit(changed);
    PresetTree::ShortenNames(changed);
    PresetTree::CompressPresets(changed);

    // Parse the new bytes once: a file that can't be read again, as after an import of absurd size, would cost the
    // library.
    MMemoryStream bytes;
    MXMLWriter::Write(changed, bytes, MXMLWriter::Form::Indented);
    bytes.Seek(0);
    const auto written = std::make_shared<MXMLElement>();
    MXMLParser::ParseStream(*written, bytes);
    const std::shared_ptr<const MXMLElement> result(written, &FindCounterpart(named, *written));

    // A copy, so that there is still a library if the new file can't be written.
    if (isDamaged)
        WriteWholeFile(FindPlaceForDamaged(path), original);
    WriteWholeFile(path, bytes);

    // The change is made, and nothing may report it as failed any more.
    const MLocker held(lock);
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
