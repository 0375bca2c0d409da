#pragma once

#include "gui/dialogs/ShowControlHelp.h"

// Creates the documentation generator, set up with this product's name, texts and folders.
MDocumentationHook CreateDocumentationHook();
