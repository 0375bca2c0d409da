/*
 * Stores an edit's text, restores it, and sets the edit up from an XML description. Stored state
 * covers the text alone, while a description can also give options, cursor and selection. In both
 * cases a missing attribute leaves the current value, which is passed as the default.
 */
#include "gui/edits/MEdit.h"

#include "gui/controls/WriteControlHelp.h"
#include "gui/window/MDescriptionReader.h"

namespace {

// An unknown name accepts everything. The result refers to a shared filter, so the options can
// keep its address.
const MCharFilter& FindFilter(const MString& name)
{
    if (name.EqualsNoCase("int"))
        return MCharFilter::IntegerFilter;
    return name.EqualsNoCase("float") ? MCharFilter::FloatFilter : MCharFilter::AllFilter;
}

MEditOptions ReadOptions(const MDescriptionReader& reader, MEditOptions options)
{
    reader.Read("wraplines", options.wrapLines);
    reader.Read("readonly", options.readOnly);
    reader.Read("multiline", options.multiLine);
    reader.Read("centertext", options.centerText);
    reader.Read("maxlength", options.maxLength);
    // Only the first character of the attribute is used, and an empty one leaves the mask as it
    // was.
    if (MString mask; reader.Read("showchar", mask) && !mask.IsEmpty())
        options.maskChar = mask[0];
    if (MString name; reader.Read("filter", name))
        options.filter = &FindFilter(name);
    return options;
}

} // namespace

bool MEdit::SaveState(MXMLElement& element) const
{
    const bool written = MControl::SaveState(element);
    // A masked text is a secret and stays out of the stored state. The result then tells only
    // whether MControl wrote something.
    if (editOptions.maskChar != 0)
        return written;
    element.SetAttribute("text", GetText());
    return true;
}

void MEdit::LoadState(const MXMLElement& element)
{
    MControl::LoadState(element);
    SetText(MDescriptionReader(element).Get("text", GetText()));
    // SetText doesn't notify, so the owner learns of the restored text from this.
    SendNotify();
}

void MEdit::LoadFromXml(const MXMLElement& element)
{
    MControl::LoadFromXml(element);
    const MDescriptionReader reader(element);
    // The order matters. A new maximum length cuts the old text but not the one set next, and the
    // cursor and the selection are clamped to the text that is there when they are set.
    SetEditOptions(ReadOptions(reader, editOptions));
    SetText(reader.Get("text", GetText()));
    SetCursorPos(reader.Get("cursorpos", GetCursorPos()));
    SetSelection(reader.Get("selectionstart", buffer.GetAnchor()),
        reader.Get("selectionend", buffer.HasSelection() ? buffer.GetSelectionEnd() : -1));
}

void MEdit::WriteHelp(MXMLElement& help) const
{
    MControl::WriteHelp(help);
    WriteControlHelp(help, "Edit",
        "Edit control provides standard way to specify any kind of text string. It can have limited length or limited "
        "set of allowed characters. ",
        { "<control>Shift+arrows/home/end</control> modifies selection.",
            "<control>Ctrl+C</control> copies selected text to clipboard.",
            "<control>Ctrl+V</control> pastes text from clipboard replacing selected text or inserting it into current "
            "cursor position.",
            "<control>Ctrl+A</control> selects the whole text.",
            "<control>Ctrl+Tab</control> inserts a tabulator character. This combination is provided because tab key "
            "alone moves keyboard focus to the next control." });
}
