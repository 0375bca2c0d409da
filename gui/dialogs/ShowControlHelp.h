#pragma once

#include "gui/window/MControl.h"

#include <functional>

// Connects the help window to the generator of HTML pages. Without `generate`, help offers no such page.
struct MDocumentationHook {
    std::function<void(MControl&, const MString& path)> generate = {};
    std::function<MString()> getPageFolder = {}; // for the pages that the web browser shows
    std::function<MString()> getAuthorFolder = {}; // where the product's authors keep theirs
};

// The markup that explains a control and what is in it; empty when nothing is known about it.
MString ComposeHelp(const MControl& control);
// Collects the help texts of a control's caption buttons and of the controls in it.
MString CollectHelpTexts(const MControl& control);

// Show the help window, modally: for a control, as F1 and the help buttons do, or with any content.
void ShowControlHelp(MHelpRequest request, MControl& control, const MDocumentationHook& documentation = {});
void ShowHelpViewer(MContentData content, MControl* owner, const MString& title = {});
// Like ShowHelpViewer, with a button for the web browser. Returns true when the user presses that.
bool ShowHelpViewerWithBrowserButton(MContentData content, MControl* owner, const MString& title = {});

// For MCaptionPanel::AuthorTools: asks for a file and generates the documentation of the control into it.
void ShowDocumentationGenerator(MControl& control, const MDocumentationHook& documentation);
