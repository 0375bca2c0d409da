#include "gui/dialogs/files/FileNames.h"

#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "gui/dialogs/AskText.h"

namespace {

// Files of these names, whatever their extension, are devices: what is saved there is gone.
bool IsDeviceName(const MString& name)
{
    const int dot = name.Find(u'.');
    const std::u16string title = (dot < 0 ? name : name.Mid(0, dot)).ToUpper().ToU16();
    const bool isPort = title.size() == 4 && (title.starts_with(u"COM") || title.starts_with(u"LPT"))
        && title[3] >= u'1' && title[3] <= u'9';
    return isPort || title == u"CON" || title == u"PRN" || title == u"AUX" || title == u"NUL";
}

} // namespace

void CheckFileName(const MString& name)
{
    // Windows drops dots at the end, which also rules out "." and "..".
    if (name.IsEmpty() || name[name.Length() - 1] == u'.' || MakeFileName(name) != name || IsDeviceName(name))
        throw MException(Format(Translate("\"{0}\" is not a valid name."), name));
}

std::optional<MString> AskFileName(const MString& prompt, const MString& proposal, MControl& parent)
{
    const MControlRef alive = &parent;
    MString name = AskText(prompt, proposal, &parent).value_or(MString());
    name.Trim();
    if (!alive || name.IsEmpty())
        return {};
    CheckFileName(name);
    return name;
}
