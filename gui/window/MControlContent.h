#pragma once

#include "gui/text/MContentData.h"
#include "gui/window/MControl.h"

// A control that shows a content: labels, buttons, check boxes and value controls are made of it.
class MControlContent : public MControl {
public:
    explicit MControlContent(MControl* parent, MString name = {}, MContentData content = {});

    // The content that is shown now; a button that is switched on may have another.
    virtual const MContentData& GetContent() const { return content; }
    void SetContentData(MContentData newContent);
    void SetContentSpacing(MSize borders);

    // For a plastic control, the width is the least that its content can be wrapped to.
    MSize GetContentSize() override;
    int ComputePlasticControlSize(MAxis given, int extent) override;
    void LoadFromXml(const MXMLElement& element) override;

    bool invertedBackground = false; // fill with the inverse of the shape colour, in place of the style's frame

protected:
    // Replaces the content without painting.
    void AssignContent(MContentData newContent);
    // Lets a subclass adjust a content that is being set.
    virtual void OnContentChanged(MContentData&) { }

    void PaintWindowBitmap(MDrawer& drawer) override;
    void Paint(MDrawer& drawer) override;

    MContentData content;
};
