#pragma once

#include "core/text/MString.h"

#include <functional>
#include <vector>

class MControl;

// The product's own texts, which the generated page has around the help of the controls.
struct MDocumentationSources {
    MString productName = {};
    const MControl* mainEditor = nullptr; // the page of this window is headed by the product's name
    // Returns the HTML for a key: "DTAGS" goes into the page's head, "DBEGIN" at its top, followed by "DBEGINMAIN" on
    // the main editor's page, and "DEND" at its bottom.
    std::function<MString(const MString& key)> loadText = [](const MString&) { return MString(); };
    // The folder of the templates. Those that exist are copied into the page: "GENDOC_INTRO.txt" before the controls;
    // after the controls the files named in `templates`, "GENDOC_1.txt" to "GENDOC_9.txt", and "GENDOC_OUTRO.txt".
    MString templateFolder = {};
    std::vector<MString> templates = {};
};

// Writes the help of a control and of all its visible descendants as one HTML page, with pictures of them as they look
// now. When it raises, an existing page at that path stays as it was.
void GenerateDocumentation(const MControl& control, const MString& path, const MDocumentationSources& sources);
