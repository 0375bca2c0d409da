#include "gui/documentation/MPageImages.h"

#include "core/MGuard.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "gui/draw/ImageFiles.h"
#include "io/MStdFileStream.h"

namespace {

constexpr const char* listEntry = "<!-- generated image: ";
constexpr int longestPath = 250; // without number and extension; some browsers stop at 260
constexpr std::int64_t largestPage = 1 << 24; // a larger file is none of ours

MString GetImageFolder(MPageImages::Place place)
{
    return place == MPageImages::Place::Page ? "images/" : "images/controls/";
}

std::u16string GetAddressKey(const MString& address)
{
    return address.ToLower().ToU16();
}

// Reduces a title to characters that need no escaping in a path, an address or a comment.
MString MakePlainName(const MString& title)
{
    MString plain;
    for (const char16_t each : title.ToU16())
        if (each == '_' || (each >= '0' && each <= '9') || (each >= 'a' && each <= 'z') || (each >= 'A' && each <= 'Z'))
            plain += each;
    return plain;
}

// Anybody may have written the former page, so its list mustn't lead to other files.
bool IsImageAddress(const MString& address)
{
    const MString name = MakePlainName(MFilePath::GetFileTitle(address)) + ".png";
    return address == GetImageFolder(MPageImages::Place::Page) + name
        || address == GetImageFolder(MPageImages::Place::ControlTypes) + name;
}

} // namespace

MPageImages::MPageImages(const MString& pagePath)
    : pageFolder(ExtractFilePath(pagePath))
{
    if (!MFile::Exists(pagePath))
        return;
    MStdFileStream file(pagePath, MFileMode::Read);
    const MString page = file.GetSize() <= largestPage ? file.ReadAllText() : MString();
    for (int start = 0; (start = page.FindNoCase(listEntry, start)) >= 0;) {
        start += MString(listEntry).Length();
        const MString address = page.Mid(start, std::max(page.Find(u' ', start) - start, 0));
        if (IsImageAddress(address))
            former.emplace(GetAddressKey(address), address);
    }
}

MPageImages::~MPageImages()
{
    const Addresses& listed = isCommitted ? saved : former;
    for (const auto& image : isCommitted ? former : saved)
        if (!listed.contains(image.first))
            MGuard("MPageImages", [&] { MFile::Delete(JoinPath(pageFolder, image.second)); });
}

MString MPageImages::Save(const MBitmap& picture, const MString& title, Place place)
{
    const MString folder = GetImageFolder(place);
    const int room = std::max(longestPath - pageFolder.Length() - folder.Length(), 8);
    MString name = MakePlainName(title).Mid(0, room);
    if (name.Length() <= 4)
        name += "_image"; // Windows keeps short names like "Aux" for its devices

    const MString address = FindFreeAddress(folder + name);
    const MString path = JoinPath(pageFolder, address);
    MFile::CreatePath(ExtractFilePath(path));
    MStdFileStream file(path, MFileMode::Create);
    SaveToPNG(picture, file);
    file.Close();
    saved.emplace(GetAddressKey(address), address);
    return address;
}

MString MPageImages::FindFreeAddress(const MString& stem) const
{
    for (int number = -1;; ++number) {
        const MString address = stem + (number < 0 ? MString() : MString::FromInt64(number)) + ".png";
        const std::u16string key = GetAddressKey(address);
        if (!saved.contains(key) && (former.contains(key) || !MFile::Exists(JoinPath(pageFolder, address))))
            return address;
    }
}

MString MPageImages::GetList() const
{
    MString list;
    for (const auto& image : saved)
        list += listEntry + image.second + " -->\n";
    return list;
}
