/*
 * Reads a preset library on the first GetPresets and keeps it until SetPath drops it. The pointers
 * that GetPresets returns lead into the kept document, so SetPath makes them invalid.
 */
#include "plugin/MPresetDocument.h"

#include "core/MGuard.h"
#include "core/files/MFile.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"
#include "plugin/MModule.h"

void MPresetDocument::SetPath(MString newPath)
{
    path = std::move(newPath);
    document.reset();
}

std::vector<const MXMLElement*> MPresetDocument::GetPresets()
{
    if (!document)
        document = Read();
    std::vector<const MXMLElement*> presets;
    for (const MXMLElement& element : *document)
        if (element.GetName().EqualsNoCase("preset"))
            presets.push_back(&element);
    return presets;
}

MXMLElement MPresetDocument::Read() const
{
    MXMLElement root;
    if (!path.IsEmpty() && MFile::Exists(path)) {
        MXMLParser::ParseFile(root, path);
        return root;
    }
    // Only the resource is guarded. A damaged file raises before `document` is set, so the next
    // GetPresets reads it again.
    return MGuard("MPresetDocument::Read", MXMLElement(), [&] {
        MMemoryStream builtIn(MModule::Get().FindResource("mpresets"));
        MXMLParser::ParseStream(root, builtIn);
        return root;
    });
}
