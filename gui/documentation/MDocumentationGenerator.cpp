#include "gui/documentation/MDocumentationGenerator.h"

#include "core/files/MStream.h"
#include "core/text/Translate.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/documentation/GenerateDocumentation.h"
#include "gui/raster/Blend.h"
#include "gui/style/MDrawerUsingStyle.h"
#include "gui/text/Markup.h"
#include "gui/window/MTopLevel.h"
#include "io/xml/MXMLElement.h"

namespace {

constexpr const char* iconTag = "<img icon";
constexpr const char* centered = " align=\"center\"";

MString FindNameIn(const MString& info)
{
    const MString opening = "<name>";
    const int start = info.FindNoCase(opening), end = info.FindNoCase("</name>");
    return start >= 0 && end > start ? info.Mid(start + opening.Length(), end - start - opening.Length()) : MString();
}

MString ReplaceIcons(MString markup, const MString& replacement)
{
    for (int start = 0; (start = markup.FindNoCase(iconTag, start)) >= 0; start += replacement.Length()) {
        const int end = markup.Find(u'>', start);
        markup = markup.Mid(0, start) + replacement + (end >= 0 ? markup.Mid(end + 1) : MString());
    }
    return markup;
}

MString MakeImageTag(const MString& address, const char* attributes = "")
{
    return "<img src=\"" + address + "\"" + attributes + " />";
}

// The picture stands where the name has an icon, or else before it.
MString MakeSmallHeading(const MString& name, const MString& image)
{
    return "\n\n<h3>" + (name.FindNoCase(iconTag) >= 0 ? ReplaceIcons(name, image) : image + "\n" + name) + "</h3>";
}

// "<img icon=load> button" reads "the button", also where the sentence has its own "the".
MString MakeProse(MString markup)
{
    markup.ReplaceAll(MString(" the <reference>") + iconTag, MString(" <reference>") + iconTag);
    markup = ReplaceIcons(markup, "the");
    markup.ReplaceAll("<name>the ", "<name>The "); // a help text opens with its name
    return MSTMLToHTML(markup);
}

MString MakeParagraph(const MString& info)
{
    return info.IsEmpty() ? info : "\n<p>\n" + MakeProse(info) + "\n</p>";
}

bool IsContainer(const MControl& control)
{
    const MControlType type = control.GetControlType();
    return type == MControlType::Window || type == MControlType::Panel || type == MControlType::Control;
}

bool IsInCaptionOf(const MControl& owner, const MControl& control)
{
    return owner.captionPanel && owner.captionPanel->Contains(&control);
}

// The names from the window down to the control.
MString GetPathName(const MControl& control)
{
    const MString above = control.IsWindow() ? MString() : GetPathName(*control.GetParent());
    const MString own = control.GetName().Mid(0, 56);
    return above.IsEmpty() || own.IsEmpty() ? above + own : above + "_" + own;
}

} // namespace

MDocumentationGenerator::MDocumentationGenerator(
    MControl& window, MStream& page, MPageImages& images, const MDocumentationSources& sources)
    : page(page)
    , images(images)
    , sources(sources)
    , screenshot(window.GetTopLevel().PaintToBitmap())
    , hasSpecification(window.GetTopLevel().GetOwner() == nullptr)
{
}

void MDocumentationGenerator::WriteControlPage(const MControl& control)
{
    if (!control.options.documented)
        return;
    MXMLElement help;
    control.WriteHelp(help);
    WriteSection(control, help.GetAttribute("info"));

    if (control.GetCaptionType() != MCaptionType::None)
        for (const MCaptionButton* button : control.GetOwnedObjects<MCaptionButton>())
            if (button->IsVisible())
                WriteCaptionButton(*button);
    if (hasSpecification)
        NoteControlType(control, help);
    for (const MControl* child : control.GetSubcontrols())
        if (child->IsVisible())
            WriteControlPage(*child);
}

MString MDocumentationGenerator::FindHeading(const MControl& control, const MString& info) const
{
    if (&control == sources.mainEditor)
        return EscapeMarkup(sources.productName);
    const MString name = FindNameIn(info);
    return name.IsEmpty() && control.GetControlType() == MControlType::Window ? EscapeMarkup(control.GetName()) : name;
}

