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

class MDrawerToMBitmap;
class MStyle;
class MSystemWindow;
class MXMLElement;

// The part of a control tree that exists once, at its top: the window on the screen, the windows that it owns, the
// focus and the mouse. Every control reaches it through GetTopLevel. Until Create, the tree can be built and measured
// but not shown.
class MTopLevel {
public:
    explicit MTopLevel(MControl& window);
    ~MTopLevel();
    MTopLevel(const MTopLevel&) = delete;
    MTopLevel& operator=(const MTopLevel&) = delete;

    // ---- Creation, ownership and redrawing (MTopLevel.cpp)

    void Create(const MWindowSetup& setup);
    MControl& GetWindow() const { return window; }
    MSystemWindow* GetSystemWindow() const { return systemWindow.get(); }

    MControl* GetOwner() const { return owner; }
    void SetOwner(MControl* control); // the control's window becomes the owner, and gives this one its style

    MStyle& GetStyle() const;
    MStyle& GetChosenStyle() const; // the same, unless the window needs a smaller one to fit its monitor
    void SetStyle(MStyle* newStyle); // null stands for the default style
    void InheritStyle(const MControl* other);
    MEditorMode GetEditorMode() const; // from the window's options, or else from its owner

    // Runs the pass: applies the rules of this window and of the open ones it owns, so they show current data (see
    // Rules.h).
    void ActualiseWindowTree();
    // Call it when the pass has shown data that was loaded as a whole: those stay when Escape takes a drag back.
    void NoteLoad();

    // Lays the whole window out and invalidates it. The first time it also reads the state file, finds the minimal size
    // and centres the window. Until then the window isn't ready, and changes of its controls are only stored.
    void Redraw();
    bool IsReady() const { return ready; }
    // Computes the minimal size anew and redraws. Call it after controls were added or removed, or the style has
    // changed.
    void ForgetMinimalSize();
    // Paints the window into an opaque bitmap, even while it is hidden.
    MBitmap PaintToBitmap();
    // Draws over the finished picture, outside of painting. It shows with the next message, until controls repaint.
    MDrawerToMBitmap GetWindowDrawer();

    // Suspends layout and painting for a scope, for many changes in a row. Call Repaint once afterwards.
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

    // Closes the windows that this one owns, each as cancelled, and then this one with a result. For a modal window
    // only the first result counts.
    void Close(MModalValue result = MModalValue::Cancel);
    void QueryAndCloseWindow(); // closes it unless its QueryClose says no
    void CloseOwnedWindows();
    // Closes a popup because another window has the focus: one of ours, or null.
    void CloseOnDeactivation(const MControl* gainer);
    // Writes the state file and hides this window and those it owns; modal loops end as cancelled. Show brings them
    // back.
    void HideWindowTree();

    bool IsOpen() const { return open; }
    bool IsVisible() const; // on the screen
    bool IsDialog() const { return mode != Mode::Plain; }
    bool IsPopup() const { return IsDialog() && options.closeOnDeactivate; }
    bool IsModalLoopRunning() const { return mode == Mode::Modal && !modalEnded; }
    MModalValue GetModalResult() const { return modalResult; }

    // Activates this window or, if a modal window blocks it, that one.
    void Activate();
    bool IsActive() const { return active; }
    MControl* FindActiveWindow() const; // this one or one that it owns
    MControl* GetActiveDialog() const; // the innermost modal window that keeps input from this one
    bool OwnsShownDialog(const MControl* except = nullptr) const; // modal or not

    // Whether the user is in the middle of a press or drag, here or in a window that this one owns.
    bool IsMouseHeld() const;
    MEvent<MOnNotifyParams> onGestureEnd; // posted in the topmost owner when such a press or drag is over

    // ---- Place on the screen (MTopLevelPlacement.cpp)

    MRect GetRectangle() const;
    void SetRectangle(const MRect& rectangle); // no smaller than the minimal size
    void SetPosition(MPoint position);
    void SetPositionInsideWorkArea(MPoint position);
    void CenterOnWorkArea(); // on the monitor of its owner
    MRect GetWorkArea() const; // of the window's own monitor
    MPoint GetCursorPosition() const; // in the window

    // Embeds the window in a host's window; null takes it out again.
    void SetSystemParent(void* hostWindow);
    bool IsEmbedded() const { return embedded; }

    bool IsResizable() const { return options.resizableX || options.resizableY; }
    bool IsFreelyMovable() const { return options.movable && !embedded; }
    MSize LimitSize(MSize wanted) const; // limits a size to what the user may resize the window to
    bool IsMaximized() const { return maximized; }
    void Maximize();
    void Restore();
    bool CanMinimize() const;
    void Minimize(); // a dialog is minimized together with its owners

    // ---- The state file (MTopLevelState.cpp)

    MString GetStateFilePath() const; // empty when it has none
    // These ignore failures: a window works without its state file.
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
    void MeasureWindow();
    void FitIntoWorkArea(MSize wanted);
    MRect GetWorkAreaOfOwner() const;
    void ApplyRulesOfTree();
    void DestroySystemWindow();
    std::vector<MControlRef> GetOwnedWindows() const { return { ownedWindows.begin(), ownedWindows.end() }; }

    void ShowDialog(MControl* newOwner, Mode newMode);
    void EndModal(MModalValue result);
    void OnActivation(bool activated, MControl* other);
    MControl* FindModalDialog() const;

    void SetSizeClamped(MSize size);
    void UpdateSystemSize();
    void UpdateRegion();
    void UpdateParentWindow();

    bool ShouldWriteStateFile() const;
    void UpdateViewInStateFile();
    bool SavePlacement(MXMLElement& element) const;
    void LoadPlacement(const MXMLElement& element);

    MControl& window;
    std::unique_ptr<MSystemWindow> systemWindow;
    MRenderer renderer;
    MStyle* style = nullptr;
    MStyle* smallerStyle = nullptr;
    MControl* owner = nullptr;
    std::vector<MControl*> ownedWindows;
    std::vector<MControl*> defaultControls;

    Mode mode = Mode::Plain;
    MControlRef opener; // the button that opened this dialog, if one did
    MModalValue modalResult = MModalValue::None;
    bool modalEnded = false;
    bool ready = false;
    bool open = false; // shown and not closed since, though perhaps hidden with its owner
    bool active = false;
    bool hidWhileActive = false; // if not, the user works elsewhere, and the owner mustn't take the focus from there
    bool embedded = false;
    void* parentWindow = nullptr; // the owner's handle, while it lies in that window
    bool hasRegion = false;
    bool maximized = false;
    MRect restoreRectangle;
    bool minimalSizeKnown = false;
    bool stateLoaded = false;
};
