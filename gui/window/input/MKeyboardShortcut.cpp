/*
 * Matches a key press against one shortcut, and writes the shortcut's id and data into the
 * parameters only on a match.
 */
#include "gui/window/input/MKeyboardShortcut.h"

bool MKeyboardShortcut::Accept(MOnKeyboardShortcutParams& params) const
{
    MInputState down = params.modifiers.GetModifiers();
    // Drops further modifiers: where Control is wanted, Control+Shift counts as Control, but Shift
    // alone still fails.
    if (modifiersSubset) {
        down.control &= modifiers.control;
        down.alt &= modifiers.alt;
        down.shift &= modifiers.shift;
    }
    if (params.key != key || params.scope != scope || down != modifiers.GetModifiers())
        return false;
    params.shortcutId = shortcutId;
    params.shortcutData = shortcutData;
    return true;
}
