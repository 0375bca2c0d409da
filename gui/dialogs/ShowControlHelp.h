#pragma once

#include "gui/window/MControl.h"

#include <functional>

// The way from the help window to the generator of HTML pages. Without `generate`, help offers no such page.
struct MDocumentationHook {
    std::function<void(MControl&, const MString& path)> generate = {};
    std::function<MString()> getPageFolder = {}; // for the pages that the web browser shows
    std::function<MString()> getAuthorFolder = {}; // where the product's authors keep theirs
};

// The markup that explains a control and what is in it; empty when nothing is known about it.
MString ComposeHelp(const MControl& control);
// The help texts of its caption buttons and of the controls in it.
MString CollectHelpTexts(const MControl& control);

// What F1 and the help buttons do. Both are modal.
void ShowControlHelp(MHelpRequest request, MControl& control, const MDocumentationHook& documentation = {});
void ShowHelpViewer(MContentData content, MControl* owner, const MString& title = {});
// True when the user asks for the web browser.
bool ShowHelpViewerWithBrowserButton(MContentData content, MControl* owner, const MString& title = {});

// For MCaptionPanel::AuthorTools: asks for a file and generates the documentation of the control into it.
void ShowDocumentationGenerator(MControl& control, const MDocumentationHook& documentation);
