/*
 * Loads a product's ready-made settings as a list of names and texts, and stores which of them the
 * user has chosen. The texts are decoded only in GetSettings, so damaged settings raise there and
 * don't keep the other entries from loading.
 */
#include "presets/MActivePresets.h"

#include "core/MGuard.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"
#include "presets/PresetTree.h"

#include <climits>

void MActivePresets::Choice::Store(const MXMLDocument& document)
{
    // A loaded document without this element means the whole editor; `current` keeps its value.
    if (document.IsLoading() && !document.GetElement().HasSubItem("ActivePreset")) {
        isEditing = true;
        return;
    }
    const MXMLDocument own = document.GetSubItem("ActivePreset");
    own.StoreUnlessDefault("Edit", isEditing, true);
    own.StoreInRange("CurrentActivePreset", current, 0, 0, INT_MAX);
}

MActivePresets::MActivePresets(const MString& productName)
{
    MGuard("MActivePresets::MActivePresets", [&] {
        MXMLElement root;
        MXMLParser::ParseFile(root, JoinPath(MFile::GetSystemPath(MFile::UserData), productName + "presets.active"));
        // The root's prefix goes before each name: "Lead " and "Soft" give "Lead Soft".
        for (const MXMLElement* preset : PresetTree::GetPresets(root))
            entries.Add({ root.GetAttribute("NamePrefix") + preset->GetAttribute("Name"), preset->GetText() });
    });
}

// The document stands there as it is, or in hexadecimal digits like that of a compressed preset.
MXMLElement MActivePresets::GetSettings(int index) const
{
    // The index must be in range. ClampIndex gives 0 even for an empty list, so check GetCount
    // first.
    const MString& text = entries[index].settings;
    if (text.Find(u'<') != 0)
        return PresetTree::Expand(text);
    MMemoryStream bytes(text.ToUTF8Data());
    MXMLElement settings;
    MXMLParser::ParseStream(settings, bytes);
    return settings;
}
