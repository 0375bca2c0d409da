#pragma once

#include "gui/lists/MWindowMenu.h"

class MValue;

// The menu of a value with many items that come in families, like "Sine 1" to "Sine 5". Each family has a column, and
// the items between two families share one.
class MValueColumnMenu : public MWindowMenu {
public:
    // Whether a value suits this menu: it has at least 20 items, and five in a row begin with the same word.
    static bool Suits(const MValue& value);

    MValueColumnMenu(MString name, const MValue& value);
    // Shows the menu modally at the mouse. Returns the chosen item, or -1.
    int Ask(MControl& owner);
};
