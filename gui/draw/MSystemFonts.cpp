/*
 * Lists the fonts under a folder once and answers searches from that list. The constructor reads
 * name and style of each file through MFontFace and then sorts by the number of styles, an order
 * on which Find relies.
 */
#include "gui/draw/MSystemFonts.h"

#include "core/MGuard.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "gui/draw/MFontFace.h"

#include <algorithm>

MSystemFonts::MSystemFonts(const MString& folder)
{
    const auto add = [&](const MString& path) {
        const MFontFace face(path);
        if (const MString name = face.GetName(); !name.IsEmpty())
            faces.push_back({ path, name, face.GetStyle() });
    };
    // The inner guard confines a failure to its own file, so that the scan goes on with the next;
    // the outer one covers the listing of the folder.
    MGuard("MSystemFonts::MSystemFonts", [&] {
        for (const MString& file : MFile::FindFiles(folder, { .recursive = true }))
            MGuard("MSystemFonts::MSystemFonts", [&] { add(JoinPath(folder, file)); });
    });
    // Styles can be added to a face, but not taken from it.
    std::ranges::stable_sort(
        faces, {}, [](const MFontDescriptor& face) { return face.style.bold + face.style.italic; });
}

const MSystemFonts& MSystemFonts::GetInstalled()
{
    // Built once, even when several threads ask at the same time. Fonts installed later are not
    // seen while the program runs.
    static const MSystemFonts installed(MFile::GetSystemPath(MFile::Fonts));
    return installed;
}

const MFontDescriptor& MSystemFonts::Find(const MString& faceName, MFontStyle style, MFont::Match match) const
{
    const MFontDescriptor* plainest = nullptr;
    for (const MFontDescriptor& face : faces) {
        if (!face.faceName.EqualsNoCase(faceName))
            continue;
        if (face.style == style)
            return face;
        // The faces are sorted, so the first match has the fewest styles.
        if (plainest == nullptr)
            plainest = &face;
    }
    if (plainest == nullptr)
        throw MException(Format(Translate("Font {0} was not found in the system."), faceName));
    if (match == MFont::Match::ExactStyle)
        throw MException(Format(Translate("Font {0} was not found in the system with correct styles."), faceName));
    return *plainest;
}
