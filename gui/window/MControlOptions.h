#pragma once

// How a control behaves. Set while it is built; changing one later has no effect until it is next asked.
struct MControlOptions {
    // Input
    bool acceptsInput = true; // mouse and focus; without it the parent gets the mouse
    bool tabStop = true; // without it not even a click gives it the focus
    bool independent = false; // enabled whatever its parent's childrenEnabled says; presses go on to the parent
    bool childrenEnabled = true;
    bool captureOnPress = true;
    bool clickOnRelease = true; // posts onClick; a button does so itself, for the keyboard too
    bool link = false; // shows the link cursor and posts onPress
    bool mouseWhenInactive = false; // hears the mouse while another window is active, and activates none
    bool acceptFiles = false; // dropped ones; the window needs it too

    // Look
    bool stateLook = false; // highlighted under the mouse, and repainted when that or a pressed button changes
    bool partOfParent = false; // shows its parent's cursor, and neither mouse nor focus repaint it
    bool showPressed = true;
    bool textShadow = true;
    bool flipColors = false; // inverted where its place isn't, and the other way round
    bool windowBorder = false; // in place of the border of its type
    bool collapsable = false;

    // Help
    bool useParentHelp = false;
    bool documented = true; // has a page in the documentation
    bool documentedChild = false; // gives its parent a help button, even without a text

    // The window's state file
    bool enableSaveState = true;
    bool saveSubcontrolState = true;
    bool stateIsView = false; // its state is how things are shown (a tab, a splitter), never a setting: always kept

    bool keepOnRebuild = false; // see MControl::DeleteChildren
};
