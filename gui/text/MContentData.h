#pragma once

#include "core/text/MString.h"
#include "gui/draw/MAlignment.h"
#include "gui/draw/MPlacement.h"
#include "gui/draw/MTextFlags.h"
#include "gui/text/MImageSource.h"
#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

#include <optional>

class MAlphaMask;
class MContentPainter;
class MSTML;
class MXMLElement;

// Where a content's image stands relative to its text.
enum class MContentArrangement { ImageRight, ImageLeft, ImageBelow, ImageAbove };

// The content of a control, a row or a tab: a text, an image or both; or styled text; or something that paints itself.
// Of these three, the last one that is set is shown.
//
// It is a value. Copies are cheap, since they share what is large, and changing one never changes another. Fonts,
// colours and metrics come from the drawer each time, so a content follows the style and its control's state.
class MContentData {
public:
    using PaintFunction = std::function<void(MDrawer& drawer, const MRect& area)>;

    static MContentData FromText(MString text, MTextFlags flags = MTextFlags::Middle);
    static MContentData FromItemText(MString text) { return FromText(std::move(text), MTextFlags::Caption); }
    // An image is an MStdIcon, an MStdBitmap or a bitmap: see MImageSource.
    static MContentData FromImage(MImageSource image, MPlacement placement = MPlacement::Center);
    static MContentData FromTextAndImage(
        MString text, MImageSource image, MContentArrangement arrangement = MContentArrangement::ImageLeft);
    static MContentData FromTextAndMask(MString text, std::shared_ptr<const MAlphaMask> mask,
        MStdColor color = MStdColor::Shape, MContentArrangement arrangement = MContentArrangement::ImageLeft);
    // Markup as MSTML.h describes it; the image is what <img number=0> shows. Broken markup raises.
    static MContentData FromStml(const MString& markup, MImageSource image = {});

    void SetText(MString newText);
    void SetDynamicText(std::function<MString()> function); // the function is called at every use
    MString GetText() const; // only for plain text
    void SetImage(MImageSource newImage);
    void SetMask(std::shared_ptr<const MAlphaMask> newMask); // an image that is painted in `maskColor`
    // These two clear the content first. SetStml turns wrapping off if `textAlignment` has SingleLine.
    void SetStml(const MString& markup);
    void SetStyledText(std::shared_ptr<MSTML> document);
    void SetPainter(std::shared_ptr<const MContentPainter> newPainter);
    void SetPaintFunction(PaintFunction function); // has no size of its own
    void Clear(); // resets everything but `alignment`

    // Reads "stml", or "text" and "icon" or "bitmap"; "font", "alignment", "borderx", "bordery" and
    // "spacebetweentextandbitmap". Missing attributes change nothing.
    void LoadFromXml(const MXMLElement& element);

    bool IsEmpty() const;
    bool IsStyled() const { return styledText != nullptr; }
    // Whether the height depends on the width.
    bool CanWrap() const;

    // The natural size, without wrapping; an empty text is one line high. All sizes here include the borders.
    MSize Measure(const MDrawer& drawer) const;
    // The size when wrapped to a width: the height, and how much of the width is used.
    MSize MeasurePlastic(const MDrawer& drawer, int width) const;
    // The least width for a height.
    int LayoutParts(const MDrawer& drawer, int height) const;
    // The least possible width and the least possible height; the content can't have both at once.
    int MeasureMinimalWidth(const MDrawer& drawer) const;
    int MeasureMinimalHeight(const MDrawer& drawer) const;

    // Paints nothing outside the area.
    void Paint(MDrawer& drawer, const MRect& area) const;

    std::optional<MStdFont> font; // otherwise the control's; for styled text the normal one
    MTextFlags textAlignment = MTextFlags::Middle;
    MStdColor colorId = MStdColor::Text; // of plain text
    std::optional<MColor> color; // takes precedence over colorId, and applies to styled text too
    std::uint8_t textAlpha = 255;

    MPlacement imageAlignment = MPlacement::Center;
    std::uint8_t imageAlpha = 255;
    MStdColor maskColor = MStdColor::Shape;
    MContentArrangement arrangement = MContentArrangement::ImageLeft;
    int imageGap = 0; // between image and text; the style's gap applies if it is larger

    std::optional<MSize> borders; // on each side; otherwise the style's
    // Where the whole content stands, at its natural size. LeftTop is special: the content fills the area, and text and
    // image follow their own alignments.
    MAlignment alignment = MAlignment::LeftTop;

private:
    friend class MPlainContent;

    // Calls the body with whatever does the work for this kind of content.
    template <typename Body>
    auto WithPainter(Body&& body) const;
    MSize GetBorders(const MDrawer& drawer) const;
    MRect Align(const MDrawer& drawer, const MRect& area) const;

    std::optional<MString> text;
    std::function<MString()> dynamicText;
    MImageSource image;
    std::shared_ptr<const MAlphaMask> mask;
    std::shared_ptr<MSTML> styledText;
    std::shared_ptr<const MContentPainter> painter;
    PaintFunction paintFunction;
};
