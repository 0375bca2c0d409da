/*
 * Carries out each operation on a library as a function passed to Change, which works on the root
 * it is given. The function first looks up the caller's preset or folder in that root, since the
 * caller may hold an earlier version, and raises before it has altered anything if the search
 * fails. The element it returns becomes the preset or folder that the caller gets.
 */
#include "presets/MPresetLibrary.h"

#include "core/MException.h"
#include "core/text/Translate.h"
#include "presets/PresetTree.h"

#include <algorithm>

using namespace PresetTree;

namespace {

// Being noreturn, it lets the Require methods end without a return value.
[[noreturn]] void ThrowChanged()
{
    throw MException(Translate("These presets have been changed elsewhere in the meantime. Please try again."));
}

MXMLElement& OrThrow(MXMLElement* found)
{
    if (!found)
        ThrowChanged();
    return *found;
}

// Finds a folder that is about to be emptied. Raises if it now holds presets that the user hasn't seen.
MXMLElement& FindWithoutNews(const MPresetFolder& folder, const MXMLElement& root)
{
    MXMLElement& present = OrThrow(folder.FindIn(root));
    // Presets are compared by fingerprint, so one that was merely moved within the folder is no
    // news, but one with a new name or new contents is. If {a, b} was known, {b} passes and {b, c}
    // raises.
    const std::set<std::u16string> known = CollectFingerprints(folder.GetElement());
    for (const MXMLElement* preset : CollectPresetNodes(present))
        if (!known.contains(GetFingerprint(*preset)))
            ThrowChanged();
    return present;
}

// The parent is fetched before the removal, which cuts the element's tie to it. The element must
// not be the root, which has no parent.
MXMLElement& TakeOut(MXMLElement& element)
{
    MXMLElement& parent = *element.GetParent();
    element.Remove();
    return parent;
}

// Replaces a preset's contents but keeps the attributes that identify it. A plain preset's other attributes are
// contents too.
void ReplaceContents(MXMLElement& preset, MXMLElement contents)
{
    // A compressed preset has only identifying attributes outside its packed text, so all of them
    // are kept unless the new contents bring their own. Of a plain one, only the exchange index is
    // kept here.
    for (const MAttribute& attribute : preset.GetAttributes())
        if (IsCompressed(preset) ? !contents.HasAttribute(attribute.name) : attribute.name.EqualsNoCase(exchangeIndex))
            contents.SetAttribute(attribute.name, attribute.value);
    // The loop may have copied the mark from a compressed preset. The new contents are plain, and
    // with the mark they would be unpacked as if they were compressed.
    contents.RemoveAttribute(compressedMark);
    // The old name wins over one in the contents; if there was none, that of the contents stays.
    if (const MString* name = preset.FindAttribute(presetName))
        contents.SetAttribute(presetName, *name);
    contents.SetName(presetTag);
    // Overwrites the node instead of adding another, so the caller's reference still leads to the
    // preset.
    preset = contents;
}

} // namespace

std::optional<MPreset> MPresetLibrary::Find(const MPreset& preset)
{
    const MPresetFolder root = Read();
    // The preset already belongs to the version just read, so no search is needed. Roots are equal
    // only if they are the same element in memory.
    if (root == preset.GetFolder().GetRoot())
        return preset;
    if (const MXMLElement* found = preset.FindIn(root.GetElement(), MPreset::Replaced::Counts))
        return MPreset(root.Share(*found));
    return std::nullopt;
}

std::optional<MPresetFolder> MPresetLibrary::Find(const MPresetFolder& folder)
{
    const MPresetFolder root = Read();
    if (const MXMLElement* found = folder.FindIn(root.GetElement()))
        return MPresetFolder(root.Share(*found));
    return std::nullopt;
}

MPreset MPresetLibrary::Require(const MPreset& preset)
{
    if (const std::optional<MPreset> found = Find(preset))
        return *found;
    ThrowChanged();
}

MPresetFolder MPresetLibrary::Require(const MPresetFolder& folder)
{
    if (const std::optional<MPresetFolder> found = Find(folder))
        return *found;
    ThrowChanged();
}

MPreset MPresetLibrary::Add(const MPresetFolder& folder, const MXMLElement& contents)
{
    return MPreset(Change([&](MXMLElement & root) -> auto& {
        // The assignment overwrites the new child completely, including its tag, so the tag has to
        // be set afterwards. Without it, GetPresets would not list the element.
        MXMLElement& added = OrThrow(folder.FindIn(root)).AddSubItem({}) = contents;
        added.SetName(presetTag);
        return added;
    }));
}

MPreset MPresetLibrary::Replace(const MPreset& preset, const MXMLElement& contents)
{
    return MPreset(Change([&](MXMLElement & root) -> auto& {
        MXMLElement& present = OrThrow(preset.FindIn(root, MPreset::Replaced::IsAnother));
        ReplaceContents(present, contents);
        return present;
    }));
}

MPresetFolder MPresetLibrary::Delete(const MPreset& preset)
{
    return MPresetFolder(Change([&](MXMLElement & root) -> auto& {
        return TakeOut(OrThrow(preset.FindIn(root, MPreset::Replaced::IsAnother)));
    }));
}

MPresetFolder MPresetLibrary::AddFolder(const MPresetFolder& parent, const MString& name)
{
    return MPresetFolder(Change([&](MXMLElement & root) -> auto& {
        MXMLElement& added = OrThrow(parent.FindIn(root)).AddSubItem(folderTag);
        added.SetAttribute(folderName, name);
        return added;
    }));
}

MPresetFolder MPresetLibrary::RenameFolder(const MPresetFolder& folder, const MString& name)
{
    // The root has no name to change; the caller gets the current version, and nothing is written.
    if (!folder.GetParent())
        return Read();
    return MPresetFolder(Change([&](MXMLElement & root) -> auto& {
        MXMLElement& present = OrThrow(folder.FindIn(root));
        present.SetAttribute(folderName, name);
        return present;
    }));
}

MPresetFolder MPresetLibrary::DeleteFolder(const MPresetFolder& folder)
{
    if (!folder.GetParent())
        return Read();
    return MPresetFolder(Change([&](MXMLElement & root) -> auto& { return TakeOut(FindWithoutNews(folder, root)); }));
}

MPresetFolder MPresetLibrary::ReplaceFolderContents(const MPresetFolder& folder, const MXMLElement& source)
{
    return MPresetFolder(Change([&](MXMLElement & root) -> auto& {
        // The check for unseen presets has to come before the clearing, which would destroy them.
        MXMLElement& present = FindWithoutNews(folder, root);
        present.ClearSubItems();
        present.CopySubItems(source);
        return present;
    }));
}

void MPresetLibrary::Compress()
{
    const std::vector<MPreset> presets = Read().CollectPresets();
    // Presets without a name are left out because CompressPresets skips them; they would otherwise
    // cause a write on every call.
    const auto isPlain = [](const MPreset& preset) { return preset.HasName() && !IsCompressed(preset.GetElement()); };
    // The function alters nothing itself; Change is called for the sake of the writing.
    if (std::any_of(presets.begin(), presets.end(), isPlain))
        Change([](MXMLElement & root) -> auto& { return root; });
}
