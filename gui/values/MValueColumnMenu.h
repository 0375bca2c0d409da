#pragma once

#include "gui/lists/MWindowMenu.h"

class MValue;

// The menu of a value with many items that come in families, like "Sine 1" to "Sine 5". Each family has a column, and
// the items between two families share one.
class MValueColumnMenu : public MWindowMenu {
public:
    // From 20 items on, when five neighbours begin with the same word.
    static bool Suits(const MValue& value);

    MValueColumnMenu(MString name, const MValue& value);
    // Opens at the mouse and waits. The item that was chosen, or -1.
    int Ask(MControl& owner);
};
