#include "presets/MPresetCommands.h"

#include "core/MGuard.h"
#include "core/text/MFormat.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "plugin/MUserPreferences.h"
#include "presets/MPresetExchange.h"
#include "presets/PresetTree.h"

#include <algorithm>

namespace {

using Purpose = MPresetDialogs::FileRequest::Purpose;

MPresetDialogs::FileRequest RequestFolderFile(Purpose purpose, const char* title)
{
    return { purpose, Translate(title), { Translate("Preset directories"), "mpresets" }, "ExportPresets" };
}

// Whether none of a folder's presets can be loaded: they are of another kind, or damaged.
bool HoldsUselessPresets(const MXMLElement& folder, const MPresetKind& kind)
{
    const PresetTree::Elements presets = PresetTree::CollectPresetNodes(folder);
    return !presets.empty()
        && std::ranges::none_of(presets, [&](const MXMLElement* preset) { return kind.CanLoad(*preset); });
}

} // namespace

MPresetCommands::MPresetCommands(MPresetManager& manager, MPresetDialogs& dialogs)
    : manager(manager)
    , library(manager.library)
    , dialogs(dialogs)
{
}

template <typename Body>
auto MPresetCommands::Run(Body&& body) -> decltype(body())
{
    auto result = dialogs.ShowErrorsOf(body);
    if (const std::optional<MString> report = library.TakeDamageReport())
        dialogs.ShowInformation(*report);
    return result;
}

std::optional<MPresetFolder> MPresetCommands::Open()
{
    // Give up at once, so that an unavailable library is waited for only once.
    if (!ReadLibrary())
        return std::nullopt;
    MGuard("MPresetLibrary::Compress", [&] { library.Compress(); });
    return ReadLibrary();
}

std::optional<MPresetFolder> MPresetCommands::ReadLibrary()
{
    return Run([&] { return std::optional(library.Read()); });
}

std::optional<MString> MPresetCommands::AskNewPresetName(std::size_t presetCount)
{
    if (!manager.kind.hasNames)
        return MString();
    std::optional<MString> name = Translate("Preset ") + MString::FromUInt64(presetCount + 1);
    do
        name = dialogs.AskText(Translate("Enter name of the new preset"), *name);
    while (name && name->IsEmpty());
    return name;
}

bool MPresetCommands::AskAbout(const MPreset& preset, const char* byName, const char* ofPicture)
{
    return dialogs.AskQuestion(
        manager.kind.hasNames ? Format(Translate(byName), preset.GetName()) : Translate(ofPicture));
}

std::optional<MPreset> MPresetCommands::MakeCurrent(std::optional<MPreset> preset)
{
    if (preset)
        manager.current = MPresetMark::Of(*preset);
    return preset;
}

bool MPresetCommands::Load(const MPreset& preset)
{
    return Run([&] {
        const MPreset present = library.Require(preset);
        const bool isLoaded = manager.LoadPreset(present);
        MakeCurrent(present);
        return isLoaded;
    });
}

// Commands that ask the user check the library first, so that nobody answers in vain.
std::optional<MPreset> MPresetCommands::Add(const MPresetFolder& folder)
{
    return Run([&] {
        const MPresetFolder present = library.Require(folder);
        const std::optional<MString> name = AskNewPresetName(present.GetPresets().size());
        return MakeCurrent(name ? manager.AddPreset(present, *name) : std::nullopt);
    });
}

std::optional<MPreset> MPresetCommands::Replace(const MPreset& preset)
{
    return Run([&]() -> std::optional<MPreset> {
        library.Require(preset);
        if (!AskAbout(preset, "Are you sure you want to replace the preset \"{0}\"?",
                "Are you sure you want to replace the selected preset?"))
            return {};
        return MakeCurrent(manager.ReplacePreset(preset));
    });
}

std::optional<MPresetFolder> MPresetCommands::Delete(const MPreset& preset)
{
    return Run([&]() -> std::optional<MPresetFolder> {
        library.Require(preset);
        if (!AskAbout(preset, "Are you sure you want to delete the preset \"{0}\"?",
                "Are you sure you want to delete the selected preset?"))
            return {};
        return library.Delete(preset);
    });
}

