#pragma once

#include "values/descriptions/MEditorMode.h"
#include "values/geometry/MSize.h"

#include <climits>
#include <optional>

class MBitmap;

// How a window behaves.
struct MWindowOptions {
    bool movable = true;
    // The first redraw sets these two from what stretches, unless the window's autoDetectMinimalSize is off.
    bool resizableX = true;
    bool resizableY = true;
    int resizeBorder = 6; // pixels
    MSize maximalSize = { INT_MAX, INT_MAX };
    MSize roomAround; // what the monitor has to hold beside the window, such as the frame of a host
    bool keepWindowSize = false; // the size pass never shrinks the window, even where nothing stretches
    bool adaptSizeOnRedraw = false; // the next redraw calls MControl::AdaptSizeTree
    bool moveToScreenCenter = true; // the next redraw centres the window, unless the state file has a position

    bool childWindowStyle = false; // it lies inside the window of its owner, as an editor does in its host's

    bool closeOnEscape = true;
    bool closeOnDeactivate = false; // dialogs only
    bool keepsClosingClick = false; // the click elsewhere that closes the window does nothing else
    bool activateOnMouse = false; // moving the mouse over the window activates it
    bool ownsMouseButtons = true; // off: presses that nobody handles move the window, wherever they are
    bool f1Help = true;

    // The state file, which only windows with a name have.
    bool autoSaveState = true;
    bool saveWindowPos = true;
    bool saveWindowSize = true;
    bool saveOnlyOnOk = false;
    // Whether the state file also holds the controls' values. Never for a window that is bound to live data: opening it
    // would change that data to what some other plugin's window last showed.
    bool saveValues = false;

    std::optional<MEditorMode> editorMode; // for this window and those that it owns
    const MBitmap* fixedImage = nullptr; // shown in place of the style's frame
};
