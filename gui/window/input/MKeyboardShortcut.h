#pragma once

#include "core/events/MEvent.h"
#include "gui/window/input/MInputState.h"
#include "gui/window/input/MKey.h"
#include "values/geometry/MPoint.h"

#include <cstdint>

class MControl;

enum class MShortcutScope {
    Unhandled, // keys that nothing on the way to the focused control has used
    Preview, // before the focused control inside gets them
};

struct MOnKeyboardShortcutParams {
    MEventProcessor* processor = nullptr;
    MControl* sender = nullptr;
    MKey key = MKey::None;
    MInputState modifiers = {};
    MPoint position = {}; // of the mouse, in the window
    MShortcutScope scope = MShortcutScope::Unhandled;
    unsigned shortcutId = 0; // id and data are copied from the handler's shortcut
    std::intptr_t shortcutData = 0;
};

// The key that a handler waits for:
//
//     shortcuts.ConnectHandler({ this, &MEditor::Save, { .key = MKey('S'), .modifiers = { .control = true } } });
struct MKeyboardShortcut {
    MKey key = MKey::None;
    MInputState modifiers = {};
    bool modifiersSubset = false; // further modifiers may be down
    MShortcutScope scope = MShortcutScope::Unhandled;
    unsigned shortcutId = 0;
    std::intptr_t shortcutData = 0;

    bool Accept(MOnKeyboardShortcutParams& params) const;
};

using MOnKeyboardShortcut = MEvent<MOnKeyboardShortcutParams, MKeyboardShortcut>;
