#pragma once

#include "gui/text/MContentData.h"
#include "gui/window/MControl.h"

// A control that shows a content: labels, buttons, check boxes and value controls are made of it.
class MControlContent : public MControl {
public:
    explicit MControlContent(MControl* parent, MString name = {}, MContentData content = {});

    // What it shows now, which for a switched button is another one.
    virtual const MContentData& GetContent() const { return content; }
    void SetContentData(MContentData newContent);
    void SetContentSpacing(MSize borders);

    // The width of a plastic one is the least that its content can be wrapped to.
    MSize GetContentSize() override;
    int ComputePlasticControlSize(MAxis given, int extent) override;
    void LoadFromXml(const MXMLElement& element) override;

    bool invertedBackground = false; // the opposite of the shape colour, in place of the style's frame

protected:
    // Replaces the content without painting.
    void AssignContent(MContentData newContent);
    // May adjust a content that is being set.
    virtual void OnContentChanged(MContentData&) { }

    void PaintWindowBitmap(MDrawer& drawer) override;
    void Paint(MDrawer& drawer) override;

    MContentData content;
};
