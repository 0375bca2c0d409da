#pragma once

#include "core/text/Translate.h"
#include "gui/controls/MViewer.h"
#include "gui/window/MWindow.h"

// Shows a text, and starts as large as that needs.
class MViewerWindow : public MWindow {
public:
    MViewerWindow(MControl* owner, MContentData content, const MString& title = {})
        : MWindow({}, { .owner = owner, .title = title.IsEmpty() ? Translate("Information") : title })
    {
        AddClient<MViewer>("viewer", std::move(content), MViewer::Size::FitText)
            .SetControlType(MControlType::NoBackground);
    }
};
