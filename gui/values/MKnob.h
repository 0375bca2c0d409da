#pragma once

#include "gui/values/MRotator.h"

// A dial with its label and its value beside it. A click on these opens text entry.
class MKnob : public MRotator {
public:
    explicit MKnob(MControl* parent, MString name = {}, MValueHandle value = {}, const MString& label = {});

    void SetLabel(MContentData newLabel);
    void SetLabel(const MString& text); // in a quieter colour than the value

    MSize GetContentSize() override;
    MStretchFlags GetStretchFlags() const override { return { .horizontal = true }; }

protected:
    bool IsTextArea(MPoint point) const override;
    void Paint(MDrawer& drawer) override;

private:
    MContentData GetShownLabel() const;

    MContentData label;
};
