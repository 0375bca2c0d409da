#pragma once

#include "core/text/Translate.h"
#include "gui/controls/MButton.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayout.h"

#include <functional>

// Adds a button that runs a command when it is clicked. The content is what MButton takes: a text, an icon or an
// MContentData. The help is translated here.
//
//     AddCommandButton(row, "add", MStdIcon::Add, addHelp, [this] { OnAdd(); });
template <typename Content>
MButton& AddCommandButton(MLayout& layout, MString name, Content content, const char* help, std::function<void()> run)
{
    MButton& button = layout.Add<MButton>(std::move(name), std::move(content));
    button.SetHelpText(Translate(help));
    On(button, button.onClick, std::move(run));
    return button;
}
