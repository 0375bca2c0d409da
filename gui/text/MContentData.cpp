#include "gui/text/MContentData.h"

#include "gui/draw/MClipScope.h"
#include "gui/text/MPlainContent.h"
#include "gui/text/MSTML.h"
#include "gui/text/MStyledContent.h"
#include "io/xml/MXMLElement.h"

MContentData MContentData::FromText(MString text, MTextFlags flags)
{
    MContentData content;
    content.SetText(std::move(text));
    content.textAlignment = flags;
    return content;
}

MContentData MContentData::FromImage(MImageSource image, MPlacement placement)
{
    MContentData content;
    content.SetImage(std::move(image));
    content.imageAlignment = placement;
    return content;
}

MContentData MContentData::FromTextAndImage(MString text, MImageSource image, MContentArrangement arrangement)
{
    MContentData content = FromText(std::move(text));
    content.SetImage(std::move(image));
    content.arrangement = arrangement;
    return content;
}

MContentData MContentData::FromTextAndMask(
    MString text, std::shared_ptr<const MAlphaMask> mask, MStdColor color, MContentArrangement arrangement)
{
    MContentData content = FromText(std::move(text));
    content.SetMask(std::move(mask));
    content.maskColor = color;
    content.arrangement = arrangement;
    return content;
}

MContentData MContentData::FromStml(const MString& markup, MImageSource image)
{
    MContentData content;
    content.SetStml(markup);
    if (image.IsSet())
        content.styledText->AddImage(0, std::move(image));
    return content;
}

void MContentData::SetText(MString newText)
{
    text = std::move(newText);
    dynamicText = nullptr;
}

void MContentData::SetDynamicText(std::function<MString()> function)
{
    text = MString();
    dynamicText = std::move(function);
}

MString MContentData::GetText() const
{
    return dynamicText ? dynamicText() : text.value_or(MString());
}

void MContentData::SetImage(MImageSource newImage)
{
    image = std::move(newImage);
    mask = nullptr;
}

void MContentData::SetMask(std::shared_ptr<const MAlphaMask> newMask)
{
    image = {};
    mask = std::move(newMask);
}

void MContentData::SetStml(const MString& markup)
{
    const bool singleLine = HasFlag(textAlignment, MTextFlags::SingleLine);
    auto document = std::make_shared<MSTML>();
    document->SetText(markup, singleLine ? MSTML::Lines::Single : MSTML::Lines::Wrapped);
    SetStyledText(std::move(document));
}

void MContentData::SetStyledText(std::shared_ptr<MSTML> document)
{
    Clear();
    styledText = std::move(document);
}

void MContentData::SetPainter(std::shared_ptr<const MContentPainter> newPainter)
{
    painter = std::move(newPainter);
    paintFunction = nullptr;
}

void MContentData::SetPaintFunction(PaintFunction function)
{
    paintFunction = std::move(function);
}

void MContentData::Clear()
{
    MContentData cleared;
    cleared.alignment = alignment;
    *this = std::move(cleared);
}

void MContentData::LoadFromXml(const MXMLElement& element)
{
    if (const MString* markup = element.FindAttribute("stml")) {
        SetStml(*markup);
    } else {
        if (const MString* value = element.FindAttribute("text"))
            SetText(*value);
        if (const MString* icon = element.FindAttribute("icon"))
            SetImage(ParseEnumName<MStdIcon>(*icon));
        else if (const MString* bitmap = element.FindAttribute("bitmap"))
            SetImage(ParseEnumName<MStdBitmap>(*bitmap));
    }
    if (const MString* name = element.FindAttribute("font"))
        font = ParseEnumName<MStdFont>(*name);
    if (const MString* name = element.FindAttribute("alignment"))
        alignment = ParseEnumName<MAlignment>(*name);

    const auto readPixels = [&](const char* name, int& field) {
        if (const MString* value = element.FindAttribute(name))
            field = static_cast<std::int16_t>(value->ToInteger());
    };
    // A description can change borders that the control has set, but not take the place of the style's.
    if (borders) {
        readPixels("borderx", borders->width);
        readPixels("bordery", borders->height);
    }
    readPixels("spacebetweentextandbitmap", imageGap);
}

