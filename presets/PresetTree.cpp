/*
 * Reads and changes the element tree that libraries consist of: lists presets and folders, packs
 * and unpacks contents, and merges one tree into another. Presets are compared by fingerprint,
 * which is taken from the packed form, so that plain and compressed ones can be matched. The lists
 * hold pointers into the tree and are valid only as long as its elements are.
 */
#include "presets/PresetTree.h"

#include "core/text/MNameMap.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"

namespace PresetTree {

namespace {

// Children come in document order, and tags match in any case. MergePresets holds such pointers
// while it adds folders to the same parent, so adding a child must not move the others.
Elements GetChildren(const MXMLElement& folder, const MString& tag)
{
    Elements found;
    found.reserve(folder.GetSubItemCount());
    for (MXMLElement& child : folder)
        if (child.GetName().EqualsNoCase(tag))
            found.push_back(&child);
    return found;
}

// A folder's own presets come before those of its subfolders, wherever they stand in the document:
// preset a, folder with b, preset c gives a, c, b. Marks store positions in this order, so
// changing it would misplace them.
void Collect(const MXMLElement& folder, Elements& all)
{
    const Elements own = GetPresets(folder);
    all.insert(all.end(), own.begin(), own.end());
    for (const MXMLElement* inner : GetFolders(folder))
        Collect(*inner, all);
}

// The exchange index stays outside, where the exchange looks for it and may change it.
MXMLElement Compress(MXMLElement plain)
{
    MXMLElement packed(plain.GetName());
    for (const char* kept : { presetName, exchangeIndex })
        if (const MString* value = plain.FindAttribute(kept))
            packed.SetAttribute(kept, *value);
    packed.SetAttribute(compressedMark, "1");
    // Has to happen before packing. Otherwise the index would become part of the packed text, and
    // with it of the fingerprint.
    plain.RemoveAttribute(exchangeIndex);
    packed.StoreElementAsData(plain, true);
    return packed;
}

int AddPresets(MXMLElement& target, const MXMLElement& source, std::int64_t index, SameName sameName)
{
    MNameMap<std::set<std::u16string>> present;
    for (const MXMLElement* preset : GetPresets(target)) {
        // The entry is made in either mode, so that the name is known; only Keep needs the
        // fingerprints.
        auto& fingerprints = present[preset->GetAttribute(presetName)];
        if (sameName == SameName::Keep)
            fingerprints.insert(GetFingerprint(*preset));
    }

    int added = 0;
    for (const MXMLElement* preset : GetPresets(source)) {
        const auto named = present.find(preset->GetAttribute(presetName));
        // If the target has A with contents 1 and the source has A with 1 and A with 2, Keep adds
        // the second and Skip adds neither. Presets added here aren't entered in `present`, so
        // equal ones within the source are all added.
        if (named != present.end() && (sameName == SameName::Skip || named->second.contains(GetFingerprint(*preset))))
            continue;
        (target.AddSubItem({}) = *preset).SetInt64Attribute(exchangeIndex, index);
        ++added;
    }
    return added;
}

int AddFolder(MXMLElement& target, const MXMLElement& folder, std::int64_t index)
{
    // The presets are collected from the copy, so the index is set in the target and the source
    // stays unchanged.
    const Elements presets = CollectPresetNodes(target.AddSubItem({}) = folder);
    for (MXMLElement* preset : presets)
        preset->SetInt64Attribute(exchangeIndex, index);
    return static_cast<int>(presets.size());
}

} // namespace

Elements GetPresets(const MXMLElement& folder)
{
    return GetChildren(folder, presetTag);
}

Elements GetFolders(const MXMLElement& folder)
{
    return GetChildren(folder, folderTag);
}

Elements CollectPresetNodes(const MXMLElement& folder)
{
    Elements all;
    Collect(folder, all);
    return all;
}

// Goes through all levels below the folder, but leaves the name of the folder itself alone.
void ShortenNames(MXMLElement& folder)
{
    const auto shorten = [](MXMLElement& named, const char* attribute) {
        const MString* name = named.FindAttribute(attribute);
        if (name && name->Length() > maximalNameLength)
            named.SetAttribute(attribute, name->Mid(0, maximalNameLength));
    };
    for (MXMLElement* preset : GetPresets(folder))
        shorten(*preset, presetName);
    for (MXMLElement* inner : GetFolders(folder)) {
        shorten(*inner, folderName);
        ShortenNames(*inner);
    }
}

bool IsCompressed(const MXMLElement& preset)
{
    return preset.HasAttribute(compressedMark);
}

int CompressPresets(MXMLElement& folder)
{
    int count = 0;
    // Presets without a name stay plain. The nodes are overwritten in place, so the collected
    // pointers remain usable.
    for (MXMLElement* preset : CollectPresetNodes(folder))
        if (preset->HasAttribute(presetName) && !IsCompressed(*preset)) {
            *preset = Compress(*preset);
            ++count;
        }
    return count;
}

MXMLElement Expand(const MString& digits)
{
    MMemoryStream bytes;
    // A temporary element holds the digits as its text, since GetData decodes the text of an
    // element.
    MXMLElement({}, digits).GetData(bytes, false);
    MXMLElement contents;
    // Loading nothing would reset every setting.
    if (!MXMLParser::ParseZLibOrPlain(contents, bytes))
        MXMLParser::ThrowNoElements();
    return contents;
}

MXMLElement LoadCompressedPresetContents(const MXMLElement& preset)
{
    return IsCompressed(preset) ? Expand(preset.GetText()) : MXMLElement(preset);
}

std::u16string GetFingerprint(const MXMLElement& preset)
{
    // A plain preset is packed just for the comparison. Compress leaves out the exchange index, so
    // presets that differ only in that are equal.
    const MString contents = IsCompressed(preset) ? preset.GetText() : Compress(preset).GetText();
    return (contents + " " + preset.GetAttribute(presetName)).ToU16();
}

std::set<std::u16string> CollectFingerprints(const MXMLElement& folder)
{
    std::set<std::u16string> all;
    for (const MXMLElement* preset : CollectPresetNodes(folder))
        all.insert(GetFingerprint(*preset));
    return all;
}

int MergePresets(MXMLElement& target, const MXMLElement& source, std::int64_t index, SameName sameName)
{
    int added = AddPresets(target, source, index, sameName);

    // Folders of one name are paired in their order, so that merging a second time adds nothing.
    MNameMap<Elements> present;
    // Counts how many source folders of each name have been paired so far.
    MNameMap<std::size_t> met;
    for (MXMLElement* folder : GetFolders(target))
        present[folder->GetAttribute(folderName)].push_back(folder);
    for (const MXMLElement* folder : GetFolders(source)) {
        const MString name = folder->GetAttribute(folderName);
        const Elements& named = present[name];
        // `present` lists only the folders from before the loop, so two source folders of a new
        // name are both added whole instead of being merged into one. If the target has two of a
        // name and the source three, they pair as 0, 1 and 1: the surplus goes into the last.
        added += named.empty()
            ? AddFolder(target, *folder, index)
            : MergePresets(*named[std::min(met[name]++, named.size() - 1)], *folder, index, sameName);
    }
    return added;
}

} // namespace PresetTree