void MDocumentationGenerator::WriteSection(const MControl& control, const MString& info)
{
    const MString name = FindHeading(control, info);
    if (info.IsEmpty() && name.IsEmpty())
        return;

    const MSize size = control.GetSize();
    if ((IsContainer(control) || control.options.documentedChild) && std::max(size.width, size.height) >= 8) {
        const MString level = control.GetControlType() == MControlType::Window ? "h1>" : "h2>";
        const MString icon = name.FindNoCase(iconTag) >= 0 ? SaveControlImage(control) : MString();
        page.WriteString("\n\n<" + level + ReplaceIcons(name, icon) + "</" + level + "\n");
        page.WriteLine(SaveControlImage(control, centered));
    } else {
        page.WriteString(MakeSmallHeading(name, SaveControlImage(control)));
    }
    page.WriteString(MakeParagraph(info));
}

void MDocumentationGenerator::WriteCaptionButton(const MCaptionButton& button)
{
    if (const MString name = FindNameIn(button.GetHelpText()); !name.IsEmpty())
        page.WriteString(MakeSmallHeading(name, RenderControlImage(button)) + MakeParagraph(button.GetHelpText()));
}

void MDocumentationGenerator::NoteControlType(const MControl& control, const MXMLElement& help)
{
    const MString kind = help.GetAttribute("controlname");
    const std::u16string key = kind.ToLower().ToU16();
    if (kind.IsEmpty() || controlTypes.contains(key))
        return;
    MString section = "<h2>" + kind + "</h2>\n\n"
        + SaveControlImage(control, centered, MPageImages::Place::ControlTypes) + "\n\n<div class=\"controltypeinfo\">"
        + help.GetAttribute("control") + "</div>\n\n<ul>";
    for (const MXMLElement& hint : help)
        if (hint.GetName().EqualsNoCase("controlitem"))
            section += "<li>" + hint.GetText() + "</li>\n";
    controlTypes.emplace(key, MakeProse(section + "</ul>"));
}

void MDocumentationGenerator::WriteControlSpecification()
{
    if (!hasSpecification)
        return;
    page.WriteLine("\n\n\n\n<br /><h1>Control specification</h1><br />\n");
    page.WriteLine(
        Translate("<p>Here we will discuss the general properties of all application controls. Most important: click "
                  "any question mark, or point at a control and press F1, to read what it does and how to use it. If "
                  "the F1 key does not work, it is possible that some other application is using it, so please try "
                  "holding Ctrl, Alt, Shift or any combination.</p>"));
    for (const auto& type : controlTypes)
        page.WriteLine(type.second + "\n\n");
}

MString MDocumentationGenerator::SaveControlImage(
    const MControl& control, const char* attributes, MPageImages::Place place)
{
    // Where a control is scrolled away or in a collapsed panel, the screenshot shows others.
    MRect area = screenshot.GetRect().Intersected(control.GetRectangleInWindow());
    for (const MControl* above = control.GetParent(); above != nullptr; above = above->GetParent())
        area = above->IsCollapsed() && !IsInCaptionOf(*above, control)
            ? MRect()
            : area.Intersected(above->GetRectangleInWindow());
    if (area.IsEmpty())
        return {};

    MBitmap picture(area.Size());
    picture.CopyRectFrom(picture.GetRect(), screenshot, area.Position());
    return MakeImageTag(images.Save(picture, GetPathName(control), place), attributes);
}

MString MDocumentationGenerator::RenderControlImage(const MCaptionButton& button)
{
    if (const MButton* shown = button.GetShownButton())
        if (const MString image = SaveControlImage(*shown); !image.IsEmpty())
            return image;

    // The screenshot doesn't show the button, so its content is drawn alone.
    const MControl& owner = button.GetOwner();
    MBitmap picture(button.GetContent().Measure(owner.CreateDrawer()), MBitmap::Kind::Surface);
    if (picture.IsEmpty())
        return {};
    picture.Fill(Inverted(owner.GetColor(MStdColor::Text)).WithAlpha(255));
    MDrawerUsingStyle drawer(picture, owner.GetStyle(), owner.GetLook(), owner.GetFont());
    button.GetContent().Paint(drawer, picture.GetRect());
    return MakeImageTag(images.Save(picture, GetPathName(owner) + "_" + button.GetName(), MPageImages::Place::Page));
}
