#pragma once

#include "gui/controls/MStatic.h"

// A label whose text wraps. With layout.plastic its height follows from its width.
class MStaticMultiLine : public MStatic {
public:
    explicit MStaticMultiLine(MControl* parent, MString name = {}, MContentData wrapped = {})
        : MStatic(parent, std::move(name), std::move(wrapped))
    {
        content.textAlignment = MTextFlags(int(content.textAlignment) & ~int(MTextFlags::SingleLine));
    }
    MStaticMultiLine(MControl* parent, MString name, const MString& text)
        : MStaticMultiLine(parent, std::move(name), MContentData::FromText(text))
    {
    }
};
