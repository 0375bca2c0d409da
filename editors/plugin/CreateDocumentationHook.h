#pragma once

#include "gui/dialogs/ShowControlHelp.h"

// The generator of documentation with this product's name, texts and folders.
MDocumentationHook CreateDocumentationHook();
