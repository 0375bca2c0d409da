#include "adapter/MSnapshots.h"

void MSnapshots::Store(const MXMLDocument& document)
{
    document.Store("PresetIndex", current, current);
    current = std::clamp<int>(current, 0, count - 1);
    for (int i = 0; i < count; ++i) {
        if (i == current)
            continue;
        const MString name = "Preset" + MString::FromInt64(i);
        if (document.IsSaving()) {
            MXMLElement& child = document.GetElement().GetOrAddSubItem(name);
            child = *items[i];
            child.SetName(name);
        } else if (const MXMLElement* child = document.GetElement().FindSubItem(name)) {
            items[i] = std::make_shared<MXMLElement>(*child);
            beforeMorph[i].reset();
        }
    }
}
