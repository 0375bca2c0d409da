#include "gui/dialogs/files/FileNames.h"

#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/text/MStringList.h"
#include "core/text/Translate.h"
#include "gui/dialogs/AskText.h"
#include "platform/os/MFileSystem.h"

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

MString MakeFileName(MString text)
{
    char16_t* characters = text.MakeWritable();
    for (int i = 0; i < text.Length(); ++i)
        if (characters[i] < u' ' || std::u16string_view(u"/\\:*?\"<>|").find(characters[i]) != std::u16string::npos)
            characters[i] = u'_';
    return text;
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

MString ResolveTypedPath(MString typed, const MString& base)
{
    typed.ReplaceChar(u'"', "");
    typed.ReplaceChar(u'\\', "/");
    typed.Trim();
    if (typed.IsEmpty())
        return base;
    const MString path = MFileSystem::IsAbsolute(typed.ToU16()) || base.IsEmpty() ? typed : base + "/" + typed;

    const MString root = GetVolumeRoot(path);
    MStringList typedNames, names;
    path.Mid(root.Length()).Split(u'/', typedNames);
    for (const MString& name : typedNames) {
        if (name == ".." && !names.IsEmpty())
            names.Delete(names.Count() - 1);
        else if (name != ".." && name != "." && !name.IsEmpty())
            names.Add(name);
    }
    return JoinPath(root, names.Join("/"));
}

std::optional<MString> GetPathBelow(const MString& path, const MString& folder)
{
    if (folder.IsEmpty())
        return path;
    const MString start = folder == "/" ? folder : folder + "/";
    if (!(path + "/").Mid(0, start.Length()).EqualsNoCase(start))
        return {};
    return path.Mid(start.Length());
}

MString GetVolumeRoot(const MString& path)
{
    if (path.Mid(1, 1) == ":")
        return path.Mid(0, 2);
    if (path.Mid(0, 2) != "//")
        return path.Mid(0, 1) == "/" ? "/" : "";
    const int afterServer = path.Find(u'/', 2);
    const int afterShare = afterServer < 0 ? -1 : path.Find(u'/', afterServer + 1);
    return afterShare < 0 ? path : path.Mid(0, afterShare);
}
