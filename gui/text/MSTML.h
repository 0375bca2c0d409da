#pragma once

#include "gui/text/MImageSource.h"
#include "gui/text/MSTMLContainer.h"

#include <map>

// A styled text: what labels, menu rows, messages and help pages are written in. Names from outside go through
// EscapeMarkup first. Tags need not be closed, unknown ones are ignored, and only "&#10;" breaks a line.
//
//   fonts        <normal> <b> <i> <s> <l1> <l2> <l3> <l4>
//   colours      <cd> <clight> <cdark> <cred> <cgreen> <cblue>, <alpha value=128>, <ci> for inverse
//   paragraphs   <p singleline=1 FILL>; <left> <center> <right> <justify> start one and hold for those that follow
//   tables       <tr height= padding= cellspaces= border= borderalpha=HEX>
//                <td width= autosize=1 valign= padding= border= borderalpha= FILL>, <li size=1|2|3>
//   in a line    <img icon= | bitmap= | number= | id= BOX>
//   on their own <hline size= color=NAME alpha= hspace= vspace= BOX>, <rectangle color= bordercolor= BOX>,
//                <indicator value= min= max= middle= color= bordercolor= BOX>
//   own tags     <tagset name=name><b><cred></tagset>, then <name>...</name>
//
// FILL is invert=1, fillalpha=HEX or fill=RRGGBB[AA]; BOX is width=, height= (see MSTMLSize), align= and valign=.
//
// Every call lays the text out anew, so it follows the style; the drawer is asked for fonts, colours and metrics.
class MSTML {
public:
    MSTML() = default;
    explicit MSTML(const MString& markup) { SetText(markup); }
    MSTML Clone() const; // with its pictures

    enum class Lines { Wrapped, Single }; // for paragraphs without a singleline attribute
    // Replaces the text. Broken markup raises, and keeps what was parsed before the fault.
    void SetText(const MString& markup, Lines lines = Lines::Wrapped);

    // Registers the picture that <img number=KEY> shows. A key keeps its first picture.
    void AddImage(std::uint32_t key, MImageSource image);
    const MImageSource* FindImage(std::uint32_t key) const;

    bool CanWrap() const { return items.CanWrap(); }
    // The width of the widest line and the total height, when wrapped to `width`.
    MSize MeasureText(const MDrawer& drawer, int width, MStdFont font = MStdFont::Normal);
    int GetMinimalWidth(const MDrawer& drawer, MStdFont font = MStdFont::Normal);
    // The least width at which the text fits into `height`; its unwrapped width when no width is enough.
    int GetWidthForHeight(const MDrawer& drawer, int height, MStdFont font = MStdFont::Normal);

    // The look of text that names no font or colour of its own.
    struct Look {
        MStdFont font = MStdFont::Normal;
        MColor color = {}; // transparent stands for the style's text colour
        bool inverted = false;
    };
    void PaintText(MDrawer& drawer, const MRect& area, const Look& look);

private:
    MSTMLPaintContext BeginPass(const MDrawer& drawer, MStdFont font, MColor color = {});

    MString source; // the markup that the items were made from
    Lines sourceLines = Lines::Wrapped;
    MSTMLContainer items;
    std::map<std::uint32_t, MImageSource> images;
    std::uint64_t passes = 0;
};
