#pragma once

#include "gui/lists/MListBoxItem.h"
#include "gui/lists/MListBoxT.h"

// The list box for any contents. Its description may hold "item" elements.
class MListBox : public MListBoxT<MListBoxItem> {
public:
    using MListBoxT::MListBoxT;

    void LoadFromXml(const MXMLElement& element) override;
};
