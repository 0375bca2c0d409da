#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/gallery/Families.h"
#include "tools/gallery/MGalleryWindow.h"

namespace {

void Add(MGalleryWindow&) { }

void Play(MMemoryDesktop&) { }

} // namespace

const MGalleryFamily valueFamily = { Add, Play };
