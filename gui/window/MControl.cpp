/*
 * Builds and takes down the tree of controls, and searches it. A control adds itself to its
 * parent's list on construction and removes itself on destruction, so deleting any control, at any
 * level, keeps the lists right. All controls of a window share the MTopLevel that its root owns,
 * and the window calls at the end just forward to it.
 */
#include "gui/window/MControl.h"

#include "core/MGuard.h"
#include "gui/raster/MBitmap.h"
#include "gui/text/MContentData.h"
#include "gui/window/MTopLevel.h"

MControl::MControl(MControl* parent, MString name)
    : name(std::move(name))
    , parent(parent)
    , ownTopLevel(parent == nullptr ? std::make_unique<MTopLevel>(*this) : nullptr)
    , topLevel(parent == nullptr ? *ownTopLevel : parent->topLevel)
{
    if (parent != nullptr)
        parent->subcontrols.push_back(this);
    try {
        // A constructor that throws gets no destructor call, so the handler must take the control
        // out of the parent's list itself. It was pushed last, so pop_back removes the right
        // entry.
        id = MControlRef::Register(*this);
    } catch (...) {
        if (parent != nullptr)
            parent->subcontrols.pop_back();
        throw;
    }
}

MControl::~MControl()
{
    MControlRef::Unregister(id); // from here on, no message finds it
    MGuard("MControl::~MControl", [&] {
        StopTimer();
        if (IsWindow())
            topLevel.Destroy();
        else
            InvalidateInParent();
    });
    visible = false; // its children needn't invalidate anything
    topLevel.Forget(*this);
    DeleteLayouts();
    DeleteOwnedObjects();
    DeleteSubcontrols();
    LeaveParent();
}

void MControl::DeleteSubcontrols()
{
    // The loop ends because each child's destructor erases the child from this list in
    // LeaveParent.
    while (!subcontrols.empty())
        delete subcontrols.front();
}

void MControl::LeaveParent()
{
    if (holdingLayout != nullptr)
        holdingLayout->Remove(*this);
    if (parent == nullptr)
        return;
    if (parent->clientControl == this)
        parent->clientControl = nullptr;
    std::erase(parent->subcontrols, this);
}

MControl* MControl::FindControl(const MString& wanted) const
{
    // Depth first: a child is compared, then its whole subtree, before the next sibling gets its
    // turn.
    for (MControl* child : subcontrols) {
        if (child->name.EqualsNoCase(wanted))
            return child;
        if (MControl* found = child->FindControl(wanted))
            return found;
    }
    return nullptr;
}

bool MControl::Contains(const MControl* control) const
{
    return control == this || GetChildTowards(control) != nullptr;
}

MControl* MControl::GetChildTowards(const MControl* descendant) const
{
    // Climbs until the parent is this control. With a window holding a panel that holds a button,
    // the window's child towards the button is the panel. The control itself and strangers climb
    // past the root and give null.
    while (descendant != nullptr && descendant->parent != this)
        descendant = descendant->parent;
    return const_cast<MControl*>(descendant);
}

MControl& MControl::GetWindow() const
{
    return topLevel.GetWindow();
}

bool MControl::DeleteChildren(int from)
{
    const bool anyHadFocus = topLevel.focus.GetControl() != nullptr;
    clientControl = nullptr;
    DeleteLayouts();
    // Deleting shrinks the list, so the index moves on only past a child that stays. With children
    // A, B (kept on rebuild) and C, from = 1 leaves A and B.
    for (std::size_t index = std::max(from, 0); index < subcontrols.size();) {
        if (from > 0 && subcontrols[index]->options.keepOnRebuild)
            ++index;
        else
            delete subcontrols[index];
    }
    layout.offset = {};
    return anyHadFocus && topLevel.focus.GetControl() == nullptr;
}

void MControl::SetClientControl(MControl* child)
{
    clientControl = child;
}

void MControl::MoveLayoutToFront(MLayout& moved)
{
    const auto found = std::ranges::find(layouts, &moved, &std::unique_ptr<MLayout>::get);
    // Moves one layout to the front and keeps the order of the others: A, B, C becomes C, A, B
    // when C is moved.
    if (found != layouts.end())
        std::rotate(layouts.begin(), found, found + 1);
}

void MControl::DeleteLayouts()
{
    layouts.clear();
}

void MControl::DeleteOwnedObjects()
{
    // Newest first, since newer objects may use older ones. Each leaves the list before it dies, so the list stays
    // valid.
    while (!ownedObjects.empty()) {
        const std::unique_ptr<MObject> last = std::move(ownedObjects.back());
        ownedObjects.pop_back();
    }
}

void MControl::Show()
{
    topLevel.Show();
}

MModalValue MControl::ShowModal(MControl* owner)
{
    return topLevel.ShowModal(owner);
}

void MControl::ShowModeless(MControl* owner)
{
    topLevel.ShowModeless(owner);
}

void MControl::Close(MModalValue result)
{
    topLevel.Close(result);
}

void MControl::Activate()
{
    topLevel.Activate();
}
