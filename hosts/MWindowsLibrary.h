#pragma once

#include "plugin/MDynamicLibrary.h"

#include <memory>

// Loads another library of the framework and shares this one's window system with it: its effects put their controls
// into our windows, and its dialogs open in our window system. GUI thread only.
class MWindowsLibrary {
public:
    // Loads the library and offers it the window system, if one exists already. Raises when there is no such library.
    explicit MWindowsLibrary(const MString& path);
    // The library's effects and controls must have been destroyed. A library that shares the windows stays loaded until
    // the window system ends.
    ~MWindowsLibrary();
    MWindowsLibrary(const MWindowsLibrary&) = delete;
    MWindowsLibrary& operator=(const MWindowsLibrary&) = delete;

    const MDynamicLibrary& Get() const { return *library; }
    // False for a library of another build, and for one that was already in use: those keep their own window system.
    bool SharesWindows() const { return sharesWindows; }

    // Registers the service through which this library, when another one loads it, adopts the loader's window system.
    static void AddService(MModule& module);

private:
    std::shared_ptr<MDynamicLibrary> library = std::make_shared<MDynamicLibrary>();
    bool sharesWindows = false;
};
