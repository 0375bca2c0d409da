#pragma once

#include "gui/text/MContentData.h"
#include "gui/text/MContentPainter.h"

class MFont;

// Measures and paints a content's text and image. It lives for one call.
class MPlainContent : public MContentPainter {
public:
    explicit MPlainContent(const MContentData& content);

    void Paint(MDrawer& drawer, const MRect& area) const override;
    MSize Measure(const MDrawer& drawer) const override;
    bool CanWrap() const override;
    MSize MeasureForWidth(const MDrawer& drawer, int width) const override;
    int GetWidthForHeight(const MDrawer& drawer, int height) const override;
    int GetMinimalWidth(const MDrawer& drawer) const override;

private:
    bool HasImage() const { return content.mask || content.image.IsSet(); }
    bool IsStacked() const;
    const MFont& GetFont(const MDrawer& drawer) const;
    MSize GetImageSize(const MDrawer& drawer) const;
    // The room that the image and its gap take from the text: a width when beside it, a height when above or below.
    MSize GetImageStrip(const MDrawer& drawer) const;
    MSize AddImage(const MDrawer& drawer, MSize textSize) const;
    void DrawCaption(MDrawer& drawer, const MRect& area) const;
    void DrawImage(MDrawer& drawer, const MRect& area) const;

    const MContentData& content;
    MString text;
};
