#include "gui/window/MTopLevel.h"

#include "core/MGuard.h"
#include "gui/draw/MDrawerToMBitmap.h"
#include "gui/raster/MBitmap.h"
#include "gui/style/MStyle.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"

MTopLevel::MTopLevel(MControl& window)
    : focus(window)
    , mouse(window)
    , drag(window)
    , window(window)
    , renderer(window)
{
}

MTopLevel::~MTopLevel() = default;

void MTopLevel::Create(const MWindowSetup& setup)
{
    SetOwner(setup.owner);
    options.closeOnDeactivate |= setup.closeOnDeactivate;
    if (window.type == MControlType::Empty || window.type == MControlType::NoBackground
        || window.type == MControlType::Control)
        window.type = MControlType::Window;
    if (window.captionType == MCaptionType::None)
        window.captionType = MCaptionType::Large;
    window.caption = setup.title;
    window.options.tabStop = false;
    window.position = setup.position;
    window.size = GetStyle().Resize(setup.size).AtLeast({ 1, 1 });

    MWindows& windows = MWindows::Get();
    windows.windows.reserve(windows.windows.size() + 1);
    systemWindow = windows.GetSystem().CreateSystemWindow(&window, setup, MRect::At(window.position, window.size));
    windows.windows.push_back(&window);
}

// Called from ~MControl. The window's subclass is destroyed by now, so nothing may reach its handlers any more.
void MTopLevel::Destroy()
{
    while (!ownedWindows.empty()) { // without a copy of the list, for which there may be no memory
        MControl& owned = *ownedWindows.front();
        owned.onClose.Disconnect(&window);
        owned.GetTopLevel().SetOwner(nullptr);
        MGuard("MTopLevel::Destroy", [&] { owned.GetTopLevel().Close(); });
    }
    mouse.EndGesture(); // while it knows its owner
    const bool wasVisible = IsVisible();
    const MControlRef toActivate = active ? owner : nullptr;
    if (wasVisible && ShouldWriteStateFile())
        UpdateViewInStateFile();
    parentWindow = nullptr; // so that it isn't moved out of its owner's window just to be destroyed
    SetOwner(nullptr);
    DestroySystemWindow();
    if (wasVisible && toActivate)
        toActivate->Activate();
}

void MTopLevel::DestroySystemWindow()
{
    ready = false;
    if (systemWindow == nullptr)
        return;
    MWindows& windows = MWindows::Get();
    std::erase(windows.windows, &window);
    systemWindow.reset();
    if (mode == Mode::Modal)
        windows.GetSystem().RequestForceExecuteEvents(); // wakes the modal loop, so that it ends
}

void MTopLevel::Forget(MControl& control)
{
    focus.Forget(control);
    mouse.Forget(control);
    std::erase(defaultControls, &control);
}

void MTopLevel::SetOwner(MControl* control)
{
    MControl* newOwner = control != nullptr ? &control->GetWindow() : nullptr;
    for (const MControl* above = newOwner; above != nullptr; above = above->GetTopLevel().owner)
        if (above == &window)
            return; // it would own itself
    if (owner == newOwner)
        return;
    if (newOwner != nullptr)
        newOwner->GetTopLevel().ownedWindows.push_back(&window);
    if (owner != nullptr)
        std::erase(owner->GetTopLevel().ownedWindows, &window);
    owner = newOwner;
    InheritStyle(owner);
    UpdateParentWindow();
}

MStyle& MTopLevel::GetStyle() const
{
    return smallerStyle != nullptr ? *smallerStyle : GetChosenStyle();
}

MStyle& MTopLevel::GetChosenStyle() const
{
    return style != nullptr ? *style : MWindows::Get().GetStyle();
}

void MTopLevel::SetStyle(MStyle* newStyle)
{
    const MStyle& before = GetChosenStyle();
    style = newStyle;
    if (&GetChosenStyle() == &before)
        return;
    smallerStyle = nullptr;
    ForgetMinimalSize();
}

void MTopLevel::InheritStyle(const MControl* other)
{
    if (other != nullptr)
        SetStyle(other->GetTopLevel().style);
}

MEditorMode MTopLevel::GetEditorMode() const
{
    return options.editorMode.value_or(owner != nullptr ? owner->GetTopLevel().GetEditorMode() : MEditorMode::Knobs);
}

void MTopLevel::ActualiseWindowTree()
{
    MLiveRound::Begin();
    ApplyRulesOfTree();
}

