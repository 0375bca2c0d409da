#include "core/files/MFilePath.h"

#include "core/files/MFile.h"
#include "core/text/MStringList.h"
#include "platform/os/MFileSystem.h"

namespace {

int FindSeparator(const MString& path)
{
    const int backslash = path.ReverseFind(u'\\');
    return backslash >= 0 ? backslash : path.ReverseFind(u'/');
}

bool EndsWith(const MString& text, const MString& end)
{
    return text.Length() >= end.Length() && text.Mid(text.Length() - end.Length()) == end;
}

} // namespace

MString MFilePath::MakeAbsolute(const MString& path)
{
    if (path.IsEmpty())
        return path;
    MString result = path;
    if (!MFileSystem::IsAbsolute(path.ToU16()))
        result = MFile::GetCurrentDirectory() + "/" + path;
    result.ReplaceChar(u'\\', "/");
    if (result.Length() > 1 && EndsWith(result, "/"))
        result.Delete(result.Length() - 1, 1);
    return result;
}

MString MFilePath::GetFileName(const MString& path)
{
    return path.Mid(FindSeparator(path) + 1);
}

MString MFilePath::GetExtension(const MString& path)
{
    const MString name = GetFileName(path);
    const int dot = name.ReverseFind(u'.');
    return dot < 0 ? MString() : name.Mid(dot + 1);
}

MString MFilePath::GetFileTitle(const MString& path)
{
    const MString name = GetFileName(path);
    const int dot = name.ReverseFind(u'.');
    return dot < 0 ? name : name.Mid(0, dot);
}

MString MFilePath::StripExtension(const MString& path)
{
    const MString extension = GetExtension(path);
    return extension.IsEmpty() ? path : path.Mid(0, path.Length() - extension.Length() - 1);
}

MString MFilePath::SetExtension(const MString& path, const MString& extension)
{
    const int dot = path.ReverseFind(u'.');
    return (dot > FindSeparator(path) ? path.Mid(0, dot) : path) + "." + extension;
}

MString JoinPath(const MString& base, const MString& relative)
{
    if (base.IsEmpty() || relative.IsEmpty())
        return base + relative;
    MString folder = EndsWith(base, "/") ? base : base + "/";
    MString rest = relative[0] == u'/' ? relative.Mid(1) : relative;
    while (folder.Length() > 1 && (rest == ".." || rest.Mid(0, 3) == "../")) {
        // A base that goes up itself can't be shortened.
        if (folder == "../" || EndsWith(folder, "/../"))
            break;
        rest = rest.Mid(3);
        folder = folder.Mid(0, folder.ReverseFind(u'/', folder.Length() - 2) + 1);
    }
    return folder + rest;
}

MString ExtractFilePath(const MString& path)
{
    return path.Mid(0, FindSeparator(path));
}

MString MakeRelativePath(const MString& path, const MString& base)
{
    if (path.EqualsNoCase(base))
        return {};
    MStringList names;
    MStringList baseNames;
    path.Split(u'/', names);
    base.Split(u'/', baseNames);
    int common = 0;
    while (common < std::min(names.Count(), baseNames.Count()) && names[common].EqualsNoCase(baseNames[common]))
        ++common;
    if (common == 0)
        return path;

    MString result;
    for (int i = common; i < baseNames.Count(); ++i)
        result = JoinPath(result, "..");
    for (int i = common; i < names.Count(); ++i)
        result = JoinPath(result, names[i]);
    return result;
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

MString MakeFileName(MString text)
{
    char16_t* characters = text.MakeWritable();
    for (int i = 0; i < text.Length(); ++i)
        if (characters[i] < u' ' || std::u16string_view(u"/\\:*?\"<>|").find(characters[i]) != std::u16string::npos)
            characters[i] = u'_';
    return text;
}
