#pragma once

#include "gui/lists/MListBoxT.h"

// A row of plain text.
class MStringListBoxItem : public MListItem {
public:
    explicit MStringListBoxItem(MString text)
        : text(std::move(text))
    {
    }

    MContentData GetContent(bool) const override { return MContentData::FromItemText(text); }
    MString GetText() const override { return text; }

    MString text;
};

using MStringListBox = MListBoxT<MStringListBoxItem>;
