#pragma once

// How a control behaves. Set the options while it is built: changing one later triggers no update.
struct MControlOptions {
    // Input
    bool acceptsInput = true; // mouse and focus; without it the parent gets the mouse
    bool tabStop = true; // without it not even a click gives it the focus
    bool focusOnPress = true;
    bool independent = false; // enabled whatever its parent's childrenEnabled says; presses go on to the parent
    bool childrenEnabled = true;
    bool captureOnPress = true;
    bool clickOnRelease = true; // posts onClick; a button does so itself, for the keyboard too
    bool link = false; // shows the link cursor and posts onPress
    bool mouseWhenInactive = false; // gets mouse events while another window is active, without activating its own
    bool acceptFiles = false; // accepts dropped files; the window needs this option too

    // Look
    bool stateLook = false; // highlighted under the mouse, and repainted when that or a pressed button changes
    bool partOfParent = false; // shows its parent's cursor, and neither mouse nor focus repaint it
    bool showPressed = true;
    bool textShadow = true;
    bool flipColors = false; // uses the opposite of the light or dark colours that it would have
    bool windowBorder = false; // in place of the border of its type
    bool collapsable = false;

    // Help
    bool useParentHelp = false;
    bool collectsHelp = true; // its help page includes the texts of its caption buttons and children
    bool documented = true; // has a page in the documentation
    bool documentedChild = false; // gives its parent a help button, even without a text

    // The window's state file
    bool enableSaveState = true;
    bool saveSubcontrolState = true;
    bool stateIsView = false; // its state is only view state (a tab, a splitter), and so is always saved

    bool keepOnRebuild = false; // see MControl::DeleteChildren
};
