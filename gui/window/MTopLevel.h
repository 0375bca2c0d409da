#pragma once

#include "core/events/MEvent.h"
#include "core/events/MOnNotifyParams.h"
#include "gui/window/MControlRef.h"
#include "gui/window/MModalValue.h"
#include "gui/window/MRenderer.h"
#include "gui/window/MWindowOptions.h"
#include "gui/window/MWindowSetup.h"
#include "gui/window/input/MFocus.h"
#include "gui/window/input/MMouse.h"
#include "gui/window/input/MWindowDrag.h"

#include <vector>

class MStyle;
class MSystemWindow;
class MXMLElement;

// What only the control at the top of a tree has: its window on the screen, the windows that it owns, the focus and the
// mouse. Every control reaches it through GetTopLevel. Until Create, the tree can be built and measured but not shown.
class MTopLevel {
public:
    explicit MTopLevel(MControl& window);
    ~MTopLevel();
    MTopLevel(const MTopLevel&) = delete;
    MTopLevel& operator=(const MTopLevel&) = delete;

    // ---- Life (MTopLevel.cpp)

    void Create(const MWindowSetup& setup);
    MControl& GetWindow() const { return window; }
    MSystemWindow* GetSystemWindow() const { return systemWindow.get(); }

    MControl* GetOwner() const { return owner; }
    void SetOwner(MControl* control); // its window becomes the owner, and gives this one its style

    MStyle& GetStyle() const;
    void SetStyle(MStyle* newStyle); // null is the default one
    void InheritStyle(const MControl* other);
    MEditorMode GetEditorMode() const; // that of its options, or else its owner's

    // The one pass: this window and the open ones that it owns show their live data as it is now (see Rules.h).
    void ActualiseWindowTree();

    // Lays the whole window out and invalidates it. The first time it also reads the state file, finds the minimal size
    // and centres the window. Until then the window isn't ready, and changes of its controls are only stored.
    void Redraw();
    bool IsReady() const { return ready; }
    // Redraws as for the first time, after controls came or went or the style has changed.
    void ForgetMinimalSize();
    // The window as it is now, opaque.
    MBitmap PaintToBitmap();

    // While one lives, the window counts as not ready: for many changes in a row, with one Repaint after them.
    class Pause {
    public:
        explicit Pause(MTopLevel& topLevel);
        ~Pause();
        Pause(const Pause&) = delete;
        Pause& operator=(const Pause&) = delete;

    private:
        MControlRef window;
        bool wasReady;
    };

    // ---- Showing and closing (MTopLevelShowing.cpp). Handlers may destroy the window during each of these.

    void Show();
    MModalValue ShowModal(MControl* newOwner);
    void ShowModeless(MControl* newOwner);

    // The first result that a modal window gets is the one that counts.
    void Close(MModalValue result);
    // As cancelled, after all that it owns.
    void CloseWindow();
    void QueryAndCloseWindow();
    // Without a result: hides it, activates the owner and sends onClose.
    void CloseWindowTree();
    // Writes the state file and hides it with all that it owns; modal loops end as cancelled. Show brings them back.
    void HideWindowTree();

    // Closes the windows that it owns, each as cancelled.
    void CloseOwnedWindows();

    bool IsOpen() const { return open; }
    bool IsVisible() const; // on the screen
    bool IsDialog() const { return mode != Mode::Plain; }
    bool IsModalLoopRunning() const { return mode == Mode::Modal && !modalEnded; }
    MModalValue GetModalResult() const { return modalResult; }

    // Activates the modal window above it instead, when there is one.
    void Activate();
    bool IsActive() const { return active; }
    MControl* GetActiveDialog() const; // the innermost modal window that keeps input from this one
    bool OwnsShownDialog() const; // modal or not

    // Whether the user is in the middle of a press or drag, here or in a window that this one owns.
    bool IsMouseHeld() const;
    MEvent<MOnNotifyParams> onGestureEnd; // of a window without an owner: posted when such a press or drag is over

    // ---- Place on the screen (MTopLevelPlacement.cpp)

    MRect GetRectangle() const;
    void SetRectangle(const MRect& rectangle); // no smaller than the minimal size
    void SetPosition(MPoint position);
    void SetPositionInsideWorkArea(MPoint position);
    void CenterOnWorkArea(); // of its owner's monitor
    MRect GetWorkArea() const; // of its own
    MPoint GetCursorPosition() const; // in the window

    // Into a window of the host, or with null out of it.
    void SetSystemParent(void* hostWindow);
    bool IsEmbedded() const { return embedded; }

    bool IsResizable() const { return options.resizableX || options.resizableY; }
    bool IsFreelyMovable() const { return options.movable && !embedded; }
    MSize LimitSize(MSize wanted) const; // to what the user may make of it
    bool IsMaximized() const { return maximized; }
    void Maximize();
    void Restore();
    bool CanMinimize() const;
    void Minimize(); // a dialog with its owners

    // ---- The state file (MTopLevelState.cpp)

    MString GetStateFilePath() const; // empty when it has none
    // Neither reports a failure: a window works as well without.
    void WriteStateFile() const;
    void ReadStateFile();

    MWindowOptions options;
    MFocus focus;
    MMouse mouse;
    MWindowDrag drag;

private:
    friend class MControl;
    friend class MWindows;
    friend class MWindowSystem;

    enum class Mode { Plain, Modal, Modeless };

    void Destroy();
    void Forget(MControl& control);
    void DetectMinimalSize();
    void ApplyRulesOfTree();
    void DestroySystemWindow();
    std::vector<MControlRef> GetOwnedWindows() const { return { ownedWindows.begin(), ownedWindows.end() }; }

    void ShowDialog(MControl* newOwner, Mode newMode);
    void EndModal(MModalValue result);
    void OnActivation(bool activated, MControl* other);
    MControl* FindModalDialog() const;

    void SetSizeClamped(MSize size);
    void UpdateSystemSize();

    bool ShouldWriteStateFile() const;
    void UpdateViewInStateFile();
    bool SavePlacement(MXMLElement& element) const;
    void LoadPlacement(const MXMLElement& element);

    MControl& window;
    std::unique_ptr<MSystemWindow> systemWindow;
    MRenderer renderer;
    MStyle* style = nullptr;
    MControl* owner = nullptr;
    std::vector<MControl*> ownedWindows;
    std::vector<MControl*> defaultControls;

    Mode mode = Mode::Plain;
    MModalValue modalResult = MModalValue::None;
    bool modalEnded = false;
    bool ready = false;
    bool open = false; // shown and not closed since, though perhaps hidden with its owner
    bool active = false;
    bool embedded = false;
    bool maximized = false;
    MRect restoreRectangle;
    bool minimalSizeKnown = false;
    bool stateLoaded = false;
};