std::optional<MPresetFolder> MPresetCommands::NewFolder(const MPresetFolder& parent)
{
    return Run([&]() -> std::optional<MPresetFolder> {
        library.Require(parent);
        const auto name = dialogs.AskText(Translate("Enter name of the new folder"), Translate("New folder "));
        if (!name)
            return {};
        return library.AddFolder(parent, *name);
    });
}

std::optional<MPresetFolder> MPresetCommands::RenameFolder(const MPresetFolder& folder)
{
    return Run([&]() -> std::optional<MPresetFolder> {
        if (!library.Require(folder).GetParent())
            return {};
        const auto name = dialogs.AskText(Translate("Enter new name of the folder"), folder.GetName());
        if (!name)
            return {};
        return library.RenameFolder(folder, *name);
    });
}

std::optional<MPresetFolder> MPresetCommands::DeleteFolder(const MPresetFolder& folder)
{
    const char* question = "Are you sure you want to delete the folder \"{0}\" including all presets and subfolders?";
    return Run([&]() -> std::optional<MPresetFolder> {
        if (!library.Require(folder).GetParent() || !dialogs.AskQuestion(Format(Translate(question), folder.GetName())))
            return {};
        return library.DeleteFolder(folder);
    });
}

std::optional<MPresetFolder> MPresetCommands::ImportPresetDirectory(const MPresetFolder& folder)
{
    const char* ofFolder = "All presets and subfolders in the folder \"{0}\" will be removed and replaced with those "
                           "from the file. Are you sure you want to continue?";
    const char* ofLibrary = "The whole library, all presets and folders, will be removed and replaced with those from "
                            "the file. Are you sure you want to continue?";
    return Run([&]() -> std::optional<MPresetFolder> {
        library.Require(folder);
        const auto path = dialogs.ChooseFile(RequestFolderFile(Purpose::Open, "Import preset directory"));
        if (!path)
            return {};
        MXMLElement imported;
        if (!MXMLParser::ParseFile(imported, *path))
            MXMLParser::ThrowNoElements();
        if (PresetTree::GetPresets(imported).empty() && PresetTree::GetFolders(imported).empty())
            throw MException(Format(Translate("The file \"{0}\" holds no presets and no folders."), *path));
        if (HoldsUselessPresets(imported, manager.kind))
            throw MException(Format(Translate("The file \"{0}\" holds no presets that can be loaded here."), *path));
        if (!dialogs.AskQuestion(
                folder.GetParent() ? Format(Translate(ofFolder), folder.GetName()) : Translate(ofLibrary)))
            return {};
        return library.ReplaceFolderContents(folder, imported);
    });
}

bool MPresetCommands::ExportPresetDirectory(const MPresetFolder& folder)
{
    return Run([&] {
        library.Require(folder);
        const auto path = dialogs.ChooseFile(RequestFolderFile(Purpose::Save, "Export preset directory"));
        if (path)
            MXMLWriter::SaveFile(library.Require(folder).GetElement(), *path);
        return path.has_value();
    });
}

std::optional<MPreset> MPresetCommands::QuickAdd()
{
    return Run([&] {
        const MPresetFolder root = library.Read();
        const std::optional<MString> name = AskNewPresetName(0);
        return MakeCurrent(name ? manager.AddPreset(root, *name) : std::nullopt);
    });
}

bool MPresetCommands::LoadPresetByOffset(int offset)
{
    return Run([&] { return manager.LoadPresetByOffset(offset); });
}

bool MPresetCommands::LoadRandomPreset()
{
    return Run([&] { return manager.LoadRandomPreset(); });
}

bool MPresetCommands::GenerateRandomSettingsSmart()
{
    return Run([&] {
        if (manager.GenerateRandomSettingsSmart() > 0)
            return true;
        dialogs.ShowInformation(Translate("Random settings are mixed from stored presets. Add at least two first."));
        return false;
    });
}

bool MPresetCommands::ReportOnlinePresetExchange()
{
    return Run([&] {
        MPresetExchange exchange(manager, MUserPreferences::GetPresetExchangeServer());
        const char* text = "Searching for internet connection for online preset exchange";
        const int added = exchange.Perform(*dialogs.ShowProgress({ Translate(text), MPresetExchange::steps }));
        dialogs.ShowInformation(added > 0
                ? Format(Translate("{0} presets have been added."), added)
                : Translate("There are no new presets available. Note that presets are managed by our administrators "
                            "and this is done usually once a week."));
        return true;
    });
}
