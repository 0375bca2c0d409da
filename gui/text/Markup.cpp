/*
 * Escapes plain text for use in markup, and rewrites markup tags as HTML by plain text
 * replacement.
 */
#include "gui/text/Markup.h"

#include "core/text/MFormat.h"
#include "io/xml/XmlEntities.h"

MString EscapeMarkup(const MString& text)
{
    MString markup;
    // Going over the source just once keeps the ampersands of the new references from being
    // escaped again.
    for (int i = 0; i < text.Length(); ++i) {
        if (HasXmlReference(text[i]))
            markup.Append(GetXmlReference(text[i]));
        else
            markup += text[i];
    }
    return markup;
}

MString MSTMLToHTML(MString markup)
{
    const auto replace = [&](const char* tag, const MString& opening, const MString& closing) {
        markup.ReplaceAll(Format("<{0}>", tag), opening);
        markup.ReplaceAll(Format("</{0}>", tag), closing);
    };
    for (const char* tag : { "name", "shortcut", "shortcutnop", "control", "value", "range", "reference", "symbol",
             "example", "cred", "cblue", "cgreen" })
        replace(tag, Format("<span class=\"{0}\">", tag), "</span>");
    // A paragraph's opening tag becomes a line break, and its closing tag vanishes.
    replace("p", "<br />", "");
    replace("l1", "<h2>", "</h2>");
    replace("l2", "<h1>", "</h1>");
    replace("l3", "<h1>", "</h1>");
    return markup;
}
