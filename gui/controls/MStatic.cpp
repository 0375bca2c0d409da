#include "gui/controls/MStatic.h"

#include "gui/window/layouts/MLayoutGrid.h"

MStatic::MStatic(MControl* parent, MString name, MContentData content)
    : MControlContent(parent, std::move(name), std::move(content))
{
    options.tabStop = false;
    options.partOfParent = true;
    SetControlType(MControlType::Static);
    ApplyStyleDefaultSize();
}

MStatic::MStatic(MControl* parent, MString name, const MString& text)
    : MStatic(parent, std::move(name), MContentData::FromItemText(text))
{
}

void MStatic::SetText(const MString& text)
{
    content.SetText(text);
    Invalidate();
}

MStatic& CreateLabel(MContentData content, MControl& control)
{
    MControl& container = *control.GetParent();
    MLayout& layout
        = container.GetLayouts().empty() ? container.AddLayout<MLayoutGrid>(2) : *container.GetLayouts().back();
    MStatic& label = layout.Add<MStatic>(control.GetName() + "Label", std::move(content));
    label.layout.ratio = {};
    control.layout.ratio.x = 100;
    control.linkedControl = &label;
    layout.AddControl(control);
    return label;
}

MStatic& CreateLabel(const MString& text, MControl& control)
{
    return CreateLabel(MContentData::FromItemText(text), control);
}
