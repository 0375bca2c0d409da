#pragma once

#include "gui/lists/MListItem.h"

// A row that holds what it shows.
class MListBoxItem : public MListItem {
public:
    explicit MListBoxItem(MContentData content)
        : content(std::move(content))
    {
    }
    explicit MListBoxItem(const MXMLElement& description);

    MContentData GetContent(bool) const override { return content; }
    MString GetText() const override { return content.GetText(); }

    MContentData content;
};
