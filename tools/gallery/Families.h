#pragma once

class MGalleryWindow;
class MMemoryDesktop;

// Each family of controls has a source file, which adds them to the gallery and uses them there with mouse and keys.
struct MGalleryFamily {
    void (*add)(MGalleryWindow& gallery);
    void (*play)(MMemoryDesktop& desktop);
};

extern const MGalleryFamily buttonFamily, valueFamily, editFamily, listFamily, containerFamily, graphFamily;

inline constexpr const MGalleryFamily* galleryFamilies[]
    = { &buttonFamily, &valueFamily, &editFamily, &listFamily, &containerFamily, &graphFamily };

// Plays the gestures of all families in the open gallery. No menu is open afterwards.
void PlayGallery(MMemoryDesktop& desktop);
// Leaves a menu open, with two levels of submenus.
void OpenGalleryMenus(MMemoryDesktop& desktop);
