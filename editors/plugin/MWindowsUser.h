#pragma once

class MWindows;

// Keeps the GUI's root object in place. Every editor holds one: the first starts the window system with the user's
// style, and the last ends it, so that nothing of it is left when the host unloads the library. A root that somebody
// else has made, like a test, is only used.
class MWindowsUser {
public:
    // Raises when there can be no windows, or when another thread has them.
    MWindowsUser();
    ~MWindowsUser();
    MWindowsUser(const MWindowsUser&) = delete;
    MWindowsUser& operator=(const MWindowsUser&) = delete;

    // What windows need from the folders above the toolkit. Only who has made the root has to call it.
    static void InstallServices(MWindows& windows);

    // Where the settings of the user's style are kept.
    static MString GetStyleFilePath();

    // For pens and fingers, which controls can't move as they move a mouse pointer. It holds for all editors.
    static bool IsTabletMode();
    static void SetTabletMode(bool on); // raises when it can't be kept for the next time
};
