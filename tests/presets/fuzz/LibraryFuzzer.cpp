#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"
#include "presets/MBredPreset.h"
#include "presets/PresetTree.h"
#include "presets/SalvagePresets.h"

#include <cstdlib>

// Whatever a presets file, an imported folder or the exchange server may hold.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, std::size_t size)
{
    try {
        MMemoryStream stream(MData::Refer(data, static_cast<int>(size)));
        const auto document = std::make_shared<MXMLElement>();
        try {
            MXMLParser::ParseStream(*document, stream, MXMLParser::Rest::Refused);
        } catch (const MException&) {
            document->Clear();
            stream.Seek(0);
            SalvagePresets(*document, stream);
        }
        const MPresetFolder root(document);

        // Compressed, each preset is still itself: it is found again, and a merge doesn't double it.
        MXMLElement later = *document;
        PresetTree::CompressPresets(later);
        for (const MPreset& preset : root.CollectPresets())
            if (!preset.FindIn(later, MPreset::Replaced::IsAnother))
                std::abort();
        if (PresetTree::MergePresets(later, *document, 0, PresetTree::SameName::Keep) != 0)
            std::abort();
        MBredPreset::Breed(root);
    } catch (const MException&) {
    }
    return 0;
}
