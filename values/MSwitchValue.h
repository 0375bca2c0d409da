#pragma once

#include "values/MValueHandle.h"
#include "values/MValueStorage.h"

#include <functional>

// A value as a button or check box sees it: a switch, or one item of a choice, which is on while it is the chosen one.
struct MSwitchValue {
    static constexpr int noItem = -1;

    explicit operator bool() const { return static_cast<bool>(value); }
    bool IsOn() const;
    // Does what a click does: flips a switch, or chooses the item. A chosen item stays chosen.
    void Toggle() const;
    // Label and help come from the switch's description; they are empty without one.
    MString GetLabel() const;
    MString GetHelp() const;

    MValueHandle value;
    int item = noItem;
};

// Makes a switch value from a getter and a setter, for a state that is no field of a record and has no description.
MValueHandle MakeSwitch(std::function<bool()> isOn, std::function<void(bool)> setOn);
// Makes a switch value that keeps its state in a field or, given a plain value, in itself.
MValueHandle MakeSwitch(MValueStorage<bool> storage);
