#include "gui/controls/AddClipboardButtons.h"

#include "core/MGuard.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/window/Rules.h"

void AddClipboardButtons(MControl& owner, std::function<void()> copy, std::function<void()> paste)
{
    MCaptionButton& copyButton = AddCaptionButton(owner, "copy", MContentData::FromImage(MStdIcon::ClipboardCopy));
    On(owner, copyButton.onClick, std::move(copy));
    MCaptionButton& pasteButton = AddCaptionButton(owner, "paste", MContentData::FromImage(MStdIcon::ClipboardPaste));
    On(owner, pasteButton.onClick, [paste = std::move(paste)] { MGuard("Paste", paste); });
}
