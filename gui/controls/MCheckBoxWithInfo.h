#pragma once

#include "core/text/MFormat.h"
#include "gui/controls/MCheckBox.h"

// A check box with a bold title and a paragraph that explains it. Both are markup.
class MCheckBoxWithInfo : public MCheckBox {
public:
    MCheckBoxWithInfo(
        MControl* parent, MString name, const MString& title, const MString& info, MValueStorage<bool> variable = {})
        : MCheckBox(parent, std::move(name), MContentData::FromStml(Format(u"<b>{0}</b><p>{1}", title, info)), variable)
    {
        content.alignment = MAlignment::Left;
    }
};