template <typename Body>
auto MContentData::WithPainter(Body&& body) const
{
    if (painter)
        return body(*painter);
    if (styledText)
        return body(MStyledContent(*styledText, *this));
    return body(MPlainContent(*this));
}

bool MContentData::IsEmpty() const
{
    return !paintFunction && !painter && !styledText && !image.IsSet() && !mask && GetText().IsEmpty();
}

bool MContentData::CanWrap() const
{
    return !paintFunction && WithPainter([](const MContentPainter& inner) { return inner.CanWrap(); });
}

MSize MContentData::GetBorders(const MDrawer& drawer) const
{
    if (borders)
        return *borders;
    return { drawer.GetMetric(MLayoutSpace::ContentBorderX), drawer.GetMetric(MLayoutSpace::ContentBorderY) };
}

MSize MContentData::Measure(const MDrawer& drawer) const
{
    const MSize border = GetBorders(drawer);
    const MSize size
        = paintFunction ? MSize{} : WithPainter([&](const MContentPainter& inner) { return inner.Measure(drawer); });
    return { size.width > 0 ? size.width + 2 * border.width : 0, size.height + 2 * border.height };
}

MSize MContentData::MeasurePlastic(const MDrawer& drawer, int width) const
{
    if (paintFunction)
        return {};
    const MSize border = GetBorders(drawer);
    const int room = std::min(width, unlimitedExtent) - 2 * border.width;
    return border + border
        + WithPainter([&](const MContentPainter& inner) { return inner.MeasureForWidth(drawer, room); });
}

int MContentData::LayoutParts(const MDrawer& drawer, int height) const
{
    if (paintFunction)
        return 0;
    const MSize border = GetBorders(drawer);
    const int room = std::min(height, unlimitedExtent) - 2 * border.height;
    return 2 * border.width
        + WithPainter([&](const MContentPainter& inner) { return inner.GetWidthForHeight(drawer, room); });
}

int MContentData::MeasureMinimalWidth(const MDrawer& drawer) const
{
    if (paintFunction)
        return 0;
    return 2 * GetBorders(drawer).width
        + WithPainter([&](const MContentPainter& inner) { return inner.GetMinimalWidth(drawer); });
}

int MContentData::MeasureMinimalHeight(const MDrawer& drawer) const
{
    return MeasurePlastic(drawer, unlimitedExtent).height;
}

MRect MContentData::Align(const MDrawer& drawer, const MRect& area) const
{
    if (alignment == MAlignment::LeftTop || paintFunction)
        return area;
    const auto has = [&](MAlignment side) { return (int(alignment) & int(side)) != 0; };
    const int height = MeasurePlastic(drawer, area.width).height;
    const int width = has(MAlignment::Left) ? area.width : LayoutParts(drawer, height); // which takes many layouts
    const MSize spare = area.Size() - MSize{ width, height }.AtMost(area.Size());

    // At the left and at the top the content keeps all the room.
    MRect box = area;
    if (!has(MAlignment::Left)) {
        box.left += has(MAlignment::Right) ? spare.width : spare.width / 2;
        box.width -= spare.width;
    }
    if (!has(MAlignment::Top)) {
        box.top += has(MAlignment::Bottom) ? spare.height : spare.height / 2;
        box.height -= spare.height;
    }
    return box;
}

void MContentData::Paint(MDrawer& drawer, const MRect& area) const
{
    const MClipScope clip(drawer, area);
    if (clip.IsEmpty())
        return;
    const MSize border = GetBorders(drawer);
    const MRect box = Align(drawer, area).Shrunk(border.width, border.height);
    if (paintFunction)
        paintFunction(drawer, box);
    else
        WithPainter([&](const MContentPainter& inner) { inner.Paint(drawer, box); });
}
