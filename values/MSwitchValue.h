#pragma once

#include "values/MValueHandle.h"

#include <functional>

class MValueSetting;

// A value as a button or check box sees it: a switch, or one item of a choice, which is on while it is the chosen one.
struct MSwitchValue {
    static constexpr int noItem = -1;

    explicit operator bool() const { return static_cast<bool>(value); }
    bool IsOn() const;
    // What a click does. An item that is chosen stays so.
    void Toggle() const;
    // Of a switch that was made from a description; empty otherwise.
    MString GetLabel() const;
    MString GetHelp() const;

    MValueHandle value;
    int item = noItem;
};

// A switch that is no field of a record and has no description.
std::unique_ptr<MValueSetting> MakeSwitch(std::function<bool()> isOn, std::function<void(bool)> setOn);
