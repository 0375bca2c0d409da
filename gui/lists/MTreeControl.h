#pragma once

#include "gui/lists/MTreeControlItem.h"
#include "gui/lists/MTreeControlT.h"

// The tree for any contents. Its description may hold one "item" element, the root, with the others nested in it.
class MTreeControl : public MTreeControlT<MTreeControlItem> {
public:
    using MTreeControlT::MTreeControlT;

    MTreeControlItem& ResetRoot(MString text = {})
    {
        return SetRoot(std::make_unique<MTreeControlItem>(std::move(text)));
    }
    void LoadFromXml(const MXMLElement& element) override;
};
