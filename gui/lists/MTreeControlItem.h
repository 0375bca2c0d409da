#pragma once

#include "gui/lists/MTreeItem.h"

// A node that holds what it shows.
class MTreeControlItem : public MTreeItem {
public:
    explicit MTreeControlItem(MString text = {})
        : content(MContentData::FromItemText(std::move(text)))
    {
    }

    MTreeControlItem& AddItem(MString text = {})
    {
        return AddChild(std::make_unique<MTreeControlItem>(std::move(text)));
    }
    // Loads this item and the nested "item" elements. Returns the last item that is marked as selected, or null.
    MTreeControlItem* LoadFromXml(const MXMLElement& element);

    MContentData GetContent(bool) const override { return content; }
    MString GetText() const override { return content.GetText(); }

    MContentData content;
};