void MTopLevel::NoteLoad()
{
    mouse.NoteLoad();
    for (const MControlRef& each : GetOwnedWindows())
        if (each)
            each->GetTopLevel().NoteLoad();
}

void MTopLevel::ApplyRulesOfTree()
{
    const std::vector<MControlRef> owned = GetOwnedWindows();
    ApplyRules(window);
    for (const MControlRef& each : owned)
        if (each && each->GetTopLevel().open)
            each->GetTopLevel().ApplyRulesOfTree();
}

void MTopLevel::Redraw()
{
    const bool hadNoPlace = options.moveToScreenCenter;
    {
        const Pause pause(*this);
        if (options.autoSaveState && !std::exchange(stateLoaded, true))
            ReadStateFile();
        window.UpdateCollapsedSize();
        if (std::exchange(options.adaptSizeOnRedraw, false))
            window.AdaptSizeTree();
        if (window.layout.autoDetectMinimalSize && !minimalSizeKnown)
            DetectMinimalSize();
        UpdateSystemSize();
    }
    ready = true;
    UpdateRegion();
    window.UpdateNow();
    if (std::exchange(options.moveToScreenCenter, false))
        CenterOnWorkArea();
    else if (hadNoPlace) // its state file has placed it, and it may need more room than it did
        SetPositionInsideWorkArea(window.position);
    if (systemWindow != nullptr)
        systemWindow->WindowArranged();
    window.Invalidate();
    mouse.RefreshCursor();
}

void MTopLevel::DetectMinimalSize()
{
    smallerStyle = nullptr;
    const MSize wanted = window.size;
    MeasureWindow();
    FitIntoWorkArea(wanted);
    const MStretchFlags stretches = window.GetStretchFlags();
    options.resizableX = stretches.horizontal;
    options.resizableY = stretches.vertical;
    maximized = maximized && IsResizable(); // a state file may say so, and nothing could restore or move it then
    minimalSizeKnown = true;
}

void MTopLevel::MeasureWindow()
{
    window.ApplyStyleDefaultSizeTree();
    window.ComputeLayoutMinimalSize();
}

// Shows a window that needs more room than its monitor has in a smaller style, so that its buttons stay in reach.
void MTopLevel::FitIntoWorkArea(MSize wanted)
{
    const MSize room = (options.moveToScreenCenter ? GetWorkAreaOfOwner() : GetWorkArea()).Size() - options.roomAround;
    const auto getShare = [&] {
        const MSize needed = window.minimalSize.AtLeast({ 1, 1 });
        return std::min(double(room.width) / needed.width, double(room.height) / needed.height);
    };
    // Borders and widths that a window has computed while it was built don't shrink, so it may take another step.
    for (double factor = getShare(); getShare() < 1; factor -= 0.05) {
        MStyle* smaller = GetChosenStyle().GetSmaller(factor);
        if (smaller == nullptr || smaller == smallerStyle)
            break;
        smallerStyle = smaller;
        window.size = wanted;
        MeasureWindow();
    }
    if (!embedded) // a host's window stays as large as the user has made it
        window.SetSize(window.size.AtMost(room).AtLeast(window.minimalSize));
}

void MTopLevel::ForgetMinimalSize()
{
    minimalSizeKnown = false;
    window.Repaint();
}

MBitmap MTopLevel::PaintToBitmap()
{
    if (!ready)
        Redraw();
    // Paint directly: the window system paints no hidden window.
    const bool wasVisible = std::exchange(window.visible, true);
    window.Invalidate();
    MBitmap copy = renderer.Paint();
    window.visible = wasVisible;
    for (MColor& pixel : copy.GetPixels())
        pixel.alpha = 255;
    return copy;
}

MDrawerToMBitmap MTopLevel::GetWindowDrawer()
{
    renderer.Paint(); // or what is stale would be painted over the drawing
    MBitmap& picture = renderer.GetBitmap();
    picture.ResetClipping();
    if (systemWindow != nullptr)
        systemWindow->InvalidateRectangle(picture.GetRect());
    return MDrawerToMBitmap(picture);
}

MTopLevel::Pause::Pause(MTopLevel& topLevel)
    : window(&topLevel.window)
    , wasReady(std::exchange(topLevel.ready, false))
{
}

MTopLevel::Pause::~Pause()
{
    if (window)
        window->GetTopLevel().ready = wasReady;
}
