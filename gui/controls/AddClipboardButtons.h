#pragma once

#include <functional>

class MControl;

// Puts "copy" and "paste" into the owner's caption. `paste` raises when the clipboard holds nothing that it can use;
// the user sees no error for that.
void AddClipboardButtons(MControl& owner, std::function<void()> copy, std::function<void()> paste);
