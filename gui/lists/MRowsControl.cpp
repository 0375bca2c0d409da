#include "gui/lists/MRowsControl.h"

#include "gui/controls/MScrollBar.h"
#include "gui/draw/MClipScope.h"
#include "gui/window/layouts/MLayoutSide.h"

MRowsControl::MRowsControl(MControl* parent, MString name, MControlType type)
    : MControl(parent, std::move(name))
    , rows([this](int index) { return ComputeItemHeight(index); })
    , scrollBar(AddLayout<MLayoutRight>().Add<MScrollBar>("VScrollBar"))
{
    SetControlType(type);
    ApplyStyleDefaultSize();
    options.showPressed = false;
    scrollBar.options.enableSaveState = false; // it only mirrors the rows
    scrollBar.onNotify.Connect(this, &MRowsControl::OnScrollBarChange);
    UpdateScrollBar();
}

void MRowsControl::UpdateClientRectangle()
{
    MControl::UpdateClientRectangle();
    Actualise();
}

void MRowsControl::ArrangeRows(const MListRows::Setup& setup, std::optional<int> first)
{
    rows.Arrange(setup, first.value_or(rows.GetFirstVisible()));
    if (wantedInView && !setup.area.IsEmpty())
        rows.ScrollIntoView(*std::exchange(wantedInView, {}));
    UpdateScrollBar();
}

void MRowsControl::SetFirstVisibleRow(int index)
{
    const int before = rows.GetFirstVisible();
    wantedInView.reset();
    rows.ScrollTo(index);
    AfterScrolling(before);
}

void MRowsControl::EnsureVisible(int index)
{
    if (rows.GetSetup().area.IsEmpty()) {
        wantedInView = index;
        return;
    }
    const int before = rows.GetFirstVisible();
    rows.ScrollIntoView(index);
    AfterScrolling(before);
}

void MRowsControl::AfterScrolling(int firstBefore)
{
    UpdateScrollBar();
    if (rows.GetFirstVisible() == firstBefore)
        return;
    Invalidate();
    onScroll.Post({ .sender = this });
}

void MRowsControl::UpdateScrollBar()
{
    const auto [count, position, page] = rows.GetScroll();
    scrollBar.SetRange({ .maximum = std::max(count - 1, 0), .position = position, .pageSize = page });
}

void MRowsControl::OnScrollBarChange(const MOnNotifyParams&)
{
    SetFirstVisibleRow(scrollBar.GetPosition() * rows.GetItemsPerStep());
}

bool MRowsControl::OnEvent(const MSystemEvent& event)
{
    return event.IsDeleteKey() || IsTyping(event) || MControl::OnEvent(event);
}

// People type letters and digits to find a row, and to the host "S" may mean to split the recording. Space and the
// number pad remain the host's, since they start and stop playback.
bool MRowsControl::IsTyping(const MSystemEvent& event)
{
    if (event.type != MSystemEvent::KeyUp && (event.input.control || event.input.alt))
        return false;
    const auto isIn
        = [&](unsigned first, unsigned last) { return event.key >= MKey(first) && event.key <= MKey(last); };
    if (event.type == MSystemEvent::Character) // some hosts offer no key for letters that English lacks
        return event.character > u' ' && !isIn(0x60, 0x6F);
    // Where English keyboards have punctuation, others have letters too.
    return event.IsKeyDownOrUp() && (isIn('0', '9') || isIn('A', 'Z') || isIn(0xBA, 0xE2));
}

bool MRowsControl::ScrollByWheel(const MSystemEvent& event)
{
    if (!scrollBar.IsShown())
        return false;
    scrollBar.ScrollByWheel(event.wheelDelta);
    return true;
}

void MRowsControl::PostSelectionChange(MNotify notify)
{
    if (notify == MNotify::Yes)
        onSelectionChange.Post({ .sender = this });
}

void MRowsControl::Paint(MDrawer& drawer)
{
    const MDrawState ownState = drawer.GetState();
    const int first = rows.GetFirstVisible();
    for (int index = first; index < first + rows.GetVisibleCount(); ++index) {
        const MRect cell = rows.GetCell(index);
        const MClipScope clip(drawer, cell.Intersected(GetClientRect()));
        if (clip.IsEmpty())
            continue;
        MDrawState state = ownState;
        state.enabled &= GetItem(index).enabled;
        drawer.SetState(state);
        DrawItem(drawer, cell, index);
    }
    drawer.SetState(ownState);
}
