#include "gui/style/definition/ReadFont.h"

#include "core/MException.h"
#include "gui/style/definition/Attributes.h"
#include "gui/style/definition/MStyleSource.h"

namespace {

constexpr double largestSize = 1000; // every glyph that is drawn stays in memory

MFontStyle ReadStyle(const MXMLElement& element)
{
    return { .bold = ReadFlag(element, "bold"), .italic = ReadFlag(element, "italic") };
}

// Returns the element of the face that was loaded.
const MXMLElement* LoadInstalledFace(MFont& font, const MXMLElement& element)
{
    for (const MXMLElement& face : element) {
        if (!face.GetName().EqualsNoCase("face") || face.GetAttribute("name").IsEmpty())
            continue;
        try {
            font.CreateByName(face.GetAttribute("name"), ReadStyle(face));
            return &face;
        } catch (const MException&) {
            // This face isn't installed; try the next.
        }
    }
    return nullptr;
}

void SetLargestAcceptedSize(MFont& font, double height, double width)
{
    if (height < 1 && width < 1)
        return;
    do {
        try {
            return font.SetSize(height, width);
        } catch (const MException&) {
            height *= 0.9;
        }
    } while (height >= 1);
}

} // namespace

MFont ReadFont(const MStyleSource& source, MStdFont id)
{
    const MXMLElement& fonts = source.GetRoot().GetRequiredSubItem("fonts");
    const bool enlarged = id == MStdFont::Large4 && !fonts.FindSubItem(GetEnumName(id));
    const MXMLElement& element = fonts.GetRequiredSubItem(GetEnumName(enlarged ? MStdFont::Large3 : id));
    const double factor = enlarged ? 3 : 1;
    double height = ReadNumber(element, "height", 12);
    double width = ReadNumber(element, "width");

    MFont font;
    if (const MXMLElement* face = LoadInstalledFace(font, element)) {
        height = ReadNumber(*face, "height", height);
        width = ReadNumber(*face, "width", width);
    } else {
        font.LoadFromMemory(source.GetResources().Get(element.GetRequiredAttribute("id")));
        font.ApplyStyles(ReadStyle(element));
    }
    SetLargestAcceptedSize(font, std::min(height * factor * source.GetScale().y, largestSize),
        std::min(width * factor * source.GetScale().x, largestSize));
    font.SetSpacing(ReadInteger(element, "spacebetweenchars"));
    return font;
}
