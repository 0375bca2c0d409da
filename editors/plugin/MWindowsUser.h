#pragma once

#include "core/text/MString.h"

class MWindows;

// A counted reference to MWindows, the GUI's root object. Every editor holds one: the first starts the window system
// with the user's style, and the last ends it, so that nothing of it is left when the host unloads the library. A root
// that somebody else has made, like a test, is only used.
class MWindowsUser {
public:
    // Raises when the window system can't be started, or when another thread owns it.
    MWindowsUser();
    ~MWindowsUser();
    MWindowsUser(const MWindowsUser&) = delete;
    MWindowsUser& operator=(const MWindowsUser&) = delete;

    // Installs what windows need from the folders above the toolkit. Only code that makes its own MWindows has to call
    // it.
    static void InstallServices(MWindows& windows);

    // Where the settings of the user's style are kept.
    static MString GetStyleFilePath();

    // Tablet mode is for pens and fingers, which controls can't move as they move a mouse pointer. It applies to all
    // editors.
    static bool IsTabletMode();
    static void SetTabletMode(bool on); // raises when the choice can't be saved
};
