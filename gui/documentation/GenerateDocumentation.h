#pragma once

#include "core/text/MString.h"

#include <functional>
#include <vector>

class MControl;

// What a product puts around the help of its controls.
struct MDocumentationSources {
    MString productName = {};
    const MControl* mainEditor = nullptr; // has the product's name as its heading
    // The HTML of "DTAGS" in the head, of "DBEGIN" and, for the main editor, "DBEGINMAIN" on top, and of "DEND" below.
    std::function<MString(const MString& key)> loadText = [](const MString&) { return MString(); };
    // Files of this folder are copied into the page where they exist: "GENDOC_INTRO.txt" before the controls; after
    // them the product's own, then "GENDOC_1.txt" to "GENDOC_9.txt"; "GENDOC_OUTRO.txt" last.
    MString templateFolder = {};
    std::vector<MString> templates = {};
};

// Writes the help of a control and of all that is visible in it as one HTML page, with pictures of them as they look
// now. When it raises, a former page of that path stays.
void GenerateDocumentation(const MControl& control, const MString& path, const MDocumentationSources& sources);
