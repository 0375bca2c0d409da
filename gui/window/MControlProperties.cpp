/*
 * Changes and reports the state of a control: whether it is shown, enabled or collapsed, its
 * caption, help and timer. The larger setters return if nothing changes, store the value, ask for
 * painting and only then tell handlers, linked controls and the window's focus. Those last steps
 * may destroy the control, so they go on only while a MControlRef to it is valid. IsShown and
 * IsEnabled look up the tree, so a change on a parent counts for its children without being stored
 * in them.
 */
#include "gui/window/MControl.h"

#include "core/MGuard.h"
#include "gui/raster/MBitmap.h"
#include "gui/text/MContentData.h"
#include "gui/window/MAccessory.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"
#include "io/xml/MXMLElement.h"

bool MControl::IsShown() const
{
    for (const MControl* control = this; control != nullptr; control = control->parent)
        if (!control->visible)
            return false;
    // A control without an area isn't shown either, though the size of its ancestors isn't
    // checked.
    return !GetSize().IsEmpty();
}

void MControl::SetVisible(bool newVisible)
{
    if (visible == newVisible)
        return;
    // Has to be read before the flag changes. A control that was shown had visible set, so
    // wasShown also means that this call is hiding it.
    const bool wasShown = IsShown();
    // Must come before the change, as it does nothing for a control that is already invisible.
    InvalidateInParent();
    visible = newVisible;
    // A control that is placed by a layout may affect where its siblings go, so its parent is
    // repainted in its place.
    if (IsWindow())
        Invalidate();
    else if (parent->IsShown())
        (IsLayoutPlaced() ? parent : this)->Repaint();

    // The rest runs handlers, which may destroy this control.
    const MControlRef self = this;
    if (wasShown)
        topLevel.mouse.Withdraw(*this);
    if (self && wasShown)
        NotifyHidden();
    if (self && linkedControl)
        linkedControl->SetVisible(visible);
    if (self && !visible && topLevel.IsReady())
        topLevel.focus.MoveOutOf(*this);
}

void MControl::NotifyHidden()
{
    const MControlRef self = this;
    picture.reset();
    MGuard("MControl::NotifyHidden", [&] { ProcessSystemEvent({ .type = MSystemEvent::Hidden }); });
    // The handlers may remove children, so the size is read anew each time, after self. Children
    // with visible off weren't shown and get no event.
    for (std::size_t i = 0; self && i < subcontrols.size(); ++i)
        if (subcontrols[i]->visible)
            subcontrols[i]->NotifyHidden();
}

bool MControl::IsEnabled() const
{
    if (!enabled || IsWindow())
        return enabled;
    // An independent control ignores the parent's childrenEnabled, but is still disabled along
    // with the parent itself.
    return (options.independent || parent->options.childrenEnabled) && parent->IsEnabled();
}

void MControl::SetEnabled(bool newEnabled)
{
    if (enabled == newEnabled)
        return;
    enabled = newEnabled;
    Invalidate();
    const MControlRef self = this;
    if (linkedControl)
        linkedControl->SetEnabled(enabled);
    if (self && !enabled)
        topLevel.focus.MoveOutOf(*this);
}

void MControl::SetCollapsed(bool newCollapsed)
{
    if (collapsed == newCollapsed)
        return;
    InvalidateInParent();
    collapsed = newCollapsed;
    UpdateCollapsedSize();
    OnCollapsedChanged();
    // The others are set directly, since SetCollapsed would walk the ring again; they get no
    // OnCollapsedChanged. If the next one has been destroyed its reference is null, and the walk
    // ends there.
    for (MControl* other = nextInCollapseRing.Get(); other != nullptr && other != this;
         other = other->nextInCollapseRing.Get()) {
        other->collapsed = collapsed;
        other->UpdateCollapsedSize();
    }
    if (!topLevel.IsReady())
        return;

    const MControlRef self = this;
    ProcessSystemEvent({ .type = MSystemEvent::Collapse });
    if (!self)
        return;
    (IsWindow() ? this : parent)->Repaint();
    // In a child, the focus leaves the controls that have just been collapsed away, but may stay
    // on the collapsed control itself.
    if (IsWindow())
        OnResize(GetSize(), GetSize());
    else if (collapsed && !IsFocusedControl())
        topLevel.focus.MoveOutOf(*this);
}

void MControl::SetControlType(MControlType newType)
{
    type = newType;
    Invalidate();
}

void MControl::SetFont(MStdFont newFont)
{
    font = newFont;
    Invalidate();
}

void MControl::SetDefaultControl()
{
    if (!IsDefaultControl())
        topLevel.defaultControls.push_back(this);
    SetFont(MStdFont::Bold);
}

bool MControl::IsDefaultControl() const
{
    return std::ranges::count(topLevel.defaultControls, this) != 0;
}

void MControl::SetCaption(const MString& text, MCaptionType newType)
{
    // While a caption content is set it is drawn in place of the text, so even an equal text has
    // to go through to remove it.
    if (captionContent == nullptr && captionType == newType && caption == text)
        return;
    captionContent.reset();
    caption = text;
    if (IsWindow() && topLevel.GetSystemWindow() != nullptr)
        topLevel.GetSystemWindow()->SetTitle(caption);
    SetCaptionType(newType);
}

void MControl::SetCaptionType(MCaptionType newType)
{
    captionType = newType;
    Repaint();
}

void MControl::SetCaptionContent(const MContentData& content)
{
    captionContent = std::make_unique<MContentData>(content);
    Invalidate();
}

void MControl::SetCaptionButtons(MCaptionButtons buttons)
{
    if (captionButtons == buttons)
        return;
    captionButtons = buttons;
    Repaint();
}

bool MControl::HasHelp() const
{
    if (!helpText.IsEmpty() || HasOwnHelp())
        return true;
    // Such a control answers for its own text only; its children and accessories aren't searched.
    if (options.documentedChild)
        return false;
    const auto isDocumented = [](const MControl* child) {
        return child->visible && (child->options.documentedChild || !child->helpText.IsEmpty());
    };
    return std::ranges::any_of(subcontrols, isDocumented)
        || std::ranges::any_of(GetOwnedObjects<MAccessory>(), &MAccessory::HasHelp);
}

void MControl::WriteHelp(MXMLElement& help) const
{
    if (!helpText.IsEmpty())
        help.SetAttribute("info", helpText);
}

void MControl::ShowHelp(MHelpRequest request)
{
    if (const auto& showHelp = MWindows::Get().services.showHelp)
        showHelp(*this, request);
}

void MControl::SetTimer(int milliseconds)
{
    MSystemWindow* systemWindow = topLevel.GetSystemWindow();
    // Anything below 1 stops the timer, which is pointless if none is running.
    if (systemWindow == nullptr || (milliseconds < 1 && !timerRunning))
        return;
    timerRunning = milliseconds >= 1;
    systemWindow->SetTimer(this, milliseconds);
}

void MControl::OnTimer()
{
    Invalidate();
    UpdateWindowNow();
}

void MControl::PostNotify()
{
    onNotify.Post({ .sender = this });
}

void MControl::SendNotify()
{
    // The callback may destroy the control, and onNotify with it.
    const MControlRef alive = this;
    notifyCallback.Send({ .sender = this });
    if (alive)
        onNotify.Send({ .sender = this });
}
