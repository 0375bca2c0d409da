/*
 * Draws the gallery window at three moments and two scales on a desktop in memory. Each picture
 * starts with a new desktop and a new gallery, so what one does to the controls can't show in
 * another.
 */
#include "gui/controls/MCaptionPanel.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/gallery/Families.h"
#include "tools/gallery/MGalleryWindow.h"
#include "tools/pictures/LoadScaledStyle.h"
#include "tools/pictures/MPicture.h"

// The gallery as it opens, after somebody has used all that is in it, and with its menus open.
namespace {

enum class Moment { Opened, Used, InMenus };

MBitmap Draw(double scale, Moment moment)
{
    MMemoryDesktop desktop(LoadScaledStyle(scale));
    // Larger than a usual screen, which leaves room for the window at scale 2.
    desktop.GetSystem().workAreas = { { 0, 0, 3840, 2160 } };
    MCaptionPanel::Install(desktop.GetWindows());
    MGalleryWindow gallery;
    desktop.Open(gallery);
    if (moment == Moment::Used)
        PlayGallery(desktop);
    if (moment != Moment::InMenus)
        return desktop.TakePicture(gallery);
    OpenGalleryMenus(desktop);
    // Menus are windows of their own, so the whole desktop is taken and not just the gallery.
    return desktop.TakePicture();
}

const MPicture opened("gallery-100", [] { return Draw(1, Moment::Opened); });
const MPicture used("gallery-100-used", [] { return Draw(1, Moment::Used); });
const MPicture large("gallery-200-used", [] { return Draw(2, Moment::Used); });
const MPicture menus("gallery-100-menus", [] { return Draw(1, Moment::InMenus); });
const MPicture largeMenus("gallery-200-menus", [] { return Draw(2, Moment::InMenus); });

} // namespace
