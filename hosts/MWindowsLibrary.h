#pragma once

#include "plugin/MDynamicLibrary.h"

#include <memory>

// A library of the framework that draws into the windows of this one: its effects put their controls into ours, and
// its dialogs are windows of our window system. For the GUI thread.
class MWindowsLibrary {
public:
    // Raises when there is no such library. It is offered the window system if there is one by now.
    explicit MWindowsLibrary(const MString& path);
    // Its effects and controls have to be gone. It stays loaded until the window system ends.
    ~MWindowsLibrary();
    MWindowsLibrary(const MWindowsLibrary&) = delete;
    MWindowsLibrary& operator=(const MWindowsLibrary&) = delete;

    const MDynamicLibrary& Get() const { return *library; }
    // False for a library of another build, and for one that was in use before: that keeps to windows of its own.
    bool SharesWindows() const { return sharesWindows; }

    // Lets the module of a loaded library accept its loader's offer.
    static void AddService(MModule& module);

private:
    std::shared_ptr<MDynamicLibrary> library = std::make_shared<MDynamicLibrary>();
    bool sharesWindows = false;
};
