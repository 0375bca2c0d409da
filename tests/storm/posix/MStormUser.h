#pragma once

#include "gui/window/memory/MMemoryDesktop.h"
#include "tests/storm/posix/MDice.h"

#include <map>
#include <ostream>

// A simulated user, who operates whatever is on the screen at random and prefers the controls that were used least.
class MStormUser {
public:
    // File dialogs are confined to scratchFolder.
    MStormUser(MMemoryDesktop& desktop, MString scratchFolder, unsigned seed);

    // Puts one gesture into the queue, for whichever loop runs next.
    void Act();
    void LetGo();
    bool IsHolding() const { return held.has_value(); }

    // Prints each kind of window that was opened, how often it was used, and how it closes.
    void Report(std::ostream& out) const;
    int CountKindsOfWindows() const { return static_cast<int>(kinds.size()); }

private:
    // Something to operate: a control, or one row of a list.
    struct Target {
        std::string key;
        MControl* control;
        MRect area;
        MMouseButton firstButton = MMouseButton::Left;
    };
    // A click that has opened a window.
    struct Opener {
        std::string key;
        MMouseButton button = MMouseButton::Left;
    };
    struct Kind {
        int openings = 0, gestures = 0;
        bool closesByClickElsewhere = false, hasCancel = false;
    };

    void ConfineFileDialogs();
    MControl* PickWindow();
    void Collect(MControl& control, const std::string& path, std::vector<Target>& found) const;
    void PickSpot(MControl& window);
    void CountAsNew(const MControl& window);
    void UseMouse();
    void UseKeys();
    void Stroke(MKey key, char16_t character);

    MMemoryDesktop& desktop;
    MMemoryWindowSystem& system;
    const MString scratchFolder;
    MDice dice;
    MPoint spot;
    bool isAtNewControl = false;
    std::optional<MMouseButton> held;
    Opener last;
    std::map<MControlRef::Id, Opener> openers; // by window
    std::map<std::string, MMouseButton> dueAgain; // clicks to repeat, since their windows had untried controls
    std::map<std::string, int> turns;
    std::map<std::string, Kind> kinds;
    MControlRef::Id newestWindow = 0;
};
