#include "presets/SalvagePresets.h"

#include "core/MException.h"
#include "io/xml/MMLParser.h"
#include "io/xml/MXMLParser.h"
#include "presets/PresetTree.h"

namespace {

class PresetSalvager final : public MMLParser {
public:
    explicit PresetSalvager(MXMLElement& root)
        : root(root)
    {
    }

    void Read(MStream& damaged)
    {
        // After an error the parser goes on at the next tag. A file that is nothing but errors isn't read to its end.
        constexpr int maximalErrors = 1000;
        MMLReader reader(damaged);
        for (int errors = 0; errors < maximalErrors; ++errors) {
            try {
                Parse(reader);
                return;
            } catch (const MException&) {
                open.clear();
            }
        }
    }

private:
    bool OnElement(MString name, MList<MAttribute>& attributes, bool closing) override
    {
        const bool isPreset = name.EqualsNoCase(PresetTree::presetTag);
        const bool isFolder = name.EqualsNoCase(PresetTree::folderTag);
        if (closing) {
            CloseElement(name, isFolder);
            return false;
        }
        // A preset contains no presets or folders, so one that is still open here has lost its end tag.
        if (isPreset || isFolder)
            open.clear();
        // Salvaged presets have to fit into a file that can be read.
        if (++count >= MXMLParser::maximalElements || depth + std::ssize(open) + 1 >= MXMLElement::maximalLevels)
            return true;

        MXMLElement* added = nullptr;
        if (isPreset) {
            preset = MXMLElement(name);
            added = open.emplace_back(&preset);
        } else if (isFolder) {
            added = folder = &folder->AddSubItem(name);
            ++depth;
        } else if (!open.empty()) {
            added = open.emplace_back(&open.back()->AddSubItem(name));
        } else if (count == 1) {
            added = &root;
        } else {
            return false;
        }
        for (MAttribute& attribute : attributes)
            added->SetAttribute(attribute.name, std::move(attribute.value));
        return false;
    }

    void CloseElement(const MString& name, bool isFolder)
    {
        if (!open.empty() && open.back()->GetName().EqualsNoCase(name)) {
            open.pop_back();
            if (open.empty())
                folder->AddSubItem({}) = preset;
            return;
        }
        open.clear();
        if (isFolder && depth > 0) {
            folder = folder->GetParent();
            --depth;
        }
    }

    bool OnText(MString text) override
    {
        text.Trim();
        if (!open.empty() && !text.IsEmpty())
            open.back()->SetText(open.back()->GetText().IsEmpty() ? text : open.back()->GetText() + " " + text);
        return false;
    }

    MXMLElement& root;
    MXMLElement* folder = &root;
    int depth = 0; // of the folder
    int count = 0; // of all elements
    MXMLElement preset; // joins the folder when its end has been read
    std::vector<MXMLElement*> open; // the preset and the elements in it that wait for their ends
};

} // namespace

void SalvagePresets(MXMLElement& root, MStream& damaged)
{
    PresetSalvager(root).Read(damaged);
}
