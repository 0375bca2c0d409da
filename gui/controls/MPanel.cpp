#include "gui/controls/MPanel.h"

MPanel::MPanel(MControl* parent, MString name, Frame frame)
    : MControl(parent, std::move(name))
{
    options.tabStop = false;
    options.partOfParent = true;
    SetControlType(frame == Frame::Shown ? MControlType::Panel : MControlType::Empty);
    ApplyStyleDefaultSize();
}

MPanel::MPanel(MControl* parent, MString name, const MString& caption)
    : MPanel(parent, std::move(name), Frame::Shown)
{
    SetCaption(caption);
}
