#include "gui/controls/SaveScreenshot.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "gui/draw/ImageFiles.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWaitCursor.h"
#include "io/MStdFileStream.h"

namespace {

MString FindFreePath(const MString& folder, const MString& title)
{
    for (int number = 0; number < 100; ++number)
        if (MString path = JoinPath(folder, Format(u"{0}{1:02}.png", title, number)); !MFile::Exists(path))
            return path;
    throw MException(Format(Translate("There are too many screenshots in {0}."), folder));
}

} // namespace

void SaveScreenshot(MControl& window, const MString& folder, MString productName)
{
    const MWaitCursor waiting;
    const MBitmap picture = window.GetTopLevel().PaintToBitmap();
    productName.ReplaceAll("Corvane ", "");
    MStdFileStream file(FindFreePath(folder, productName), MFileMode::Create);
    SaveToPNG(picture, file);
    file.Close();
}
