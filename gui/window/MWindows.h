#pragma once

#include "gui/window/MControl.h"
#include "gui/window/MWindowSystem.h"
#include "gui/window/MXmlLoader.h"

#include <functional>

class MControlInvalidator;

// The root of the GUI: the window system, the default style and all windows. A process has one at a time, made on the
// GUI thread before the first control and destroyed after the last. While it lives, posted events wake that thread.
class MWindows : public MEventTarget {
    std::vector<std::shared_ptr<void>> keptLibraries; // outlive everything else here

public:
    // Services that windows need from the folders above, which fill them in.
    struct Services {
        // Called whenever a control with a caption bar is arranged: makes its captionPanel, an overlay child with the
        // buttons, or brings it up to date. The caption's text stands in what the panel's layouts leave.
        std::function<void(MControl&)> updateCaptionPanel;
        std::function<void(MControl&, MHelpRequest)> showHelp;
        std::function<void(MControl&, const MString& message)> showError;
        std::function<bool()> isTabletMode;
        std::span<const MXmlLoader::Creator> controlCreators;
    };

    // The style has to have its definition loaded. Without a stateFolder, windows keep no state files.
    MWindows(std::unique_ptr<MWindowSystem> system, std::unique_ptr<MStyle> style, MString stateFolder = {});
    ~MWindows() override;
    MWindows(const MWindows&) = delete;
    MWindows& operator=(const MWindows&) = delete;

    static MWindows& Get();
    static MWindows* Find(); // null while there is none

    MWindowSystem& GetSystem() const { return *system; }
    MStyle& GetStyle() const { return *style; }
    const std::vector<MControl*>& GetWindows() const { return windows; } // oldest first
    // Call it after a style has loaded another definition: its windows compute their sizes anew and are repainted.
    void RepaintWindowsOfStyle(const MStyle& changed);

    // Shows the window: at once on the GUI thread, otherwise with the next message if the window still exists.
    void ShowFromAnyThread(MControlRef window);
    // Keeps a library loaded that has drawn into the windows: style and controls may still refer to its texts and code.
    void KeepUntilEnd(std::shared_ptr<void> library) { keptLibraries.push_back(std::move(library)); }

    MClipboard& GetClipboard() const { return system->GetClipboard(); }
    MInputState GetInputState() const { return system->GetInputState(); }
    MPoint GetCursorScreenPosition() const { return system->GetCursorScreenPosition(); }

    // Forces one cursor over every control, until ResetForcedCursor.
    void SetForcedCursor(MStdCursor cursor);
    void ResetForcedCursor();
    std::optional<MStdCursor> GetForcedCursor() const { return forcedCursor; }

    Services services;
    MString stateFolder;

private:
    friend class MControlInvalidator;
    friend class MTopLevel;
    friend class MWindowSystem;

    struct ShowParams : MOnNotifyParams {
        MControlRef window;
    };

    void OnShowRequest(const ShowParams& request);
    void Add(MControlInvalidator& invalidator);
    void Remove(MControlInvalidator& invalidator);
    void ProcessInvalidators();
    void RefreshCursor();
    void RequestPass();
    void OnPassRequest(const MOnNotifyParams&);

    std::unique_ptr<MWindowSystem> system;
    std::unique_ptr<MStyle> style;
    std::vector<MControl*> windows;
    std::vector<MControlInvalidator*> invalidators;
    std::optional<MStdCursor> forcedCursor;
    MEvent<ShowParams> showRequest;
    MEvent<MOnNotifyParams> passRequest;
    bool isPassDue = false; // stays set until the pass is over, so that rules can't request passes endlessly
};
